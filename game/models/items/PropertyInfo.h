// A thing in the player's bag, as it is shown there: what it is, how long it lasts, and what a press does with it.
#pragma once

#include <cstdint>
#include <string>

namespace game {

enum STATUSOFUSE { STATUSOFUSE_INUSE, STATUSOFUSE_NOTINUSE, STATUSOFUSE_COMBINE, STATUSOFUSE_SELL };

struct _PropertyInfo {
    std::int32_t iItemID = 0;
    std::int32_t iType = 0;  // ItemType
    std::int32_t iNum = 0;
    std::string strName{}, strDesc{};
    std::int32_t iRestDay = 0;   // rounded up; kForever
    std::int32_t iRestHour = 0;  // of the last day, rounded up; 0 where that is a whole one
    STATUSOFUSE iState = STATUSOFUSE_NOTINUSE;
};

}  // namespace game
