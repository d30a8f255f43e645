/*
 * Keeps at most one waiting question of each rank and puts the highest on the screen as a box. A
 * request goes from the static functions to the one `Questions` object, which opens a box with its
 * own copy of the question. A pressed button comes back through `Close`: the question leaves the
 * waiting ones, its answer is heard, and the next one is shown. While anything waits, a ticker
 * repeats `show`, which notices lost owners, closed boxes and the tutorial's end.
 */
#include "game/shell/screens/MessageBoxUILayer.h"

#include <map>

#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/log/Log.h"
#include "game/notices/App.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using Question = MessageBoxUILayer::Question;

constexpr int kAboveToasts = 10000;
constexpr float kSmallLetters = 21;

// The order counts: the map of waiting questions sorts by it, and `show` keeps what is at least
// `Needed` when its box vanishes.
enum class Rank { Notice, Question, Needed, Forced };

Rank rankOf(const Question& question) {
    if (question.forced) return Rank::Forced;
    if (question.needed) return Rank::Needed;
    // A cancel button alone makes a question, even if nobody hears the answer.
    return question.answer || !question.cancel.empty() ? Rank::Question : Rank::Notice;
}

// What the player is to be told and asked, one of each rank. The highest is on the screen.
class Questions : public engine::Ref, public CXSingleton<Questions> {
public:
    void ask(Question question) {
        // Clears away what has gone since the last call, so that `shown_` is true to the screen
        // before it is compared.
        show();
        const Rank rank = rankOf(question);
        // Without this the old box would stay: `show` leaves the screen alone when the rank on it
        // is still the highest.
        if (shown_ == rank) close();
        waiting_[rank] = std::move(question);
        show();
        // Nobody reports here that an owner has gone, a scene has come or the tutorial is over, so
        // `show` has to look again and again. It cancels this itself once nothing waits.
        engine::ticker().every(this, "show", 0, [this](float) { show(); });
    }

    bool asks(const engine::Ref* owner) {
        show();
        return std::ranges::any_of(waiting_,
                                   [owner](auto& one) { return one.second.answer.belongsTo(owner); });
    }

    // Counts answers without an owner, too, but not a question that has only a cancel button and
    // no answer.
    bool othersAsk(const engine::Ref* owner) {
        show();
        return std::ranges::any_of(waiting_, [owner](auto& one) {
            return one.second.answer && !one.second.answer.belongsTo(owner);
        });
    }

    // Nothing is heard. If the box on the screen was his, its rank is now missing from the map,
    // and `show` closes it and opens the next.
    void withdraw(const engine::Ref* owner) {
        std::erase_if(waiting_, [owner](auto& one) { return one.second.answer.belongsTo(owner); });
        show();
    }

    void answered() {
        if (shown_) waiting_.erase(*shown_);
        close();
    }

    // Puts on the screen what belongs there now.
    void show() {
        if (shown_ && !box_) {  // somebody else has closed it, or the scene has gone
            // A notice or a question counts as done when its box was closed from elsewhere. A
            // needed or forced one stays in the map and is opened again below.
            if (*shown_ < Rank::Needed) waiting_.erase(*shown_);
            shown_.reset();
        }
        const bool tutorial = isPlayed(Play::Tutorial);
        std::erase_if(waiting_, [tutorial](auto& one) {
            return one.second.answer.isLost() || (tutorial && one.first != Rank::Forced);
        });
        // In the tutorial nothing counts as highest, so an open box closes, while a forced
        // question stays in the map for later.
        const auto highest = tutorial ? waiting_.end() : waiting_.begin();
        if (highest != waiting_.end() && shown_ == highest->first) return;
        close();
        if (waiting_.empty()) engine::ticker().cancel(this, "show");
        // Without a scene the question keeps waiting, and the ticker tries again.
        if (highest == waiting_.end() || !UIManager::GetInstance().GetCurrentScene()) return;
        shown_ = highest->first;
        // If no box opens, `box_` is null and the next call treats it as closed: a notice is
        // dropped, a forced question is tried once more.
        box_ = openScreen<MessageBoxUILayer>(highest->second);
    }

private:
    void close() {
        shown_.reset();
        // `box_` is emptied before `Hide`, so the box is forgotten at once, though it may live
        // until the end of the frame.
        if (MessageBoxUILayer* box = std::exchange(box_, {}).get()) box->Hide();
    }

    std::map<Rank, Question, std::greater<>> waiting_;  // the one that is shown included
    std::optional<Rank> shown_;
    engine::Weak<MessageBoxUILayer> box_;
};

void quit(int button) {
    if (button != MessageBoxUILayer::kOk) return;
    engine::notices().post(NOTIFY_ON_QUIT);
    SoundManager::pauseMusic();
    engine::stage().end();
}

}  // namespace

void MessageBoxUILayer::ShowMessage(Question question) {
    Questions::GetInstance().ask(std::move(question));
}

void MessageBoxUILayer::Ask(std::string_view text, engine::Ref* owner, std::function<void()> yes,
                            std::string ok) {
    // Only `kOk` gets through; a cancel or the back key closes the box without a word to the
    // owner.
    const auto answer = [yes = std::move(yes)](int button) {
        if (button == kOk) yes();
    };
    ShowMessage(
        {.text = std::string(text), .ok = std::move(ok), .cancel = "取消", .answer = {owner, answer}});
}

bool MessageBoxUILayer::Asks(const engine::Ref* owner) {
    return Questions::GetInstance().asks(owner);
}

bool MessageBoxUILayer::OthersAsk(const engine::Ref* owner) {
    return Questions::GetInstance().othersAsk(owner);
}

void MessageBoxUILayer::Withdraw(const engine::Ref* owner) {
    Questions::GetInstance().withdraw(owner);
}

void MessageBoxUILayer::AskToQuit() {
    // An open box keeps its place; otherwise this question could push out another of its rank,
    // whose answer would be lost.
    if (!UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX))
        ShowMessage({.text = textOf("logoutTips"), .cancel = textOf("cancelText"), .answer = quit});
}

MessageBoxUILayer::MessageBoxUILayer(const Question& question)
    : UIBaseLayer({.type = UI_TYPE_MESSAGE_BOX, .popUp = true},
                  {.layout = "UI/MessageBox/MessageBoxLayer.csb",
                   .widgets = {{"Button_ok", &m_btnOk, &MessageBoxUILayer::OnBtnOkClick},
                               {"Button_cancel", &m_btnCancel, &MessageBoxUILayer::OnBtnCancelClick},
                               {"Scroll_tips", &m_scroll},
                               {"Text_tips", &m_txtTips}}}),
      m_question(question) {
    setZ(kAboveToasts);
}

void MessageBoxUILayer::Start() {
    engine::setText(FindChildNode(m_btnOk, "TextForButton"), m_question.ok);
    // Has to come before `HideCancel`, which takes this button out of the tree.
    engine::setText(FindChildNode(m_btnCancel, "TextForButton"), m_question.cancel);
    if (m_question.cancel.empty()) HideCancel();
    m_question.tipsPre.empty() ? ShowText() : ShowSummary();
}

// A long text has smaller letters, and scrolls where that isn't enough.
void MessageBoxUILayer::ShowText() {
    const engine::Size room = m_scroll->size();
    m_txtTips->setText(m_question.text);
    if (m_txtTips->size().height > room.height) {
        engine::TextStyle style = m_txtTips->style();
        style.size = kSmallLetters;
        m_txtTips->setStyle(style);
    }
    // Never lower than the window: with room for 200, a text of 120 gets an inner height of 200
    // and is put at 100, one of 500 gets 500 and is put at 250.
    const float height = std::max(m_txtTips->size().height, room.height);
    m_scroll->setInnerSize({room.width, height});
    m_txtTips->setPosition({room.width / 2, height / 2});
    m_scroll->jumpToTop();
}

void MessageBoxUILayer::HideCancel() {
    // Halfway between the two: with the buttons at 400 and 200, the remaining one goes to 300.
    m_btnOk->setPosition({(m_btnOk->position().x + m_btnCancel->position().x) / 2, m_btnOk->position().y});
    m_btnCancel->removeFromParent();
}

void MessageBoxUILayer::ShowSummary() {
    engine::show(m_scroll, false);
    engine::setText(FindChildNode("txt_summaryPre"), m_question.tipsPre);
    for (const char* part : {"txt_title", "txt_summaryPre", "txt_summaryEnd", "sp_zozuv"})
        engine::show(FindChildNode(part), true);
}

bool MessageBoxUILayer::OnKeyReleased(int code) {
    if (code != engine::kBackKey) return false;
    Close(m_question.cancel.empty() ? kOk : kCancel);
    return true;
}

// Closed first, for the answer may open another box.
void MessageBoxUILayer::Close(int button) {
    SoundManager::playSound(SOUND_CLOSE);
    if (button == kOk) {
        const char* heard = m_question.answer ? "call m_callback" : "m_callback = nullptr";
        note(std::string("MessageBoxUILayer::OnBtnOkClick, ") + heard);
    }
    // Erases the waiting question; the answer called next is the box's own copy. In the other
    // order, a new question of the same rank asked by the answer would be erased.
    Questions::GetInstance().answered();
    m_question.answer(button);
    // If the answer has asked nothing, this brings up what waited below.
    Questions::GetInstance().show();
}

}  // namespace game
