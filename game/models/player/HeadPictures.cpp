#include "game/models/player/HeadPictures.h"

#include "engine/assets/Files.h"
#include "engine/media/Http.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Notices.h"
#include "hall/log/Log.h"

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
    engine::http().send({.url = secure(player.strFaceUrl), .tag = std::to_string(uin)}, this,
                        [this, uin](const engine::HttpResponse& answer) {
                            coming_.erase(uin);
                            if (answer.code == 200) take(uin, answer.body);
                        });
}

// Moving pictures are none, and neither is what is empty or huge.
void HeadPictures::take(std::uint32_t uin, const std::string& picture) {
    constexpr std::size_t kLargest = 1 << 20;
    const std::string path = engine::files().writable() + std::to_string(uin) + ".png";
    PlayerOnlineInfo* player = PlayerModel::GetInstance().GetPlayerInfo(uin);
    if (!player || picture.empty() || picture.size() > kLargest || picture.starts_with("GIF")) return;
    if (!engine::files().write(path, picture))
        return hall::log(hall::LogLevel::Error, "Zozuv", "write head image file failed!");
    player->strFacePath = path;
    tell(uin);
}

}  // namespace game
