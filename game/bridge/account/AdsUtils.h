// A video that brings a reward to who watches it to its end. The app's Java side shows it, for the account that is logged
// in:
//
//     AdsUtils::GetInstance().PlayAds({.success = [] { claimTwice(); }});
//
// The answers are called on the main thread, once; those of a video before it are forgotten. Without a Java side nothing
// happens.
#pragma once

#include <functional>

#include "engine/base/Ref.h"
#include "game/shared/CXSingleton.h"

namespace game {

class AdsUtils : public engine::Ref, public CXSingleton<AdsUtils> {
public:
    struct Answers {
        std::function<void()> success{};  // watched to the end
        std::function<void()> fail{};     // closed before that
        std::function<void()> error{};    // there was none
    };

    AdsUtils();
    void PlayAds(Answers answers);

private:
    using Answer = std::function<void()> Answers::*;
    void Call(Answer answer);

    Answers answers_;
};

}  // namespace game
