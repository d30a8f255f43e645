/*
 * Builds the contents of one statistics report: a row of integers and a row of strings.
 * MakeGameStatisticInfo gets the integers from integersOf, where several kinds set their own
 * values behind those of withPlayer, and then adds the strings. STATISTIC_HALL_CHID is filled in
 * apart from the others. The report on the market channel also rewrites GameAppInfo.ini, so making
 * it changes what the next one will say.
 */
#include "hall/stats/reports/StatisticContents.h"

#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/files/ConfigParser.h"
#include "hall/stats/NetWorkType.h"
#include "hall/stats/reports/StatisticsConfig.h"

namespace SorvGame {
namespace {

using Integers = std::vector<std::int32_t>;

const ISystemAPI& device() {
    return *GetSystemFactoryInstance()->GetSystemAPI();
}

// Who plays, and on what, and then what the kind adds.
Integers withPlayer(const CTamboHallImp& hall, const Integers& more) {
    // Values are told apart by their position alone. Six stand here, so what the kind adds begins
    // at index 6.
    Integers all = {hall.GetGameID(),
                    hall.GetClientType(),
                    std::int32_t(device().GetSystemVersion()),
                    GetNetWorkType(),
                    std::int32_t(device().GetGameVersion()),
                    std::int32_t(hall.GetUIN())};
    all.insert(all.end(), more.begin(), more.end());
    return all;
}

constexpr const char *kSection = "GameAppInfo", *kChannel = "ChannelID", *kVersion = "GameVersion";

// Gives 0 when the file can't be opened, and the callers take 0 to mean that nothing was stored.
int lastOf(const std::string& path, const char* key) {
    NTMConfig file;
    int value = 0;
    if (file.Open(path)) file.GetInteger(kSection, key, value, 0);
    return value;
}

Integers marketChannel(const CTamboHallImp& hall) {
    const std::string path = device().GetSaveFilePath() + "/GameAppInfo.ini";
    const std::int32_t channel = hall.GetChannelID();
    // Channel 0 never counts as the same, even if the file holds 0 as well; the report then has 1
    // in that place.
    const bool isSameChannel = channel != 0 && lastOf(path, kChannel) == channel;
    // Both comparisons need the old file. After the Write below it would hold the current version,
    // and no upgrade would be seen.
    const bool isUpgraded = CheckUpgradeInstall(path);

    NTMConfig next;
    next.WriteInteger(kSection, kChannel, channel);
    next.WriteInteger(kSection, kVersion, int(device().GetGameVersion()));
    next.Write(path);
    // The order differs from withPlayer: network type and game version are absent, and the user's
    // number comes fourth.
    return {hall.GetGameID(),
            hall.GetClientType(),
            std::int32_t(device().GetSystemVersion()),
            std::int32_t(hall.GetUIN()),
            !isSameChannel,
            channel,
            isUpgraded};
}

// One that begins with a separator has no fields.
std::vector<std::string> fieldsOf(std::string_view channel) {
    std::vector<std::string> fields;
    if (channel.empty() || channel.front() == '|') return fields;
    // Splits at each separator and keeps empty fields: "a||b" gives three, "a|" gives two. Once
    // kMostStrings is reached, the rest is dropped.
    while (fields.size() < tagStatisticInfo::kMostStrings) {
        const std::size_t end = channel.find('|');
        fields.emplace_back(channel.substr(0, end));
        // Without this break the position after npos would wrap to 0, nothing would be removed,
        // and the last field would be repeated up to the limit.
        if (end == channel.npos) break;
        channel.remove_prefix(end + 1);
    }
    return fields;
}

Integers integersOf(const CTamboHallImp& hall, std::int32_t kind, const StatisticMoments& moments) {
    // The names are bound by position, so they must follow the order of the members in
    // StatisticMoments.
    const auto& [login, isLoginMarked, roomEntry, hasEnteredRoom, interrupts, reconnects] = moments;
    // Dividing before the cast keeps large times positive: 3000000000 becomes 3000000, while the
    // cast alone would make it negative.
    const auto seconds = [](std::uint32_t time) { return std::int32_t(time / 1000); };
    switch (kind) {
        case STATISTIC_LOGIN:
            return withPlayer(hall, {0, login.duration(), seconds(login.begin), seconds(login.end),
                                     isLoginMarked, login.isBackwards()});
        case STATISTIC_ENTER_ROOM:
            // The last value is reversed: 1 when hasEnteredRoom is false.
            return withPlayer(hall, {0, roomEntry.duration(), !hasEnteredRoom});
        case STATISTIC_OPTIMIZATION:
            return withPlayer(hall, {0, interrupts, reconnects});
        case STATISTIC_IN_GAME:
            return {hall.GetGameID(), std::int32_t(hall.GetUIN()), 0};
        case STATISTIC_MARKET_CHANNEL:
            return marketChannel(hall);
        default:
            return {};
    }
}

}  // namespace

// A stored 200 with 300 running is an upgrade; 200 with 200 is none, and neither is a file without
// a version. It only reads, so the answer holds until marketChannel writes the file.
bool CheckUpgradeInstall(const std::string& path) {
    const auto last = std::uint32_t(lastOf(path, kVersion));
    return last != 0 && last < device().GetGameVersion();
}

tagStatisticInfo MakeGameStatisticInfo(const CTamboHallImp& hall, std::int32_t kind,
                                       const StatisticMoments& moments) {
    tagStatisticInfo info{.reportId = kind, .integers = integersOf(hall, kind, moments)};
    // A kind that gave no integers gets no device name either, and its report stays empty but for
    // the id.
    if (!info.integers.empty()) info.strings = {device().GetDeviceName()};
    // integersOf has no case for this kind, so both rows are still empty here and stay so unless
    // the launch type is 1. Its strings are the fields of the channel, without the device name.
    if (kind == STATISTIC_HALL_CHID && device().GetLaunchType() == 1) {
        info.integers = {0, GetStatisticsSettings().hallOrigin, std::int32_t(hall.GetUIN())};
        info.strings = fieldsOf(device().GetHallChid());
    }
    return info;
}

}  // namespace SorvGame
