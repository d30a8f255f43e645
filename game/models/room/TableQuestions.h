// What others at the table ask the player during a game: to agree to a draw, or that his partner gives up.
//
//     GameModel::GetInstance().questions.ask(uin, {.name = nick, .text = textOf("ReqPeaceTip"), .answer = ...});
//
// A question lies over the board. So what he has refused somebody twice within half a minute is refused by itself for as
// long, and whoever asks hears the same as from him.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>

#include "game/shell/screens/ways/AtTable.h"

namespace game {

class TableQuestions {
public:
    bool ask(std::uint32_t asker, const PeaceQuestion& question);  // false: the player sees nothing of it
    void forget() { refusals_.clear(); }                           // for another game

private:
    struct Refusals {
        std::optional<std::uint64_t> last;
        std::uint64_t enoughUntil = 0;
    };
    using Asked = std::pair<std::uint32_t, std::string>;  // by whom, and what
    void noteRefusal(const Asked& asked);

    std::map<Asked, Refusals> refusals_;
};

}  // namespace game
