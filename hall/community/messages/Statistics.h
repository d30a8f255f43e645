// What the statistics service hears of a player: who he is, what his device is like, and that he is still there.
#pragma once

#include <string>

#include "hall/platform/crypto/Digest.h"
#include "hall/protocol/EncodeHelper.h"

namespace SorvGame {

// A list of fields, each led by its type and length. What is empty or 0 stays out.
class StatisticsFields {
public:
    StatisticsFields& add(std::uint16_t type, std::uint32_t number) {
        return number ? addAlways(type, number) : *this;
    }
    StatisticsFields& add(std::uint16_t type, BytesView text) {
        if (!text.empty()) fields_.EncodeTLVBuffer(type, text);
        return *this;
    }
    StatisticsFields& addAlways(std::uint16_t type, std::uint32_t number) {
        fields_.EncodeTLVInt(type, number);
        return *this;
    }
    const Bytes& bytes() const { return fields_.bytes(); }

private:
    CEncodeHelper fields_;
};

struct StatisticsSender {
    std::uint32_t uin = 0;
    std::int32_t accountType = 0;
    std::int16_t gameId = 0;
    std::int16_t clientType = 0;
};

// Commands 14700 and 14701: he comes, and he goes.
struct StatisticsReport {
    StatisticsSender sender;
    Md5Digest configuration;  // the client's; the server sends its own when it is another one
    StatisticsFields fields;

    void write(CEncodeHelper& out) const;
};

// Command 14702: he is still there.
struct StatisticsHello {
    StatisticsSender sender;
    Md5Digest configuration;
    StatisticsFields fields;

    void write(CEncodeHelper& out) const;
};

// Command 14799: he has used something that the messaging service of his account offers.
struct KeshuReport {
    StatisticsSender sender;
    std::string openId;
    std::int32_t snsType = 0;
    std::int32_t subType = 0;

    void write(CEncodeHelper& out) const;
};

}  // namespace SorvGame
