// Who is logged in at the local servers. The login service begins a login; all others know a player by what he
// got there.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>

#include "hall/core/HallSettings.h"
#include "hall/core/login/ZankLoginInfo.h"
#include "hall/protocol/Package.h"
#include "localserver/World.h"

namespace localserver {

struct Login {
    Player player;
    SorvGame::LOGINTYPE type;
    SorvGame::CryptKey key{};
    SorvGame::Bytes signature{};
    std::string webKey{};
};

class Logins {
public:
    const Login& begin(const Player& player, SorvGame::LOGINTYPE type);  // the one before is worth nothing
    const Login* find(std::uint32_t uin) const;
    void endAccount(std::uint32_t uin);
    std::function<void(std::uint32_t uin)> onEnd;  // an account's: nothing of it shall stay
    bool hasEnded(std::uint32_t uin) const { return ended_.contains(uin); }
    std::optional<SorvGame::CryptKey> keyOf(std::uint32_t uin) const;

    // Whether a package without a player number of a room comes from the player whom it names.
    bool isProven(const SorvGame::_tagPackageHead& head) const;

private:
    std::map<std::uint32_t, Login> logins_;
    std::set<std::uint32_t> ended_;
};

}  // namespace localserver
