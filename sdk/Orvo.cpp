/*
 * Keeps the game services by number and passes their messages to a single callback.
 */
#include "sdk/Orvo.h"

#include "engine/base/Single.h"

namespace NOrvo {

IOrvoEx& IOrvoEx::GetInstance() {
    return engine::single<IOrvoEx>();
}

IOrvoService* IOrvoEx::GetService(int id) const {
    // Any number may be asked for; one outside 0 to 7 gives null, like an empty place.
    return id >= 0 && id < int(std::size(services_)) ? services_[id].get() : nullptr;
}

void IOrvoEx::SetService(int id, std::unique_ptr<IOrvoService> service) {
    // Here the id must be from 0 to 7. The former service dies, and pointers to it with it.
    services_[id] = std::move(service);
}

IOrvo& IOrvo::GetInstance() {
    return engine::single<IOrvo>();
}

void IOrvo::Initialize(int, int, std::string_view sdk) {
    Message("ready: " + std::string(sdk));
}

void IOrvo::RegisterCallback(int kind, MessageCallback callback) {
    kind_ = kind;
    callback_ = std::move(callback);
}

void IOrvo::Message(std::string_view text) const {
    if (callback_) callback_(kind_, text);
}

}  // namespace NOrvo
