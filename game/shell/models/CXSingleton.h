// The one object of a class that the whole client shares, made when somebody first asks for it:
//
//     class MailModel : public CXModelBase, public CXSingleton<MailModel> { ... };
//     MailModel::GetInstance().GetUnreadCount();
//
// A test that wants a fresh one calls `Renew`; the old one is gone then, with all that it held.
#pragma once

#include "engine/base/Single.h"

namespace game {

template <class T>
class CXSingleton {
public:
    static T& GetInstance() {
        if (!held()) Renew();
        return *held();
    }
    static void Renew() { held() = std::make_unique<T>(); }

private:
    static std::unique_ptr<T>& held() { return engine::single<std::unique_ptr<T>>(); }
};

}  // namespace game
