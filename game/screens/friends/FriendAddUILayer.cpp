/*
 * Recommends players and finds one by his number. m_view says which part is shown and which news
 * still counts: the list, the keyboard that fills m_strID, the wait for an answer, or the card of
 * the player found. A search puts its number into m_unSearchFriUin, and the handlers compare what
 * arrives with both, so a late answer to an earlier search changes nothing. The wait ends with the
 * player's info, a refusal, or a query that is no longer open.
 */
#include "game/screens/friends/FriendAddUILayer.h"

#include <charconv>

#include "game/bridge/NetManager.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Friends.h"
#include "game/notices/Players.h"
#include "game/screens/friends/ApplyButton.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/widgets/Grid.h"
#include "game/shell/widgets/Head.h"
#include "game/shell/widgets/Once.h"

namespace game {
namespace {

// Eleven digits can be typed, though a 32-bit number has at most ten; uinOf turns down what
// doesn't fit.
constexpr std::size_t kMostDigits = 11, kLeastDigits = 5;

// Whether a query for this very player is still open. OnQuestion tells from it that a search has
// run out.
bool isAskedFor(std::uint32_t uin) {
    return NetManager::sharedNetManager().isOpen(CS_TAMBOHALL_QUERY_PERSONAL_INFO,
                                                 [uin](const auto& query) { return query.dwUin == uin; });
}

// 0: no player has that number.
std::uint32_t uinOf(const std::string& digits) {
    std::uint32_t uin = 0;
    // 99999999999 doesn't fit and gives an error, as does an empty string; 1234 is read but is too
    // short. All of them end as 0. The end of the reading isn't looked at, since the keyboard
    // yields nothing but digits.
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), uin);
    return error == std::errc() && digits.size() >= kLeastDigits ? uin : 0;
}

}  // namespace

FriendAddUILayer::FriendAddUILayer()
    : UIBaseLayer({.type = UI_TYPE_FRIEND_ADD, .popUp = true, .replace = true}, plan(*this)) {}

// Runs before the members of the screen are constructed, because the base class comes first. It
// may take their addresses and capture the screen for later, but must not read or set anything in
// it.
Plan FriendAddUILayer::plan(FriendAddUILayer& screen) {
    Plan plan{.layout = "UI/FriendAddUI/FriendAddUI.csb",
              .widgets = {{"Node_KeyBoard", &screen.m_keyboard},
                          {"txt_context", &screen.m_txtContext},
                          {"Txt_Hint", &screen.m_txtHint},
                          {"Btn_ShowKB", &FriendAddUILayer::OnBtnShowKBClick},
                          {"Btn_Search", once([&screen] { screen.OnBtnSearchClick(); })},
                          {"Btn_KBDel", &FriendAddUILayer::OnBtnDeleteClick},
                          {"Txt_Recommend", &screen.m_txtRecommend},
                          {"ListView_Re", &screen.m_listView},
                          {"Node_Nobody", &screen.m_nobody},
                          {"Btn_Bg", &screen.m_card,
                           [&screen] { openScreen(ways::PlayerInfo, screen.m_unSearchFriUin); }},
                          {"Img_Head", &screen.m_player.head},
                          {"Txt_Name", &screen.m_player.name},
                          {"Txt_Junxian", &screen.m_player.rank},
                          {"Img_TipsBg", &screen.m_imgTips},
                          {"Btn_ApplyFriend", &screen.m_btnApply,
                           [&screen] { openScreen(ways::AskForFriendship, screen.m_unSearchFriUin); }},
                          {"Btn_Close", &FriendAddUILayer::Hide}},
              .notices = {{NOTIFY_GET_FRIENDLIST, &FriendAddUILayer::ShowReFriend},
                          {NOTIFY_FRIEND_REDPOINT, &FriendAddUILayer::SetBtnState},
                          {NOTIFY_GET_PLAYER_INFO, &FriendAddUILayer::ShowSearchResult},
                          {NOTIFY_ON_QUESTION, &FriendAddUILayer::OnQuestion},
                          {NOTIFY_ON_REFUSAL, &FriendAddUILayer::OnRefusal},
                          {NOTIFY_GETRANKHEADURL_SUCCESS,
                           [&screen](const HeadPicture& head) { screen.ShowSearchResult(head.uin); }}}};
    // The digit is captured by value, so each button keeps its own.
    for (int digit = 0; digit <= 9; ++digit)
        plan.widgets.emplace_back("Btn_KB" + std::to_string(digit),
                                  [&screen, digit] { screen.OnDigit(digit); });
    return plan;
}

void FriendAddUILayer::Start() {
    show(View::Recommended);
}

void FriendAddUILayer::show(View view) {
    // Set first, because ShowReFriend and ShowWhyEmpty go by it. For Waiting none of the parts
    // below is shown.
    m_view = view;
    const bool isRecommended = view == View::Recommended;
    engine::show(m_keyboard, view == View::Keyboard);
    engine::show(m_card, view == View::Found);
    engine::show(m_txtRecommend, isRecommended);
    engine::show(m_listView, isRecommended);
    // Hidden before ShowReFriend, which brings it back if there is nobody to recommend.
    engine::show(m_nobody, false);
    if (isRecommended) ShowReFriend();
}

void FriendAddUILayer::ShowReFriend() {
    // The list may arrive while he types or looks at a card. It is left alone then and filled when
    // show goes back to it.
    if (m_view != View::Recommended) return;
    const auto& players = FriendModel::GetInstance().m_recommList;
    // Brings the rows to the number of players, on which both the loop and the test for an empty
    // list in ShowWhyEmpty rely.
    EnsureGridCount(m_listView, m_rows, int(players.size()));
    for (std::size_t i = 0; i < players.size(); ++i) m_rows[i]->SetData(players[i]);
    ShowWhyEmpty();
    m_listView->jumpToTop();
}

void FriendAddUILayer::ShowWhyEmpty() {
    showWhyEmpty(m_nobody, m_view == View::Recommended && m_rows.empty(),
                 FriendModel::GetInstance().GetRecommNews(), textOf("FriendNoRecommendation"));
}

// --- the number

void FriendAddUILayer::OnBtnShowKBClick() {
    m_strID.clear();
    show(View::Keyboard);
}

void FriendAddUILayer::ShowNumber() {
    engine::setText(m_txtContext, m_strID);
    engine::show(m_txtHint, m_strID.empty());
}

void FriendAddUILayer::OnDigit(int digit) {
    // A twelfth digit is dropped without a word.
    if (m_strID.size() < kMostDigits) m_strID += char('0' + digit);
    ShowNumber();
}

void FriendAddUILayer::OnBtnDeleteClick() {
    if (!m_strID.empty()) m_strID.pop_back();
    ShowNumber();
}

void FriendAddUILayer::OnBtnSearchClick() {
    ShowNumber();
    // Set for each search, also to 0 for an empty or impossible number, so the one before it is
    // forgotten.
    m_unSearchFriUin = uinOf(m_strID);
    if (m_strID.empty()) {
        show(View::Recommended);
        return MessageBoxUILayer::ShowMessage(textOf("StringEmptyTips"));
    }
    if (m_unSearchFriUin == 0) return ShowNobody();
    // Comes before the request, since an answer counts only once the view has changed, even if it
    // should arrive during the call.
    show(View::Waiting);
    PlayerModel::GetInstance().ReqPersonalInfo(
        m_unSearchFriUin,
        LogicSvc_PersonalInfo::BIT_FLAG_QUERY_FACE_NICK | LogicSvc_PersonalInfo::BIT_FLAG_QUERY_PLAYER_INFO);
}

void FriendAddUILayer::OnQuestion() {
    ShowWhyEmpty();
    // An answer or a refusal would have ended the wait already. Still waiting with no open query
    // means that nothing came, so he is told of a time-out and gets the list back.
    if (m_view != View::Waiting || isAskedFor(m_unSearchFriUin)) return;
    show(View::Recommended);
    TipsLayer::showTips(textOf("NetTimeOut"));
}

void FriendAddUILayer::OnRefusal(const Request& question) {
    // Other requests are refused through the same notice; only a query for the player now searched
    // for ends the wait.
    const auto* search = question.get(CS_TAMBOHALL_QUERY_PERSONAL_INFO);
    if (m_view == View::Waiting && search && search->dwUin == m_unSearchFriUin) ShowNobody();
}

void FriendAddUILayer::ShowNobody() {
    // Forgotten first, so that nothing arriving later for this number is taken for a result.
    m_unSearchFriUin = 0;
    show(View::Recommended);
    TipsLayer::showTips(textOf("FriendSearchError"));
}

// --- who has it

void FriendAddUILayer::ShowSearchResult(std::uint32_t uin) {
    // Found counts too: newer info or a picture of the same player draws his card again.
    const bool isAwaited = m_view == View::Waiting || m_view == View::Found;
    if (!isAwaited || uin != m_unSearchFriUin) return;
    const PlayerOnlineInfo* player = PlayerModel::GetInstance().GetPlayerInfo(uin);
    if (!player || player->iPlayInfoResult > 0) return ShowNobody();  // he has never played

    show(View::Found);
    m_player.Show(uin);
    // After Show, so that this name is the one that stays.
    engine::setText(m_player.name, playerName(player->strNickName, uin));
    SetBtnState();
}

void FriendAddUILayer::SetBtnState() {
    if (m_view != View::Found) return;
    const bool isFriend = FriendModel::GetInstance().IsMyGameFriend(m_unSearchFriUin);
    engine::show(m_imgTips, isFriend);
    showApplyButton(m_btnApply, m_unSearchFriUin);
    // Must follow showApplyButton, which enables the button whenever no request has been sent; the
    // other way round he could ask someone who is his friend already.
    if (isFriend) engine::setEnabled(m_btnApply, false);
}

}  // namespace game
