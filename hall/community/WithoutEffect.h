// What the community session offers without effect. Its classes derive from these, so that whoever uses the names
// finds them there.
#pragma once

#include <cstdint>

#include "hall/core/events/Event.h"

namespace PostSvr {
struct CNtfMoneyChangeMsg;
}

namespace SorvGame {

class CommunityEventsWithoutEffect : public JBX::IEvent {
public:
    virtual void OnNotifyMessageChange(const PostSvr::CNtfMoneyChangeMsg&) {}  // comes by the common way
};

struct stQueryLockInfo;  // whose lock

// The server tells of all three by itself.
struct CommunityWithoutEffect {
    void RequestNotifyMissionComplete(std::uint32_t /*uin*/) {}
    void ReqMoneyChange(std::uint32_t /*uin*/) {}
    bool QueryLockInfo(const stQueryLockInfo*) { return true; }
};

}  // namespace SorvGame
