/*
 * Decodes the answer about missions from a body that holds them in two passes. The first pass
 * gives, per mission, three numbers and a counted list of values; the second goes over the
 * missions kept from the first and adds the fourth number and the data block. The passes therefore
 * depend on each other's order. A body that ends too early still yields an object, marked as
 * failed.
 */
#include "hall/community/messages/MissionStatus.h"

#include "hall/protocol/DecodeHelper.h"

namespace SorvGame {
namespace {

constexpr std::size_t kMostMissions = 128;
constexpr std::size_t kMostValues = 4;

// Taken as unsigned, so a count above 32,767 does not turn negative.
std::uint16_t readCount(CDecodeHelper& in) {
    return in.DecodeInt16();
}

// Missions and values beyond what there is room for are read and dropped.
_CRspFetchMissionStatus::Mission readMission(CDecodeHelper& in) {
    _CRspFetchMissionStatus::Mission mission;
    for (int i = 0; i < 3; ++i) mission.numbers[i] = in.DecodeInt16();
    // The check on isComplete ends the loop when a large count stands in a short body.
    for (std::uint16_t left = readCount(in); left > 0 && in.isComplete(); --left) {
        const std::int64_t value = in.DecodeInt64();
        if (mission.values.size() < kMostValues) mission.values.push_back(value);
    }
    return mission;
}

}  // namespace

std::unique_ptr<_CRspFetchMissionStatus> _CRspFetchMissionStatus::read(BytesView body) {
    CDecodeHelper in(body);
    auto reply = std::make_unique<_CRspFetchMissionStatus>();
    reply->result = in.DecodeInt16();
    // Braces evaluate from left to right, so the reads keep the order of the body; the third one
    // is 16 bits wide and is widened.
    reply->reserved = {in.DecodeInt32(), in.DecodeInt32(), in.DecodeInt16(), in.DecodeInt32(),
                       in.DecodeInt32()};
    for (std::uint16_t left = readCount(in); left > 0 && in.isComplete(); --left) {
        auto mission = readMission(in);
        if (reply->missions.size() < kMostMissions) reply->missions.push_back(std::move(mission));
    }
    for (auto& mission : reply->missions) {
        mission.numbers[3] = in.DecodeInt16();
        std::ranges::copy(in.DecodeBuffer(mission.data.size()), mission.data.begin());
    }
    // Overwrites the server's result with -1, but leaves the missions read so far in place.
    if (!in.isComplete()) reply->markFailed();
    return reply;
}

}  // namespace SorvGame
