#include "engine/base/Ref.h"

#include "engine/base/Single.h"

namespace engine {

Ref::~Ref() {
    if (life_) life_->object = nullptr;
}

std::shared_ptr<Ref::Life> RefCount::life(Ref& object) {
    if (!object.life_) object.life_ = std::make_shared<Life>(&object);
    return object.life_;
}

void ReleasePool::add(Ref& object) {
    if (std::exchange(object.pooled_, true)) return;
    waiting_.push_back(&object);
}

void ReleasePool::drain() {
    while (!waiting_.empty()) {
        for (Ref* object : std::exchange(waiting_, {})) {
            // The mark stays on during the call, so that references taken and dropped there add nothing anew.
            if (object->count_ == 0) object->onRelease();
            if (object->count_ == 0)
                std::unique_ptr<Ref>(object).reset();
            else
                object->pooled_ = false;
        }
    }
}

ReleasePool& releasePool() {
    return single<ReleasePool>();
}

}  // namespace engine
