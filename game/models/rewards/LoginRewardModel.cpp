/*
 * Asks for the state of the daily sign-in, sends the claim, and turns the answers into screens.
 * Looks and claims share one command and one answer handler, so the handlers go back to the
 * question to tell them apart. Two flags carry over from asking to answering: m_bOpenFromTask,
 * that the player wants to see the screen even with nothing to take, and m_isClaimed, that a claim
 * was made and no answer has yet shown the reward as taken.
 */
#include "game/models/rewards/LoginRewardModel.h"

#include <algorithm>
#include <tuple>

#include "game/bridge/community/CommunityCommands.h"
#include "game/models/items/ItemModel.h"
#include "game/notices/Network.h"
#include "game/notices/Tasks.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/AtHome.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/text/StringParser.h"

namespace game {

using namespace ZIVOLoginReward;

std::span<const LoginRewardModel::Route> LoginRewardModel::routes() {
    static constexpr Route kRoutes[] = {route<SC_TAMBOHALL_LOGIN_REWARD, &LoginRewardModel::OnLoginReward,
                                              &LoginRewardModel::OnNoLoginReward>};
    return kRoutes;
}

void LoginRewardModel::Init() {
    NetModel::Init();
    forgetPlayer();
    // The answer to a claim may have been lost with the line.
    engine::notices().observe(this, NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE, [this] { LookAgain(); });
}

void LoginRewardModel::forgetPlayer() {
    m_stRewardInfo = {};
    m_bOpenFromTask = m_isClaimed = false;
}

void LoginRewardModel::Update() {
    request(CS_TAMBOHALL_LOGIN_REWARD, {.iCmdID = LOGIN_REWARD_QUERY});
}

void LoginRewardModel::ShowLoginReward() {
    m_bOpenFromTask = true;
    Update();
}

void LoginRewardModel::ReqLoginReward(CMD_ID command) {
    if (command == LOGIN_REWARD_QUERY) {
        m_bOpenFromTask = false;
        return Update();
    }
    m_isClaimed = true;
    // The claim names the days of the latest good answer, so a look must have succeeded before it.
    request(CS_TAMBOHALL_LOGIN_REWARD,
            {.iCmdID = command, .iWeekDayNum = getWeekDayNum(), .iMonthDayNum = getMonthDayNum()});
}

bool LoginRewardModel::IsClaiming() const {
    return isOpen(CS_TAMBOHALL_LOGIN_REWARD,
                  [](const auto& asked) { return asked.iCmdID != LOGIN_REWARD_QUERY; });
}

bool LoginRewardModel::HaveMonthPrize() const {
    return std::ranges::count(getPrizeList(), kMonthPrize, &PrizeItem::iSrcType) > 0;
}

void LoginRewardModel::OnNoLoginReward(const Unanswered& question) {
    if (question.question.get(CS_TAMBOHALL_LOGIN_REWARD)->iCmdID == LOGIN_REWARD_QUERY) {
        const bool isShown = UIManager::GetInstance().GetUILayer(UI_TYPE_LOGIN_REWARD);
        // A failed look is told only to a player who asked for it. The screen is tested first, so
        // while it is open the flag stays as it is.
        if (!isShown && std::exchange(m_bOpenFromTask, false)) TipsLayer::showTips(textOf("NetTimeOut"));
        return;
    }
    ItemModel::GetInstance().TellOfNoAnswer(question);
    // A claim that went out may have been carried out although no answer came, so the state is
    // asked for again.
    if (question.end != End::NotSent) LookAgain();
}

// Whether today's is taken. The open screen is another one then.
void LoginRewardModel::LookAgain() {
    // ShowLoginReward sets m_bOpenFromTask, which carries an answer of "taken" past the early
    // return in OnLoginReward. If the award flag has gone from 0 to 1 meanwhile, the screen is
    // closed there, and opened anew if he is at home.
    if (UIManager::GetInstance().GetUILayer(UI_TYPE_LOGIN_REWARD)) ShowLoginReward();
}

void LoginRewardModel::OnLoginReward(const CRspLoginReward& answer, const Answer& parcel) {
    constexpr std::int32_t kNothingToSay = 1001;
    if (answer.iResult == kNothingToSay) return;
    if (answer.iResult != 0) return tellOutcome(textOf("can_not_get_reward", {answer.iResult}));

    const auto today = [this] {
        return std::tuple(getWeekDayNum(), getMonthDayNum(), m_stRewardInfo.iAwardFalg);
    };
    // Has to be read before the answer is stored, as today() looks at the stored one.
    const auto before = today();
    m_stRewardInfo = answer;
    if (isPlayed(Play::Tutorial)) return;
    auto& screens = UIManager::GetInstance();
    const bool isTaken = answer.iAwardFalg == 1;
    if (!isTaken) m_bOpenFromTask = false;
    // He may want to see it while his claim is on its way.
    const auto* asked = parcel.question ? parcel.question->get(CS_TAMBOHALL_LOGIN_REWARD) : nullptr;
    const bool isClaim = asked && asked->iCmdID != LOGIN_REWARD_QUERY;
    // The answer to a claim ends here, and so does a look that he did not ask to see. In the
    // second case m_isClaimed tells whether an earlier claim of his is still without its answer,
    // so that its prizes are not passed over.
    if (isTaken && (isClaim || !m_bOpenFromTask)) {
        ItemModel::AskWhatHeHas(SC_TAMBOHALL_LOGIN_REWARD);
        const bool isHis = std::exchange(m_isClaimed, false);  // an answer after the login may list them, too
        if (isHis && !screens.GetUILayer(UI_TYPE_LOGIN_REWARD)) TellOfPrizes();
        return engine::notices().post(NOTIFY_LOGINREWARD_GET);
    }
    if (today() != before) screens.Close(UI_TYPE_LOGIN_REWARD);  // it has been open since yesterday
    if (m_bOpenFromTask && !isAtHome()) return;                  // he has gone on meanwhile
    if (!screens.GetUILayer(UI_TYPE_LOGIN_REWARD)) openAtHome(ways::SignIn);
}

// The sign-in has closed meanwhile, which would have done it.
void LoginRewardModel::TellOfPrizes() const {
    // The list is that of the answer which OnLoginReward has just stored, so the call has to come
    // after that.
    std::vector<ItemCount> items;
    for (const PrizeItem& prize : getPrizeList()) items.push_back({prize.iID, prize.iPara});
    if (!items.empty()) openAtHome(ways::ItemsReceived, items);
}

}  // namespace game
