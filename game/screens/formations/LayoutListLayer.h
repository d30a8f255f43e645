// What the two screens share that show all of the player's slots side by side: they show what is known of his formations, ask
// the server for them, and show the news.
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
    virtual std::vector<ServerLayout> GetFormations() const {  // as he is to see them
        return LayoutModel::GetInstance().GetWantedLayouts();
    }

    // At least six slots, the missing ones locked. The one that he is editing stays as it is.
    template <class Item>
    void ShowSlots(std::vector<engine::Own<Item>>& items, const engine::Own<Item>& edited = {}) {
        constexpr int kSlots = 6;
        EnsureGridCount(m_listView, items, std::max(kSlots, int(m_formations.size())));
        for (std::size_t i = 0; i < items.size(); ++i)
            if (items[i] != edited)
                items[i]->Init(i < m_formations.size() ? &m_formations[i] : nullptr, int(i));
    }

    engine::ListView* m_listView = nullptr;

    std::vector<ServerLayout> m_formations;  // as they are shown

private:
    void ShowWhyEmpty();

    engine::Node* m_nothing = nullptr;
};

}  // namespace game
