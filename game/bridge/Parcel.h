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
//
// Who wants to know what was asked takes the answer as well:
//
//     void LayoutModel::OnResLayoutFunction(const Reply& reply, const Answer& answer)
//
// A question may end without its answer. A third name in the route is who hears that (game/models/NetModel.h):
//
//     route<SC_TAMBOHALL_OPERATE_MAIL, &MailBoxManager::obtainMail, &MailBoxManager::OnNoGoods>
#pragma once

#include <algorithm>
#include <cstring>
#include <span>
#include <type_traits>
#include <vector>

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
    Parcel(const Parcel& other, Pointed* record)
        : number(other.number), size(other.size), record_(record), kind_(other.kind_) {}

    Pointed* const record_ = nullptr;

private:
    const char* const kind_ = nullptr;
};

class Request : public Parcel<TamboHallRequestID, const void> {
public:
    using Parcel::Parcel;

    // The same, with its record copied into `bytes`, where it lasts as long as they do.
    Request copyTo(std::vector<std::byte>& bytes) const {
        bytes.resize(size);
        if (size > 0) std::memcpy(bytes.data(), record_, size);
        return {*this, bytes.data()};
    }
    bool operator==(const Request& other) const {
        return number == other.number && size == other.size &&
               (size == 0 || std::memcmp(record_, other.record_, size) == 0);
    }

private:
    Request(const Request& other, const void* record) : Parcel(other, record) {}
};

class Answer : public Parcel<TamboHallCallbackID, void> {
public:
    using Parcel::Parcel;
    void* bytes() const { return record_; }  // for a host that knows no types

    const Request* question = nullptr;  // that it ends. Null: nobody has asked, or it comes too late
    int asked = 0;                      // later questions have higher numbers; 0: nobody has asked
};

// How a question ends. Most refusals are answers: their record has the reason.
enum class End {
    Answered,
    Refused,      // and the answer would tell nothing else
    NothingCame,  // in time, or before the line was lost: nobody knows what the server has done
    NotSent,      // nothing has happened
};

// What is told of a question that has any other end than an answer.
struct Unanswered {
    std::int32_t number;  // of the answer that would have come
    End end;
    const Request& question;
    bool isPlayers = false;  // he has done something with it, and wants to know what became of it
    int misses = 0;          // that went before it: the same was asked on this line, and had no answer either
};

template <class Owner, class What = Answer>
struct Route {
    std::int32_t number;
    void (*take)(Owner& owner, const What& parcel);
    void (*miss)(Owner& owner, const Unanswered& question) = nullptr;
};

template <class Command>
Request parcelOf(TamboHallRequestID<Command>);
template <class Record>
Answer parcelOf(TamboHallCallbackID<Record>);
template <class Owner, class... Record>
std::type_identity<Owner> ownerOf(void (Owner::*)(Record...));
template <auto handler>
using OwnerOf = typename decltype(ownerOf(handler))::type;

template <auto handler>
constexpr auto missed = [](auto& owner, const Unanswered& question) {
    if constexpr (requires { (owner.*handler)(); })
        (owner.*handler)();
    else
        (owner.*handler)(question);
};
template <>
inline constexpr auto missed<nullptr> = nullptr;

template <auto number, auto handler, auto otherwise = nullptr>
constexpr Route<OwnerOf<handler>, decltype(parcelOf(number))> route{
    number,
    [](auto& owner, const auto& parcel) {
        if constexpr (requires { (owner.*handler)(); })
            (owner.*handler)();
        else if (auto* record = parcel.get(number)) {
            if constexpr (requires { (owner.*handler)(*record, parcel); })
                (owner.*handler)(*record, parcel);
            else
                (owner.*handler)(*record);
        }
    },
    missed<otherwise>};

// False when no route takes it.
template <class Owner, class What>
bool deliver(const What& parcel, Owner& owner,
             std::type_identity_t<std::span<const Route<Owner, What>>> routes) {
    const auto way = std::ranges::find(routes, parcel.number, &Route<Owner, What>::number);
    if (way == routes.end()) return false;
    way->take(owner, parcel);
    return true;
}

// False when no route names anybody for it.
template <class Owner>
bool deliver(const Unanswered& question, Owner& owner,
             std::type_identity_t<std::span<const Route<Owner>>> routes) {
    const auto way = std::ranges::find(routes, question.number, &Route<Owner>::number);
    if (way == routes.end() || !way->miss) return false;
    way->miss(owner, question);
    return true;
}

}  // namespace game
