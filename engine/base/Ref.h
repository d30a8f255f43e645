// Objects that screens, parents and callbacks share, on the main thread.
//
//     Own<Node> node = make<Node>();        // one reference, held by `node`
//     parent->add(node);                    // the parent holds another
//     Weak<Node> later = node;              // answers null once nobody holds the node
//
// An object whose last reference goes is not deleted at once but at the end of the frame
// (`releasePool().drain()`, called by the stage). So a handler may close its own screen and go on using it,
// and a raw pointer from a factory is good until the frame ends; whoever takes a reference in time keeps the
// object.
//
// An object that nobody ever held (a static one, a member) is not the pool's business: it may own timers and
// observe like any other, but must not be put into an `Own`.
//
// References belong to the main thread. A `Weak` alone may be copied and dropped on any thread, but only the
// main thread may ask it for its object.
#pragma once

#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

class Ref {
public:
    Ref() = default;
    explicit Ref(const Ref&) {}  // a copy has a life of its own
    Ref& operator=(const Ref&) = delete;
    virtual ~Ref();

    // Whether this object's timers run now. Nodes answer false while they are not on stage.
    virtual bool ticking() const { return true; }

protected:
    // Called before destruction starts: virtual functions still reach the derived class. Whoever takes a
    // reference here keeps the object alive.
    virtual void onRelease() {}

private:
    friend class ReleasePool;
    friend struct RefCount;
    struct Life {
        Ref* object;
    };

    int count_ = 0;
    bool pooled_ = false;         // nobody held it at some moment of this frame
    std::shared_ptr<Life> life_;  // made for the first weak handle
};

// Deletes what nobody holds any more, when the frame is over.
class ReleasePool {
public:
    void add(Ref& object);
    void drain();  // also what is released by the destructors that it runs

private:
    std::vector<Ref*> waiting_;
};
ReleasePool& releasePool();

struct RefCount {
    static void hold(Ref& object) { ++object.count_; }
    static void drop(Ref& object) {
        if (--object.count_ == 0) releasePool().add(object);
    }
    // Not merely waiting for the end of the frame.
    static bool alive(const Ref& object) { return object.count_ > 0 || !object.pooled_; }
    static std::shared_ptr<Ref::Life> life(Ref& object);
    using Life = Ref::Life;
};

template <class T>
class Own {
public:
    Own() = default;
    Own(std::nullptr_t) {}
    explicit Own(T* object) : object_(object) { hold(); }
    Own(const Own& other) : object_(other.object_) { hold(); }
    Own(Own&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Own(const Own<U>& other) : object_(other.get()) { hold(); }
    ~Own() {
        if (object_) RefCount::drop(*object_);
    }
    Own& operator=(Own other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }

    T* get() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    explicit operator bool() const { return object_ != nullptr; }
    template <class U>
    bool operator==(const Own<U>& other) const {
        return object_ == other.get();
    }
    bool operator==(const T* other) const { return object_ == other; }

private:
    void hold() {
        if (object_) RefCount::hold(*object_);
    }
    T* object_ = nullptr;
};

template <class T, class... Arguments>
Own<T> make(Arguments&&... arguments) {
    return Own<T>(std::make_unique<T>(std::forward<Arguments>(arguments)...).release());
}

template <class T>
class Weak {
public:
    Weak() = default;
    Weak(T* object) : object_(object), life_(object ? RefCount::life(*object) : nullptr) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Weak(const Own<U>& object) : Weak(static_cast<T*>(object.get())) {}

    // Null when the object is gone, or nobody holds it any more and it only waits for the end of the frame.
    T* get() const { return life_ && life_->object && RefCount::alive(*life_->object) ? object_ : nullptr; }
    explicit operator bool() const { return get() != nullptr; }
    // The same object, dead or alive: an address may be used again, a life is not.
    bool operator==(const Weak& other) const { return life_ == other.life_; }

private:
    T* object_ = nullptr;
    std::shared_ptr<RefCount::Life> life_;
};

// Null-tolerant run-time type test.
template <class T, class U>
T* cast(U* object) {
    return dynamic_cast<T*>(object);
}
template <class T, class U>
T* cast(const Own<U>& object) {
    return dynamic_cast<T*>(object.get());
}

}  // namespace engine
