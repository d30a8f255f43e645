#include "game/models/player/HeadPictures.h"

#include "clocks/Clocks.h"
#include "engine/assets/Files.h"
#include "engine/base/Number.h"
#include "engine/loop/Ticker.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/replays/ReviewDataModel.h"
#include "game/models/web/Pictures.h"
#include "game/notices/Players.h"
#include "game/settings/player/TableSession.h"

namespace game {
namespace {

std::string secure(std::string address) {
    constexpr std::string_view kPlain = "http:";
    if (address.starts_with(kPlain)) address.replace(0, kPlain.size(), "https:");
    return address;
}

void tell(std::uint32_t uin) {
    engine::notices().post(NOTIFY_GETRANKHEADURL_SUCCESS, {.uin = uin});
}

void tellTable(std::uint32_t uin) {
    const int seat = TableSession::GetInstance().GetLocalSeatByUin(uin);
    if (seat >= 0) engine::notices().post(NOTIFY_GETLRVHEADURL_SUCCESS, seat);
}

// Much else lies in the same folder.
bool isUin(const std::string& name) {
    return name == std::to_string(engine::numberOf<std::uint32_t>(name));
}

}  // namespace

void HeadPictures::GetHeadImgByUrl(const PlayerOnlineInfo& player) {
    const std::uint32_t uin = player.dwUin;
    if (!player.strFacePath.empty()) return tell(uin);
    if (player.strFaceUrl.empty() || isMissing(player.strFaceUrl) || !coming_.insert(uin).second) return;
    downloadPicture(secure(player.strFaceUrl), std::to_string(uin), this,
                    [this, uin, address = player.strFaceUrl](const std::string& path) {
                        coming_.erase(uin);
                        if (path.empty()) missing_[address] = clocks::uptime();
                        PlayerOnlineInfo* owner = PlayerModel::GetInstance().GetPlayerInfo(uin);
                        if (!owner || path.empty()) return;
                        owner->strFacePath = path;
                        tellTable(uin);
                        tell(uin);
                    });
}

// A phone may take a second for some hundred files, so there is one for each frame.
void HeadPictures::DropOld() {
    constexpr const char* kNext = "dropOld";
    inGames_ = ReviewDataModel::facesOfAllPlayers();
    found_.FindFile(engine::files().writable() + "*.png");
    engine::ticker().every(this, kNext, 0, [this](float) {
        if (!found_.findNextFile()) return engine::ticker().cancel(this, kNext);
        if (isOld()) ZKGPlatform::ZKGDir::Remove(found_.GetFilePath());
    });
}

bool HeadPictures::isOld() const {
    constexpr std::int64_t kMonth = 30 * 24 * 3600;
    if (!isUin(found_.getFileTitle()) || found_.IsDirectory() || inGames_.contains(found_.GetFileName()))
        return false;
    const std::int64_t written = found_.GetLastWriteTime();  // 0: nobody knows
    return written != 0 && written < clocks::seconds() - kMonth;
}

// Whoever draws a player without a picture asks for it each time.
bool HeadPictures::isMissing(const std::string& address) const {
    constexpr std::uint64_t kPause = 60'000;
    const auto tried = missing_.find(address);
    return tried != missing_.end() && clocks::uptime() - tried->second < kPause;
}

}  // namespace game
