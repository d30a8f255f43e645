// The one notice and question box of the client.
//
//     MessageBoxUILayer::ShowMessage(textOf("buySuccess"));
//     MessageBoxUILayer::Ask(textOf("confirm_request_exit_tips"), this, [this] { OnQuitRoom(); });    // hears a yes
//     MessageBoxUILayer::ShowMessage({.text = textOf("TellHim"),
//                                     .cancel = textOf("TellHimNext"),
//                                     .answer = {this, [this](int button) { ... }}});
//
// - An answer is heard by its owner: when he goes, so does the box. A function that needs no owner, because it holds
//   nothing, may stand alone: {.answer = [](int) { ... }}.
// - One box is shown at a time. A forced one stands above a needed one, that above a question, a question above a notice,
//   and all stand above every other screen. What is lower waits for its turn; of equal rank, the latest takes the place of
//   the one before, whose answer nobody hears then.
// - A forced box stays until it is answered, also when the scene changes.
// - The back key presses the cancel button, or the only one.
// - While the tutorial runs there are no boxes; forced ones wait for its end.
#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class MessageBoxUILayer : public UIBaseLayer {
public:
    static constexpr int kCancel = 0, kOk = 1;

    class Answer {
    public:
        Answer() = default;
        template <class Owner, class Function>
        Answer(Owner* owner, Function heard) : owner_(owner), isOwned_(true) {
            if constexpr (std::is_member_function_pointer_v<Function>)
                heard_ = [owner, heard](int button) { std::invoke(heard, *owner, button); };
            else
                heard_ = std::move(heard);
        }
        template <class Function>
        requires std::is_convertible_v<Function, void (*)(int)> Answer(Function heard)
            : heard_(static_cast<void (*)(int)>(heard)) {}

        explicit operator bool() const { return bool(heard_); }
        bool isLost() const { return isOwned_ && !owner_; }
        bool belongsTo(const engine::Ref* owner) const { return isOwned_ && owner_.get() == owner; }
        void operator()(int button) const {
            if (heard_ && !isLost()) heard_(button);
        }

    private:
        engine::Weak<engine::Ref> owner_;
        bool isOwned_ = false;
        std::function<void(int button)> heard_;
    };

    struct Question {
        std::string text;
        std::string ok = "确定";
        std::string cancel{};  // none: there is only the other button
        // A rank, say: the box shows a summary with a title and a picture instead of the text.
        std::string tipsPre{};
        Answer answer{};
        bool needed = false;  // its owner can't go on without an answer
        bool forced = false;
    };

    static void ShowMessage(Question question);
    static void ShowMessage(std::string_view text) { ShowMessage(Question{.text = std::string(text)}); }
    static void Ask(std::string_view text, engine::Ref* owner, std::function<void()> yes,
                    std::string ok = "确定");
    static bool Asks(const engine::Ref* owner);      // his question is open, or waits for its turn
    static bool OthersAsk(const engine::Ref* owner);  // somebody else waits for an answer; a notice has none
    static void Withdraw(const engine::Ref* owner);  // he knows the answer by now
    static void AskToQuit();                         // unless a box is open

    explicit MessageBoxUILayer(const Question& question);

private:
    void Start() override;
    bool OnKeyReleased(int code) override;
    void ShowText();
    void HideCancel();
    void ShowSummary();
    void OnBtnOkClick() { Close(kOk); }
    void OnBtnCancelClick() { Close(kCancel); }
    void Close(int button);

    Question m_question;
    engine::Node *m_btnOk = nullptr, *m_btnCancel = nullptr;
    engine::Text* m_txtTips = nullptr;
    engine::ScrollView* m_scroll = nullptr;
};

}  // namespace game
