// What the servers tell everybody: other players' luck, and words of the operators. Each message is shown a number of times,
// with some minutes between.
//
//     if (const auto message = BroadcastManager::GetInstance().TakeDue()) show(*message);
//
// The system's also wait in a queue, behind those of matches and rank lists, for a bar that would rather show one after the
// other (BrocastLayer::showRepeatBrocast).
#pragma once

#include <array>
#include <deque>
#include <list>
#include <optional>

#include "game/models/NetModel.h"
#include "messages/community/BrocastMsg.h"

namespace game {

class BroadcastManager : public NetModel<BroadcastManager> {
public:
    void AddBrocastDate(const BrocastMsg::BrocastMessage& message);  // "NOTIFY_GET_BROCAST_INFO"

    std::optional<BrocastMsg::BrocastMessage>
    TakeDue();  // the next one whose time has come; it counts as shown

    // As long as there is one of an earlier kind, the later ones wait.
    enum Queue { Match, Rank, System, Queues };
    void AddQueued(Queue queue, const BrocastMsg::BrocastMessage& message);
    // The next one, asked for every two seconds. It comes as often as it says; the system's with a pause in between.
    std::optional<BrocastMsg::BrocastMessage> TakeQueued();

    // The one that runs on the screen now. Of type 0: none.
    const BrocastMsg::BrocastMessage& getTempMsg() const { return m_shown; }
    void preserveTempMsg(const BrocastMsg::BrocastMessage& message) { m_shown = message; }
    void clearTempMsg() { m_shown = {}; }

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnBrocastMsg(const BrocastMsg::BrocastMessage& message);

    struct Dated {
        BrocastMsg::BrocastMessage message;
        std::optional<std::uint64_t> lastShown{};  // clocks::uptime
    };
    std::list<Dated> m_dated;  // who was shown goes to the back
    std::array<std::deque<BrocastMsg::BrocastMessage>, Queues> m_queues;
    int m_pause = 0;  // seconds until the system's turn
    BrocastMsg::BrocastMessage m_shown;
};

}  // namespace game
