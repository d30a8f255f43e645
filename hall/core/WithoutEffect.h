// What may be asked of the hall's core, and has no effect.
#pragma once

namespace SorvGame {

// The login service takes no guests.
struct LoginWithoutEffect {
    void RequestGuestLoginCgi() {}
};

// Where the community server is, the lists say (CMixDataManagerImp::ReadSvrList).
struct ServersWithoutEffect {
    void InitLirraAddr() {}
};

}  // namespace SorvGame
