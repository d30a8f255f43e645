// How this build's own game services answer. Without servers, one player can log in, pay and share:
//
//     localSdk().payWorks = false;            // a test looks at what the client makes of it
//
// `NPlsdkAdapter::Install` takes the settings from "config/sdk.plist". All that the services are asked, they
// also tell as messages (IOrvo::RegisterCallback), so a test can listen there.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "sdk/AccountRecords.h"

struct LocalSdk {
    OBase::_tagOrvoAccountInfo account;  // whoever logs in, by whichever platform
    std::set<OBase::OrvoPlatform> installed;
    bool loginWorks = true, payWorks = true, shareWorks = true;
    std::string notices;  // for every scene
    std::vector<std::string> lastLetter;  // to a friend: all that it consisted of, in the order of the call
};

LocalSdk& localSdk();

// Where feedback goes: to this web address, whose 200 says that it has arrived, or nowhere.
void sendFeedbackTo(std::string address);

// Takes the player's money where there are servers to hand over what he bought, and answers whether it did. Without one a
// payment succeeds, and brings nothing.
struct LocalOrder {
    std::string diamonds{};   // how many; or
    std::string service{};    // of which he becomes a member,
    std::int32_t months = 0;  // for so long
};
using LocalTill = std::function<void(const OBase::_tagOrvoAccountInfo& payer, const LocalOrder& order,
                                     std::function<void(bool taken)> answer)>;
void payAt(LocalTill till);

// A login lasts until the program ends where the disk has no room for it. Who logs in then may be told.
void whenLoginIsNotKept(std::function<void()> tell);

// Letters to friends at the messaging services reach nobody, though their tasks count. Who writes one may be told.
void whenFriendIsWrittenTo(std::function<void()> tell);
