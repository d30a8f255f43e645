// Command 16104: appointments that the player may join, with those who will be there.
#pragma once

#include <memory>

#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

// The game reads it as it lies in memory: all texts end with a zero.
struct _tagRspFetchDateList {
    struct Player {
        std::int32_t iPlayerValue = 0;
        std::int16_t shNickLen = 0;
        std::int16_t shAlbumURLLen = 0;
        char szNick[64]{};
        char szAlbumURL[256]{};
    };
    struct Date {
        std::int32_t iDateValue = 0;
        std::int32_t iPlayerNum = 0;  // who come, of whom four are listed
        char szDateStr[32]{};
        char szDateIDBase64[32]{};
        Player astPlayer[4]{};
    };

    std::int16_t nResultID = 0;
    std::int32_t iListValue = 0;
    std::int32_t iDateNum = 0;
    Date astDate[30]{};

    void markFailed() { nResultID = -1; }
    static std::unique_ptr<_tagRspFetchDateList> read(BytesView body);
};
static_assert(sizeof(_tagRspFetchDateList) == 41532);

}  // namespace SorvGame
