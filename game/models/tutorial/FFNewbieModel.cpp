/*
 * Asks the server how far the player is in the flip tutorial, and opens it when the answer is step
 * 0 and he is in the lobby. Questions and reports are the same request, so an answer to either
 * sets the known step. ReportStep notes a step before it is sent, which lets it be told again when
 * no answer comes.
 */
#include "game/models/tutorial/FFNewbieModel.h"

#include "game/bridge/community/CommunityCommands.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/tutorial/Lobby.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/sound/SoundManager.h"
#include "messages/community/LogicSvc_NewbieTask.h"

namespace game {
namespace {

constexpr std::int32_t kCoins = 2004000003;

}  // namespace

std::span<const FFNewbieModel::Route> FFNewbieModel::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_FF_NEWBIE_INFO, &FFNewbieModel::OnFFNewbieInfo, &FFNewbieModel::OnNoFFNewbieInfo>};
    return kRoutes;
}

void FFNewbieModel::forgetPlayer() {
    m_nFinishedFlag = 0;
    m_nRewardGold = 1000;
}

void FFNewbieModel::ReqFFNewbieInfo(std::int32_t time, std::int32_t step) {
    constexpr std::int32_t kFlipVariant = 1;
    request(CS_TAMBOHALL_QUERY_FF_NEWBIE_INFO,
            {.iVariant = kFlipVariant, .iFinishedTime = time, .iFinishedFlag = step});
}

void FFNewbieModel::OnFFNewbieInfo(const LogicSvc_NewbieTask::CRspUpdateNewbieTask& info) {
    m_nFinishedFlag = info.iFinnishedFlag;
    m_unheard.heard(m_nFinishedFlag);
    if (m_nFinishedFlag != 0) return;
    const auto rewards = info.list_astItemInfo();
    // Only coins in first place and above zero replace the amount; otherwise the earlier one
    // stays.
    if (!rewards.empty() && rewards[0].iItemID == kCoins && rewards[0].iItemNum > 0)
        m_nRewardGold = rewards[0].iItemNum;
    if (isInLobby()) StartFFNewbie();
}

void FFNewbieModel::ReportStep(std::int32_t step) {
    // The known step rises with the server's answer, not here. With 5 known, 5 and 3 end here,
    // while 6 is noted and sent.
    if (m_nFinishedFlag >= step) return;
    m_unheard.note(step);
    ReqFFNewbieInfo(1, step);
}

void FFNewbieModel::StartFFNewbie() {
    SoundManager::stopMusic();
    SelectFieldModel::GetInstance().SetFanfanMode(false);  // the tutorial turns the phone itself
    UIManager::GetInstance().ClearAllUILayer();
    ReportStep(1);
    openScreen(ways::FlipTutorial);
}

}  // namespace game
