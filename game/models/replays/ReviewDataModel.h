// The player's replays: his recent games, which the client keeps by itself, and those that he has saved. Thirty of each;
// a new one takes the place of the oldest.
//
//     auto& replays = ReviewDataModel::GetInstance();
//     for (const auto& record : replays.GetRecords(REVIEW_FILE_RECENT)) ...
//     const auto game = replays.GetGameData(REVIEW_FILE_RECENT, record.name());
//
//     "NOTIFY_ON_REVIEW_CHANGED"     a list is another one
//     "NOTIFY_ON_REVIEW_SAVED"       the last game, which the player wanted to keep, is saved
//     "NOTIFY_ON_REVIEW_NOT_SAVED"   it can't be: the disk is full
//
// Whatever is changed works or leaves all as it was, even if the client ends in the middle of it: a game's file comes before
// its record, which the next start adds where it is missing, and a record without its file is none. So deleting needs no
// room on the disk.
#pragma once

#include <set>

#include "game/models/replays/ReviewFileOneGame.h"
#include "game/shared/CXSingleton.h"

namespace game {

enum eReviewFileType { REVIEW_FILE_RECENT, REVIEW_FILE_SAVED };

class ReviewDataModel : public CXSingleton<ReviewDataModel> {
public:
    void LoadFile();  // of the player who has logged in

    const ReviewFileSummary::Records& GetRecords(eReviewFileType list) const {
        return lists_[list].records();
    }
    std::optional<ReviewFileOneGame> GetGameData(eReviewFileType list, const std::string& name) const;
    bool SaveRecentGame(const std::string& name);
    bool DeleteGames(eReviewFileType list, const std::vector<std::string>& names);
    // The names of all picture files that games on this phone show, whoever has stored them.
    static std::set<std::string> facesOfAllPlayers();

    // --- The game at the table
    void ForgetLastGame();                                 // another one begins
    bool SaveNewGame(std::span<const std::uint8_t> sent);  // its record has come, and becomes a recent game
    void SaveLastRecentGame();                             // now, or as soon as its record has come

private:
    void restore(eReviewFileType list);
    void dropLostGames(eReviewFileType list);
    bool change(eReviewFileType list, ReviewFileSummary::Records records);
    std::string keep(std::span<const std::uint8_t> sent);  // its name
    std::tm freeTime() const;

    std::array<ReviewFileSummary, 2> lists_;
    std::optional<std::string> lastGame_;  // none until its record has come; empty: it could not be kept
    bool wantsLastGame_ = false;
};

}  // namespace game
