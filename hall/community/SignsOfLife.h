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

    void isTriedAnew() { isCounted_ = false; }  // however many links a try takes, it counts once
    void linkStands();
    void isAsked();
    void speaks();
    void hangsUp();
    void linkIsClosed() { silence_.stop(); }
    void forget() { refusals_ = 0; }  // somebody else may be welcome

    int refusals() const { return refusals_; }  // tries in a row that ended without a word from it

private:
    const Timer::Action ask_, giveUp_;
    Timer silence_;
    bool hasSpoken_ = false;  // on this link
    bool isCounted_ = false;  // this try
    int refusals_ = 0;
};

}  // namespace SorvGame
