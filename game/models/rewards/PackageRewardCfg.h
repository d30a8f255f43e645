// Packages of rewards, by number. Activities and the daily sign-in give them.
#pragma once

#include <vector>

#include "game/config/CfgLoader.h"

namespace game {

struct TPackageRewardCfg {
    static constexpr const char* kFile = "PackageRewardCfg.bytes";

    struct Reward {
        std::int32_t iItemID = 0;
        std::int32_t iCount = 0;  // kForever: a thing without an end
        std::string szText{};
    };

    std::int32_t iID = 0;
    std::int32_t iValue1 = 0, iValue2 = 0;
    std::int32_t iDay = 0;  // of the month, for a box of the daily sign-in
    std::vector<Reward> rewards{};
    std::vector<std::int32_t> firstList{};
    std::vector<std::int32_t> itemIDs{};  // more items; the first is a box's picture

    std::int32_t key() const { return iID; }
    void read(ReadBuffer& in) {
        std::int32_t things = 0, numbers = 0;
        in.value(iID).value(iValue1).value(iValue2).value(iDay).value(things);
        list(in, rewards, things, 5, [&in](Reward& reward) {
            in.value(reward.iItemID).value(reward.iCount).text(reward.szText, 256);
        });
        in.value(numbers);
        for (auto* values : {&firstList, &itemIDs})
            list(in, *values, numbers, 4, [&in](std::int32_t& value) { in.value(value); });
    }

private:
    // There is room for `most`, of which `count` are filled.
    template <class Entry, class Read>
    static void list(ReadBuffer& in, std::vector<Entry>& entries, std::int32_t count, std::int32_t most,
                     Read read) {
        in.require(count >= 0 && count <= most);
        entries.resize(std::size_t(most));
        for (Entry& entry : entries) read(entry);
        if (in) entries.resize(std::size_t(count));
    }
};
using PackageRewardCfgLoader = CfgLoader<TPackageRewardCfg>;

}  // namespace game
