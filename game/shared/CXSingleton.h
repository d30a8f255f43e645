// The one object of a class that the whole client shares, made when somebody first asks for it:
//
//     class MailBoxManager : public CXModelBase, public CXSingleton<MailBoxManager> { ... };
//     MailBoxManager::GetInstance().HaveUnread();
//
// A test begins with `releaseShared()`: nothing that others have left in any of them is there any more.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/Single.h"

namespace game {

// Those that have been made, by the functions that let go of them.
class SharedObjects {
public:
    using Release = void (*)();
    void add(Release object) { made_.push_back(object); }
    void remove(Release object) { std::erase(made_, object); }
    void releaseAll() {
        while (!made_.empty()) made_.back()();  // one that goes may ask for another
    }

private:
    std::vector<Release> made_;
};

template <class T>
class CXSingleton {
public:
    static T& GetInstance() {
        if (!held()) {
            held() = std::make_unique<T>();
            engine::single<SharedObjects>().add(Release);
        }
        return *held();
    }
    static void Renew() {
        Release();
        GetInstance();
    }

    // The object goes, with all that it held. The next who asks gets a new one.
    static void Release() {
        engine::single<SharedObjects>().remove(Release);
        held().reset();
    }

private:
    static std::unique_ptr<T>& held() { return engine::single<std::unique_ptr<T>>(); }
};

// All of them, the latest first.
inline void releaseShared() {
    engine::single<SharedObjects>().releaseAll();
}

}  // namespace game
