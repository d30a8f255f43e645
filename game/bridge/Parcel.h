// A record on its way through the client, with the number that says which it is: a `Request` from the game, an `Answer`
// to it. Who asks for the record by a number gets it, or null when the parcel has another:
//
//     Answer answer(SC_TAMBOHALL_SERVER_TIME, time);
//     if (const auto* time = answer.get(SC_TAMBOHALL_SERVER_TIME)) show(time->llUTCTime);
//
// Tables of routes say which member function takes which number. One that doesn't care for the record leaves it out:
//
//     constexpr Route<NetManager> kRoutes[] = {
//         route<SC_TAMBOHALL_PING, &NetManager::OnNotifyPing>,
//         route<SC_TAMBOHALL_DISCONNECTED, &NetManager::OnServerDisconnected>,
//     };
//     deliver(answer, *this, kRoutes);
#pragma once

#include <algorithm>
#include <span>
#include <type_traits>

#include "game/bridge/TamboHallIds.h"

namespace game {

// Two records may share a number, so a parcel knows which it has.
template <class Record>
inline constexpr char kindOf = 0;

template <template <class> class ID, class Pointed>
class Parcel {
public:
    Parcel(ID<void> id) : number(id) {}
    template <class Record>
    Parcel(ID<Record> id, typename ID<Record>::Record& record)
        : number(id), size(sizeof record), record_(&record), kind_(&kindOf<Record>) {}

    template <class Record>
    typename ID<Record>::Record* get(ID<Record> id) const {
        return id == number && kind_ == &kindOf<Record> ? static_cast<typename ID<Record>::Record*>(record_)
                                                        : nullptr;
    }

    const std::int32_t number;
    const std::size_t size = 0;

protected:
    Pointed* const record_ = nullptr;

private:
    const char* const kind_ = nullptr;
};

class Request : public Parcel<TamboHallRequestID, const void> {
public:
    using Parcel::Parcel;
};

class Answer : public Parcel<TamboHallCallbackID, void> {
public:
    using Parcel::Parcel;
    void* bytes() const { return record_; }  // for a host that knows no types
};

template <class Owner, class What = Answer>
struct Route {
    std::int32_t number;
    void (*take)(Owner& owner, const What& parcel);
};

template <class Command>
Request parcelOf(TamboHallRequestID<Command>);
template <class Record>
Answer parcelOf(TamboHallCallbackID<Record>);
template <class Owner, class... Record>
std::type_identity<Owner> ownerOf(void (Owner::*)(Record...));
template <auto handler>
using OwnerOf = typename decltype(ownerOf(handler))::type;

template <auto number, auto handler>
constexpr Route<OwnerOf<handler>, decltype(parcelOf(number))> route{
    number, [](auto& owner, const auto& parcel) {
        if constexpr (requires { (owner.*handler)(); })
            (owner.*handler)();
        else if (auto* record = parcel.get(number))
            (owner.*handler)(*record);
    }};

// False when no route takes it.
template <class Owner, class What>
bool deliver(const What& parcel, Owner& owner,
             std::type_identity_t<std::span<const Route<Owner, What>>> routes) {
    const auto way = std::ranges::find(routes, parcel.number, &Route<Owner, What>::number);
    if (way == routes.end()) return false;
    way->take(owner, parcel);
    return true;
}

}  // namespace game
