/*
 * Makes a shared object at the first request and notes its place in a list, which `releaseShared`
 * empties from the back.
 */
#include "game/shared/CXSingleton.h"

#include <utility>
#include <vector>

#include "engine/base/Single.h"

namespace game {
namespace {

std::vector<SharedObject*>& made() {
    return engine::single<std::vector<SharedObject*>>();
}

}  // namespace

void* SharedObject::get() {
    if (!object_) {
        object_ = make_();
        made().push_back(this);
    }
    return object_;
}

void SharedObject::release() {
    std::erase(made(), this);
    // The pointer is null before the delete, so a destructor that asks for this object gets a new
    // one.
    if (void* object = std::exchange(object_, nullptr)) delete_(object);
}

void releaseShared() {
    while (!made().empty()) made().back()->release();  // one that goes may ask for another
}

}  // namespace game
