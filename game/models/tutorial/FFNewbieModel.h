// How far the player is in learning the flip variant. The server keeps it, and who has never begun is shown the tutorial:
//
//     auto& tutorial = FFNewbieModel::GetInstance();
//     tutorial.ReqFFNewbieInfo(1, 0);       // he wants to play; the answer may begin it
//     tutorial.StartFFNewbie();             // he wants to see it again
//     tutorial.ReportStep(12);              // he is there now
//
// It begins at home or in a list of rooms, and interrupts nothing.
#pragma once

#include "game/models/NetModel.h"
#include "game/models/tutorial/Unheard.h"

namespace game {

class FFNewbieModel : public NetModel<FFNewbieModel> {
public:
    void forgetPlayer() override;
    void ReqFFNewbieInfo(std::int32_t time, std::int32_t step);
    void StartFFNewbie();
    void ReportStep(std::int32_t step);  // nobody asks again for one that is known

    std::int32_t m_nFinishedFlag = 0;   // the last step that the server knows of
    std::int32_t m_nRewardGold = 1000;  // for who has seen it all

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnFFNewbieInfo(const LogicSvc_NewbieTask::CRspUpdateNewbieTask& info);
    void OnNoFFNewbieInfo() { m_unheard.missed(); }

    Unheard m_unheard{"FFNewbieStep", [this](std::int32_t step) { ReqFFNewbieInfo(1, step); }};
};

}  // namespace game
