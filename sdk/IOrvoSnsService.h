// Shares pictures and messages with the player's friends in the messaging services.
#pragma once

#include "sdk/AccountRecords.h"
#include "sdk/Orvo.h"
#include "sdk/WithoutEffect.h"

namespace NOrvo {

// One form for the answers to both notices below. The platform stays None and the result 0 unless
// the service fills them in, so a failure has to be set explicitly.
struct _tagOrvoShareResult {
    OBase::OrvoPlatform platform = OBase::OrvoPlatform::None;
    int result = 0;  // 0: shared
    std::string description, extra;
};

class IOrvoSnsObserver : public OrvoSnsObserverWithoutEffect {
public:
    virtual void OnShareNotify(const _tagOrvoShareResult& /*result*/) {}
    virtual void OnRelationNotify(const _tagOrvoShareResult& /*result*/) {}
};

class IOrvoSnsService : public IObservedService<IOrvoSnsObserver> {
public:
    // FindService looks here and then casts to this interface, so another kind of service in place
    // 1 gives null.
    static constexpr int kId = 1;

    virtual void ShareImageToZank(int scene, std::string_view path) = 0;
    virtual void ShareImageToLurvi(int scene, std::string_view mediaTag, std::string_view image,
                                   std::string_view messageExt, std::string_view mediaAction) = 0;
    // Eight of the nine parameters are texts, so the compiler won't notice two that are swapped.
    virtual void SendToZankGameFriend(int action, std::string_view openid, std::string_view title,
                                      std::string_view summary, std::string_view target,
                                      std::string_view imageAddress, std::string_view preview,
                                      std::string_view gameTag, std::string_view ext) = 0;
    // The order differs from the call above: openid leads, and messageExt stands before mediaTag.
    // PLWPlatform::PLWSendToLurvi takes the same values in yet another order.
    virtual void SendToLRVGameFriend(std::string_view openid, std::string_view title,
                                     std::string_view description, std::string_view thumbnail,
                                     std::string_view messageExt, std::string_view mediaTag,
                                     std::string_view ext) = 0;
    virtual void QueryMyInfo(OBase::OrvoPlatform platform) = 0;
};

}  // namespace NOrvo
