// How far each player has come in the two tutorials, the one of the cross-shaped board and the flip variant's, and what
// he gets for it. New accounts begin at 0, all others have been through both.
//
//     tutorials.progress(uin, NewbieTasks::Zozuv) = 0;      // he is new again
#pragma once

#include "localserver/Commands.h"
#include "localserver/World.h"
#include "localserver/community/PlayerAnswers.h"
#include "localserver/property/Property.h"

namespace LogicSvc_NewbieTask {
struct CReqUpdateNewbieTask;
struct CRspUpdateNewbieTask;
}  // namespace LogicSvc_NewbieTask

namespace localserver {

class NewbieTasks {
public:
    enum Tutorial { Zozuv, Flip };

    NewbieTasks(Database& database, const World& world, Commands& commands, Property& property,
                PlayerAnswers& players);

    std::int32_t& progress(std::uint32_t uin, Tutorial tutorial);

private:
    using Report = LogicSvc_NewbieTask::CReqUpdateNewbieTask;
    using Answer = LogicSvc_NewbieTask::CRspUpdateNewbieTask;
    Answer take(Tutorial tutorial, const Report& report);

    const World& world_;
    Property& property_;
    PlayerAnswers& players_;
    Kept<std::map<Tutorial, std::int32_t>> progress_;
};

}  // namespace localserver
