// After a game: who of the table wants another one there. Once all do, they have half a minute for their formations.
//
//     again.join();                        // the player himself wants it
//     if (again.agree(side)) ...           // one more; true: that was the last of them
//     again.end();                         // the game has begun, or the company is gone
#pragma once

#include <functional>
#include <vector>

#include "engine/base/Ref.h"
#include "game/table/TableView.h"

namespace game {

class PlayAgain : public engine::Ref {
public:
    PlayAgain(TableView& view, std::function<void()> onTimeOut)
        : view_(view), onTimeOut_(std::move(onTimeOut)) {}

    void join() { joined_ = true; }
    bool hasJoined() const { return joined_; }
    bool agree(SIDE side);
    const std::vector<SIDE>& agreed() const { return agreed_; }
    void end();

private:
    void startTimer();
    void tick();

    TableView& view_;
    std::function<void()> onTimeOut_;
    bool joined_ = false;
    std::vector<SIDE> agreed_;  // one entry a notice of the server's
    int left_ = 0;
};

}  // namespace game
