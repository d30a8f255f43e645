// The relay between the hall and the table's messages. It hears the hall's notifications and passes each on to the
// GameManager; frames for the room server go the other way.
//
//     GameMessage::sharedGameMessage().connect(&neighbours);   // at start-up
//     GameManager::GetInstance();                              // when a table opens, before anything arrives
//
// While the flip variant is played its own logic takes the messages, and nothing comes through here.
#pragma once

#include <span>

#include "engine/base/Ref.h"
#include "game/board/messages/GameTable.h"

namespace game {

class GameManager;

// What the messages need of the rest of the client.
class GameNeighbours {
public:
    virtual ~GameNeighbours() = default;

    // The gateway to the network
    virtual void SendGameMsg(std::span<const std::uint8_t> frame) = 0;
    virtual void requestReady() = 0;

    virtual bool isFlipVariant() const = 0;
    virtual SIDE serverSeat() const = 0;  // the local player's, as the settings keep it
    virtual GameTable* table() = 0;       // null while none is shown

    // The piece tracker
    virtual DEAD_COUNTS deadCounts() const = 0;
    virtual void setDeadCounts(const NOTIFY_DEADCOUNT& counts) = 0;
};

class GameMessage : public engine::Ref {
public:
    static constexpr std::size_t MaxFrame = 1024;  // more does not fit into the hall's record

    static GameMessage& sharedGameMessage();

    GameMessage();
    ~GameMessage() override;

    void connect(GameNeighbours* neighbours) { neighbours_ = neighbours; }
    GameNeighbours* neighbours() const { return neighbours_; }
    GameTable* table() const { return neighbours_ ? neighbours_->table() : nullptr; }

    void registGameManager(GameManager* manager) { manager_ = manager; }
    GameManager* manager() const { return manager_; }

    bool SendGameMsg(std::span<const std::uint8_t> frame);

private:
    GameNeighbours* neighbours_ = nullptr;
    GameManager* manager_ = nullptr;
};

}  // namespace game
