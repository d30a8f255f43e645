// Packages of rewards, by number. Activities and the daily sign-in give them.
#pragma once

#include <array>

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
        in.value(iID).value(iValue1).value(iValue2).value(iDay);
        list(in, rewards, 5, [&in](Reward& reward) {
            in.value(reward.iItemID).value(reward.iCount).text(reward.szText, 256);
        });
        std::int32_t lengths = 0;
        in.value(lengths);
        for (auto* numbers : {&firstList, &itemIDs})
            part(in, *numbers, lengths, 4, [&in](auto& n) { in.value(n); });
    }

private:
    // Room for `most`, of which `count` are filled.
    template <class Entry, class Read>
    static void part(ReadBuffer& in, std::vector<Entry>& entries, std::int32_t count, std::int32_t most,
                     Read read) {
        in.require(count >= 0 && count <= most);
        entries.resize(std::size_t(most));
        for (Entry& entry : entries) read(entry);
        if (in) entries.resize(std::size_t(count));
    }
    template <class Entry, class Read>
    static void list(ReadBuffer& in, std::vector<Entry>& entries, std::int32_t most, Read read) {
        std::int32_t count = 0;
        in.value(count);
        part(in, entries, count, most, read);
    }
};
using PackageRewardCfgLoader = CfgLoader<TPackageRewardCfg>;

}  // namespace game
