/*
 * Stages the replay screens for a set of named pictures. Each entry first brings the replay model,
 * or a single made-up game, into a known state, then opens a screen and taps its way to the moment
 * to be shown. The helpers build on each other: `play` starts from `open`, and `open` from
 * `clear`, since the model is a singleton and would otherwise carry games over from the entry
 * before.
 */
#include "clocks/Clocks.h"
#include "game/models/replays/ReplayTest.h"
#include "game/screens/replays/ReviewBoardUILayer.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/AroundGame.h"

namespace game {
namespace {

ReviewDataModel& replays() {
    return ReviewDataModel::GetInstance();
}

void clear(eReviewFileType list) {
    std::vector<std::string> names;
    for (const auto& record : replays().GetRecords(list)) names.push_back(record.name());
    replays().DeleteGames(list, names);
}

// The player has played these games; the first are saved.
void open(int games, int saved) {
    clear(REVIEW_FILE_SAVED);
    clear(REVIEW_FILE_RECENT);
    constexpr std::pair<GameRoomType, std::int32_t> kRooms[] = {{ROOM_DANTIAO_ANQI, 10087},
                                                                {ROOM_SIGUO_ANQI, 11087}};
    // Rooms alternate and results run through 0, 1 and 2: with three games, the first and third
    // are set in the first room, the second in the other, and each has a different result.
    for (int i = 0; i < games; ++i) {
        const auto& [room, scene] = kRooms[i % 2];
        TableSession::GetInstance().m_nGameRoomType = room;
        TableSession::GetInstance().setCurGameSceneID(scene);
        GameResultModel::GetInstance().setAllResult(0, i % 3);
        replays().ForgetLastGame();
        replays().SaveNewGame(playedGame(isForTwo(room) ? 2 : 4, unsigned(i), 0));
        if (i < saved) replays().SaveLastRecentGame();
    }
    openScreen(ways::Replays);
}

void play(int players) {
    // play(2) stores one game, in the first room; play(4) stores two, so that the second room has
    // one as well.
    open(players / 2, 0);
    tap("Button_recent");
    tap("Button_play");
}

// The only step of a game.
void see(const GAME_STATUS_x& event) {
    ReviewFileOneGame game = *readGame(gameFile({}, playedGame(4)));
    // With one step, total() is 1: the screen opens at -1, and a single tap on BtnNext reaches
    // step 0, the event.
    game.steps = {event};
    openScreen<ReviewBoardUILayer>(
        ReviewFileSummaryRecord{.sceneName = "暗棋新手场", .time = clocks::local()}, game);
    tap("BtnNext");
}

const Pictures kReplays = {
    "replays",
    {
        {"none", [] { open(0, 0); }},
        {"saved", [] { open(6, 3); }},
        {"recent", [] { open(9, 0), tap("Button_recent"); }},
        {"editing", [] { open(7, 7), tap("Button_edit"), tap("CheckBox_edit"); }},
        {"two players", [] { play(2); }},
        {"four players", [] { play(4); }},
        {"out of the dark", [] { play(4); }, {.after = 0.3f}},
        {"playing", [] { play(2), tap("BtnPlay"); }, {.after = 33.5f}},
        {"somebody is out",
         [] {
             see({GAME_STATUS_x::IsOut, 1, GAME_STATUS_x::GaveUp});
         }},
        {"it is over", [] { see({GAME_STATUS_x::GameIsOver}); }},
    },
};

}  // namespace
}  // namespace game
