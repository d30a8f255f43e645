// What older versions of the game ask the gateway for. Each call gets an answer and has no other effect; above each
// group stands who does the work instead. The gateway derives from this, so that whoever calls the names finds them
// there.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <utility>
#include <vector>

namespace game {

class ZozuvUser;

struct netLoginRet_ {  // an account of a messaging service
    std::int32_t flag = 0;
    std::string description;
    std::int32_t platform = 0;
    std::string openid;
    std::vector<std::pair<std::int32_t, std::string>> tokens;  // kind and value
    std::string userId, pf, pfKey;
};

class NetManagerWithoutEffect {
public:
    // --- engine/assets/Files.h
    static void InitFileSystem() {}

    // --- account/AccountLogin.h
    static int getLoginType() { return 0; }
    static int PLWGetLoginRecord(netLoginRet_& /*stays empty*/) { return 0; }
    static int CheckToLoginPLSDKByZank() { return 1; }
    static void QuickLoginWithRecord() {}
    static void autoPLSDKLoginTipDialog() {}
    static void LoginWithOrvoService() {}
    static void CancelLogin() {}

    // --- The room's server by itself
    static void requestStartGame() {}
    static void requestKickPlayer(std::uint32_t /*uin*/) {}
    static void SendOtherMsg(std::int32_t, std::int32_t, std::span<const std::uint8_t>) {}

    // --- game/models/player/PlayerModel.h
    static void requestMoneyByUserID(std::uint32_t /*uin*/) {}
    static void requestVipInfoByUserID(std::uint32_t /*uin*/) {}
    static void requestPlayerDetailByUserID(std::uint32_t /*uin*/) {}
    static void requestHeadUrl(std::uint32_t uin);  // these two say in the log that they were called
    static void clearPlyInfo();

    // --- game/models/player/HeadPictures.h
    static void SetHeadImageURL(std::int32_t /*kind*/, const std::string& /*url*/) {}
    static std::string GetHeadImageURL(std::int32_t /*kind*/) { return {}; }

    // --- room/UserManager.h
    static ZozuvUser* GetPlayerByUin(std::uint32_t uin);
    static ZozuvUser* GetPlayerByChair(std::int16_t /*chair*/) { return nullptr; }
};

}  // namespace game
