// The one notice and question box of the client. It closes the one before, whose callback is then never
// called:
//
//     MessageBoxUILayer::ShowMessage(textOf("buySuccess"));
//     MessageBoxUILayer::ShowMessage(textOf("logoutTips"), true, [](int button) {
//         if (button == MessageBoxUILayer::kOk) ...
//     });
//
// The back key answers a box that has only one button. While the tutorial runs there are no boxes. A callback
// may turn the open box into a second question:
//
//     auto* box = UIManager::GetInstance().GetUILayer<MessageBoxUILayer>(UI_TYPE_MESSAGE_BOX);
//     box->SetTips(textOf("TellHimConfirm"));
//     box->SetButtonTexts(textOf("confirmText"), textOf("cancelText"));
//     box->SetCallback(send);
//     box->SetCloseOnOk(false);      // stays open when this callback returns; `send` sets it again
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class MessageBoxUILayer : public UIBaseLayer {
public:
    static constexpr int kCancel = 0, kOk = 1;
    using Callback = std::function<void(int button)>;

    // With a text before it (a rank, say) the box shows a summary with a title and a picture instead of the
    // text.
    static void ShowMessage(std::string_view text, bool showCancel = false, Callback callback = {},
                            std::string_view okText = "确定", std::string_view cancelText = "取消",
                            std::string_view tipsPre = {});
    // Whether to quit the game; not before a box with one button is answered.
    static void AskToQuit();

    MessageBoxUILayer();
    bool Show() override;
    void SetLand(bool land) override;  // turns the panel alone

    void SetTips(std::string_view text);
    void SetButtonTexts(std::string_view ok, std::string_view cancel);
    void SetCallback(Callback callback) { m_callback = std::move(callback); }
    void SetCloseOnOk(bool close) { m_bCloseOnOk = close; }

private:
    bool OnKeyReleased(int code) override;
    void HideCancel();
    void ShowSummary(std::string_view before);
    void OnBtnOkClick();
    void OnBtnCancelClick();
    void Answer(int button);

    engine::Node *m_btnOk = nullptr, *m_btnCancel = nullptr, *m_txtTips = nullptr;
    Callback m_callback;
    bool m_bCloseOnOk = true;
};

}  // namespace game
