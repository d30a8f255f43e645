#include "game/models/player/HeadPictures.h"

#include "game/models/player/PlayerModel.h"
#include "game/models/web/Pictures.h"
#include "game/notices/Players.h"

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

}  // namespace

void HeadPictures::GetHeadImgByUrl(const PlayerOnlineInfo& player) {
    const std::uint32_t uin = player.dwUin;
    if (!player.strFacePath.empty()) return tell(uin);
    if (player.strFaceUrl.empty() || !coming_.insert(uin).second) return;
    downloadPicture(secure(player.strFaceUrl), std::to_string(uin), this,
                    [this, uin](const std::string& path) {
                        coming_.erase(uin);
                        PlayerOnlineInfo* owner = PlayerModel::GetInstance().GetPlayerInfo(uin);
                        if (!owner || path.empty()) return;
                        owner->strFacePath = path;
                        tell(uin);
                    });
}

}  // namespace game
