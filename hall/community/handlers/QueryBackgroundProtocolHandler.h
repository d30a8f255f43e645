// Asks which background pictures a player owns.
#pragma once

#include <vector>

#include "hall/core/TamboHall.h"
#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {

struct tagBackgroundDetail {
    struct Item {
        std::int32_t nId = 0;
        std::int32_t nValidTime = 0;
    };
    std::uint32_t unUin = 0;
    std::int32_t iValue = 0;
    std::vector<Item> items{};  // at most 32
};

class IQueryBackgroundProtocolHandlerEvent : public JBX::IEvent {
public:
    // Result 0: the list is whole.
    virtual void OnResponseBackground(int /*result*/, const tagBackgroundDetail&) {}
};

class CQueryBackgroundProtocolHandler final
    : public IProtocolHandlerImpl<IQueryBackgroundProtocolHandlerEvent> {
public:
    explicit CQueryBackgroundProtocolHandler(const CTamboHallImp& hall);

    bool RequestBackground(std::uint32_t uin);       // false while another request waits for its reply
    void forgetRequest() { isRequesting_ = false; }  // its link is gone

private:
    void replyIsMissing(std::int16_t command) override;
    void read(BytesView body);

    const CTamboHallImp& hall_;
    bool isRequesting_ = false;
};

}  // namespace SorvGame
