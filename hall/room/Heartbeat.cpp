#include "hall/room/Heartbeat.h"

#include <algorithm>

#include "clocks/Clocks.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr auto kPeriod = 5s;
constexpr std::chrono::milliseconds kLate = 3s;  // beyond what is usual
constexpr std::size_t kPatience = 3;             // hellos without an answer: 15 seconds

}  // namespace

std::chrono::milliseconds Heartbeat::Hello::age() const {
    return std::chrono::milliseconds(clocks::uptime() - time);
}

Heartbeat::Heartbeat(Room& room, std::function<void()> onLost)
    : room_(room),
      onLost_(std::move(onLost)),
      hello_(room, [this](std::int32_t sequence) { OnSayHelloResult(sequence); }) {}

void Heartbeat::StartSayHelloTimer() {
    open_.clear();
    isLate_ = false;
    late_.stop();
    beat_.every(kPeriod, [this] { OnTimer(); });
}

// A line that slows down is known at once, and one that gets better by and by. Where an answer has lain for longer than any
// line stands without one, the device has slept.
void Heartbeat::measure(std::chrono::milliseconds answerTime) {
    if (answerTime > (kPatience + 1) * kPeriod) return;
    usual_ = std::max(answerTime, (usual_ + answerTime) / 2);
}

std::chrono::milliseconds Heartbeat::lateTime() const {
    return kLate + usual_;
}

void Heartbeat::OnTimer() {
    if (room_.hall.IsInInterrupt()) return;
    if (!room_.link.IsBaseProtocolValid()) return onLost_();
    if (!room_.isIn()) return;  // being logged in, which has a timer of its own
    const std::uint64_t now = clocks::uptime();
    const bool isAlive = open_.size() < kPatience && hello_.request({.dwTime = std::uint32_t(now)});
    if (!open_.empty()) reportPing(open_.back());
    if (!isAlive) return onLost_();
    open_.push_back({hello_.lastSequence(), now});
    if (open_.size() == 1) watchOldest();
}

// A server may leave out which hello it answers. Then it is the oldest.
void Heartbeat::OnSayHelloResult(std::int32_t sequence) {
    if (open_.empty()) return;
    auto answered = std::ranges::find(open_, sequence, &Hello::sequence);
    if (answered == open_.end()) answered = open_.begin();
    reportPing(*answered);
    measure(answered->age());
    open_.erase(open_.begin(), answered + 1);
    tellIfLate(false);
    watchOldest();
}

void Heartbeat::watchOldest() {
    if (open_.empty()) return late_.stop();
    late_.once(std::max(lateTime() - open_.front().age(), 0ms), [this] { tellIfLate(true); });
}

void Heartbeat::tellIfLate(bool isLate) {
    if (std::exchange(isLate_, isLate) != isLate)
        room_.hall.tell(&ITamboHallEventToGame::OnRoomSvrLate, isLate);
}

void Heartbeat::reportPing(const Hello& hello) const {
    room_.hall.tell(&ITamboHallEventToGame::OnResponsePing, static_cast<int>(hello.age().count()));
}

}  // namespace SorvGame
