// The hall: everything between the game and its servers. There is one at a time. Whoever starts it owns it, and drives
// it; it ends with its owner. Everybody else finds it, or null:
//
//     TamboHallPtr hall = MakeTamboHall(87, timerManager);    // StartTamboHall (hall/entry) also wakes its parts
//     heard_ = hall->AddHallEvent(&sink);                     // what happens arrives there
//     hall->Update();                                         // every frame
//     ... if (auto* hall = GetTamboHallInstance()) uin = hall->GetUIN();
//
// The hall object itself stays small: it steps the network, and passes on what happens. All that the hall does (connect,
// log in, find a room, play, reconnect) are its parts, each a class of its own in the folder that it belongs to, which
// the hall object owns without knowing it. A part finds others once, in its constructor:
//
//     class CRoomEntry final : public HallPart, ... {
//     public:
//         explicit CRoomEntry(CTamboHallImp& hall) : hall_(hall), last_(hall.part<CMixGameRecon>()) {}
//         bool EnterGame(std::uint32_t sceneId);
//         void endLogin() override;
//     };
//     hall.part<CRoomEntry>().EnterGame(scene);
//
// It tells the game through `hall.tell(&ITamboHallEventToGame::OnEnterRoomFailed, reply, text)`.
//
// Where things are:
//   events/    how parts report to their listeners
//   timers/    timers
//   net/       TCP links
//   login/     who is logged in
//   texts/     the hall's own texts
//   reconnect/ which game was open last, for the next start
//   servers/   hosts and server lists
//   web/       web requests of the game itself
//   HallSettings.h, TamboHallEventToGame.h, InviteData.h   what game and hall tell each other
//
// All runs on the engine's main thread, in `Update`, in a timer or in a call of the game. Anyone who is called from here
// may log out or end the hall before he returns (events/Retirement.h).
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <utility>
#include <vector>

#include "hall/core/HallSettings.h"
#include "hall/core/TamboHallEventToGame.h"
#include "hall/core/events/ListenerList.h"
#include "hall/platform/device/ApnService.h"

namespace SorvGame {

class CZankLoginInfoImp;
class INetManager;
class ITimerManager;
class IZankSelfInfo;

class HallPart {
public:
    virtual ~HallPart();
    // The player cancelled the login or logged out: stop timers, close exchanges that wait for a reply.
    virtual void endLogin() {}
    virtual void exit() {}  // after endLogin, and only when he logged out
    // The hall ends. No event reaches the part any more, and no timer runs again; the parts that it found still stand.
    virtual void end() { endLogin(); }
    virtual void networkChanged(int /*last*/, int /*current*/) {}  // before the game hears of it

protected:
    friend class CTamboHallImp;
    std::vector<hall::Subscription> heard_;  // what the part listens to, until the hall ends
};

class CTamboHallImp final : public HallSettings, IApnObserver {
public:
    explicit CTamboHallImp(std::int16_t gameId);
    CTamboHallImp(const CTamboHallImp&) = delete;
    CTamboHallImp& operator=(const CTamboHallImp&) = delete;

    void Update();

    void Exit();                // log out of everything; the next login can follow at once
    void CancelLoginProcess();  // the same, but a room stays as it is

    // One that is there already keeps its place.
    hall::Subscription AddHallEvent(ITamboHallEventToGame* sink) { return sinks_.add(sink); }

    // Calls a handler of every sink, first to last.
    template <class Handler, class... Arguments>
    void tell(Handler handler, const Arguments&... arguments) const {
        sinks_.firstToLast([&](ITamboHallEventToGame& sink) { std::invoke(handler, sink, arguments...); });
    }
    void CallGameUICmd(eumCALLGAMEUICMD command, const std::string& text = {}) const {
        tell(&ITamboHallEventToGame::OnCallGameUICmd, command, text);
    }
    const hall::ListenerList<ITamboHallEventToGame>& sinks() const { return sinks_; }

    // Made on first use.
    template <class Part>
    Part& part() {
        if (auto* known = findPart(typeid(Part))) return static_cast<Part&>(*known);
        // Held as a HallPart from the first: who asks for a part needn't compile how it goes.
        if constexpr (std::is_constructible_v<Part, CTamboHallImp&>)
            return static_cast<Part&>(keep(typeid(Part), std::unique_ptr<HallPart>(new Part(*this))));
        else
            return static_cast<Part&>(keep(typeid(Part), std::unique_ptr<HallPart>(new Part)));
    }

    std::int16_t GetGameID() const { return gameId_; }
    std::int32_t GetClientType() const;  // as the servers number it: 13 or 64
    void SetZankSelfInfo(IZankSelfInfo* info);

    // Who is logged in. ZankLoginInfo.h has more of him.
    std::uint32_t GetUIN() const;
    int GetZankGender() const;  // 1 male, 2 female
    int GetAge() const;
    const std::string& GetZankNickName() const;
    int GetZankNickLen() const { return static_cast<int>(GetZankNickName().size()); }

private:
    friend struct EndTamboHall;

    void end();
    void OnNetworkChanged(int last, int current) override;
    HallPart* findPart(std::type_index type) const;
    HallPart& keep(std::type_index type, std::unique_ptr<HallPart> part);
    void eachPart(void (HallPart::*moment)());

    const std::int16_t gameId_;
    hall::ListenerList<ITamboHallEventToGame> sinks_;
    std::vector<std::pair<std::type_index, std::shared_ptr<HallPart>>> parts_;
    INetManager& network_;
    CZankLoginInfoImp& login_;
};

// Ends the hall with all its parts. In the middle of a call of theirs they do nothing any more, and go after it.
struct EndTamboHall {
    void operator()(CTamboHallImp* hall) const;
};
using TamboHallPtr = std::unique_ptr<CTamboHallImp, EndTamboHall>;

// Throws while there is another one. The timer manager must last until the hall has ended.
TamboHallPtr MakeTamboHall(std::int16_t gameId, ITimerManager& timerManager);

CTamboHallImp* GetTamboHallInstance();  // null unless somebody has made one

}  // namespace SorvGame
