// What the two screens share that show all of the player's slots side by side: they ask the server for his formations, show
// them as they come, and tell what has become of a purchase or a change.
#pragma once

#include "engine/ui/ListView.h"
#include "game/models/LayoutModel.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/widgets/Grid.h"

namespace game {

class LayoutListLayer : public UIBaseLayer {
protected:
    LayoutListLayer(Manner manner, Plan plan);
    void Start() override;

    virtual void loadFormations() = 0;  // there are new ones
    void LoadIfNew();                   // whoever has a finger on a slot isn't disturbed for nothing
    virtual void OnSaved(bool) {}       // the editor's change; whether the server has agreed

    // At least six slots, the missing ones locked.
    template <class Item>
    void ShowSlots(std::vector<engine::Own<Item>>& items) {
        constexpr int kSlots = 6;
        const auto& formations = LayoutModel::GetInstance().GetLayouts();
        EnsureGridCount(m_listView, items, std::max(kSlots, int(formations.size())));
        for (std::size_t i = 0; i < items.size(); ++i)
            items[i]->Init(i < formations.size() ? &formations[i] : nullptr, int(i));
    }

    engine::ListView* m_listView = nullptr;

private:
    void OnLayoutFunction();

    std::vector<ServerLayout> m_formations;  // as they are shown
};

}  // namespace game
