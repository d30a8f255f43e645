// Rows change places while a finger is on its way to one. So for a moment after a row shows another player, or after a press,
// who is there now was not meant.
//
//     if (std::exchange(m_uin, uin) != uin) m_reading.begin();
//     if (m_reading.isOver()) invite(m_uin);                     // and it begins anew
#pragma once

#include "engine/scene/Stage.h"

namespace game {

class ReadingTime {
public:
    void begin() { until_ = engine::stage().time() + kSeconds; }
    bool isOver() {
        if (engine::stage().time() < until_) return false;
        begin();
        return true;
    }

private:
    static constexpr double kSeconds = 0.6;
    double until_ = 0;  // by the stage's time
};

}  // namespace game
