// How far each player has come in the two tutorials, the one of the cross-shaped board and the flip variant's, and what
// he gets for it. New accounts begin at 0, all others have been through both.
//
//     tasks.give = [&](std::uint32_t uin, std::int32_t item, std::int32_t count) { ... };
//     tasks.progress(uin, NewbieTasks::Zozuv) = 0;      // he is new again
#pragma once

#include <functional>
#include <map>

#include "localserver/Commands.h"
#include "localserver/World.h"

namespace LogicSvc_NewbieTask {
struct CReqUpdateNewbieTask;
struct CRspUpdateNewbieTask;
}  // namespace LogicSvc_NewbieTask

namespace localserver {

class NewbieTasks {
public:
    enum Tutorial { Zozuv, Flip };

    NewbieTasks(const World& world, Commands& commands);

    std::int32_t& progress(std::uint32_t uin, Tutorial tutorial);
    std::function<void(std::uint32_t uin, std::int32_t item, std::int32_t count)> give = [](auto...) {};

private:
    using Report = LogicSvc_NewbieTask::CReqUpdateNewbieTask;
    using Answer = LogicSvc_NewbieTask::CRspUpdateNewbieTask;
    Answer take(Tutorial tutorial, const Report& report);

    const World& world_;
    std::map<std::pair<std::uint32_t, Tutorial>, std::int32_t> progress_;
};

}  // namespace localserver
