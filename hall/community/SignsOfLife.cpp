#include "hall/community/SignsOfLife.h"

#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {
namespace {

constexpr std::chrono::seconds kLongestSilence{30};

}  // namespace

void SignsOfLife::linkStands() {
    silence_.stop();
    hasSpoken_ = false;
}

void SignsOfLife::isAsked() {
    if (silence_.isArmed()) return;
    silence_.once(kLongestSilence, [this] {
        silence_.once(IProtocolHandler::kReplyTime, giveUp_);
        ask_();
    });
}

void SignsOfLife::speaks() {
    silence_.stop();
    hasSpoken_ = true;
    refusals_ = 0;
}

void SignsOfLife::hangsUp() {
    silence_.stop();
    if (!hasSpoken_ && !std::exchange(isCounted_, true)) ++refusals_;
}

}  // namespace SorvGame
