/*
 * Turns one raw frame into one typed event, or into nothing. kRoutes gives each message its least
 * size and its reader, which takes fields from fixed offsets and may rely on the bytes up to that
 * size, but has to check whatever lies beyond. Chairs, a new flip or move and the colours must
 * make sense, or the whole frame is refused, since they later index arrays and change the board.
 * Lesser things are mended instead: counts are clamped, odd pieces become face-down and odd old
 * steps become passes.
 */
#include "game/flip/messages/FFGameEvents.h"

#include "game/board/messages/FrameReader.h"

namespace game::inline ZankJQFFQ_NAMESPACE {
namespace {

using Event = std::optional<FFGameEvent>;

using Message = FrameBytes;  // a whole frame, offsets from its start

// The numbers are single bytes and can't be negative, so the upper bound is enough.
bool areChairs(auto... numbers) {
    return ((numbers < FFChairs) && ...);
}

std::optional<FFSidesOfChairs> sidesOfChairs(std::uint8_t first, std::uint8_t second) {
    const FFSidesOfChairs sides{eChessSide(first), eChessSide(second)};
    // Red is 0 and blue 1, so a sum of 1 means one of each; two reds give 0 and two blues 2.
    // Half-known pairs are refused, so callers need to look at only one chair to know about both.
    const bool areKnown = first + second == FF_SIDE_RED + FF_SIDE_BLUE;
    const bool areUnknown = first == FF_SIDE_UNKNOWN && second == FF_SIDE_UNKNOWN;
    return areKnown || areUnknown ? std::optional(sides) : std::nullopt;
}

// Of a piece that isn't open, or makes no sense, nothing is known.
stChessNode openPiece(std::int32_t side, std::int32_t type) {
    // Whole numbers are taken because the latest flips come as 4 bytes each and may be negative.
    // Callers tell a refused piece by bOpen being false.
    const bool isKnown = side >= 0 && side < FFSides && type >= 0 && type < FFChessTypes;
    if (!isKnown) return FFFaceDown;
    return {.bExist = true, .bOpen = true, .nSide = eChessSide(side), .nType = eChessType(type)};
}

// Bit 0 it exists, bit 1 it is open, then 2 bits of its colour and 4 of its kind.
stChessNode packedNode(std::uint8_t byte) {
    if ((byte & 1) == 0) return {};
    // 0x83 is an open red marshal: the low bits 11 say that it exists and is open, the next two
    // give colour 0, and the high digit is kind 8. Colour 3 or kind 15 fits in the bits too, and
    // openPiece makes it face-down.
    return byte & 2 ? openPiece(byte >> 2 & 3, byte >> 4) : FFFaceDown;
}

// 0x21 is x 1, y 2. Each half can reach 15, beyond the board, so the caller has to ask onBoard().
stBoardPos packedCell(std::uint8_t byte) {
    return {std::uint8_t(byte & 15), std::uint8_t(byte >> 4)};
}

constexpr std::size_t kStepSize = 5;

stChessStep packedStep(const Message& in, std::size_t offset) {
    // The high digit is the result and the low one the kind of step. A result above 3 becomes
    // forbidden, but the kind is passed on unchecked, for the callers to deal with.
    const int result = in[offset] >> 4;
    return {.stepType = eChessStepType(in[offset] & 15),
            .result = result <= FF_VS_BOTH_DIE ? eChessNodeVSResult(result) : FF_VS_FORBIDDEN,
            .from = packedCell(in[offset + 1]),
            .to = packedCell(in[offset + 2]),
            .fromNode = packedNode(in[offset + 3]),
            .toNode = packedNode(in[offset + 4])};
}

// The target must be empty or show an open piece. A face-down one exists without being open, so
// the two flags differ and the step is refused.
bool isMove(const stChessStep& step) {
    return step.from.onBoard() && step.to.onBoard() && step.fromNode.bOpen &&
           step.toNode.bExist == step.toNode.bOpen;
}

// One that makes no sense still counts as a turn.
stChessStep oldStep(const Message& in, std::size_t offset) {
    const stChessStep step = packedStep(in, offset);
    switch (step.stepType) {
        case FF_STEP_OPEN:
            // Only the cell is kept; whatever else the bytes say of a flip is dropped.
            if (step.from.onBoard()) return {.stepType = FF_STEP_OPEN, .from = step.from};
            break;
        case FF_STEP_MOVE:
            if (isMove(step)) return step;
            break;
        case FF_STEP_TIMEOUT:
            return {.stepType = FF_STEP_TIMEOUT};
        default:
            break;
    }
    return {.stepType = FF_STEP_PASS};
}

// --- one function a message

// What is missing at the end is zero.
Event setting(const Message& in) {
    auto field = [&in](std::size_t offset) {
        // Offsets count from byte 8. A field needs all of its 4 bytes: field(320) ends at byte
        // 331, so a frame of 330 bytes gives 0.
        offset += 8;
        return offset + 4 <= in.data.size() ? in.number(offset) : 0;
    };
    return tagXSettingData{.nForbidBombOnFlag = field(260),
                           .nLowestClearsMine = field(264),
                           .nLowestTakesFlag = field(268),
                           .nMaxNoCaptureSteps = field(308),
                           .nMaxSteps = field(312),
                           .nMaxTimeouts = field(316),
                           .nMaxRepeatMoves = field(320)};
}

CXGameRule::Counts counts(const Message& in, std::size_t offset) {
    auto counts = in.at<CXGameRule::Counts>(offset);
    // No count may exceed the number of such pieces in a set: 9 marshals become 1.
    for (auto& ofSide : counts)
        for (int type = 0; type < FFChessTypes; ++type)
            ofSide[type] = std::min(ofSide[type], CXGameRule::m_ucChessCount[type]);
    return counts;
}

Event stateInfo(const Message& in) {
    const auto sides = sidesOfChairs(in[15], in[16]);
    const bool isResolved = in[12] == FF_STATE_RESOLVED;
    // The chairs index arrays later, so wrong ones refuse the frame. Known colours that belong to
    // nobody contradict themselves and are refused as well.
    if (in[12] > FF_STATE_RESOLVED || !areChairs(in[13], in[14]) || !sides ||
        (isResolved && sides->front() == FF_SIDE_UNKNOWN))
        return std::nullopt;

    FF_STATE_INFO info{.secondsLeft = std::clamp(in.number(8), 0, FF_STATE_INFO::TurnSeconds),
                       .state = eFFGameState(in[12]),
                       .firstChair = in[13],
                       .curChair = in[14],
                       .sides = *sides,
                       .openCount = counts(in, 77),
                       .deadCount = counts(in, 101),
                       .offline = {in[126] != 0, in[127] != 0}};
    for (std::size_t k = 0; k < info.nodes.size(); ++k) info.nodes[k] = packedNode(in[17 + k]);
    // Two pieces a chair, newest first, 8 bytes each: k = 3 is the second piece of chair 1, at 152
    // and 156. The last number ends at 160, the least size of this message.
    for (std::size_t k = 0; k < 2 * FFChairs; ++k) {
        const stChessNode piece = openPiece(in.number(128 + 8 * k), in.number(132 + 8 * k));
        // Here an unknown piece means that there was no flip, so the entry stays empty instead of
        // face-down.
        info.latestOpen[k / 2][k % 2] = piece.bOpen ? piece : stChessNode{};
    }
    return info;
}

// A long game has more steps than a message can hold.
Event chessSteps(const Message& in) {
    constexpr std::size_t kFirst = 8, kRefresh = 508;
    // The route's least size of 8 keeps this subtraction from going below zero. A full frame has
    // 500 bytes of steps, which is 100 of them.
    const auto held = std::int32_t((std::min(in.data.size(), kRefresh) - kFirst) / kStepSize);
    // The stated count may be larger than what is held, or negative: 130 becomes 100 and -1
    // becomes 0.
    const std::int32_t count = std::clamp(in.number(4), 0, std::min(held, FF_CHESS_STEPS::Most));
    // A frame too short for the last flag counts as one that asks for a refresh.
    FF_CHESS_STEPS event{.steps = {}, .refresh = in.data.size() <= kRefresh || in[kRefresh] == 0};
    for (std::int32_t k = 0; k < count; ++k) event.steps.push_back(oldStep(in, kFirst + k * kStepSize));
    return event;
}

Event startInfo(const Message& in) {
    return areChairs(in[4]) ? Event(FF_START_INFO{in[4]}) : std::nullopt;
}

Event sideResolve(const Message& in) {
    const auto sides = sidesOfChairs(in[4], in[5]);
    // An unresolved pair is fine in a whole position but not here, where the message exists to
    // name the colours.
    return sides && sides->front() != FF_SIDE_UNKNOWN ? Event(FF_SIDE_RESOLVE{*sides}) : std::nullopt;
}

Event openChess(const Message& in) {
    // A refusal needs only its number, so the cell and the piece aren't looked at.
    if (in[4] == 0) return FF_OPEN_CHESS{.sequence = in.number(12)};
    const stBoardPos cell{in[5], in[6]};
    const stChessNode piece = openPiece(in[7], in[8]);
    if (!cell.onBoard() || !piece.bOpen) return std::nullopt;
    return FF_OPEN_CHESS{true, in.number(12), cell, piece.nSide, piece.nType};
}

Event moveChess(const Message& in) {
    constexpr std::size_t kPath = 16;
    if (in[4] == 0) return FF_MOVE_CHESS{.sequence = in.number(12)};
    FF_MOVE_CHESS move{.success = true, .sequence = in.number(12), .step = packedStep(in, 5)};
    // The message itself says that this is a move, so the kind in the packed byte is overwritten.
    move.step.stepType = FF_STEP_MOVE;
    const std::size_t count = in[10];
    // The route promises only 16 bytes; the path after them must be there in full. Two directions
    // need 18.
    if (!isMove(move.step) || count > FFMaxPath || in.data.size() < kPath + count) return std::nullopt;
    for (const std::uint8_t direction : in.data.subspan(kPath, count)) {
        if (direction >= FFDirections) return std::nullopt;
        move.path.push_back(eDirection(direction));
    }
    return move;
}

Event gameAction(const Message& in) {
    if (!areChairs(in[4])) return std::nullopt;
    // The action isn't checked against the known ones: the switch in CXGameLogic does nothing for
    // others, and just the notice goes out.
    return FF_GAME_ACTION{in[4], eFFAction(in[5]), in[6]};
}

Event endInfo(const Message& in) {
    FF_END_INFO end{.reason = in[4]};
    // A draw has no loser, so its chair byte may hold anything and loserChair keeps its default.
    if (!end.isDraw() && !areChairs(in[5])) return std::nullopt;
    if (!end.isDraw()) end.loserChair = in[5];
    in.read(end.lPlayerMoney, 8);
    in.read(end.lPlayerExp, 24);
    in.read(end.lPlayerMilitaryRankScore, 40);
    in.read(end.lWinFlag, 56);
    in.readRewards(end.rewards, 72);
    in.read(end.bonuses, 176);
    in.read(end.notice, 240);
    return end;
}

Event ready(const Message& in) {
    return areChairs(in[4]) ? Event(FF_READY{in[4]}) : std::nullopt;
}

Event offline(const Message& in) {
    return FF_OFFLINE{{in[4] != 0, in[5] != 0}};
}

Event reconnectInfo(const Message& in) {
    return FF_RECONNECT_INFO{in.at<std::int16_t>(6) == 1};
}

struct Route {
    FFGameMsgID id;
    std::size_t size;  // the least that the frame must have
    Event (*read)(const Message&);
};

// A new message needs its route here, with a size that covers the last byte its reader takes
// without asking. The settings, steps and move readers go beyond theirs and check the length
// themselves.
constexpr Route kRoutes[] = {
    {FF_MSG_SETTING, 8, setting},          {FF_MSG_STATE_INFO, 160, stateInfo},
    {FF_MSG_CHESS_STEP, 8, chessSteps},    {FF_MSG_START_INFO, 16, startInfo},
    {FF_MSG_SIDE_RESOLVE, 6, sideResolve}, {FF_MSG_OPEN_CHESS, 16, openChess},
    {FF_MSG_MOVE_CHESS, 16, moveChess},    {FF_MSG_GAME_ACTION, 7, gameAction},
    {FF_MSG_END_INFO, 248, endInfo},       {FF_MSG_READY, 5, ready},
    {FF_MSG_OFFLINE, 6, offline},          {FF_MSG_RECONNECT_INFO, 8, reconnectInfo},
};

}  // namespace

// Every reason outside this list has a loser. A new kind of draw must be added, or endInfo would
// demand a chair and CXGameLogic would report a win or a loss.
bool FF_END_INFO::isDraw() const {
    constexpr std::uint8_t kDraws[] = {4, 6, 7, 8, 9, 11, 12};
    return std::ranges::count(kDraws, reason) != 0;
}

std::optional<FFGameEvent> readFFGameMsg(std::span<const std::uint8_t> frame) {
    return readFrame(frame, 0, kRoutes, [&frame] { return Message{frame}; });
}

}  // namespace game::inline ZankJQFFQ_NAMESPACE
