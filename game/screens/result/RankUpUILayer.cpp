/*
 * Puts the player and the friend next behind him in the week's ranking side by side, and can send
 * that friend a message. init picks the two rows and refuses if either can't be shown; Start draws
 * them from the copies it kept. The button leads through two message boxes to SendMsgFriend, which
 * sends by the platform of the login. The outcome comes back later as a share notice, and success
 * turns the button off.
 */
#include "game/screens/result/RankUpUILayer.h"

#include "engine/ui/Ui.h"
#include "game/bridge/account/Invites.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/log/Log.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/sharing/Sharing.h"
#include "game/notices/Replays.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/widgets/Head.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// Serves both the first question and the letter itself, so the player sees beforehand the words
// his friend will get.
std::string newsOf(int place) {
    return textOf("RankUpPre") + std::to_string(place) + textOf("RankUpEnd");
}

}  // namespace

RankUpUILayer::RankUpUILayer()
    : UIBaseLayer({.type = UI_TYPE_RANK_UP, .popUp = true},
                  {.layout = isPlayed(Play::FlipVariant) ? "UI/GameResultUI/RankUpShu.csb"
                                                         : "UI/GameResultUI/RankUp.csb",
                   .widgets = {{"btn_tell", &m_btnTell, &RankUpUILayer::OnBtnTellClick},
                               {"btn_close", &RankUpUILayer::Hide}},
                   .notices = {{NOTIFY_ON_SHARE_SUCCESS, &RankUpUILayer::OnShareSuccess},
                               {NOTIFY_ON_SHARE_ERROR, &RankUpUILayer::OnShareError}},
                   .timelines = {{"", "UI/GameResultUI/RankUp.csb", "once", false}}}) {}

bool RankUpUILayer::init() {
    const Ranking& ranking = RankListManager::GetInstance().GetRelationRankData(
        isPlayed(Play::FlipVariant) ? RANK_FRIENDS_FLIP_WEEK : RANK_FRIENDS_WEEK);
    const auto& players = ranking.players;
    // The end check has to come first, because an end iterator must not be dereferenced. It also
    // covers a player who is last: the entry after him is the end.
    const auto isKnown = [&players](auto player) {
        return player != players.end() && PlayerModel::GetInstance().GetPlayerInfo(player->uin);
    };
    // Whoever is next to me in the list: friends may share a place.
    const auto me = std::ranges::find(players, PlayerModel::GetInstance().GetMyUin(), &RankedPlayer::uin);
    const auto other = me == players.end() ? me : std::next(me);
    if (ranking.myPlace < 1 || !isKnown(me) || !isKnown(other)) {
        warn("nobody to show behind place " + std::to_string(ranking.myPlace));
        return false;
    }
    m_me = *me;
    m_friend = *other;
    return true;
}

void RankUpUILayer::Start() {
    ShowRow("0", m_me);
    ShowRow("1", m_friend);
}

// The number is the ending of the widget names: "0" fills sp_rank_0, txt_name_0 and so on with my
// row, "1" the friend's.
void RankUpUILayer::ShowRow(const std::string& number, const RankedPlayer& player) {
    constexpr int kMedals = 3;
    // Dereferenced unchecked: init has let the screen open only after finding the info of both
    // players.
    const PlayerOnlineInfo& info = *PlayerModel::GetInstance().GetPlayerInfo(player.uin);
    const auto widget = [&](const char* name) { return FindChildNode(name + number); };
    // Places 1 to 3 get a medal picture and hide the number; from 4 on it is the other way round.
    // The picture is set only with a medal, so no file is looked for at place 4. The number's text
    // is set in either case.
    const bool hasMedal = player.place <= kMedals;
    engine::show(widget("sp_rank_"), hasMedal);
    engine::show(widget("txt_rank_"), !hasMedal);
    if (hasMedal)
        engine::setPicture(widget("sp_rank_"), "AtlasResultUp/rank_" + std::to_string(player.place) + ".png");
    engine::setText(widget("txt_rank_"), std::to_string(player.place));
    engine::setText(widget("txt_name_"), PlayerModel::GetPlayerMiltryName(info, isPlayed(Play::FlipVariant)));
    engine::setText(widget("txt_level_"), std::to_string(info.iLevel));
    engine::setText(widget("txt_winnum_"), std::to_string(player.value));
    showHead(widget("sp_head_"), info.strFacePath);
}

// --- a message for the friend: he is asked twice

void RankUpUILayer::OnBtnTellClick() {
    MessageBoxUILayer::ShowMessage({.text = {},
                                    .ok = textOf("TellHim"),
                                    .cancel = textOf("TellHimNext"),
                                    .tipsPre = newsOf(m_me.place),
                                    .answer = {this, &RankUpUILayer::SendMsgFriendConfirm}});
}

// Any button but OK ends the matter here, so nothing has been sent yet. OK opens the second box,
// whose answer goes to SendMsgFriend.
void RankUpUILayer::SendMsgFriendConfirm(int button) {
    if (button != MessageBoxUILayer::kOk) return;
    MessageBoxUILayer::ShowMessage({.text = textOf("TellHimConfirm"),
                                    .ok = textOf("confirmText"),
                                    .cancel = textOf("cancelText"),
                                    .answer = {this, &RankUpUILayer::SendMsgFriend}});
}

void RankUpUILayer::SendMsgFriend(int button) {
    if (button != MessageBoxUILayer::kOk) return;
    const std::string title = textOf("RankUpTitle");
    const std::string summary = newsOf(m_me.place);
    const bool isLurvi = LoginInfoManager::GetInstance().getLoginType() == LoginType::Lurvi;
    // Announced before the letter goes out, so that the answer is already awaited whenever it
    // comes.
    Sharing::GetInstance().awaitAnswer(Letter::Message);
    // Every login type other than Lurvi takes the second way. Both address the friend by his
    // openId, not by the uin that finds him in the list.
    if (isLurvi)
        PLWSendInviteToLRV(title, summary, "MSG_friend_exceed", gameIcon(), " extinfo ", m_friend.openId);
    else
        SendToZankGameFriend(1, m_friend.openId, title, summary, gameCentreLink("msg_exceed"),
                             gameCentrePicture(), "Test", "MSG_FRIEND");
    TipsLayer::showTips(textOf(isLurvi ? "sendtolrv" : "sendtozank"));
}

// With the button off, the same friend can't be told again from this screen. After an error it
// stays on, so the player can try once more.
void RankUpUILayer::OnShareSuccess() {
    engine::setEnabled(m_btnTell, false);
    TipsLayer::showTips(textOf("ShareSuccessTips"));
}

void RankUpUILayer::OnShareError(int why) {
    TipsLayer::showTips(shareErrorText(why));
}

}  // namespace game
