#include "game/shell/screens/MessageBoxUILayer.h"

#include "engine/loop/MainQueue.h"
#include "engine/scene/Stage.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/UIManager.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

void quit(int button) {
    if (button != MessageBoxUILayer::kOk) return;
    engine::notices().post(NOTIFY_ON_QUIT);
    SoundManager::pauseMusic();
    engine::stage().end();
}

}  // namespace

MessageBoxUILayer::MessageBoxUILayer()
    : UIBaseLayer({.type = UI_TYPE_MESSAGE_BOX,
                   .layout = "UI/MessageBox/MessageBoxLayer.csb",
                   .replace = true,
                   .blockAllTouch = true,
                   .widgets = {{"Button_ok", &MessageBoxUILayer::m_btnOk, &MessageBoxUILayer::OnBtnOkClick},
                               {"Button_cancel", &MessageBoxUILayer::m_btnCancel,
                                &MessageBoxUILayer::OnBtnCancelClick},
                               {"Text_tips", &MessageBoxUILayer::m_txtTips}},
                   .lowRatioMoves = {{"Sp_bg", 0.5f}}}) {}

void MessageBoxUILayer::ShowMessage(std::string_view text, bool showCancel, Callback callback,
                                    std::string_view okText, std::string_view cancelText,
                                    std::string_view tipsPre) {
    auto* box = openScreen<MessageBoxUILayer>();
    if (!box) return;
    box->SetTips(text);
    box->SetButtonTexts(okText, cancelText);
    box->SetCallback(std::move(callback));
    if (!showCancel) box->HideCancel();
    if (!tipsPre.empty()) box->ShowSummary(tipsPre);
    if (isPlayed(Play::FlipVariant)) box->SetLand(true);
}

void MessageBoxUILayer::AskToQuit() {
    const auto* open = UIManager::GetInstance().GetUILayer<MessageBoxUILayer>(UI_TYPE_MESSAGE_BOX);
    if (!open || open->m_btnCancel) ShowMessage(textOf("logoutTips"), true, quit);
}

// A box that is open when the tutorial starts goes with the first that would follow it.
bool MessageBoxUILayer::Show() {
    if (!isPlayed(Play::Tutorial)) return UIBaseLayer::Show();
    if (auto* open = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)) open->Hide();
    return false;
}

void MessageBoxUILayer::SetLand(bool land) {
    if (engine::Node* panel = FindChildNode("Sp_bg")) panel->setRotation(land ? 270 : 0);
}

void MessageBoxUILayer::SetTips(std::string_view text) {
    engine::setText(m_txtTips, text);
}

void MessageBoxUILayer::SetButtonTexts(std::string_view ok, std::string_view cancel) {
    engine::setText(FindChildNode(m_btnOk, "TextForButton"), ok);
    if (m_btnCancel) engine::setText(FindChildNode(m_btnCancel, "TextForButton"), cancel);
}

void MessageBoxUILayer::HideCancel() {
    if (!m_btnOk || !m_btnCancel) return;
    m_btnOk->setPosition({(m_btnOk->position().x + m_btnCancel->position().x) / 2, m_btnOk->position().y});
    engine::remove(std::exchange(m_btnCancel, nullptr));
}

void MessageBoxUILayer::ShowSummary(std::string_view before) {
    engine::show(m_txtTips, false);
    engine::setText(FindChildNode("txt_summaryPre"), before);
    for (const char* part : {"txt_title", "txt_summaryPre", "txt_summaryEnd", "sp_zozuv"})
        engine::show(FindChildNode(part), true);
}

// The key goes on to the screens below, which must still find the box open.
bool MessageBoxUILayer::OnKeyReleased(int code) {
    if (code != engine::kBackKey || m_btnCancel) return false;
    engine::mainQueue().post(engine::Weak<MessageBoxUILayer>(this), [](MessageBoxUILayer& box) {
        if (box.parent()) box.OnBtnOkClick();
    });
    return true;
}

void MessageBoxUILayer::OnBtnOkClick() {
    Answer(kOk);
    if (m_bCloseOnOk && parent()) Hide();
}

void MessageBoxUILayer::OnBtnCancelClick() {
    Answer(kCancel);
    if (parent()) Hide();
}

// The callback may open another box, or set another callback.
void MessageBoxUILayer::Answer(int button) {
    SoundManager::playSound(SOUND_CLOSE);
    if (const Callback callback = m_callback) callback(button);
}

}  // namespace game
