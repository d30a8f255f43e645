#include "localserver/flip/FlipFrames.h"

#include <cstring>

namespace localserver {

using namespace game;

namespace {

class Writer {
public:
    Writer(std::uint8_t id, std::size_t size) : bytes_(size) {
        bytes_[0] = id;
        put(2, std::uint16_t(size));
    }
    template <class Value>
    Writer& put(std::size_t offset, const Value& value) {
        static_assert(std::is_trivially_copyable_v<Value>);
        std::memcpy(bytes_.data() + offset, &value, sizeof value);
        return *this;
    }
    Writer& byte(std::size_t offset, int value) { return put(offset, std::uint8_t(value)); }
    operator Frame() const { return bytes_; }

private:
    Frame bytes_;
};

std::uint8_t packed(const stChessNode& node) {
    return std::uint8_t(node.bExist | node.bOpen << 1 | node.nSide << 2 | node.nType << 4);
}

std::array<std::uint8_t, 5> packed(const stChessStep& step) {
    return {std::uint8_t(step.stepType | step.result << 4), std::uint8_t(step.from.x | step.from.y << 4),
            std::uint8_t(step.to.x | step.to.y << 4), packed(step.fromNode), packed(step.toNode)};
}

}  // namespace

Frame settingFrame(const tagXSettingData& setting) {
    constexpr std::size_t kRecord = 8;
    return Writer(51, 416)
        .put(kRecord + 260, setting.nForbidBombOnFlag)
        .put(kRecord + 264, setting.nLowestClearsMine)
        .put(kRecord + 268, setting.nLowestTakesFlag)
        .put(kRecord + 308, setting.nMaxNoCaptureSteps)
        .put(kRecord + 312, setting.nMaxSteps)
        .put(kRecord + 316, setting.nMaxTimeouts)
        .put(kRecord + 320, setting.nMaxRepeatMoves);
}

Frame startFrame(int firstChair) {
    return Writer(54, 16).byte(4, firstChair);
}

Frame sidesFrame(const CXGameRule& game) {
    return Writer(55, 6).byte(4, game.m_eChairSide[0]).byte(5, game.m_eChairSide[1]);
}

Frame flipFrame(stBoardPos cell, const std::optional<stChessNode>& piece, std::int32_t number) {
    Writer frame(56, 16);
    frame.byte(4, piece.has_value()).byte(5, cell.x).byte(6, cell.y).put(12, number);
    if (piece) frame.byte(7, piece->nSide).byte(8, piece->nType);
    return frame;
}

Frame moveFrame(const std::optional<stChessStep>& step, std::span<const eDirection> way,
                std::int32_t number) {
    if (!step) return Writer(57, 16).put(12, number);
    Writer frame(57, 16 + way.size());
    frame.byte(4, true).put(5, packed(*step)).byte(10, int(way.size())).put(12, number);
    for (std::size_t i = 0; i < way.size(); ++i) frame.byte(16 + i, way[i]);
    return frame;
}

Frame actionFrame(int chair, FlipAction action, int parameter) {
    return Writer(58, 7).byte(4, chair).byte(5, action).byte(6, parameter);
}

Frame endFrame(const FlipReferee::Result& result, const NOTIFY_GAME_END& end) {
    Writer frame(59, 248);
    frame.byte(4, int(result.end)).byte(5, result.loser.value_or(0)).put(240, end.notice);
    for (std::size_t chair = 0; chair < FFChairs; ++chair)
        frame.put(8 + 8 * chair, end.ScoreChange[chair])
            .put(24 + 8 * chair, end.ExpChange[chair])
            .put(40 + 8 * chair, end.lMilitaryRankScore[chair])
            .put(56 + 8 * chair, end.lWinFlag[chair])
            .put(72 + 52 * chair, end.rewards[chair])
            .put(176 + 32 * chair, end.bonuses[chair]);
    return frame;
}

Frame readyFrame(int chair) {
    return Writer(60, 5).byte(4, chair);
}

Frame offlineFrame(std::array<bool, FFChairs> offline) {
    return Writer(62, 6).byte(4, offline[0]).byte(5, offline[1]);
}

Frame stateFrame(const FlipReferee& referee, int secondsLeft, std::array<bool, FFChairs> offline) {
    const CXGameRule& game = referee.seen();
    Writer frame(52, 160);
    frame.put(8, std::int32_t(secondsLeft)).byte(12, game.m_nGameState);
    frame.byte(13, game.m_ucFirstChair).byte(14, game.m_ucCurChair).put(15, game.m_eChairSide);
    std::size_t offset = 17;
    for (const stBoardPos cell : FFCells) frame.byte(offset++, packed(game.at(cell)));
    frame.put(77, game.m_ucOpenCount).put(101, game.m_ucDeadCount).put(126, offline);
    offset = 128;
    for (int chair = 0; chair < FFChairs; ++chair)
        for (const stChessNode& piece : referee.latestFlips(chair)) {
            frame.put(offset, std::int32_t(piece.nSide)).put(offset + 4, std::int32_t(piece.nType));
            offset += 8;
        }
    return frame;
}

// The latest, as many as the frame has room for.
Frame stepsFrame(const CXGameRule& game) {
    constexpr std::size_t kMost = 100;
    const auto& steps = game.m_vecChessStep;
    const std::size_t count = std::min(steps.size(), kMost);
    Writer frame(53, 512);
    frame.put(4, std::int32_t(count));
    for (std::size_t i = 0; i < count; ++i) frame.put(8 + 5 * i, packed(steps[steps.size() - count + i]));
    return frame;
}

Frame returnFrame(bool isOver) {
    return Writer(63, 8).put(6, std::int16_t(isOver));
}

}  // namespace localserver
