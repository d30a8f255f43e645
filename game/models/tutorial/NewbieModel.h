// How far the player is in learning the game. The server keeps it, and says when the tutorial is due:
//
//     auto& tutorial = NewbieModel::GetInstance();
//     tutorial.ReqNewbieInfo();                                   // before he chooses a room
//     tutorial.m_bReplay = true, tutorial.ReqNewbieInfo();        // he wants to see it again
//     tutorial.ReqNewbieInfo(1, GUIDE_WON);                       // he is through
//
// The tutorial itself is a screen, `ways::Tutorial`. It begins at home or in a list of rooms, and interrupts nothing.
#pragma once

#include "game/models/NetModel.h"
#include "game/models/tutorial/Unheard.h"

namespace game {

enum GuideFlag : std::int32_t {
    GUIDE_DUE,
    GUIDE_WON,  // or skipped; he is yet to see his reward
    GUIDE_REWARDED,
    GUIDE_SAVE_TIP = 4,  // he knows how to keep a game
};

class NewbieModel : public NetModel<NewbieModel> {
public:
    void forgetPlayer() override;
    void ReqNewbieInfo(std::int32_t time = 0, GuideFlag flag = GUIDE_DUE);

    std::int32_t m_nGuideFlag = GUIDE_DUE;  // as last told
    bool m_bReplay = false;

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnQueryNewbieInfo(const LogicSvc_NewbieTask::CRspUpdateNewbieTask& info);
    void OnNoNewbieInfo(const Unanswered& question);
    static void Begin();
    static void ShowReward(const LogicSvc_NewbieTask::CRspUpdateNewbieTask& info);

    Unheard m_unheard{"NewbieStep", [this](std::int32_t step) { ReqNewbieInfo(1, GuideFlag(step)); }};
};

}  // namespace game
