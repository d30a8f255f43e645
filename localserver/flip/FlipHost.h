// The server's side of a table where the flip variant is played: deals, keeps the clock, and tells both players what
// comes of what they do. Chairs are 0 and 1.
#pragma once

#include "game/board/referee/TableHost.h"
#include "localserver/flip/FlipFrames.h"
#include "localserver/flip/FlipOpponent.h"

namespace localserver {

class FlipHost final : public game::TableHost {
public:
    static constexpr std::uint8_t kQuestion = 61;  // for the whole game

    static const game::tagXSettingData kSetting;  // of most rooms

    FlipHost(const Options& options, Send send, const game::tagXSettingData& setting = kSetting);

    bool isRunning() const override { return game_ && !game_->result(); }
    bool isIn(game::SIDE) const override { return isRunning(); }
    void receive(game::SIDE from, std::span<const std::uint8_t> frame) override;
    void advance(Time elapsed) override;
    const FlipReferee* game() const { return game_ ? &*game_ : nullptr; }  // the last one; null before the first

    Frame welcome(game::SIDE) const override { return settingFrame(setting_); }
    Frame readyNotice(game::SIDE chair) const override { return readyFrame(chair); }
    std::vector<Frame> snapshot(game::SIDE chair) const override { return {welcome(chair)}; }
    void showPosition(game::SIDE to) override;

private:
    using Data = std::span<const std::uint8_t>;
    struct Request;

    void begin() override;
    void runAway(game::SIDE chair) override;
    Frame offlineNotice() const override { return offlineFrame(offline()); }
    std::array<bool, game::FFChairs> offline() const;

    void takeFlip(int chair, Data frame);
    void takeMove(int chair, Data frame);
    void takeAction(int chair, Data frame);
    void takeQuestion(int chair, Data) { showPosition(game::SIDE(chair)); }
    void flip(int chair, game::stBoardPos cell);
    void move(int chair, game::stBoardPos from, game::stBoardPos to, std::span<const game::eDirection> way);
    void offerDraw(int chair);
    void answerDraw(int chair, bool agrees);
    void letOpponentPlay();
    void nextTurn();  // or the end

    const game::tagXSettingData setting_;
    std::optional<FlipReferee> game_;
    FlipOpponent opponent_;
    std::int32_t results_ = 0;  // numbered through, refusals as well
    Time thisTurn_{};
    std::optional<int> drawOfferedBy_;
    bool hasOpponentOffered_ = false;  // once a game
    int games_ = 0;
};

}  // namespace localserver
