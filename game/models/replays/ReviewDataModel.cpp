/*
 * Keeps the recent and the saved games of the player who is logged in: a list for each kind in
 * lists_ and a file for each game. LoadFile has to run after his uin is set, since the paths
 * contain it, and brings lists and files into agreement. A new game passes through SaveNewGame
 * into the recent list, and SaveRecentGame moves it to the saved one. Files are written before the
 * list that names them, so a break in between leaves a file that the next LoadFile can pick up.
 */
#include "game/models/replays/ReviewDataModel.h"

#include <algorithm>
#include <filesystem>

#include "clocks/Clocks.h"
#include "engine/assets/Files.h"
#include "game/board/result/GameResultModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Replays.h"
#include "hall/platform/storage/ZKGDir.h"

namespace game {
namespace {

using Records = ReviewFileSummary::Records;

std::string folderOf(eReviewFileType list) {
    return engine::files().writable() + (list == REVIEW_FILE_SAVED ? "savedFupan2" : "zuijinFupan2");
}

std::string pathOf(eReviewFileType list, const std::string& name) {
    // A uin above 2147483647 gives a name with a minus sign; the cast must stay for such files to
    // be found.
    const auto uin = std::int32_t(PlayerModel::GetInstance().GetMyUin());
    return folderOf(list) + "/" + std::to_string(uin) + name;
}

std::string gamePath(eReviewFileType list, const std::string& name) {
    return pathOf(list, name + ".alt");
}

}  // namespace

void ReviewDataModel::LoadFile() {
    for (const auto list : {REVIEW_FILE_RECENT, REVIEW_FILE_SAVED}) {
        engine::files().makeFolder(folderOf(list));
        // The order matters: restore() compares the files with the list just loaded, and
        // dropLostGames() then takes out records whose file is gone.
        lists_[list].Load(pathOf(list, "summary.idx"));
        restore(list);
        dropLostGames(list);
    }
    ForgetLastGame();
    engine::notices().post(NOTIFY_ON_REVIEW_CHANGED);
}

// From the games' own files, which tell all but the players' pictures: all games where the list can't be read, else those
// that came after it was written last. Older ones have left it.
void ReviewDataModel::restore(eReviewFileType list) {
    namespace fs = std::filesystem;
    Records records = GetRecords(list);
    const std::size_t listed = records.size();
    std::error_code fault;
    // With the earliest time as the limit, every file counts as newer. last_write_time gives the
    // same value when it fails, so a missing list is rebuilt too.
    const auto written = lists_[list].isDamaged() ? fs::file_time_type::min()
                                                  : fs::last_write_time(pathOf(list, "summary.idx"), fault);
    for (const auto& entry : fs::directory_iterator(folderOf(list), fault)) {
        if (entry.last_write_time(fault) <= written) continue;
        const auto record = recordOf(engine::files().read(entry.path().string()));
        // The path must be the one that this player's game of that time would have, which leaves
        // out other players' files in the same folder.
        if (record && entry.path() == gamePath(list, record->name()) && !lists_[list].has(record->name()))
            records.push_back(*record);
    }
    if (lists_[list].isDamaged() || records.size() > listed) lists_[list].Restore(std::move(records));
}

std::optional<ReviewFileOneGame> ReviewDataModel::GetGameData(eReviewFileType list,
                                                              const std::string& name) const {
    return readGame(engine::files().read(gamePath(list, name)));
}

// The files of games that are listed no longer go too.
bool ReviewDataModel::change(eReviewFileType list, Records records) {
    // A copy, because Save replaces the records and the old ones are still needed to find the
    // files to remove.
    const Records before = GetRecords(list);
    if (!lists_[list].Save(std::move(records))) return false;
    for (const auto& record : before)
        if (!lists_[list].has(record.name())) engine::files().remove(gamePath(list, record.name()));
    engine::notices().post(NOTIFY_ON_REVIEW_CHANGED);
    return true;
}

void ReviewDataModel::dropLostGames(eReviewFileType list) {
    lists_[list].Drop(
        [list](const auto& record) { return !engine::files().exists(gamePath(list, record.name())); });
}

bool ReviewDataModel::DeleteGames(eReviewFileType list, const std::vector<std::string>& names) {
    const std::size_t before = GetRecords(list).size();
    // The files go first and the records follow for want of them, so a game whose file can't be
    // removed stays listed. Only a shorter list counts as done.
    for (const std::string& name : names)
        if (lists_[list].has(name)) engine::files().remove(gamePath(list, name));
    dropLostGames(list);
    if (GetRecords(list).size() == before) return false;
    engine::notices().post(NOTIFY_ON_REVIEW_CHANGED);
    return true;
}

bool ReviewDataModel::SaveRecentGame(const std::string& name) {
    const Records& recent = GetRecords(REVIEW_FILE_RECENT);
    const auto record = std::ranges::find(recent, name, &ReviewFileSummaryRecord::name);
    const std::string file = engine::files().read(gamePath(REVIEW_FILE_RECENT, name));
    if (record == recent.end() || !readGame(file) ||
        !engine::files().write(gamePath(REVIEW_FILE_SAVED, name), file))
        return false;
    if (!change(REVIEW_FILE_SAVED, withRecord(GetRecords(REVIEW_FILE_SAVED), *record))) {
        // If a game of this name was already saved, the file belongs to its record and has to
        // stay.
        if (!lists_[REVIEW_FILE_SAVED].has(name)) engine::files().remove(gamePath(REVIEW_FILE_SAVED, name));
        return false;
    }
    // The result isn't needed: the game is saved by now, and a recent record left without its file
    // is dropped at the next LoadFile.
    DeleteGames(REVIEW_FILE_RECENT, {name});
    return true;
}

std::set<std::string> ReviewDataModel::facesOfAllPlayers() {
    std::set<std::string> faces;
    for (const auto list : {REVIEW_FILE_RECENT, REVIEW_FILE_SAVED}) {
        ZKGPlatform::ZKGDir found;
        // The lists of all players are read from disk, since lists_ knows only the one who is
        // logged in.
        found.FindFile(folderOf(list) + "/*.idx");
        while (found.findNextFile()) {
            if (found.IsDirectory()) continue;
            ReviewFileSummary summary;
            summary.Load(found.GetFilePath());
            for (const auto& record : summary.records())
                for (const std::string& face : record.faces)
                    faces.insert(std::filesystem::path(face).filename().string());
        }
    }
    return faces;
}

// --- the game at the table

void ReviewDataModel::ForgetLastGame() {
    // No value means that the last game's record hasn't come, an empty name that it came but
    // couldn't be kept.
    lastGame_.reset();
    wantsLastGame_ = false;
}

bool ReviewDataModel::SaveNewGame(std::span<const std::uint8_t> sent) {
    lastGame_ = keep(sent);
    // The player asked before the record was there; his wish is met now, or refused if the name is
    // empty.
    if (wantsLastGame_) SaveLastRecentGame();
    return !lastGame_->empty();
}

std::string ReviewDataModel::keep(std::span<const std::uint8_t> sent) {
    const auto& rooms = SelectFieldModel::GetInstance();
    ReviewFileSummaryRecord record{.result = GameResultModel::GetInstance().getAllResult()[0],
                                   .roomType = rooms.m_eGameRoomType,
                                   .sceneName = rooms.GetSceneName(rooms.m_nCurSceneId),
                                   .time = freeTime()};
    const std::string file = gameFile(record, sent);
    const auto game = readGame(file);
    if (!game) return {};
    // The file is already built, so the number of players and their pictures go only into the
    // list's record.
    for (SIDE side = 0; side < SideCount; ++side) {
        if (!game->seats[side]) continue;
        ++record.players;
        const auto* player = PlayerModel::GetInstance().GetPlayerInfo(game->seats[side]->uin);
        if (player) record.faces[side] = player->strFacePath;
    }

    const std::string path = gamePath(REVIEW_FILE_RECENT, record.name());
    if (!engine::files().write(path, file)) return {};
    if (!change(REVIEW_FILE_RECENT, withRecord(GetRecords(REVIEW_FILE_RECENT), record))) {
        engine::files().remove(path);
        return {};
    }
    return record.name();
}

// Two games of one second would share a file.
std::tm ReviewDataModel::freeTime() const {
    ReviewFileSummaryRecord record{.time = clocks::local()};
    const auto isTaken = [&record](eReviewFileType list) {
        return engine::files().exists(gamePath(list, record.name()));
    };
    // A saved game also blocks its name, as a recent one may be moved there later. mktime carries
    // the seconds over: after 12:00:59 comes 12:01:00.
    while (isTaken(REVIEW_FILE_RECENT) || isTaken(REVIEW_FILE_SAVED)) {
        ++record.time.tm_sec;
        std::mktime(&record.time);
    }
    return record.time;
}

void ReviewDataModel::SaveLastRecentGame() {
    // Without a value the wish is only noted, and SaveNewGame calls here again. An empty name is
    // in no list, so SaveRecentGame fails and the player is told.
    wantsLastGame_ = !lastGame_;
    if (wantsLastGame_) return;
    engine::notices().post(SaveRecentGame(*lastGame_) ? NOTIFY_ON_REVIEW_SAVED : NOTIFY_ON_REVIEW_NOT_SAVED);
}

}  // namespace game
