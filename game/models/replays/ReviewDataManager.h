// Stored games as older clients keep them: an index for recent and one for saved games, and a file for each game, in folders
// that the replays of today (ReviewDataModel.h) leave alone.
//
//     ReviewDataManager replays;
//     replays.AutoSaveReplay(sent, result);                        // the thirty latest stay
//     for (const ReviewDataIndex& game : replays.getReviewIndex(REVIEW_FILE_RECENT)) ...
//     replays.UserSaveReplay(0);                                   // the latest is saved for good
//
// Whatever changes something tells whether it is done; if not, all is as it was.
#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "game/models/replays/ReviewDataModel.h"

namespace game {

struct ReviewDataIndex {
    std::int32_t result = 0;
    std::string timeKey{};  // "2020-01-0112:00:00", the game's name
    std::int32_t roomType = 0;
    std::string sceneName{};
    std::string displayTime{};              // "2020-01-01 12:00"
    std::array<std::uint8_t, 4> genders{};  // by the seats of the drawn table
};

struct ReviewData {
    static constexpr std::size_t kRoom = 8192;

    std::string displayTime{};
    std::int32_t roomType = 0;
    std::string sceneName{};
    std::string data{};  // as it was sent, filled up with zeros
};

class ReviewDataManager {
public:
    using Games = std::vector<ReviewDataIndex>;  // the newest first

    Games getReviewIndex(eReviewFileType list) const;
    std::optional<ReviewData> GetSelectItem(const std::string& timeKey, eReviewFileType list) const;

    bool AutoSaveReplay(std::span<const std::uint8_t> data, std::int32_t result) const;
    bool SaveReviewDataIndex(std::span<const std::uint8_t> data, std::int32_t result,
                             eReviewFileType list) const;
    bool UserSaveReplay(std::size_t index) const;  // of the recent games; it leaves them
    bool DeleteSelectItems(std::size_t index, eReviewFileType list) const;
};

}  // namespace game
