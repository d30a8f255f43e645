// Where the account played last: the scene, the room server with its room and table, and whether the game had
// ended. After an interruption or a restart the hall brings the player back there.
//
//     auto& last = hall.part<CMixGameRecon>();
//     last.Read();                       // after each login
//     last.SetServerID(server);          // in memory, until the next save
//     last.SetGameStatus(1);             // saves
//
// Each account has a file of its own in the save folder: the six values, one a line.
#pragma once

#include <string>

#include "hall/core/events/Event.h"
#include "hall/core/reconnect/AccountFile.h"

namespace SorvGame {

class IMixGameReconEvent : public JBX::IEvent {};  // nothing to tell so far

class CMixGameRecon final : public HallPart, public JBX::IEventProducerImpl<IMixGameReconEvent> {
public:
    explicit CMixGameRecon(CTamboHallImp& hall) : hall_(hall) {}
    void end() override;

    void Read();
    void Save();
    void Reset();  // forgets the scene and the open game

    std::uint32_t GetUin() const { return hall_.GetUIN(); }  // 0 before the login

    // 1: the last game on this device had not ended.
    void SetGameStatus(std::int16_t status);
    std::int16_t GetStatus() const { return last_.status; }
    bool IsLastLocalGameNotEnd() const { return last_.status == 1; }
    bool IsNeedReconnetMainSvr(std::uint32_t scene) const {
        return scene == last_.scene && IsLastLocalGameNotEnd();
    }

    void SetSceneID(std::uint32_t scene) { last_.scene = scene; }
    std::uint32_t GetSceneID() const { return last_.scene; }  // 0: none
    // The others are -1 when there is none.
    void SetServerID(std::int16_t server) { last_.server = server; }
    std::uint16_t GetServerID() const { return last_.server; }
    void SetSceneRoomID(std::int16_t room) { last_.sceneRoom = room; }  // the player was sent to
    std::uint16_t GetSceneRoomID() const { return last_.sceneRoom; }
    void SetRealRoomID(std::int16_t room) { last_.realRoom = room; }  // he came to
    std::int16_t GetRealRoomID() const { return last_.realRoom; }
    bool IsMyRoomID(std::int16_t room) const { return room == last_.sceneRoom || room == last_.realRoom; }
    void SetTableID(std::int32_t table) { last_.table = table; }
    std::int32_t GetTableID() const { return last_.table; }

    // The key of the last room's server entry; never saved.
    void setTicketKey(std::string key) { last_.ticketKey = std::move(key); }
    const std::string& getTicketKey() const { return last_.ticketKey; }

private:
    struct LastGame {
        std::int16_t status = 0;
        std::uint32_t scene = 0;
        std::int16_t server = -1;
        std::int16_t sceneRoom = -1;
        std::int16_t realRoom = -1;
        std::int32_t table = -1;
        std::string ticketKey;
    };

    void forgetOtherAccount();
    std::string path() const { return accountFile(hall_, "GameRecon_", account_); }

    const CTamboHallImp& hall_;
    std::uint32_t account_ = 0;  // whose last game it is
    LastGame last_;
};

}  // namespace SorvGame
