#include "game/screens/login/DesktopLogin.h"

#include "engine/assets/DictFile.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"
#include "game/models/LoginModel.h"
#include "game/sound/SoundManager.h"

namespace game {

using namespace engine;

Value testAccounts() {
    const Value accounts = DictFile::read("config/accounts.plist")["testAccounts"];
    return accounts.dictionary().empty() ? Value() : accounts;
}

void constructUI_WIN32(Node& menu, const Value& accounts) {
    for (const auto& button : menu.children()) button->setVisible(false);
    const auto buttons = loadLayout("UI/LoginUI/DesktopLogin.csb");
    menu.add(buttons);
    const auto pressed = std::make_shared<bool>(false);
    for (const char* title : {"USER1", "USER2", "USER3", "USER4"}) {
        const Value& account = accounts[title];
        Node* button = find(buttons, title);
        setEnabled(button, !account.empty());
        onClick(button, [account, pressed](Widget&) {
            if (std::exchange(*pressed, true)) return;
            SoundManager::playSound(SOUND_MENU_BUTTON);
            LoginModel::GetInstance().ReqPCLogin(account["account"].text(), account["password"].text());
        });
    }
}

}  // namespace game
