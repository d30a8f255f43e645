// Sells diamonds and memberships for real money. PayRecords.h has what travels as bytes here.
#pragma once

#include "sdk/Orvo.h"
#include "sdk/WithoutEffect.h"

namespace NOrvo {

class IOrvoPayObserver : public OrvoPayObserverWithoutEffect {
public:
    virtual void OnOrvoPaySvrNotify(std::string_view /*response*/) {}  // a _tagOrvoPayResponseInfo
    virtual void OnOrvoPayActionProc(int /*result*/, std::string_view /*payInfo*/) {}
};

class IOrvoPayService : public IObservedService<IOrvoPayObserver> {
public:
    static constexpr int kId = 2;

    virtual void Initialize(std::string_view registerInfo) = 0;
    virtual void Uninitialize() = 0;
    virtual bool Pay(std::string_view payInfo) = 0;  // false: the purchase didn't even start
};

}  // namespace NOrvo
