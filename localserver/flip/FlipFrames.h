// What the room server tells the players of the flip variant, as the frames that travel.
#pragma once

#include <vector>

#include "game/board/messages/GameEvents.h"
#include "localserver/flip/FlipReferee.h"

namespace localserver {

using Frame = std::vector<std::uint8_t>;

enum FlipAction : std::uint8_t { Pass = 1, TimeOut, OfferDraw, AnswerDraw, Surrender };

Frame settingFrame(const game::tagXSettingData& setting);
Frame startFrame(int firstChair);
Frame sidesFrame(const game::CXGameRule& game);
// None: refused. Each result has a number of its own.
Frame flipFrame(game::stBoardPos cell, const std::optional<game::stChessNode>& piece, std::int32_t number);
Frame moveFrame(const std::optional<game::stChessStep>& step, std::span<const game::eDirection> way,
                std::int32_t number);
Frame actionFrame(int chair, FlipAction action, int parameter);
Frame endFrame(const FlipReferee::Result& result, const game::NOTIFY_GAME_END& end);

Frame readyFrame(int chair);
Frame offlineFrame(std::array<bool, game::FFChairs> offline);

// For who comes back.
Frame stateFrame(const FlipReferee& game, int secondsLeft, std::array<bool, game::FFChairs> offline);
Frame stepsFrame(const game::CXGameRule& game);
Frame returnFrame(bool isOver);

}  // namespace localserver
