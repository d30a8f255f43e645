// The formations that players keep on the community server. Everybody begins with three; a new level brings another slot,
// and members may buy it earlier.
//
//     server.community.formations.of(uin)[0].name = "稳扎稳打";
//     server.community.formations.refuses = true;      // whatever anybody wants to change
#pragma once

#include <map>
#include <vector>

#include "localserver/community/PlayerAnswers.h"
#include "localserver/property/Property.h"
#include "messages/community/LogicSvc_LayoutOperation.h"

namespace localserver {

class FormationAnswers {
public:
    using Formation = LogicSvc_LayoutOperation::ChessBoardLayout;

    FormationAnswers(Database& database, Commands& commands, const PlayerAnswers& players,
                     Property& property);

    std::vector<Formation>& of(std::uint32_t uin);
    bool refuses = false;

private:
    using Question = LogicSvc_LayoutOperation::CReqChessboardLayout;
    using Answer = LogicSvc_LayoutOperation::CRspChessboardLayout;

    void fetch(const Question& question, Answer& answer);
    std::int32_t unlock(std::uint32_t uin, std::int16_t slot);
    std::int32_t save(std::uint32_t uin, const LogicSvc_LayoutOperation::CReqUpdateLayout& update);

    const PlayerAnswers& players_;
    Property& property_;
    Kept<std::vector<Formation>> formations_;
};

}  // namespace localserver
