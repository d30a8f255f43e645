// The clock of the player who is to move. It stands over his head and counts twenty seconds down:
//
//     clock.start(seat);            // his turn begins
//     clock.adjust(seat, 12);       // the server counts as well, and knows better
//     clock.stop();                 // nobody is to move
//
// It also runs while the line is lost. When my own time has run out, `onTimeOut` is called, once a turn.
#pragma once

#include <functional>

#include "engine/base/Ref.h"
#include "game/table/TableView.h"

namespace game {

class TurnClock : public engine::Ref {
public:
    static constexpr int kStepTime = 20;

    TurnClock(TableView& view, std::function<void()> onTimeOut)
        : view_(view), onTimeOut_(std::move(onTimeOut)) {}

    void start(int seat);
    void adjust(int seat, int secondsLeft);
    void stop();

private:
    bool isMine() const { return seat_ == 0; }
    void run();
    void tick();
    void warn() const;

    TableView& view_;
    std::function<void()> onTimeOut_;
    std::optional<int> seat_;  // whose turn it is
    int left_ = 0;
};

}  // namespace game
