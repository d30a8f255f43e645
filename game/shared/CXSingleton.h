// The one object of a class that the whole client shares, made when somebody first asks for it:
//
//     class MailBoxManager : public CXModelBase, public CXSingleton<MailBoxManager> { ... };
//     MailBoxManager::GetInstance().HaveUnread();
//
// A test begins with `releaseShared()`: nothing that others have left in any of them is there any more.
#pragma once

#include <memory>

namespace game {

// The place of one, whatever its class: so little is compiled anew for each.
class SharedObject {
public:
    using Make = void* (*)();
    using Delete = void (*)(void* object);
    constexpr SharedObject(Make make, Delete remove) : make_(make), delete_(remove) {}

    void* get();
    void release();

private:
    const Make make_;
    const Delete delete_;
    void* object_ = nullptr;
};

template <class T>
class CXSingleton {
public:
    static T& GetInstance() { return *static_cast<T*>(shared_.get()); }
    static void Renew() {
        Release();
        GetInstance();
    }

    // The object goes, with all that it held. The next who asks gets a new one.
    static void Release() { shared_.release(); }

private:
    static void* make() { return std::make_unique<T>().release(); }
    static void remove(void* object) { std::default_delete<T>()(static_cast<T*>(object)); }

    // It is never destroyed, so that whatever dies last, at the program's end, can still reach it.
    static inline constinit SharedObject shared_{make, remove};
};

// All of them, the latest first.
void releaseShared();

}  // namespace game
