// One of the player's lists of stored games, newest first, and the file that it lives in.
//
//     ReviewFileSummary list;
//     list.Load(path);
//     list.Save(withRecord(list.records(), record));      // false: the disk is full, and the list as before
//
// A file that can't be read makes an empty list. It is put aside before another takes its place, which can be built anew
// from the games' own files.
#pragma once

#include <array>
#include <ctime>
#include <functional>
#include <string>
#include <vector>

#include "game/board/model/Chess.h"

namespace game {

struct ReviewFileSummaryRecord {
    std::string name() const { return timeAs("%Y%m%d%H%M%S"); }  // the game's own, and its file's
    std::string timeAs(const char* format) const;                // as std::strftime has it

    std::int32_t result = 0;  // 0 drawn, 1 won, else lost
    std::int32_t roomType = 0;
    std::string sceneName{};
    std::tm time{};  // when it was stored, on the player's clock
    std::int32_t players = 0;
    std::array<std::string, SideCount> faces{};  // picture files, by side
};

class ReviewFileSummary {
public:
    using Records = std::vector<ReviewFileSummaryRecord>;
    static constexpr std::size_t kMost = 30;

    void Load(std::string path);
    bool Save(Records records);
    bool isDamaged() const { return isDamaged_; }
    void Restore(Records records);
    // On a full disk they stay in the file, and are to be dropped again.
    void Drop(const std::function<bool(const ReviewFileSummaryRecord&)>& isGone);
    const Records& records() const { return records_; }
    bool has(const std::string& name) const;

private:
    std::string path_;
    Records records_;
    bool isDamaged_ = false;  // the file says more than the list
};

// The new one in its place. A full list loses its oldest for it.
ReviewFileSummary::Records withRecord(ReviewFileSummary::Records records, ReviewFileSummaryRecord added);

}  // namespace game
