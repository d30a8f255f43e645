// Counts logins, room entries and reconnections for the statistics server. As it stands here it counts
// nothing.
#pragma once

#include "hall/core/modules/Modules.h"

namespace SorvGame {

class IStatisticInfoCollector : public ITamboObject {
public:
    static constexpr auto ModuleId = eumMODULEID::StatisticInfoCollector;

    virtual void OnEndLogin(bool /*success*/, bool /*flag*/) {}
    virtual void OnBeginEnterRoom() {}
    virtual void OnEndEnterRoom(bool /*success*/, bool /*flag*/) {}
    virtual void OnBeginReconnecting() {}
};

}  // namespace SorvGame
