// A player in my room, as the room tells of him. What belongs to him wherever he is, as name, purse and level, stands in
// game/settings/player/Players.h.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "game/bridge/room/WithoutEffect.h"

namespace game {

class ZozuvUser;

namespace UserAdapter {

using IUser = ZozuvUser;  // there is no other kind

struct GAME_PLAYER_INFO {
    std::uint32_t uin = 0;
    std::int16_t playerId = 0;  // the room's number of him
    std::uint8_t iconId = 0, gender = 0;
    std::uint16_t age = 0;
    std::uint32_t identity = 0;
    std::int16_t netSpeed = 0;
    std::uint16_t tableId = 0;
    std::int8_t seatId = 0;
    std::int64_t extra = 0;
    std::uint32_t watchUin = 0;  // whom he watches
    bool enterBeforeMe = false;
};

struct PLAYER_FAMILY_INFO {
    std::uint8_t first = 0;
    std::array<char, 128> second{};
    std::array<char, 20> third{};
};

}  // namespace UserAdapter

class ZozuvUser : public ZozuvUserWithoutEffect {
public:
    using Info = UserAdapter::GAME_PLAYER_INFO;
    using Family = UserAdapter::PLAYER_FAMILY_INFO;

    // --- All at once
    bool Initialize(Info& info) const { return GetUserInfo(info), true; }
    void GetUserInfo(Info& info) const { info = info_; }
    void GetUserFamilyInfo(Family& family) const { family = family_; }
    void SetUserFamilyInfo(const Family& family) { family_ = family; }

    // --- Where he is
    bool GetIsEmpty() const { return isEmpty_; }  // he has left, or nobody has come yet
    void SetIsEmpty(bool isEmpty) { isEmpty_ = isEmpty; }
    std::int16_t GetPlayerId() const { return info_.playerId; }
    void SetPlayerID(std::int16_t id) { info_.playerId = id; }
    std::uint16_t GetTableID() const { return info_.tableId; }
    void SetTableID(std::int16_t id) { info_.tableId = std::uint16_t(id); }
    std::int8_t GetSeatID() const { return info_.seatId; }
    void SetSeatID(std::int8_t id) { info_.seatId = id; }
    std::uint8_t GetPosition() const { return position_; }
    void SetPosition(std::uint8_t position) { position_ = position; }
    bool IsEnterBeforeMe() const { return info_.enterBeforeMe; }
    std::uint32_t GetWatchUin() const { return info_.watchUin; }

    // --- Who he is
    std::uint32_t GetUin() const { return info_.uin; }
    void SetPlayerUin(std::uint32_t uin) { info_.uin = uin; }
    const std::string& GetNickName() const { return nickName_; }
    void SetNickName(std::string_view name) { nickName_ = name.substr(0, 40); }
    std::uint8_t GetGender() const { return info_.gender; }
    void SetGender(std::int8_t gender) { info_.gender = std::uint8_t(gender); }
    std::uint16_t GetAge() const { return info_.age; }
    void SetAge(std::int16_t age) { info_.age = std::uint16_t(age); }
    std::uint32_t GetIdentity() const { return info_.identity; }
    void SetIdentity(std::uint32_t identity) { info_.identity = identity; }
    std::uint16_t GetOrgID() const { return orgId_; }
    void SetOrgID(std::uint16_t id) { orgId_ = id; }
    void SetNetSpeed(std::int16_t speed) { info_.netSpeed = speed; }

private:
    Info info_;
    Family family_;
    std::string nickName_;
    std::uint8_t position_ = 0;
    std::uint16_t orgId_ = 0;
    bool isEmpty_ = true;
};

}  // namespace game
