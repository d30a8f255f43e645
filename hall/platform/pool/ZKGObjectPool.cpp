/*
 * Lends out objects by moving list nodes from the free list to the used one and back. Both pools
 * leave that bookkeeping to PooledObjects and add the policy: when to make more, when to delete
 * idle ones, what to do at the limit. onReused runs after an object has moved to the used side,
 * onRecycled before it moves back.
 */
#include "hall/platform/pool/ZKGObjectPool.h"

namespace ZKGPlatform {
namespace {

// At least 1, so that growth goes on to the very limit: with 8, 4, 2 and 1 places left it gives 4,
// 2, 1 and 1.
std::size_t halfOf(std::size_t room) {
    return std::max<std::size_t>(1, room / 2);
}

}  // namespace

void PooledObjects::make(std::size_t count) {
    for (; count > 0; --count) free_.push_back(creator_());
}

// The count must not exceed free(), or std::next runs past the end; both callers cap it.
void PooledObjects::removeFree(std::size_t count) {
    free_.erase(free_.begin(), std::next(free_.begin(), static_cast<std::ptrdiff_t>(count)));
}

void PooledObjects::clear() {
    places_.clear();
    free_.clear();
    used_.clear();
}

ZKGPoolObject* PooledObjects::handOut() {
    if (free_.empty()) return nullptr;
    // splice keeps iterators valid, so the other entries of `places_` still hold. Appending keeps
    // `used_` in the order of handing out, on which longestOut() relies.
    used_.splice(used_.end(), free_, free_.begin());
    ZKGPoolObject* object = used_.back().get();
    places_[object] = std::prev(used_.end());
    return object;
}

void PooledObjects::takeBack(const ZKGPoolObject* object) {
    const auto place = places_.find(object);
    if (place == places_.end()) return;
    free_.splice(free_.end(), used_, place->second);
    places_.erase(place);
}

ZKGObjectPool::ZKGObjectPool(std::size_t minCapacity, std::size_t maxCapacity, ZKGObjectCreator creator)
    : min_(minCapacity), max_(maxCapacity), objects_(std::move(creator)) {
    objects_.make(min_);
}

ZKGPoolObject* ZKGObjectPool::allocateObject() {
    if (objects_.free() == 0 && !makeRoom()) return nullptr;
    ZKGPoolObject* object = objects_.handOut();
    object->onReused();
    return object;
}

bool ZKGObjectPool::makeRoom() {
    const std::size_t capacity = objects_.all();
    if (max_ == POOL_INFINITE) {
        objects_.make(halfOf(capacity));
    } else if (capacity < max_) {
        objects_.make(halfOf(max_ - capacity));
    } else {
        // Nothing is free here, so the object taken back is the one handOut() gives next. If it
        // refuses, no other is asked.
        ZKGPoolObject* longest = objects_.longestOut();
        if (!longest || !longest->onRecycled(true)) return false;
        objects_.takeBack(longest);
    }
    return true;
}

void ZKGObjectPool::releaseObject(ZKGPoolObject* object) {
    if (!objects_.isOut(object)) return;
    object->onRecycled(false);
    objects_.takeBack(object);
    const std::size_t capacity = objects_.all();
    const std::size_t third = capacity / 3;
    // With 22 objects and a minimum of 10, the eighth free one exceeds the third, 7, and min(7,
    // 12) = 7 go, which leaves 15.
    if (objects_.free() > third) objects_.removeFree(std::min(third, capacity - min_));
}

void ZKGObjectPool::reset() {
    releaseAllObjects();
    allocateMinCapacity();
}
void ZKGObjectPool::releaseAllObjects() {
    objects_.clear();
}
void ZKGObjectPool::allocateMinCapacity() {
    objects_.make(min_);
}

ZKGObjectPoolL::ZKGObjectPoolL(std::size_t minCapacity, std::size_t maxCapacity, ZKGObjectCreator creator)
    : min_(minCapacity), max_(maxCapacity), objects_(std::move(creator)) {
    objects_.make(min_);
}

ZKGPoolObject* ZKGObjectPoolL::allocateObject() {
    std::unique_lock lock(mutex_);
    if (objects_.free() == 0 && objects_.all() < max_) objects_.make(halfOf(max_ - objects_.all()));
    ZKGPoolObject* object = objects_.handOut();
    // std::mutex is not recursive: under the lock, an onReused that calls the pool would hang.
    lock.unlock();
    if (object) object->onReused();
    return object;
}

void ZKGObjectPoolL::releaseObject(ZKGPoolObject* object) {
    std::unique_lock lock(mutex_);
    if (!objects_.isOut(object)) return;
    // The object still counts as out while onRecycled runs unlocked, so no other thread can be
    // handed it meanwhile.
    lock.unlock();
    object->onRecycled(false);
    lock.lock();
    objects_.takeBack(object);
    const std::size_t kept = (max_ - min_) / 2;
    if (objects_.free() > kept) objects_.removeFree(std::min(objects_.free() - kept, objects_.all() - min_));
}

void ZKGObjectPoolL::reset() {
    // One lock covers both steps; calling the two locking methods instead would lock the mutex
    // twice.
    std::lock_guard lock(mutex_);
    objects_.clear();
    objects_.make(min_);
}
void ZKGObjectPoolL::releaseAllObjects() {
    std::lock_guard lock(mutex_);
    objects_.clear();
}
void ZKGObjectPoolL::allocateMinCapacity() {
    std::lock_guard lock(mutex_);
    objects_.make(min_);
}

std::size_t ZKGObjectPoolL::capacity() const {
    std::lock_guard lock(mutex_);
    return objects_.all();
}

}  // namespace ZKGPlatform
