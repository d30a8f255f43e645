// Questions that have had no answer, and are asked again until they have one: what the client must know to go on. Each waits
// some seconds, and for the line. Whoever logs in meanwhile isn't asked about.
//
//     repeats.add(unanswered.question);
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "game/bridge/Parcel.h"

namespace game {

class Repeats : public engine::Ref {
public:
    explicit Repeats(std::function<void(const Request&)> ask) : ask_(std::move(ask)) {}
    void add(const Request& question);

private:
    struct Lost {
        std::vector<std::byte> record;
        const Request request;
        const std::uint32_t uin;  // who has asked
        Lost(const Request& question, std::uint32_t asker) : request(question.copyTo(record)), uin(asker) {}
    };
    void wait();
    void askAll();

    std::function<void(const Request&)> ask_;
    std::vector<std::unique_ptr<Lost>> lost_;
};

}  // namespace game
