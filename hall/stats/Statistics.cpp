/*
 * Gathers packets and bytes of each direction for the running second, and folds them into totals
 * and maxima when that second closes. Update drives the closing by the elapsed time it is given.
 * OutInfo reads the folded values, so traffic of the running second isn't in its sums yet, while
 * the largest packet is known at once. Both build their text in UTF-8 and convert it at the end.
 */
#include "hall/stats/Statistics.h"

#include <algorithm>
#include <utility>

#include "hall/platform/text/Gbk.h"

namespace {

using namespace std::chrono_literals;

// Texts and numbers, one behind the other.
struct Text {
    Text& operator<<(std::string_view text) {
        utf8 += text;
        return *this;
    }
    Text& operator<<(std::uint64_t number) {
        utf8 += std::to_string(number);
        return *this;
    }
    std::string gbk() const { return GBK_HELPER::UTF_8ToGB2312(utf8); }
    std::string utf8;
};

}  // namespace

void CStatistics::Direction::count(std::uint64_t bytes) {
    ++now.packets;
    now.bytes += bytes;
    largestPacket = std::max(largestPacket, bytes);
}

void CStatistics::Direction::closeSecond() {
    for (auto part : {&Amount::packets, &Amount::bytes}) {
        // The maximum has to be taken before the exchange sets the running amount to 0. Packets
        // and bytes are compared apart: a second of 2 packets and 400 bytes and one of 1 packet
        // and 1000 bytes give 2 and 1000.
        busiest.*part = std::max(busiest.*part, now.*part);
        total.*part += std::exchange(now.*part, 0);
    }
}

std::string CStatistics::Update(std::chrono::milliseconds elapsed, std::uint32_t connectionId) {
    sinceSecond_ += elapsed;
    if (sinceSecond_ < 1s) return "";
    // What is over is carried on: two calls with 999 ms close one second and leave 998 ms. A call
    // with 2500 ms leaves 1500 ms, and the next call closes another.
    sinceSecond_ -= 1s;

    Text text;
    // The line is built before closeSecond clears the amounts. A second with traffic one way only
    // gives no line, but it is still numbered and added up.
    if (received_.now.packets && sent_.now.packets)
        text << "连接" << connectionId << ":第" << seconds_ << "秒：收到 " << received_.now.packets
             << " 个包,收到数据 " << received_.now.bytes << " ,发送 " << sent_.now.packets
             << " 个包,发送数据 " << sent_.now.bytes << "\n";
    received_.closeSecond();
    sent_.closeSecond();
    ++seconds_;
    return text.gbk();
}

std::string CStatistics::OutInfo() const {
    Text text;
    text << "\n收到的数据总和：" << received_.total.bytes << ",发出的数据总和：" << sent_.total.bytes
         << "\n收到的包数目：" << received_.total.packets << ",发出的包数目：" << sent_.total.packets
         << "\n每秒收到的最大数据和：" << received_.busiest.bytes << ",每秒发出的最大数据和："
         << sent_.busiest.bytes << "\n每秒收到的最大包数：" << received_.busiest.packets
         << ",每秒发出的最大包数:" << sent_.busiest.packets << "\n最大的收包数据：" << received_.largestPacket
         << ",最大的发包数据:" << sent_.largestPacket << "\n";
    return text.gbk();
}

// The time gathered so far is dropped as well, so the next second closes only after 1000 ms more.
void CStatistics::Reset() {
    received_ = {};
    sent_ = {};
    sinceSecond_ = {};
}
