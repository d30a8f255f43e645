// Which rooms there are, and the way into one.
//
//     auto& rooms = SelectFieldModel::GetInstance();
//     rooms.ShowSelectFieldLayer(ROOM_DANTIAO_ANQI);      // the list of a mode
//     rooms.ReqEnterGame(room->sceneId);                  // what comes of it:
//
//     "NotifyOnEnterRoomBegin", "NotifyOnEnterRoomEnd"    the server is asked, and has answered
//     "NOTIFY_ON_ENTER_ROOM_SUCCESS"                      the player is in, and the table is open
//     "NOTIFY_ONENTERROOM_LOCKED"                         another game holds him, and he is asked whether he goes back to it
//
// Of whatever else keeps him out, he has been told, and that is the end of it: nothing comes of this entry any more. Who
// can't get back into a running game reads why, and is asked again. A no leaves him free: the game runs on, and the next
// room offers it again.
// `isPlayed(Play::FlipVariant)` tells whether he is in the rooms of the flip variant.
#pragma once

#include <optional>
#include <vector>

#include "game/board/tables/PVPMatchCfg.h"
#include "game/models/NetModel.h"
#include "game/playing/Playing.h"
#include "game/settings/player/TableSession.h"

namespace game {

class SelectFieldModel : public NetModel<SelectFieldModel> {
public:
    void Init() override;
    void forgetPlayer() override { endEntry(); }

    // --- The rooms. They may go with new configuration: look them up again.
    const TPVPMatchCfg* GetMatchCfg(std::int32_t scene) const;  // null: there is no such room
    std::vector<const TPVPMatchCfg*> GetMatchCfgVector(int roomKind) const;
    std::string GetSceneName(std::int32_t scene) const;

    // --- Where the player is, or where he is going. The session keeps it.
    const GameRoomType& m_eGameRoomType = TableSession::GetInstance().m_nGameRoomType;
    const std::int32_t& m_nCurSceneId = TableSession::GetInstance().getCurGameSceneID();
    void SetFanfanMode(bool on);

    // --- What a game there costs.
    bool JudgeCoinNum() const;  // whether the player can pay for one; if not, he is offered coins
    int GetServerTax() const;

    // --- Lists of rooms
    void ShowSelectFieldLayer(GameRoomType type);
    void ShowSelectUI();  // the one that the player came from

    // --- In and out
    bool CanEnterRoom(std::int32_t scene) const;  // whether his level allows it; if not, he is told
    void ReqEnterGame(std::int32_t scene, std::uint32_t inviterUin = 0);
    void ReqExitGame();
    void OfferRunningGame(std::int32_t scene);  // he has left one there, or the app has ended in it

private:
    friend NetModel;
    static std::span<const Route> routes();
    // The last three lead back into a game. He hasn't been told of the first one: he is on the way there already.
    enum class Entry { None, Room, RoomOfGame, RunningGame, LockedRoom };

    void beginEntry(Entry entry, std::int32_t scene);
    Entry endEntry();
    Entry stopWaiting();
    static bool leadsBack(Entry entry) { return entry > Entry::Room; }
    void OnEnterRoomTimeout();
    void OnEnterRoomSuccess();
    bool ComeBackToTable();
    void ComeBackToFlipGame();
    void OnEnterRoomFailed(const TCMD_ENTER_ROOM_FAILED& refusal);
    void OnEnterRoomFailedCallback(int button);
    void OnEnterRoomLocked(const TCMD_ROOM_LOCKED& lock);
    void AskForWayBack(Entry way, std::int32_t scene, std::string_view whyNotYet = {});

    std::optional<Playing> flipVariant_;
    Entry m_entry = Entry::None;  // that he waits for
};

}  // namespace game
