/*
 * Checks stored replays by their bytes, their folders and their boards, with games that simple
 * opponents have played. ReplaysTest logs in player 10001 at noon by a test clock, so the names of
 * the files are known beforehand. Calling logIn renews the model and loads the lists again, which
 * shows what has lasted on disk and what is mended at a start. The tests at the end compare the
 * boards of playThrough with the referee's.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/assets/FullDisk.h"
#include "engine/loop/Random.h"
#include "engine/scene/StageTest.h"
#include "game/board/messages/MoveRecord.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/replays/PlayThrough.h"
#include "game/models/replays/ReplayTest.h"
#include "game/notices/Replays.h"
#include "game/settings/player/TableSession.h"

namespace game {
namespace {

using engine::files;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

constexpr std::size_t kHead = 640, kRecord = 1128;

// `game` has an initializer, so it is played before the constructor's body makes the phone.
// releaseShared() runs before the phone comes and after it goes, to keep one test's shared state
// from the next.
struct ReplaysTest : engine::StageTest {
    ReplaysTest() {
        releaseShared();
        phone.emplace();
        engine::notices().observe(&ear, NOTIFY_ON_REVIEW_SAVED, [this] { ++saved; });
        engine::notices().observe(&ear, NOTIFY_ON_REVIEW_NOT_SAVED, [this] { ++refused; });
    }
    ~ReplaysTest() override {
        phone.reset();
        releaseShared();
    }

    // The uin stands right before the name: the list of recent games is
    // zuijinFupan2/10001summary.idx.
    std::string path(const char* folder, const std::string& name) const {
        return phone->folder + folder + "/10001" + name;
    }
    static std::size_t countFiles(const std::string& folder) {
        return std::size_t(std::ranges::distance(std::filesystem::directory_iterator(folder)));
    }
    // Saving moves a game from one list to the other, so both are gone through.
    void expectAllOpen() const {
        for (const auto list : {REVIEW_FILE_RECENT, REVIEW_FILE_SAVED})
            for (const std::string& name : phone->names(list))
                EXPECT_TRUE(phone->replays().GetGameData(list, name)) << name;
    }

    std::optional<ReplayPhone> phone;
    engine::Ref ear;
    int saved = 0, refused = 0;
    const std::vector<std::uint8_t> game = playedGame();
};

// What stands at which offset; all else is zero.
std::string bytes(std::size_t size, std::initializer_list<std::pair<std::size_t, std::string_view>> parts) {
    std::string all(size, '\0');
    for (const auto& [at, part] : parts) part.copy(all.data() + at, part.size());
    return all;
}

TEST_F(ReplaysTest, FilesAreAsOtherVersionsOfTheClientReadThem) {
    using namespace std::string_view_literals;
    ConfigLoadModel::GetInstance().Init();
    PlayerModel::GetInstance().AddPlayerInfo(10003).strFacePath = "/data/face.png";
    GameResultModel::GetInstance().setAllResult(0, GameResultModel::Won);
    TableSession::GetInstance().m_nGameRoomType = ROOM_DANTIAO_ANQI;
    TableSession::GetInstance().setCurGameSceneID(10087);
    ASSERT_TRUE(phone->replays().SaveNewGame(game));
    const std::string scene = phone->replays().GetRecords(REVIEW_FILE_RECENT).at(0).sceneName;
    ASSERT_FALSE(scene.empty());

    const std::string index = files().read(path("zuijinFupan2", "summary.idx"));
    EXPECT_EQ(index, bytes(8 + kRecord, {{0, "\1\0\0\0\1"sv},
                                         {8, "\1\0\0\0\2"sv},
                                         {16, scene},
                                         {48, "\0\0\0\0\0\0\0\0\14\0\0\0\1\0\0\0\0\0\0\0\x78\0\0\0\3"sv},
                                         {88, "\x80\x70"sv},
                                         {104, "\2"sv},
                                         {620, "/data/face.png"}}));

    // The 16 bytes of the sent head go to 70, the next 552 to 88, which ends at 640. Bytes 568 to
    // 571 of what was sent aren't kept; the rest follows from 572.
    std::string file = bytes(kHead, {{0, "\1"sv}, {4, "20200101120000"}, {36, "\2"sv}, {40, scene}});
    std::copy_n(game.begin(), 16, file.begin() + 70);
    std::copy_n(game.begin() + 16, 552, file.begin() + 88);
    file.append(game.begin() + 572, game.end());
    EXPECT_EQ(files().read(path("zuijinFupan2", "20200101120000.alt")), file);
}

TEST_F(ReplaysTest, AnIndexIsReadWholeOrNotAtAll) {
    std::string record(kRecord, '\0');
    record[52] = 1;  // the first day of a month
    std::string all(8, '\0');
    all[0] = 1, all[4] = 30;
    for (int i = 0; i < 30; ++i) all += record;
    const auto with = [&all](std::size_t at, char value) {
        std::string other = all;
        other[at] = value;
        return other;
    };
    std::string minusOne = with(4, char(0xFF));
    minusOne[5] = minusOne[6] = minusOne[7] = char(0xFF);
    // "31" brings the bytes of its last record along, so the count itself is refused. In the last
    // case month 12 is out of range, 0 to 11, and costs only its own record.
    const struct {
        const char* what;
        std::string file;
        std::size_t games;
    } cases[] = {{"thirty", all, 30},
                 {"none", bytes(8, {{0, "\1"}}), 0},
                 {"version 2", with(0, 2), 0},
                 {"31", with(4, 31) + record, 0},
                 {"-1", minusOne, 0},
                 {"a byte more", all + '\0', 0},
                 {"a byte less", all.substr(0, all.size() - 1), 0},
                 {"one without a time", with(8 + 56, 12), 29}};
    const std::string file = path("savedFupan2", "summary.idx");
    // The thirty records share one time and so one name. Without this file logIn would drop them
    // as lost; being empty, it can't be read as a game and listed anew.
    files().write(path("savedFupan2", "19000101000000.alt"), "");  // that of them all
    for (const auto& [what, stored, games] : cases) {
        files().write(file, stored);
        phone->logIn(ReplayPhone::kMe);
        EXPECT_THAT(phone->names(REVIEW_FILE_SAVED), SizeIs(games)) << what;
    }
    // Saving a game changes the saved list. The last case, from which 29 records were used, must
    // by then be kept whole beside it.
    phone->store(game);
    EXPECT_TRUE(phone->replays().SaveRecentGame(phone->names(REVIEW_FILE_RECENT)[0]));
    EXPECT_EQ(files().read(file + ".damaged"), cases[7].file) << "what could not be read is put aside";
}

TEST_F(ReplaysTest, WhatIsNoGameIsRefused) {
    const auto& record = ReviewFileSummaryRecord{};
    const std::string file = gameFile(record, game);
    ASSERT_TRUE(readGame(file));
    EXPECT_TRUE(readGame(file + "more"));
    for (std::size_t size = 0; size < file.size(); ++size)
        ASSERT_FALSE(readGame(file.substr(0, size))) << size;
    for (std::size_t size = 0; size < game.size(); ++size)
        ASSERT_EQ(gameFile(record, std::span(game).first(size)), "") << size;

    // My side is byte 15 of the sent head, which starts at 70, hence 85. A seat's side is 4 bytes
    // into its block, hence 104. Sides run from 0 to 3.
    const struct {
        const char* what;
        std::size_t at;
        int value;
    } wild[] = {
        {"my side", 85, 4}, {"a seat's side", 104, 4}, {"an unknown piece", 171, 1}, {"no piece", 171, 14}};
    for (const auto& [what, at, value] : wild) {
        std::string other = file;
        other[at] = char(value);
        EXPECT_FALSE(readGame(other)) << what;
    }

    // The number of steps stands at 98, low byte first: 600 is 0x58 and 0x02. Adding one to the
    // low byte makes 601, which is over the limit.
    std::string longest = file.substr(0, kHead) + std::string(6010, '\0');
    longest[98] = char(600 & 0xFF), longest[99] = 600 >> 8;
    ASSERT_TRUE(readGame(longest));
    EXPECT_THAT(readGame(longest)->steps, SizeIs(600));
    ++longest[98];
    EXPECT_FALSE(readGame(longest));

    // Nothing is expected of the outcome. Whatever the changed bytes say, reading must either
    // refuse them or give a game that playThrough gets through without a crash or an exception.
    for (int run = 0; run < 300; ++run) {
        std::string other = file;
        for (int k = 0; k < 8; ++k)
            other[std::size_t(engine::dice().between(0, int(file.size()) - 1))] =
                char(engine::dice().between(0, 255));
        if (const auto read = readGame(other)) playThrough(*read);
    }
}

// Some servers give empty seats their sides.
TEST_F(ReplaysTest, WhoHasNoNumberDidNotPlay) {
    std::string file = gameFile({}, game);
    // The seats' blocks start at 100, 128 bytes apart, so the sides of seats 1 and 3 are at 232
    // and 488. A side alone must not make a player.
    for (const std::size_t seat : {1, 3}) file[100 + 128 * seat + 4] = char(seat);
    const auto read = readGame(file);
    ASSERT_TRUE(read);
    EXPECT_TRUE(read->seats[0] && read->seats[2]);
    EXPECT_FALSE(read->seats[1] || read->seats[3]);
}

TEST_F(ReplaysTest, AGameIsListedForItsPlayerAlone) {
    phone->store(game);
    ASSERT_THAT(phone->names(REVIEW_FILE_RECENT), ElementsAre("20200101120100"));
    phone->logIn(10002);
    EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), IsEmpty());
    EXPECT_FALSE(phone->replays().GetGameData(REVIEW_FILE_RECENT, "20200101120100"));
    phone->logIn(ReplayPhone::kMe);
    EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), ElementsAre("20200101120100"));
    expectAllOpen();
}

TEST_F(ReplaysTest, TheOldestGoesWithItsFile) {
    for (int i = 0; i < 31; ++i) phone->store(game);
    EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), SizeIs(30));
    EXPECT_EQ(phone->names(REVIEW_FILE_RECENT).back(), "20200101120200");
    EXPECT_EQ(countFiles(phone->folder + "zuijinFupan2"), 31) << "thirty games and their list";
    expectAllOpen();
}

TEST_F(ReplaysTest, DeletedOnesLeaveTheOthersInOrder) {
    for (int i = 0; i < 5; ++i) phone->store(game);
    const auto before = phone->names(REVIEW_FILE_RECENT);
    EXPECT_TRUE(phone->replays().DeleteGames(REVIEW_FILE_RECENT, {before[1], before[3]}));
    EXPECT_FALSE(phone->replays().DeleteGames(REVIEW_FILE_RECENT, {before[1]}));
    phone->logIn(ReplayPhone::kMe);
    EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), ElementsAre(before[0], before[2], before[4]));
    EXPECT_EQ(countFiles(phone->folder + "zuijinFupan2"), 4);
}

TEST_F(ReplaysTest, TwoGamesOfOneSecondAreTwo) {
    ASSERT_TRUE(phone->replays().SaveNewGame(game));
    // This moves the first game to the saved ones, so its name is free among the recent. The
    // second must still avoid it, or saving that too would overwrite the first.
    phone->replays().SaveLastRecentGame();
    phone->replays().ForgetLastGame();
    ASSERT_TRUE(phone->replays().SaveNewGame(game));
    EXPECT_THAT(phone->names(REVIEW_FILE_SAVED), ElementsAre("20200101120000"));
    EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), ElementsAre("20200101120001"));
}

// As after a start with other rights.
TEST_F(ReplaysTest, AListThatCannotBeReadIsBuiltAnewFromTheGames) {
    // The second game has four players, so that the rebuilt list must get both the order and the
    // numbers of players right.
    for (int i = 0; i < 3; ++i) phone->store(i == 1 ? playedGame(4) : game);
    const auto before = phone->replays().GetRecords(REVIEW_FILE_RECENT);
    const std::string list = path("zuijinFupan2", "summary.idx");
    ASSERT_TRUE(files().write(list, "damaged"));
    // Without rights the list can't be read, so the games must be found by their own files. The
    // second start must find what the first one rebuilt.
    std::filesystem::permissions(list, {});
    for (int start = 0; start < 2; ++start) {
        phone->logIn(ReplayPhone::kMe);
        const auto& after = phone->replays().GetRecords(REVIEW_FILE_RECENT);
        ASSERT_THAT(after, SizeIs(3));
        for (std::size_t i = 0; i < 3; ++i) {
            EXPECT_EQ(after[i].name(), before[i].name());
            EXPECT_EQ(after[i].players, before[i].players);
        }
    }
    std::filesystem::permissions(list + ".damaged", std::filesystem::perms::owner_all);
    EXPECT_EQ(files().read(list + ".damaged"), "damaged");
}

// A list is written after the files of its games. Older versions of the client leave those of deleted ones.
TEST_F(ReplaysTest, AGameThatMissedItsListIsListedAtTheNextStart) {
    phone->store(game);
    const std::string list = path("zuijinFupan2", "summary.idx"), before = files().read(list);
    phone->store(game);
    // The list again names only the first game. At -1 it is a second newer than the second game's
    // file, which then counts as deleted; at 1 it is a second older, and the game is listed.
    for (const auto& [later, games] : {std::pair(-1, 1), {1, 2}}) {
        files().write(list, before);
        std::filesystem::last_write_time(
            list, std::filesystem::last_write_time(path("zuijinFupan2", "20200101120200.alt")) -
                      std::chrono::seconds(later));
        for (int start = 0; start < 2; ++start) {
            phone->logIn(ReplayPhone::kMe);
            EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), SizeIs(games)) << later;
        }
        expectAllOpen();
    }
}

TEST_F(ReplaysTest, WhoHasWonIsToldByTheGameItself) {
    for (const int players : {2, 4})
        for (unsigned seed = 1; seed <= 5; ++seed) {
            const auto resultFor = [&](SIDE side) {
                return recordOf(gameFile({.time = clocks::local()}, playedGame(players, seed, side)))->result;
            };
            // The opponent is side 2 in a game of two, but side 1 in a game of four, where 2 is
            // the partner. Unless both results are 0, they add up to 3, as 1 and 2 do.
            const std::int32_t mine = resultFor(0), others = resultFor(players == 2 ? 2 : 1);
            EXPECT_EQ(mine == 0 ? 0 : 3 - mine, others) << players << " players, seed " << seed;
            if (players == 4) EXPECT_EQ(resultFor(2), mine);
        }
}

// The player presses "save" on the result screen.
TEST_F(ReplaysTest, TheLastGameIsSavedAlsoWhenItsRecordIsLate) {
    phone->store(game);
    phone->replays().SaveLastRecentGame();
    EXPECT_EQ(saved, 1);
    EXPECT_THAT(phone->names(REVIEW_FILE_SAVED), ElementsAre("20200101120100"));

    phone->store(game);
    // As if the next game were over but its record hadn't come yet: the wish to save has to wait
    // for it.
    phone->replays().ForgetLastGame();
    phone->replays().SaveLastRecentGame();
    EXPECT_EQ(saved, 1) << "the one before is not the last";
    phone->clock += std::chrono::seconds(2);
    ASSERT_TRUE(phone->replays().SaveNewGame(game));
    EXPECT_EQ(saved, 2);
    EXPECT_THAT(phone->names(REVIEW_FILE_SAVED), ElementsAre("20200101120202", "20200101120100"));
    EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), ElementsAre("20200101120200"));
    expectAllOpen();
}

TEST_F(ReplaysTest, AFullDiskCostsNoGame) {
    phone->store(game);
    phone->store(game);
    const auto before = phone->names(REVIEW_FILE_RECENT);
    {
        const engine::FullDisk full;
        EXPECT_FALSE(phone->replays().SaveNewGame(game));
        EXPECT_FALSE(phone->replays().SaveRecentGame(before[0]));
        EXPECT_EQ(phone->names(REVIEW_FILE_RECENT), before);
        // The failed SaveNewGame left an empty name for the last game, so the wish isn't kept
        // waiting but refused at once.
        phone->replays().SaveLastRecentGame();
        EXPECT_EQ(refused, 1) << "he is told";
        // Deleting removes the file first and then drops the record in memory, so it doesn't
        // depend on writing the list. logIn drops a record whose file is missing.
        EXPECT_TRUE(phone->replays().DeleteGames(REVIEW_FILE_RECENT, {before[0]})) << "that makes room";
        EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), ElementsAre(before[1]));
    }
    phone->logIn(ReplayPhone::kMe);
    EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), ElementsAre(before[1]));
    EXPECT_THAT(phone->names(REVIEW_FILE_SAVED), IsEmpty());
    expectAllOpen();
}

// Saving writes three files, one after the other. Whichever is the first that can't be written: the game stays.
TEST_F(ReplaysTest, SavingMayBreakOffAnywhere) {
    phone->store(game);
    const std::string name = phone->names(REVIEW_FILE_RECENT)[0];
    // In the order in which SaveRecentGame writes them. The last write only takes the game off the
    // recent list, so the game is saved even if it fails. It is tried last because it moves the
    // game.
    const std::pair<std::string, bool> writes[] = {{path("savedFupan2", name + ".alt"), false},
                                                   {path("savedFupan2", "summary.idx"), false},
                                                   {path("zuijinFupan2", "summary.idx"), true}};
    for (const auto& [file, isSaved] : writes) {
        SCOPED_TRACE(file);
        const std::string before = files().read(file);
        files().remove(file);
        // A folder with something in it stands where the file should go, so the file can't be
        // written.
        files().makeFolder(file + "/in the way");
        EXPECT_EQ(phone->replays().SaveRecentGame(name), isSaved);
        std::filesystem::remove_all(file);
        // After the last write this brings back a list that still names the moved game; logIn has
        // to drop it.
        if (!before.empty()) files().write(file, before);

        phone->logIn(ReplayPhone::kMe);
        EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), SizeIs(!isSaved));
        EXPECT_THAT(phone->names(REVIEW_FILE_SAVED), SizeIs(isSaved));
        expectAllOpen();
    }
}

// --- the steps

using Position = std::array<std::pair<SIDE, CHESS_TYPE>, CellCount>;

Position positionOf(const ChessLogic& board) {
    // Cells are numbered row by row and empty ones keep the zero pair, so two boards can be
    // compared with == whatever the order of their pieces.
    Position position{};
    for (const Chess& chess : board.standing()) {
        const WndCell cell = board.GetChessPosWNDByLocal(chess.at);
        position[std::size_t(cell.y * BoardSize + cell.x)] = {chess.side, chess.type};
    }
    return position;
}

TEST_F(ReplaysTest, EveryStepShowsTheBoardThatTheServerHad) {
    for (const int players : {2, 4}) {
        for (const SIDE mySide : {0, 2}) {
            std::vector<Position> seen;
            const auto sent = playedGame(players, 3, mySide, [&seen](const Referee& referee) {
                const Position now = positionOf(referee.board());
                if (seen.empty() || seen.back() != now) seen.push_back(now);
            });
            const auto stored = readGame(gameFile({}, sent));
            ASSERT_TRUE(stored);
            EXPECT_EQ(stored->mySide, mySide);
            const auto boards = playThrough(*stored);
            ASSERT_EQ(boards.size(), stored->steps.size() + 1);
            // Each search starts at the last match, so the order of the positions is tested too.
            // Boards that match nothing new, such as those after a status, are passed over.
            auto next = boards.begin();
            for (std::size_t turn = 0; turn < seen.size(); ++turn) {
                next = std::find_if(next, boards.end(),
                                    [&](const ChessLogic& board) { return positionOf(board) == seen[turn]; });
                ASSERT_NE(next, boards.end()) << players << " players, turn " << turn;
            }
        }
    }
}

TEST_F(ReplaysTest, WhatHappensBetweenMovesChangesTheBoardOnlyWhenSomebodyIsOut) {
    ReviewFileOneGame stored = *readGame(gameFile({}, playedGame(4)));
    // Four players have 25 pieces each, so one who is out leaves 75. The unknown kind 77 does
    // nothing, even with side 9, since the side is looked at only for IsOut; there, side 4 ends
    // the playing.
    const struct {
        GAME_STATUS_x status;
        std::ptrdiff_t pieces;  // left; -1: no such board
    } cases[] = {{{GAME_STATUS_x::TimedOut, 1}, 100}, {{GAME_STATUS_x::HasLeft, 1}, 100},
                 {{GAME_STATUS_x::GameIsOver}, 100},  {{77, 9}, 100},
                 {{GAME_STATUS_x::IsOut, 1}, 75},     {{GAME_STATUS_x::IsOut, 4}, -1}};
    for (const auto& [status, pieces] : cases) {
        stored.steps = {status};
        const auto boards = playThrough(stored);
        EXPECT_EQ(std::ranges::distance(boards[0].standing()), 100);
        EXPECT_EQ(boards.size() > 1 ? std::ranges::distance(boards[1].standing()) : -1, pieces)
            << int(status.kind);
    }
    // Nobody sits on side 3 now, so his going out can't be. The playing stops there and the move
    // after it isn't applied, which leaves just the starting board.
    stored.seats[3].reset();
    stored.steps = {GAME_STATUS_x{GAME_STATUS_x::IsOut, 3}, MOVE_RESULT{}};
    EXPECT_THAT(playThrough(stored), SizeIs(1));
}

}  // namespace
}  // namespace game
