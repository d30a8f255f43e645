// What the game tells the hall about itself and the player, and what others read back. Plain values: storing
// one has no other effect.
#pragma once

#include <cstdint>
#include <string>

namespace SorvGame {

enum enmServerType : std::int32_t {
    SERVER_TEST = 0,
    SERVER_NORMAL = 1,
    SERVER_ANDROID = 2,
    SERVER_PREVIEW = 3
};

enum LOGINTYPE : std::uint32_t {
    LOGINTYPE_NONE = 0,
    LOGINTYPE_LURVI = 1,
    LOGINTYPE_ZANK = 2,  // proven by its openid
    LOGINTYPE_GUEST = 3,
    LOGINTYPE_ZANK_PC = 4,
};

class HallSettings {
public:
    void SetServerType(enmServerType type) { serverType_ = type; }
    enmServerType GetServerType() const { return serverType_; }

    // What a release for iPhones says of itself. It is only kept.
    void SetIOSPreview(bool isPreview) { iosPreview_ = isPreview; }
    void SetIOSReleaseLirra(std::string address) { iosReleaseLirra_ = std::move(address); }
    void SetIOSReleaseCGI(std::string base) { iosReleaseCGI_ = std::move(base); }

    void SetLoginType(LOGINTYPE type) { loginType_ = type; }
    LOGINTYPE getLoginType() const { return loginType_; }

    void SetChannelID(std::int32_t id) { channelId_ = id; }
    std::int32_t GetChannelID() const { return channelId_; }

    // Bit 0x100: ask for the player's background items; 0x200: sit down as soon as a room is entered.
    void SetGameParam(std::uint32_t bits) { gameParam_ = bits; }
    std::uint32_t GetGameParam() const { return gameParam_; }

    // Bits are only ever added.
    void SetZankGameCapability(std::int32_t bits) { capability_ |= bits; }
    std::int32_t GetZankGameCapability() const { return capability_; }

    // Negative: not in a match.
    void SetMatchID(std::int32_t id) { matchId_ = id; }
    std::int32_t GetMatchID() const { return matchId_; }

    void SetPlatformName(std::string name) { platformName_ = std::move(name); }
    const std::string& GetPlatformName() const { return platformName_; }

    void SetSoftVersion(std::string version) { softVersion_ = std::move(version); }
    const std::string& GetSoftVersion() const { return softVersion_; }

    void SetOpenAppid(std::string id) { openAppid_ = std::move(id); }
    const std::string& GetOpenAppid() const { return openAppid_; }

    void SetPublicKeyPath(std::string path) { publicKeyPath_ = std::move(path); }
    const std::string& GetPublicKeyPath() const { return publicKeyPath_; }

    void setPlayerLvl(std::uint32_t level) { playerLevel_ = level; }
    std::uint32_t getPlayerLvl() const { return playerLevel_; }

    void setFriendCount(std::uint32_t count) { friendCount_ = count; }
    std::uint32_t getFriendCount() const { return friendCount_; }

    void SetIsPrivateRoom(bool isPrivate) { privateRoom_ = isPrivate; }
    bool IsPrivateRoom() const { return privateRoom_; }

    // The app is in the background.
    void SetInInterrupt(bool isInterrupted) { inInterrupt_ = isInterrupted; }
    bool IsInInterrupt() const { return inInterrupt_; }

    void SetUploadLog(bool upload) { uploadLog_ = upload; }
    bool GetUploadLog() const { return uploadLog_; }

private:
    enmServerType serverType_ = SERVER_TEST;
    LOGINTYPE loginType_ = LOGINTYPE_NONE;
    std::int32_t channelId_ = 0;
    std::uint32_t gameParam_ = 0;
    std::int32_t capability_ = 128;
    std::int32_t matchId_ = 0;
    std::uint32_t playerLevel_ = 0;
    std::uint32_t friendCount_ = 0;
    bool privateRoom_ = false;
    bool inInterrupt_ = false;
    bool uploadLog_ = false;
    bool iosPreview_ = false;
    std::string iosReleaseLirra_;
    std::string iosReleaseCGI_;
    std::string platformName_;
    std::string softVersion_;
    std::string openAppid_;
    std::string publicKeyPath_;
};

}  // namespace SorvGame
