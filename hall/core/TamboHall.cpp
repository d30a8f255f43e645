/*
 * Builds the hall with its network and login parts, steps it once a frame and takes it down in a
 * fixed order. Parts lie in parts_ in the order their constructors finished; calls to them run
 * over a copy of that list, and the end goes through it backwards. A pointer outside the class
 * finds the one hall. The owner's deleter clears it, then retires hall and parts instead of
 * deleting them, so that calls still under way can return.
 */
#include "hall/core/TamboHall.h"

#include <ranges>
#include <stdexcept>

#include "hall/core/InviteData.h"
#include "hall/core/events/Retirement.h"
#include "hall/core/login/ZankLoginInfo.h"
#include "hall/core/net/NetManagerImp.h"
#include "hall/core/timers/Timers.h"
#include "hall/core/web/HttpHandlers.h"
#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr auto kNetworkWait = 200us;

CTamboHallImp* tamboHall = nullptr;
_tagInviteData inviteData;

}  // namespace

HallPart::~HallPart() = default;

// Both references come from part<>(), which writes to parts_, so parts_ must stay declared before
// them in the class.
CTamboHallImp::CTamboHallImp(std::int16_t gameId)
    : gameId_(gameId), network_(part<CNetManagerImp>()), login_(part<CZankLoginInfoImp>()) {
    GetApnServiceInstance()->Startup();
    GetApnServiceInstance()->AddObserver(this);
}

void CTamboHallImp::end() {
    sinks_.clear();  // the game ends the hall, and wants no word of lost links any more
    GetApnServiceInstance()->RemoveObserver(this);
    for (auto& [type, part] : parts_) part->heard_.clear();
    SetTimerManager(nullptr);
    // With the list emptied first, a part's end() has to use the references from its constructor:
    // part<>() would make a new part here.
    auto parts = std::exchange(parts_, {});
    for (auto& [type, part] : parts | std::views::reverse) part->end();
    for (; !parts.empty(); parts.pop_back()) hall::retire(std::move(parts.back().second));
}

void CTamboHallImp::Update() {
    GetApnServiceInstance()->Process();
    // Looked up with findPart, as part<>() would create the web part only to step it.
    if (auto* web = findPart(typeid(CHttpHandlers))) static_cast<CHttpHandlers*>(web)->step();
    network_.Update(kNetworkWait);
    hall::deleteRetired();  // this object too, when it has ended meanwhile
}

void CTamboHallImp::Exit() {
    CancelLoginProcess();
    eachPart(&HallPart::exit);
    SetUploadLog(false);
}

void CTamboHallImp::CancelLoginProcess() {
    eachPart(&HallPart::endLogin);
}

void CTamboHallImp::OnNetworkChanged(int last, int current) {
    for (auto& [type, part] : std::vector(parts_)) part->networkChanged(last, current);
    tell(&ITamboHallEventToGame::OnNetworkChanged, last, current);
}

HallPart* CTamboHallImp::findPart(std::type_index type) const {
    auto known = std::ranges::find(parts_, type, &decltype(parts_)::value_type::first);
    return known == parts_.end() ? nullptr : known->second.get();
}

// Those that it has found stand before it, and go after it.
HallPart& CTamboHallImp::keep(std::type_index type, std::unique_ptr<HallPart> part) {
    // The part's constructor has already run, so two parts that ask for each other in theirs would
    // recurse without end.
    return *parts_.emplace_back(type, std::move(part)).second;
}

// A part may call others into being meanwhile, or end the hall.
void CTamboHallImp::eachPart(void (HallPart::*moment)()) {
    hall::OutsideCall guard;
    // The copied shared pointers keep loop and parts valid; a part made during the round is not
    // called in it.
    for (auto& [type, part] : std::vector(parts_)) (*part.*moment)();
}

std::int32_t CTamboHallImp::GetClientType() const {
    const int device = GetSystemFactoryInstance()->GetSystemAPI()->GetDeviceType();
    // Devices 1 to 3 give 13; 0 and 4 give 64.
    return device >= 1 && device <= 3 ? 13 : 64;
}

void CTamboHallImp::SetZankSelfInfo(IZankSelfInfo* info) {
    login_.SetZankSelfInfo(info);
}
std::uint32_t CTamboHallImp::GetUIN() const {
    return login_.GetUIN();
}
int CTamboHallImp::GetZankGender() const {
    return login_.GetGender();
}
int CTamboHallImp::GetAge() const {
    return login_.GetAge();
}
const std::string& CTamboHallImp::GetZankNickName() const {
    return login_.GetNickName();
}

void EndTamboHall::operator()(CTamboHallImp* hall) const {
    tamboHall = nullptr;
    hall->end();
    hall::retire(std::shared_ptr<CTamboHallImp>(hall));
}

TamboHallPtr MakeTamboHall(std::int16_t gameId, ITimerManager& timerManager) {
    if (tamboHall) throw std::logic_error("there is a hall already");
    SetTimerManager(&timerManager);
    TamboHallPtr hall(std::make_unique<CTamboHallImp>(gameId).release());
    // Set only now, so parts made in the hall's constructor still get null from
    // GetTamboHallInstance.
    tamboHall = hall.get();
    return hall;
}

CTamboHallImp* GetTamboHallInstance() {
    return tamboHall;
}

_tagInviteData& GetInviteData() {
    return inviteData;
}

}  // namespace SorvGame
