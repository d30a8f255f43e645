/*
 * Gathers the result of a game from the result message, the table and the player's own data into
 * one value. The message lists some things by seat, with me at 0, and others by side; sideOf
 * translates. Read first fills the players seat by seat, then overrides the first with what is
 * known of me, and at last works out the rank after the match from the one before.
 */
#include "game/screens/result/GameOutcome.h"

#include "game/board/model/ChessLogic.h"
#include "game/board/result/GameResultModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/playing/Playing.h"

namespace game {
namespace {

// The flip variant has two chairs and a board of its own.
std::optional<SIDE> sideOf(int seat, bool isFlipVariant) {
    if (!isFlipVariant) return ChessLogic::Singleton().GetSideBySeat(seat);
    const int mine = TableSession::GetInstance().GetMyServerSeat();
    // Without a chair of mine there is no telling whose side is whose. With mine = 1, seat 0 gives
    // side 1 and seat 1 gives side 0.
    if (mine < 0 || mine > 1) return std::nullopt;
    return SIDE(seat == 0 ? mine : 1 - mine);
}

}  // namespace

GameOutcome GameOutcome::Read() {
    const GameResultModel& model = GameResultModel::GetInstance();
    const NOTIFY_GAME_END& end = model.lastGame.gameEnd;
    const GameModel& table = GameModel::GetInstance();

    GameOutcome outcome{.result = Result(model.getAllResult()[0]),
                        .isFlipVariant = isPlayed(Play::FlipVariant),
                        .isMatch = !isPlayed(Play::FlipVariant) && MatchModel::IsMatchMode(),
                        .score = end.lMilitaryRankScore[0],
                        .flags = std::uint64_t(end.lWinFlag[0]),
                        .scoreSaved = end.notice};
    const bool isTwo = outcome.isFlipVariant || isForTwo(TableSession::GetInstance().m_nGameRoomType);
    outcome.players.resize(isTwo ? 2 : SideCount);
    for (int seat = 0; Player & player : outcome.players) {
        player.coins = end.ScoreChange[seat];
        player.experience = end.ExpChange[seat];
        player.uin = model.lastGame.players[seat];
        const auto side = sideOf(seat++, outcome.isFlipVariant);
        player.hasLeft = side && TableSession::GetInstance().GetMyServerSeat() >= 0 &&
                         table.m_adwSeatUin[*side] != player.uin;
    }
    outcome.players[0].uin = PlayerModel::GetInstance().GetMyUin();
    outcome.players[0].hasLeft = false;

    if (const auto mine = sideOf(0, outcome.isFlipVariant)) {
        outcome.bonuses = end.bonuses[*mine];
        outcome.reward = end.rewards[*mine];
    }
    if (const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo()) {
        const auto& mine = me->stMatchInfo.astMatchInfoData[0];
        outcome.before = {mine.iMatchCurrRank, mine.iMatchCurrStar};
    }
    outcome.after = MatchModel::GetInstance().after(outcome.before, end.stStar[0]);
    return outcome;
}

}  // namespace game
