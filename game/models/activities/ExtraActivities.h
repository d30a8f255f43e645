// Activities that are only a picture, for as long as the operators want. They come as a small file from the web, which is
// read again every ten minutes; a picture is fetched when somebody looks at it.
//
//     for (const auto& [number, activity] : activities.GetExtras().all())
//         if (activity.isOpen(now)) ...
//     activities.GetExtras().RequestExtraImage(2);
//
//     "NOTIFY_ON_ACTIVITY_EXTRA_IMAGE"     its picture has come
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "engine/base/Ref.h"

namespace game {

struct ActivityExtraCfg {
    std::string tabName{};
    std::string pic{};                // the address of its picture
    std::string localPic{};           // where that lies; empty until it has come
    std::int64_t start = 0, end = 0;  // seconds since 1970; 0: no such time, so it never opens

    bool isOpen(std::int64_t now) const { return start > 0 && start <= now && now <= end; }
};

class ExtraActivities : public engine::Ref {
public:
    void Start();  // from the beginning
    void Stop();
    const std::map<int, ActivityExtraCfg>& all() const { return extras_; }
    const ActivityExtraCfg* find(int number) const;
    void RequestExtraImage(int number);

private:
    void ReqActExtraCfg();
    void OnGetActExtraCfg(std::string_view body);

    int version_ = -1;  // an older file changes nothing
    std::map<int, ActivityExtraCfg> extras_;
};

}  // namespace game
