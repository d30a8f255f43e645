/*
 * Lets a player pick a phrase, an emoji or words of his own, and sends each of them through
 * sendMessage, which posts the text and closes the panel. LastPage outlives the panel and
 * remembers which side and which emoji tab were open, while GameModel keeps words not yet sent.
 * onCreate fills the pages first and then restores that state.
 */
#include "game/screens/chat/ChatLayer.h"

#include "engine/ui/Ui.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/notices/Table.h"
#include "game/playing/Playing.h"
#include "game/screens/chat/Offers.h"
#include "game/shell/screens/ways/AtTable.h"
#include "hall/platform/text/Utf8.h"

namespace game {
namespace {

constexpr int kAboveTheTable = 9999;

// What the next panel opens with.
struct LastPage : CXSingleton<LastPage> {
    bool emojis = false;
    int tab = 0;
};

void light(engine::Node* button, bool on) {
    engine::show(engine::find(button, "Highlight"), on);
    if (engine::Node* icon = engine::find(button, "Icon")) icon->setOpacity(on ? 255 : 180);
}

}  // namespace

ChatLayer::ChatLayer()
    : AbstractLayer(
          {.type = UI_TYPE_CHAT, .popUp = isPlayed(Play::FlipVariant), .showMask = false},
          {.layout = isPlayed(Play::FlipVariant) ? "MainUI/ChatLayerVertical.csb" : "MainUI/ChatLayer.csb",
           .widgets = {{"ButtonEmoji", &m_btnEmoji, [this] { onMessageTypeChanged(true); }},
                       {"ButtonText", &m_btnText, [this] { onMessageTypeChanged(false); }},
                       {"PanelText", &m_panelText},
                       {"PanelText/ListView", &m_phrases},
                       {"PanelEmoji", &m_panelEmoji},
                       {"PanelEmoji/Tabs", &m_tabs},
                       {"EmojiContainer", &m_pages},
                       {"EmojiContainer/Free", &m_free},
                       {"EmojiContainer/Army", &m_army},
                       {"MessageField", &m_field},
                       {"ButtonSend", &ChatLayer::onSendClicked}}}) {
    setZ(kAboveTheTable);
}

void ChatLayer::onCreate() {
    initInternalMessagePanel();
    initEmojiPanel(*m_free, EMOJI_TYPE_DEFAULT);
    initEmojiPanel(*m_army, EMOJI_TYPE_KIND);
    m_field->setText(GameModel::GetInstance().m_strChatInput);
    // A page turned by hand checks its tab, and a tab that changes scrolls to its page in
    // onEmojiTabChanged.
    m_pages->onTurn([this](engine::PageView& pages) { m_tabs.setChecked(pages.page()); });
    m_tabs.setChecked(LastPage::GetInstance().tab);
    // Jumps where a change of tab scrolls, so the panel opens on the page without moving there.
    m_pages->jumpToPage(LastPage::GetInstance().tab);
    onMessageTypeChanged(LastPage::GetInstance().emojis);
}

void ChatLayer::onStop() {
    m_field->close();
    GameModel::GetInstance().m_strChatInput = m_field->text();
}

void ChatLayer::initInternalMessagePanel() {
    offerPhrases(*m_phrases, [this](const std::string& phrase) { sendMessage(phrase); });
}

void ChatLayer::initEmojiPanel(engine::ScrollView& page, EmojiType set) {
    constexpr float kCell = 100, kPicture = 88;
    const std::vector<int> codes = emojisOf(set);
    // At least one column, since a page narrower than a cell would otherwise make the next line
    // divide by zero.
    const int columns = std::max(1, int(page.size().width / kCell));
    // Rounded up: ten emojis in four columns give (10 + 3) / 4 = 3 rows, and none at all gives 0.
    const int rows = (int(codes.size()) + columns - 1) / columns;
    page.setInnerSize({page.size().width, float(rows) * kCell});
    const float top = page.inner().size().height - kCell / 2;
    for (int i = 0; i < int(codes.size()); ++i) {
        const auto button =
            emojiButton(codes[i], kPicture, [this, code = codes[i]] { onEmojiClicked(code); });
        // Rows are counted down from the top. With four columns the sixth button, i = 5, stands in
        // column 1 and row 1, at x = 150 and 100 below the first row.
        button->setPosition({float(i % columns) * kCell + kCell / 2, top - float(i / columns) * kCell});
        page.add(button);
    }
    page.jumpToTop();
}

void ChatLayer::onMessageTypeChanged(bool emojis) {
    LastPage::GetInstance().emojis = emojis;
    engine::show(m_panelEmoji, emojis);
    engine::show(m_panelText, !emojis);
    light(m_btnEmoji, emojis);
    light(m_btnText, !emojis);
}

void ChatLayer::onEmojiTabChanged(int tab) {
    LastPage::GetInstance().tab = tab;
    m_pages->scrollToPage(tab);
}

// --- what he says

void ChatLayer::onEmojiClicked(int code) {
    // The hundreds of a code are its set. This set is open to those whose VIP level grants it or
    // who own the item; others are led to the shop, and the panel closes only if that opens.
    // Without the player's data or a configuration for his level nothing happens.
    if (code / 100 == EMOJI_TYPE_KIND) {
        const PlayerModel& players = PlayerModel::GetInstance();
        const PlayerOnlineInfo* me = players.GetMyInfo();
        const TVIPPowerCfg* power = me ? players.GetVipPowerCfg(me->iVipLevel) : nullptr;
        if (!power) return;
        if (power->iFlag == 0 && !ItemModel::GetInstance().GetItemInfo(kEmojiSetItem)) {
            if (openScreen(ways::EmojiShop)) Hide();
            return;
        }
    }
    // The "@" is how ChatPaoPaoLayer::setString tells an emoji from a text.
    sendMessage("@" + std::to_string(code));
}

void ChatLayer::setCustomInputEnable(bool enable) {
    engine::setEnabled(FindChildNode("ButtonSend"), enable);
    engine::setEnabled(m_field, enable);
    m_field->setPlaceholder(PlayerModel::GetInstance().getTips(enable ? "ChatEnable" : "ChatDisable"));
}

void ChatLayer::onSendClicked() {
    const std::string text = m_field->text();
    // Emptied before sending, because sendMessage closes the panel and onStop keeps whatever the
    // field still holds for the next one.
    m_field->setText("");
    sendMessage(text);
}

void ChatLayer::sendMessage(std::string_view text) {
    constexpr std::size_t kLongest = 255;
    // An empty text is not sent and leaves the panel open.
    if (text.empty()) return;
    engine::notices().post(send_chat_message, std::string(ZKGPlatform::CutUtf8(text, kLongest)));
    Hide();
}

}  // namespace game
