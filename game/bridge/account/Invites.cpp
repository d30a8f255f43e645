#include "game/bridge/account/Invites.h"

#include "hall/log/Log.h"
#include "sdk/PLWPlatform.h"

namespace game {
namespace {

PLWPlatform& platform(const char* call) {
    hall::log(hall::LogLevel::Info, "Zozuv", call);
    return PLWPlatform::GetInstance();
}

}  // namespace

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
