// The hall: everything between the game and its servers. There is one hall object, and the game drives it:
//
//     auto& hall = GetTamboHallInstance();
//     hall.Initialize(87, &timerManager);     // true when all modules stand
//     heard = hall.AddHallEvent(&sink);       // what happens arrives there, as long as `heard` is kept
//     hall.Update();                          // every frame
//     ReleaseTamboHall();
//
// Where things are:
//   modules/   the eleven modules of the hall, found by their interface: network, login store, sessions, ...
//   events/    how modules report to their listeners
//   timers/    timers
//   net/       TCP links
//   login/     who is logged in
//   texts/     the hall's own texts
//   reconnect/ which game was open last, for the next start
//   settings/  small settings that the hall keeps
//   servers/   hosts, server lists and the tree of scenes
//   web/       web requests of the game itself
//   HallSettings.h, TamboHallEventToGame.h, InviteData.h   what game and hall tell each other
//
// The hall object itself stays small: it begins and ends the modules, steps them, and passes on what they
// answer. What the hall does for the game (log in, find a room, reconnect, report) are its parts, each a
// class of its own in the folder it belongs to, which the hall object owns without knowing it:
//
//     class CRoomEntry : public HallPart, ... {
//     public:
//         explicit CRoomEntry(CTamboHallImp& hall);
//         bool EnterGame(std::uint32_t sceneId);
//         void endLogin() override;
//     };
//     GetTamboHallInstance().part<CRoomEntry>().EnterGame(scene);
//
// A part tells the game through `hall.tell(&ITamboHallEventToGame::OnEnterRoomFailed, reply)`.
//
// All runs on the engine's main thread, in `Update`, in a timer or in a call of the game. Anyone who is
// called from here may log out or end the hall before he returns (events/Retirement.h). What comes back from
// outside much later, a web reply for instance, asks `FindTamboHall` whether there still is a hall.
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
#include "hall/core/modules/Modules.h"
#include "hall/platform/device/ApnService.h"

namespace BexoGameSvr {
struct TPlayerDetailInfoBXG;
}

namespace SorvGame {

class IGameProxy;
class ITamboGame;
class ITamboGameSite;
class ITimerManager;
class IZankSelfInfo;

class HallPart {
public:
    virtual ~HallPart() = default;
    // The player cancelled the login or logged out: stop timers, close exchanges that wait for a reply.
    virtual void endLogin() {}
    virtual void exit() {}  // after endLogin, and only when he logged out
    virtual void end() {}   // the hall ends; its modules still stand
    virtual void networkChanged(int /*last*/, int /*current*/) {}  // before the game hears of it

protected:
    friend class CTamboHallImp;
    std::vector<hall::Subscription> heard_;  // what the part listens to, until the hall ends
};

class CTamboHallImp final : public HallSettings, IApnObserver {
public:
    CTamboHallImp() = default;
    CTamboHallImp(const CTamboHallImp&) = delete;
    CTamboHallImp& operator=(const CTamboHallImp&) = delete;

    // False when a module is missing or does not start; those that stand can be used all the same.
    bool Initialize(std::int16_t gameId, ITimerManager* timerManager);
    void Unitialize();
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
    const hall::ListenerList<ITamboHallEventToGame>& sinks() const { return sinks_; }

    // Made on first use, gone with `Unitialize`.
    template <class Part>
    Part& part() {
        if (auto* known = findPart(typeid(Part))) return static_cast<Part&>(*known);
        auto made = std::make_unique<Part>(*this);
        Part& part = *made;
        parts_.emplace_back(typeid(Part), std::move(made));
        return part;
    }

    void SetGameID(std::int16_t gameId);
    std::int16_t GetGameID() const { return gameId_; }
    std::int32_t GetClientType() const;  // as the servers number it: 13 or 64

    // The modules' answers; without the module a neutral value, or no effect.
    void SetZankSelfInfo(IZankSelfInfo* info);
    std::uint32_t GetUIN() const;
    std::string GetPlayerHeadUrl() const;
    void PauseEvent();
    void RestoreEvent();
    void SetGamePtr(ITamboGame* game);
    IGameProxy* GetGameProxy() const;
    ITamboGameSite* GetGameSite() const;
    void SetGameVersionString(const std::string& version);
    std::uint32_t GetGameVersion() const;
    void StopMainSvrSayHelloTimer();
    std::uint32_t GetPlayerID() const;                                     // 0xFFFFFFFF
    const BexoGameSvr::TPlayerDetailInfoBXG* getPlayerDetailInfo() const;  // null
    std::int32_t GetRoomCharge() const;
    std::uint16_t GetServerID() const;     // 0xFFFF
    std::uint32_t GetSceneID() const;      // 0xFFFFFFFF
    std::uint16_t GetSceneRoomID() const;  // 0xFFFF

private:
    void OnNetworkChanged(int last, int current) override;
    HallPart* findPart(std::type_index type) const;
    void eachPart(void (HallPart::*moment)());

    std::int16_t gameId_ = 0;
    hall::ListenerList<ITamboHallEventToGame> sinks_;
    std::vector<std::pair<std::type_index, std::shared_ptr<HallPart>>> parts_;
};

CTamboHallImp& GetTamboHallInstance();  // made on first use
CTamboHallImp* FindTamboHall();         // null unless there is one
void ReleaseTamboHall();

// Has every sink of the hall, if there is one, show something.
void CallGameUICmd(eumCALLGAMEUICMD command, std::string_view text);

}  // namespace SorvGame
