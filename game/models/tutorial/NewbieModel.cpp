/*
 * Asks for the guide flag and reports it with one and the same request, then acts on the answer. A
 * flag that is due, or a wish to replay, may open the tutorial; a won one shows the reward and is
 * reported back as rewarded. Other screens learn of the rest through NOTIFY_ON_NEWBIE_INFO.
 */
#include "game/models/tutorial/NewbieModel.h"

#include "game/bridge/community/CommunityCommands.h"
#include "game/models/tutorial/Lobby.h"
#include "game/notices/Tasks.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "messages/community/LogicSvc_NewbieTask.h"

namespace game {

std::span<const NewbieModel::Route> NewbieModel::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_NEWBIE_INFO, &NewbieModel::OnQueryNewbieInfo, &NewbieModel::OnNoNewbieInfo>};
    return kRoutes;
}

void NewbieModel::forgetPlayer() {
    m_nGuideFlag = GUIDE_DUE;
    m_bReplay = false;
}

void NewbieModel::ReqNewbieInfo(std::int32_t time, GuideFlag flag) {
    // A plain question carries GUIDE_DUE, which is 0 and so never replaces a step that still
    // waits.
    m_unheard.note(flag);
    request(CS_TAMBOHALL_QUERY_NEWBIE_INFO, {.iFinishedTime = time, .iFinishedFlag = flag});
}

void NewbieModel::OnQueryNewbieInfo(const LogicSvc_NewbieTask::CRspUpdateNewbieTask& info) {
    m_nGuideFlag = info.iFinnishedFlag;
    m_unheard.heard(m_nGuideFlag);
    // Read and cleared at once, so that one wish to replay serves one answer only.
    const bool isWanted = std::exchange(m_bReplay, false);
    if (isWanted || m_nGuideFlag == GUIDE_DUE) {
        if (isInLobby(isWanted) && !isPlayed(Play::FlipVariant)) Begin();
        // Nothing is posted on this path, even if the tutorial couldn't begin.
        return;
    }
    if (m_nGuideFlag == GUIDE_WON) ShowReward(info);
    engine::notices().post(NOTIFY_ON_NEWBIE_INFO);
    // Sent last, once the reward has been shown and the notice posted.
    if (m_nGuideFlag == GUIDE_WON) ReqNewbieInfo(1, GUIDE_REWARDED);
}

// Who has reached the end is led on all the same. His reward comes once the server knows.
void NewbieModel::OnNoNewbieInfo(const Unanswered& question) {
    m_unheard.missed();
    const auto& asked = *question.question.get(CS_TAMBOHALL_QUERY_NEWBIE_INFO);
    if (asked.iFinishedFlag != GUIDE_DUE) return engine::notices().post(NOTIFY_ON_NEWBIE_INFO);
    // A failed question is shown to the player only if he had asked for a replay; the wish ends
    // with it.
    if (std::exchange(m_bReplay, false)) tellPlayer(question);
}

void NewbieModel::Begin() {
    UIManager::GetInstance().ClearAllUILayer();
    openScreen(ways::Tutorial);
}

void NewbieModel::ShowReward(const LogicSvc_NewbieTask::CRspUpdateNewbieTask& info) {
    std::vector<ItemCount> items;
    for (const auto& item : info.list_astItemInfo()) items.push_back({item.iItemID, item.iItemNum});
    UIManager::GetInstance().Close(UI_TYPE_ITEM_GET);
    if (!items.empty()) openScreen(ways::ItemsReceived, items);
}

}  // namespace game
