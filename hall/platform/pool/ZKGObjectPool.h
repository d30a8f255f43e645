// Keeps objects of one kind for reuse instead of making and deleting them all the time.
//
//     ZKGObjectPool records(10, ZKGObjectPool::POOL_INFINITE, [] { return std::make_unique<TextRecord>(); });
//     auto* record = static_cast<TextRecord*>(records.allocateObject());
//     ...
//     records.releaseObject(record);
//
// The pool owns its objects, those handed out too. It grows when none is free, gives up some when many lie
// idle, and at its limit takes back the one that has been out longest, if that one agrees. One thread uses it
// at a time; ZKGObjectPoolL is for several.
#pragma once

#include <cstddef>
#include <functional>
#include <list>
#include <memory>
#include <mutex>
#include <unordered_map>

namespace ZKGPlatform {

class ZKGPoolObject {
public:
    virtual ~ZKGPoolObject() = default;
    virtual void onReused() {}  // it is handed out
    // It is given back, or (`force`) the full pool wants it back from its user: true lets it go.
    virtual bool onRecycled(bool /*force*/) { return true; }
};

using ZKGObjectCreator = std::function<std::unique_ptr<ZKGPoolObject>()>;

// The objects of a pool: which are free, and which are out.
class PooledObjects {
public:
    explicit PooledObjects(ZKGObjectCreator creator) : creator_(std::move(creator)) {}

    void make(std::size_t count);
    void removeFree(std::size_t count);  // those free longest
    void clear();

    ZKGPoolObject* handOut();  // the one free longest; null without any
    void takeBack(const ZKGPoolObject* object);
    bool isOut(const ZKGPoolObject* object) const { return places_.contains(object); }
    ZKGPoolObject* longestOut() const { return used_.empty() ? nullptr : used_.front().get(); }

    std::size_t free() const { return free_.size(); }
    std::size_t all() const { return free_.size() + used_.size(); }

private:
    using Objects = std::list<std::unique_ptr<ZKGPoolObject>>;

    ZKGObjectCreator creator_;
    Objects free_;
    Objects used_;
    std::unordered_map<const ZKGPoolObject*, Objects::iterator> places_;  // in `used_`
};

class ZKGObjectPool {
public:
    static constexpr std::size_t POOL_INFINITE = 0xFFFFFFFF;

    ZKGObjectPool(std::size_t minCapacity, std::size_t maxCapacity, ZKGObjectCreator creator);

    ZKGPoolObject* allocateObject();            // null at the limit
    void releaseObject(ZKGPoolObject* object);  // ignores what is not out

    void releaseAllObjects();    // deletes them, those out too
    void allocateMinCapacity();  // fills an empty pool, as at the beginning
    void reset();                // both

    std::size_t capacity() const { return objects_.all(); }
    std::size_t freeCount() const { return objects_.free(); }

private:
    bool makeRoom();

    const std::size_t min_;
    const std::size_t max_;
    PooledObjects objects_;
};

// For several threads, and with a real limit. It never asks for an object back, and keeps as many free ones
// as half the distance between its limits.
class ZKGObjectPoolL {
public:
    ZKGObjectPoolL(std::size_t minCapacity, std::size_t maxCapacity, ZKGObjectCreator creator);

    ZKGPoolObject* allocateObject();
    void releaseObject(ZKGPoolObject* object);

    void releaseAllObjects();
    void allocateMinCapacity();
    void reset();

    std::size_t capacity() const;

private:
    const std::size_t min_;
    const std::size_t max_;
    mutable std::mutex mutex_;
    PooledObjects objects_;
};

}  // namespace ZKGPlatform
