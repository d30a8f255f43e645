#include "game/models/player/HeadPictures.h"

#include "clocks/Clocks.h"
#include "game/models/player/PlayerModel.h"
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

// Whoever draws a player without a picture asks for it each time.
bool HeadPictures::isMissing(const std::string& address) const {
    constexpr std::uint64_t kPause = 60'000;
    const auto tried = missing_.find(address);
    return tried != missing_.end() && clocks::uptime() - tried->second < kPause;
}

}  // namespace game
