// The tasks that there are: what the player reads of them, what they bring, and where they can be done. How far he is with
// one is told by the servers (TaskModel.h).
#pragma once

#include "game/config/CfgLoader.h"

namespace game {

struct TQuestCfg {
    static constexpr const char* kFile = "QuestCfg.bytes";
    static constexpr std::int32_t kOfActivity = 5;  // its type

    struct Condition {
        std::int32_t values[3]{};  // for the servers
        std::string text{};
        void read(ReadBuffer& in) { in.value(values[0]).value(values[1]).value(values[2]).text(text, 128); }
    };
    struct Prize {
        std::int32_t item = 0, count = 0, days = 0;
        void read(ReadBuffer& in) { in.value(item).value(count).value(days); }
    };

    std::int32_t iID = 0;
    std::string szName{}, szDesc{};
    std::int32_t iType = 0;
    std::string szText1{}, szText2{};  // nobody reads these two, nor the two values
    std::int32_t iValue1 = 0, iValue2 = 0;
    std::int32_t iActivityKey = 0;  // of a task of an activity: which one, and in bits 0 to 3 its place there
    std::vector<Condition> conditions{};
    std::string szLotteryName{};  // of a prize that is drawn
    std::vector<Prize> prizes{};
    std::int32_t iLottery = 0, iLotteryID = 0;  // above 0: the prize is drawn, from that lottery
    std::vector<Prize> vipPrizes{};
    std::string szText3{};
    std::int32_t iGoto = 0;

    std::int32_t key() const { return iID; }
    void read(ReadBuffer& in) {
        in.value(iID).text(szName, 32).text(szDesc, 128).value(iType).text(szText1, 128).text(szText2, 128);
        in.value(iValue1).value(iValue2).value(iActivityKey);
        in.list(conditions, 4).text(szLotteryName, 32).list(prizes, 5).value(iLottery).value(iLotteryID);
        in.list<std::int16_t>(vipPrizes, 2).text(szText3, 32).value(iGoto);
    }
};
using QuestCfgLoader = CfgLoader<TQuestCfg>;

}  // namespace game
