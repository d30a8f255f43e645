// Tells a server that works from one that only seems to: a balancer before it may hang up on whoever comes, or hold his link
// and say nothing. Any message is a sign of life.
//
//     SignsOfLife life_{[this] { ask(); }, [this] { reconnect(); }};
//
// The session on the link says what happens there. After half a minute without a word that is owed, `ask` sends a question that
// the server is sure to answer, and when that stays open, too, `giveUp` is called.
#pragma once

#include "hall/core/timers/Timers.h"

namespace SorvGame {

class SignsOfLife {
public:
    SignsOfLife(Timer::Action ask, Timer::Action giveUp) : ask_(std::move(ask)), giveUp_(std::move(giveUp)) {}

    void linkStands(bool isReconnection);  // only those count as refused: each has had its pause
    void isAsked();
    void speaks();
    void hangsUp();
    void linkIsClosed() { silence_.stop(); }
    void forget() { refusals_ = 0; }  // somebody else may be welcome

    int refusals() const { return refusals_; }  // links in a row that it has closed without a word

private:
    const Timer::Action ask_, giveUp_;
    Timer silence_;
    bool isUntried_ = false;  // a reconnection on which nothing has been said yet
    int refusals_ = 0;
};

}  // namespace SorvGame
