#include "hall/room/Heartbeat.h"

#include "clocks/Clocks.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr auto kPeriod = 5s;
constexpr auto kLate = 3s;
constexpr int kPatience = 3;  // hellos without an answer: 15 seconds

}  // namespace

Heartbeat::Heartbeat(Room& room, std::function<void()> onLost)
    : room_(room), onLost_(std::move(onLost)), hello_(room, [this] { OnSayHelloResult(); }) {}

void Heartbeat::StartSayHelloTimer() {
    unanswered_ = 0;
    isLate_ = false;
    late_.stop();
    beat_.every(kPeriod, [this] { OnTimer(); });
}

void Heartbeat::OnTimer() {
    if (room_.hall.IsInInterrupt()) return;
    if (!room_.link.IsBaseProtocolValid()) return onLost_();
    if (!room_.isIn()) return;  // being logged in, which has a timer of its own
    const bool isAlive =
        unanswered_ < kPatience && hello_.request({.dwTime = std::uint32_t(clocks::uptime())});
    if (unanswered_ > 0) reportPing();
    if (!isAlive) return onLost_();
    if (unanswered_++ == 0) late_.once(kLate, [this] { tellIfLate(true); });
    m_dwLastHelloTime = clocks::uptime();
}

void Heartbeat::OnSayHelloResult() {
    if (unanswered_ == 0) return;
    reportPing();
    unanswered_ = 0;
    late_.stop();
    tellIfLate(false);
}

void Heartbeat::tellIfLate(bool isLate) {
    if (std::exchange(isLate_, isLate) != isLate)
        room_.hall.tell(&ITamboHallEventToGame::OnRoomSvrLate, isLate);
}

void Heartbeat::reportPing() const {
    room_.hall.tell(&ITamboHallEventToGame::OnResponsePing,
                    static_cast<int>(clocks::uptime() - m_dwLastHelloTime));
}

}  // namespace SorvGame
