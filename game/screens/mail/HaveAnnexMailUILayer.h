// A mail with something in it.
#pragma once

#include "engine/ui/ListView.h"
#include "game/screens/common/ItemGrid.h"
#include "game/screens/mail/MailPopUp.h"

namespace game {

class HaveAnnexMailUILayer : public MailPopUp {
public:
    explicit HaveAnnexMailUILayer(const Mail& mail);

private:
    void Start() override;
    void ShowItems();
    void OnBtnReceiveClick();

    // Both are filled by name from the layout through the widget table, and Start relies on them.
    engine::ListView* m_content = nullptr;
    engine::Node* m_items = nullptr;
    // ShowItems matches their number to the mail's items before indexing.
    std::vector<engine::Own<ItemGrid>> m_cells;
};

}  // namespace game
