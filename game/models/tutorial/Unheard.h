// The furthest step of a tutorial that the server hasn't confirmed yet. It is told again until it has: in some seconds, and
// after a restart when its player comes back.
//
//     Unheard unheard_{"NewbieStep", [this](std::int32_t step) { report(step); }};
//
//     unheard_.note(step);            // it is on its way
//     unheard_.heard(step);           // the server knows this one, and those before
//     unheard_.missed();              // no answer
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/Ref.h"

namespace game {

class Unheard : public engine::Ref {
public:
    Unheard(std::string name, std::function<void(std::int32_t step)> tell);

    void note(std::int32_t step);
    void heard(std::int32_t step);
    void missed();

private:
    std::string key() const;  // on this device, for who plays now
    void tellAgain();

    const std::string name_;
    const std::function<void(std::int32_t)> tell_;
};

}  // namespace game
