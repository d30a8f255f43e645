// What is announced to everybody, for screens that step through it: notices one after the other, and how broadcasts run.
//
//     announcements.addItemtoNoticeBoardArray({{"title", "公告"}, {"context", "$今晚维护$"}});
//     show(0);
//     for (int next; (next = announcements.getNextCurNoticeBoardItemIndex()) >= 0;) show(next);
#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/Value.h"
#include "game/shared/CXSingleton.h"

namespace game {

class Announcements : public CXSingleton<Announcements> {
public:
    // --- Notices, as NoticeBoardLayer.h shows them. A new one begins the round anew.
    void addItemtoNoticeBoardArray(engine::Value notice) {
        notices_.push_back(std::move(notice));
        current_ = 0;
    }
    void resetNoticeBoardArray() {
        notices_.clear();
        current_ = -1;
    }
    const std::vector<engine::Value>& getNoticeBoardArray() const { return notices_; }
    void setCurNoticeBoardItemIndex(int index) {
        if (index >= 0) current_ = index;
    }
    int getNextCurNoticeBoardItemIndex() {  // -1: there is none
        const int count = int(notices_.size());
        current_ = count == 0 ? -1 : std::min(current_, count - 1) + 1;
        return current_ < count ? current_ : -1;
    }

    // --- Broadcasts: types 1001 to 1003, and units a frame
    void setBrocastInfo(int type, float speed) {
        if (type < 1001 || type > 1003) return;
        type_ = type;
        speed_ = speed >= 1 ? std::int16_t(std::min(speed, 32767.f)) : kSpeed;
    }
    int getBrocastInfoType() const { return type_; }  // 0: none yet
    float getBroCastInfoSpeed() const { return speed_; }

private:
    static constexpr std::int16_t kSpeed = 2;

    std::vector<engine::Value> notices_;
    int current_ = -1;
    int type_ = 0;
    std::int16_t speed_ = kSpeed;
};

}  // namespace game
