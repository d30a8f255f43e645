// Anyone whom the hall calls may log out, or end the whole hall, before he returns. The objects that called
// him must then outlive their own calls, or they would go on in freed memory. So what is ended in the hall is
// not deleted but retired:
//
//     part->end();                        // from now on it does nothing
//     hall::retire(std::move(part));      // deleted at once, or when no call is under way any more
//
// Listener lists note their calls themselves. Code that calls the game by another way (a plain function, an
// interface of the game) holds an `OutsideCall` meanwhile.
#pragma once

#include <memory>

namespace hall {

class OutsideCall {
public:
    OutsideCall() { ++underWay_; }
    ~OutsideCall() { --underWay_; }
    OutsideCall(const OutsideCall&) = delete;
    OutsideCall& operator=(const OutsideCall&) = delete;

    static bool isUnderWay() { return underWay_ > 0; }

private:
    static inline int underWay_ = 0;
};

void retire(std::shared_ptr<void> object);

// Deletes what is retired, unless a call is under way. Only for where the game enters the hall from its main
// loop: no other code of the hall may be running there.
void deleteRetired();

}  // namespace hall
