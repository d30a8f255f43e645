// Command 10401: one of the configuration files that the community server keeps for each game. The client tells the
// digest of its copy; the server answers with the file, or with nothing when it is the same.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "hall/platform/crypto/Digest.h"

namespace SorvGame {

class CEncodeHelper;

struct StuffRequest {
    std::uint32_t uin = 0;
    std::uint16_t id = 0;
    std::int16_t gameId = 0;
    Md5Digest digest{};

    void write(CEncodeHelper& out) const;
};

struct tagDirStuffInfo {
    std::uint16_t id = 0;
    std::optional<Bytes> content{};  // none: the client's copy is the latest one
};

struct StuffReply {
    std::vector<tagDirStuffInfo> files{};          // those that have come whole
    std::optional<std::uint16_t> networkOperator;  // of the client, as the server sees it

    static std::unique_ptr<StuffReply> read(BytesView body);  // none when the server has refused
};

}  // namespace SorvGame
