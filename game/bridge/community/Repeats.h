// Questions that have had no answer, and are asked again until they have one: what the client must know to go on. Each waits
// some seconds, longer from time to time, and for the line. On a new one all begin anew. Whoever logs in meanwhile isn't
// asked about.
//
//     repeats.add(unanswered);
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "game/bridge/Parcel.h"

namespace game {

class Repeats {
public:
    explicit Repeats(std::function<void(const Request&)> ask) : ask_(std::move(ask)) {}
    void add(const Unanswered& question);
    void beginAnew();  // there is a new line

private:
    struct Lost : engine::Ref {
        std::vector<std::byte> record;
        const Request request;
        const std::uint32_t uin;  // who has asked
        Lost(const Request& question, std::uint32_t asker) : request(question.copyTo(record)), uin(asker) {}
    };
    void wait(Lost& lost, float pause);
    void askAgain(const Lost& lost);

    std::function<void(const Request&)> ask_;
    std::vector<std::unique_ptr<Lost>> lost_;
};

}  // namespace game
