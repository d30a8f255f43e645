/*
 * Turns a tap or typed words into a text and sends it one way: phrases, emojis and the field all
 * end in say(), which puts up a bubble, posts the text and hides the panel. What others say enters
 * through chatWordReceivedShowAction() and shares just the last step, generatePopTipSprite(). The
 * bubbles belong to the current scene and not to the panel, so they outlive its closing and can
 * appear while it is closed. The tag on a bubble is the sole record of whose it is. Pages of
 * emojis are built anew when they come into view or the kind changes.
 */
#include "game/screens/chat/ChatPopLayer.h"

#include "engine/scene/Picture.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Ui.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/notices/Table.h"
#include "game/screens/chat/ChatPaoPaoSprite.h"
#include "game/screens/chat/EmotionObject.h"
#include "game/screens/chat/Offers.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

// Seat 2's bubble has the tag 10002. The earlier bubble is found by this tag alone, so other
// children of the scene must keep out of the range.
constexpr int kBubbles = 10000;  // the tag of seat 0's
constexpr int kAboveTheTable = 1000;

}  // namespace

ChatPopLayer::ChatPopLayer(HeadIconPosition getHeadIconPosition)
    : AbstractLayer({.type = UI_TYPE_CHAT, .showMask = false},
                    {.layout = "UI/ChatPopUI/ChatPopLayer.csb",
                     .widgets = {{"Tabs", &m_tabs},
                                 {"PanelText", &m_panelText},
                                 {"PanelText/ListView", &m_phrases},
                                 {"PanelEmoji", &m_panelEmoji},
                                 {"PanelEmoji/Kinds", &m_kinds},
                                 {"Pages", &m_pages},
                                 {"Dots", &m_dots},
                                 {"TextField", &m_field, &ChatPopLayer::limitText},
                                 {"Button_send", &ChatPopLayer::sendTyped}}}),
      m_getHeadIconPosition(std::move(getHeadIconPosition)) {
    setZ(kAboveTheTable);
}

void ChatPopLayer::onCreate() {
    m_field->setPlaceholder(textOf("talksometing"));
    engine::setText(FindChildNode("Kinds/Left/Text"), textOf("defaultEmotionText"));
    engine::setText(FindChildNode("Kinds/Right/Text"), textOf("ekindEmotionText"));
    offerPhrases(*m_phrases, [this](const std::string& phrase) {
        SoundManager::playSoundWithFilePath("music/liaotianfasong.mp3");
        say(phrase);
    });
    m_pages->onTurn([this](engine::PageView&) { updateSlideSprite(); });
}

void ChatPopLayer::onStart() {
    m_field->setText("");
    m_kinds.setChecked(0);
    m_tabs.setChecked(0);
    // Comes last, so that the phrases are in view whatever the two groups above have called back.
    showEmotions(false);
}

// While he writes, a tap beside the panel only ends that.
void ChatPopLayer::onTouchOutside() {
    m_field->editing() ? m_field->close() : Hide();
}

// --- emojis

void ChatPopLayer::showEmotions(bool emotions) {
    engine::show(m_panelText, !emotions);
    engine::show(m_panelEmoji, emotions);
    if (emotions) CreateEmotionLayout(m_kinds.open());
}

void ChatPopLayer::CreateEmotionLayout(int kind) {
    constexpr int kAcross = 4, kOnPage = 8;
    const std::vector<int> codes = emojisOf(kind == 1 ? EMOJI_TYPE_KIND : EMOJI_TYPE_DEFAULT);
    // Eight on a page with four across makes two rows, so a cell is 4/8 of the page's height.
    const engine::Size page = m_pages->size(), cell{page.width / kAcross, page.height * kAcross / kOnPage};
    m_pages->removeAllChildren();
    m_dots->removeAllChildren();
    engine::Own<engine::Panel> shown;
    for (int i = 0; i < int(codes.size()); ++i) {
        // Index 9 has place 1 on the second page. Place 0 begins a page together with its dot,
        // which keeps the two counts equal.
        const int place = i % kOnPage;
        if (place == 0) {
            shown = engine::make<engine::Panel>(page);
            m_pages->add(shown);
            m_dots->add(engine::Picture::create("UI/ChatPopUI/dot.png"));
        }
        const auto button =
            emojiButton(codes[i], cell.height * 0.85f, [this, code = codes[i]] { setEmotionName(code); });
        // The middle of the cell, with y counted from the bottom. Place 5 is in column 1 of row 1:
        // 1.5 cells from the left and 1.5 below the top. The division by kAcross has to stay one
        // of integers.
        button->setPosition({cell.width * (float(place % kAcross) + 0.5f),
                             page.height - cell.height * (float(place / kAcross) + 0.5f)});
        shown->add(button);
    }
    m_pages->jumpToPage(0);
    // The dots have just been made and have no position yet, so they are laid out here and not
    // left to the next turn of a page.
    updateSlideSprite();
}

void ChatPopLayer::updateSlideSprite() {
    constexpr float kStep = 30;
    const auto& dots = m_dots->children();
    for (int i = 0; i < int(dots.size()); ++i) {
        // Centres the row on the node: three dots stand at -30, 0 and 30, two at -15 and 15. With
        // no dots the loop doesn't run, so size() - 1 can't wrap round.
        dots[i]->setPosition({kStep * (float(i) - float(dots.size() - 1) / 2), 0});
        dots[i]->setOpacity(i == m_pages->page() ? 255 : 90);
    }
}

void ChatPopLayer::setEmotionName(int code) {
    // The hundreds name the set: 20003 / 100 is 200, 10105 / 100 is 101. On a refusal nothing is
    // said, and this method leaves the panel open.
    if (code / 100 == EMOJI_TYPE_KIND && !MyPropertyStoreManager::GetInstance().judgeEmotionID()) return;
    say(emotionName(code));
}

// --- words of his own

void ChatPopLayer::limitText(engine::TextField& field, engine::TextField::Edit edit) {
    constexpr int kLongest = 24;
    // Cuts after an insertion only. The cut text ends in "..." and so is itself longer than 24
    // characters; if erasing were checked too, the dots would come back at each attempt to remove
    // one.
    if (edit == engine::TextField::Edit::Inserted && Utils::getUtf8Length(field.text()) > kLongest)
        field.setText(Utils::CutUTF8StringWithWidth(field.text(), kLongest));
}

void ChatPopLayer::sendTyped() {
    SoundManager::playSoundWithFilePath("music/liaotianfasong.mp3");
    // With an empty field the sound is heard, but the panel stays. The field isn't cleared here,
    // as onStart() does that at the next opening.
    if (const std::string text = m_field->text(); !text.empty()) say(text);
}

// --- what is said

void ChatPopLayer::say(const std::string& text) {
    // His own bubble is put up at once, without waiting for the table. That is why
    // chatWordReceivedShowAction() turns seat 0 away.
    generatePopTipSprite(0, text);
    SoundManager::playSound(SOUND_CHAT_MSG);
    engine::notices().post(send_chat_message, text);
    Hide();
}

void ChatPopLayer::chatWordReceivedShowAction(int seat, const std::string& text) {
    if (seat <= 0) return;  // he has seen it already
    SoundManager::playSound(SOUND_CHAT_MSG);
    generatePopTipSprite(seat, text);
}

// In place of what the seat has said before.
void ChatPopLayer::generatePopTipSprite(int seat, const std::string& text) {
    engine::Scene* table = UIManager::GetInstance().GetCurrentScene();
    if (!table) return;
    // Happens before the new bubble is made, so a text that yields none, such as an emoji nobody
    // has drawn, still clears what the seat said before.
    table->removeByTag(kBubbles + seat);
    const auto bubble = seat == 0 ? ChatPaoPaoSprite::createMeChatInputWordPaoPao(text)
                                  : ChatPaoPaoSprite::createRightChatInputWordPaoPao(text, seat);
    if (!bubble) return;
    const engine::Vec2 head = m_getHeadIconPosition(seat);
    const engine::Size room = engine::stage().size(), size = bubble->size();
    const bool isLeft = seat == 1 || seat == 2;
    // At seats 1 and 2 the bubble ends at the head: one 235 wide at a head with x 1040 starts at
    // 805. With the head at 100 it would start at -135 and is moved to 0. std::clamp() needs a
    // bubble no larger than the stage.
    bubble->setPosition({std::clamp(isLeft ? head.x - size.width : head.x, 0.f, room.width - size.width),
                         std::clamp(head.y, 0.f, room.height - size.height)});
    table->add(bubble, kAboveTheTable, kBubbles + seat);
}

}  // namespace game
