// What the server tells all players now and then: others' luck, and words of the operators.
//
//     broadcasts.advance(elapsed);
//     broadcasts.tell({"[ffd24a]{0}[-] 获得了头像框！", {"黄老将"}, 1, 0});      // at once
#pragma once

#include <chrono>
#include <functional>

#include "hall/platform/crypto/Bytes.h"
#include "localserver/World.h"

namespace localserver {

class Broadcasts {
public:
    using TellAll = std::function<void(std::int16_t command, const SorvGame::Bytes& body)>;
    Broadcasts(const World& world, TellAll tellAll) : world_(world), tellAll_(std::move(tellAll)) {}

    void advance(std::chrono::milliseconds elapsed);
    void tell(const Broadcast& broadcast) const;

private:
    const World& world_;
    const TellAll tellAll_;
    std::size_t next_ = 0;
    std::chrono::milliseconds pause_ = std::chrono::seconds(12);
};

}  // namespace localserver
