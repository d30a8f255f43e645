/*
 * Shows the report of one finished game from a mail: result, place, gains, both sides' names and
 * up to three rewards. Start turns the record into a table of label names and texts, writes them
 * in one loop and then lets ShowRewards fill or hide the lower part. The mail must carry a game
 * record, since it is dereferenced without a check. The confirming button claims through the base
 * class and then asks for the player's own figures again.
 */
#include "game/screens/mail/GameRecordMailUILayer.h"

#include "game/models/MatchModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/mail/MailItemView.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/text/StringParser.h"
#include "hall/platform/text/Utf8.h"

namespace game {
namespace {

using engine::setText;
using engine::show;

// A negative number brings its own minus sign, so only the plus is added: 1200 gives "+1200", -50
// gives "-50" and 0 gives "+0".
std::string change(std::int64_t amount) {
    return (amount < 0 ? "" : "+") + std::to_string(amount);
}

// An empty second name means that the side had one player, and then the comma goes too.
std::string both(const std::array<std::string, 2>& names) {
    return displayNick(names[0]) + (names[1].empty() ? "" : "," + displayNick(names[1]));
}

// "金冠  7天", "点券  X 2"
std::string rewardText(const TItemInfoCfg& item, std::int16_t amount) {
    constexpr std::uint16_t kForEver = 500;  // days
    const std::string count = std::to_string(amount);
    if (!item.isTimed()) return item.szName + "  X " + count;
    // Compared without a sign: 7 is a number of days, 600 is for ever, and a negative amount such
    // as -1 turns into 65535 and so is for ever as well.
    const bool ends = std::uint16_t(amount) < kForEver;
    return item.szName + "  " + (ends ? count + textOf("loginCountEnd") : textOf("item_forever"));
}

}  // namespace

GameRecordMailUILayer::GameRecordMailUILayer(const Mail& mail)
    : MailPopUp(UI_TYPE_GAME_RECORD_MAIL,
                {.layout = "UI/MailUI/Node_Mail_Game_Record.csb",
                 .widgets = {{"Button_ok", &GameRecordMailUILayer::OnBtnOkClick},
                             {"Button_close", &GameRecordMailUILayer::Hide}}},
                mail) {}

void GameRecordMailUILayer::Start() {
    constexpr std::size_t kLongestTitle = 40;
    const GameRecordMail& game = *m_mail.game;
    // The record keeps its scene as text, so the number is turned into text for the comparison. A
    // match shows the star label in place of the coin label.
    const bool isMatch = game.sceneId == std::to_string(MatchModel::kScene);
    const std::pair<const char*, std::string> texts[] = {
        {"Text_title", std::string(ZKGPlatform::CutUtf8(m_mail.title, kLongestTitle))},
        {"Text_time_date", game.time},
        {"Text_result_datails", outcomeOf(game)},
        {"Text_gameType_date", sceneOf(game)},
        {"Text_coinNum", change(game.coins)},
        {"Text_expNum", change(game.experience)},
        {"Text_junxianNum", change(game.rankPoints)},
        {"Text_we_name", both(game.ownSide)},
        {"Text_enemy_name", both(game.otherSide)},
    };
    for (const auto& [label, text] : texts) setText(FindChildNode(label), text);
    show(FindChildNode("Text_reward_star"), isMatch);
    show(FindChildNode("Text_reward_coin"), !isMatch);
    ShowRewards();
}

// Without any the players' names stand in the middle of the room that is left.
void GameRecordMailUILayer::ShowRewards() {
    constexpr std::size_t kMost = 3;
    const auto& rewards = m_mail.game->rewards;
    show(FindChildNode("Image_rewards"), !rewards.empty());
    if (rewards.empty()) {
        engine::Node& names = NeedChildNode("detail");
        // The shift is relative to where the node stands, so a second call on the same layer would
        // move the names by another 24.
        names.setPosition(names.position() + engine::Vec2{0, 24});
    }
    // The labels are numbered from 0 to 2; a fourth reward is passed over.
    for (std::size_t i = 0; i < std::min(rewards.size(), kMost); ++i) {
        const TItemInfoCfg* item = ItemModel::GetItemCfg(rewards[i].itemId);
        if (!item) return;
        setText(FindChildNode("Text_reward_item_" + std::to_string(i)), rewardText(*item, rewards[i].amount));
    }
}

void GameRecordMailUILayer::OnBtnOkClick() {
    Confirm();
    PlayerModel& players = PlayerModel::GetInstance();
    players.ReqPersonalInfo(players.GetMyUin(), LogicSvc_PersonalInfo::BIT_FLAG_QUERY_SCENE_INFO);
}

}  // namespace game
