#include "game/bridge/account/Invites.h"

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/log/Log.h"
#include "sdk/PLWPlatform.h"

namespace game {
namespace {

PLWPlatform& platform(const char* call, std::source_location where = std::source_location::current()) {
    note(call, where);
    return PLWPlatform::GetInstance();
}

std::string page(std::string_view name) {
    return engine::DictFile::read("config/pages.plist")[name].text();
}

}  // namespace

std::string gameCentreLink(std::string_view kind, std::string_view writer) {
    return page("zankGameCentre") + "?appid=" + LoginInfoManager::appidOf(LoginType::Zank) +
           "&pf=invite&from=androidzank&plat=zank&originuin=" +
           (writer.empty() ? LoginInfoManager::GetInstance().getOpenID() : std::string(writer)) +
           "&ADTAG=gameobj." + std::string(kind);
}

std::string gameCentrePicture() {
    return page("invitePicture");
}
std::string gameIcon() {
    return engine::files().read("HomeRankLayer/zozuv_icon1.png");
}

void SendToZankGameFriend(int action, std::string_view openid, std::string_view title,
                          std::string_view summary, std::string_view target, std::string_view imageAddress,
                          std::string_view preview, std::string_view gameTag) {
    platform("SendToZankGameFriend")
        .PLWSendToZankGameFriend(action, openid, title, summary, target, imageAddress, preview, gameTag);
}

void PLWSendInviteToZank(int scene, std::string_view title, std::string_view summary, std::string_view target,
                         std::string_view imageAddress) {
    platform("PLWSendInviteToZank").PLWSendToZank(scene, title, summary, target, imageAddress);
}

void PLWSendInviteToLRV(std::string_view title, std::string_view summary, std::string_view mediaTag,
                        std::string_view image, std::string_view messageExt, std::string_view openid) {
    platform("PLWSendInviteToLRV").PLWSendToLurvi(title, summary, mediaTag, image, messageExt, openid);
}

}  // namespace game
