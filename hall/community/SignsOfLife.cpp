#include "hall/community/SignsOfLife.h"

#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {
namespace {

constexpr std::chrono::seconds kLongestSilence{30};

}  // namespace

void SignsOfLife::linkStands(bool isReconnection) {
    silence_.stop();
    isUntried_ = isReconnection;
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
    isUntried_ = false;
    refusals_ = 0;
}

void SignsOfLife::hangsUp() {
    silence_.stop();
    if (isUntried_) ++refusals_;
}

}  // namespace SorvGame
