/*
 * Keeps each player's games as fixed-size files with an index beside them. The class holds no
 * state: a call reads the index anew, changes it in memory and writes it back whole. Saving writes
 * the game's file before the index that names it; deleting writes the index before it removes the
 * file. A break in between therefore leaves a file that isn't listed rather than an entry without
 * its file.
 */
#include "game/models/replays/ReviewDataManager.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "engine/assets/Files.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/replays/FixedFields.h"
#include "game/settings/player/TableSession.h"

namespace game {
namespace {

using Games = ReviewDataManager::Games;

constexpr std::int32_t kVersion = 1;
constexpr std::size_t kHead = 8, kRecord = 104, kMostRecent = 30;
// The data has room from 70 to 8262, so the last two bytes of a file stay zero.
constexpr std::size_t kGameData = 70, kGame = 8264;

std::string pathOf(eReviewFileType list, const std::string& name) {
    const std::string folder =
        engine::files().writable() + (list == REVIEW_FILE_SAVED ? "savedFupan/" : "zuijinFupan/");
    engine::files().makeFolder(folder);
    // Uins above 2147483647 come out negative: 3000000000 becomes -1294967296. Another type here
    // would no longer find the files of such players.
    return folder + std::to_string(std::int32_t(PlayerModel::GetInstance().GetMyUin())) + name;
}

std::string gamePath(eReviewFileType list, const std::string& timeKey) {
    return pathOf(list, timeKey + ".alt");
}

// Serves FieldReader and FieldWriter alike, so that the offsets for reading and writing can't
// drift apart. The four genders from 100 on fill the record up to its 104 bytes.
void fields(const auto& block, ReviewDataIndex& game) {
    block.number(0, game.result);
    block.text(4, 30, game.timeKey);
    block.number(36, game.roomType);
    block.text(40, 30, game.sceneName);
    block.text(70, 30, game.displayTime);
    block.number(100, game.genders);
}

void fields(const auto& block, ReviewData& game) {
    block.text(4, 32, game.displayTime);
    block.number(36, game.roomType);
    block.text(40, 30, game.sceneName);
}

bool write(eReviewFileType list, const Games& games) {
    std::string file(kHead, '\0');
    FieldWriter{file}.number(0, kVersion);
    FieldWriter{file}.number(4, std::int32_t(games.size()));
    // A copy, because fields() takes the game as something it may change, even when it only writes
    // it out.
    for (ReviewDataIndex game : games) {
        std::string block(kRecord, '\0');
        fields(FieldWriter{block}, game);
        file += block;
    }
    return engine::files().write(pathOf(list, "summary.idx"), file);
}

// In its place by time.
Games withGame(Games games, ReviewDataIndex added) {
    // A game with the same key is replaced, not listed twice.
    std::erase_if(games, [&added](const auto& game) { return game.timeKey == added.timeKey; });
    // The keys have a fixed width, from year down to second, so comparing them as text compares
    // times. The new game goes before the first older one, which keeps the newest in front.
    const auto place =
        std::ranges::find_if(games, [&added](const auto& game) { return game.timeKey < added.timeKey; });
    games.insert(place, std::move(added));
    return games;
}

ReviewDataIndex gameOfNow(std::int32_t result) {
    const TableSession& table = TableSession::GetInstance();
    // The clock is read once, so that the key and the time on display can't disagree.
    const ReviewFileSummaryRecord now{.time = clocks::local()};
    ReviewDataIndex game{.result = result,
                         .timeKey = now.timeAs("%F%T"),
                         .roomType = table.m_nGameRoomType,
                         .sceneName = table.getCurGameSceneName(),
                         .displayTime = now.timeAs("%F %R")};
    for (int seat = 0; seat < int(game.genders.size()); ++seat)
        game.genders[seat] = std::uint8_t(table.getPlayerOnlineInfo(seat).cGender);
    return game;
}

std::string gameFile(const ReviewDataIndex& game, std::span<const std::uint8_t> data) {
    std::string file(kGame, '\0');
    ReviewData head{.displayTime = game.displayTime, .roomType = game.roomType, .sceneName = game.sceneName};
    FieldWriter{file}.number(0, kVersion);
    fields(FieldWriter{file}, head);
    // Data beyond 8192 bytes is cut off; shorter data leaves zeros behind it.
    std::ranges::copy(data.first(std::min(data.size(), ReviewData::kRoom)), file.begin() + kGameData);
    return file;
}

}  // namespace

// As many as there are whole ones.
Games ReviewDataManager::getReviewIndex(eReviewFileType list) const {
    const std::string file = engine::files().read(pathOf(list, "summary.idx"));
    if (file.size() < kHead) return {};
    std::uint32_t count = 0;
    FieldReader{file}.number(4, count);
    // The stored count is only an upper limit. A file of 266 bytes that claims 5 games gives (266
    // - 8) / 104 = 2.
    Games games(std::min<std::size_t>(count, (file.size() - kHead) / kRecord));
    for (std::size_t i = 0; i < games.size(); ++i)
        fields(FieldReader{std::string_view(file).substr(kHead + i * kRecord, kRecord)}, games[i]);
    return games;
}

std::optional<ReviewData> ReviewDataManager::GetSelectItem(const std::string& timeKey,
                                                           eReviewFileType list) const {
    const std::string file = engine::files().read(gamePath(list, timeKey));
    if (file.size() < kGame) return std::nullopt;
    ReviewData game{.data = file.substr(kGameData, ReviewData::kRoom)};
    fields(FieldReader{file}, game);
    return game;
}

bool ReviewDataManager::AutoSaveReplay(std::span<const std::uint8_t> data, std::int32_t result) const {
    return SaveReviewDataIndex(data, result, REVIEW_FILE_RECENT);
}

bool ReviewDataManager::SaveReviewDataIndex(std::span<const std::uint8_t> data, std::int32_t result,
                                            eReviewFileType list) const {
    const ReviewDataIndex game = gameOfNow(result);
    if (!engine::files().write(gamePath(list, game.timeKey), gameFile(game, data))) return false;
    Games games = withGame(getReviewIndex(list), game), dropped;
    if (list == REVIEW_FILE_RECENT && games.size() > kMostRecent) {
        // The newest are in front, so the tail holds the oldest: with 31 games, the last one goes.
        dropped.assign(games.begin() + kMostRecent, games.end());
        games.resize(kMostRecent);
    }
    const bool isListed = write(list, games);
    if (!isListed) dropped = {game};
    // Either the games that the new index no longer names, or, if it couldn't be written, the file
    // just made.
    for (const ReviewDataIndex& old : dropped) engine::files().remove(gamePath(list, old.timeKey));
    return isListed;
}

bool ReviewDataManager::UserSaveReplay(std::size_t index) const {
    const Games recent = getReviewIndex(REVIEW_FILE_RECENT);
    if (index >= recent.size()) return false;
    const ReviewDataIndex& game = recent[index];
    const std::string file = engine::files().read(gamePath(REVIEW_FILE_RECENT, game.timeKey));
    // Each step runs only if the one before it has worked, so the recent game is deleted only when
    // its copy and the saved index are written.
    return file.size() >= kGame && engine::files().write(gamePath(REVIEW_FILE_SAVED, game.timeKey), file) &&
           write(REVIEW_FILE_SAVED, withGame(getReviewIndex(REVIEW_FILE_SAVED), game)) &&
           DeleteSelectItems(index, REVIEW_FILE_RECENT);
}

bool ReviewDataManager::DeleteSelectItems(std::size_t index, eReviewFileType list) const {
    Games games = getReviewIndex(list);
    if (index >= games.size()) return false;
    // Kept for the file's path, since the entry is erased before the file goes.
    const std::string timeKey = games[index].timeKey;
    games.erase(games.begin() + std::ptrdiff_t(index));
    if (!write(list, games)) return false;
    engine::files().remove(gamePath(list, timeKey));
    return true;
}

}  // namespace game
