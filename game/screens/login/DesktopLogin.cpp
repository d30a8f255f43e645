/*
 * Puts a panel of test-account buttons into a menu, in place of what the menu showed. testAccounts
 * reads the accounts, constructUI_WIN32 hides the menu's children and adds the panel. A press then
 * finds its account by the button's name and hands both texts to LoginModel.
 */
#include "game/screens/login/DesktopLogin.h"

#include "engine/assets/DictFile.h"
#include "engine/ui/Ui.h"
#include "game/models/LoginModel.h"
#include "game/shell/widgets/Plan.h"
#include "game/sound/SoundManager.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

using namespace engine;

constexpr const char* kButtons[] = {"USER1", "USER2", "USER3", "USER4"};

// Nobody asks for what is typed there, so it isn't even kept.
void hidePassword(TextField& field, TextField::Edit) {
    // Counts characters, not bytes: "ab" and the three-byte "密" become three asterisks.
    field.setText(std::string(Utils::getUtf8Length(field.text()), '*'));
}

}  // namespace

Value testAccounts() {
    const Value accounts = DictFile::read("config/accounts.plist")["testAccounts"];
    return accounts.dictionary().empty() ? Value() : accounts;
}

DesktopLogin::DesktopLogin(Value accounts) : m_accounts(std::move(accounts)) {
    Plan plan{.layout = "UI/LoginUI/DesktopLogin.csb", .widgets = {{"Password", hidePassword}}};
    for (const char* title : kButtons) plan.widgets.emplace_back(title, &DesktopLogin::PC_callback);
    Node* root = build(*this, plan);
    // A title without an account keeps its button, but it can't be pressed.
    for (const char* title : kButtons)
        engine::setEnabled(engine::find(root, title), !m_accounts[title].empty());
}

void DesktopLogin::PC_callback(Widget& button) {
    // Nothing sets the flag back, so the panel starts one login at most in its lifetime.
    if (std::exchange(m_isPressed, true)) return;
    const Value& account = m_accounts[button.name()];
    SoundManager::playSound(SOUND_MENU_BUTTON);
    LoginModel::GetInstance().ReqPCLogin(account["account"].text(), account["password"].text());
}

void constructUI_WIN32(Node& menu, const Value& accounts) {
    for (const auto& button : menu.children()) button->setVisible(false);
    menu.add(make<DesktopLogin>(accounts));
}

}  // namespace game
