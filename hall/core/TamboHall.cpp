#include "hall/core/TamboHall.h"

#include <ranges>

#include "hall/core/Immortal.h"
#include "hall/core/InviteData.h"
#include "hall/core/events/Retirement.h"
#include "hall/core/login/ZankLoginInfo.h"
#include "hall/core/login/ZankLoginInfoImp.h"
#include "hall/core/modules/GameHallProtocolManager.h"
#include "hall/core/modules/GameProxy.h"
#include "hall/core/modules/MainSvrProtocolManager.h"
#include "hall/core/modules/MixGameRecon.h"
#include "hall/core/modules/StatisticInfoCollector.h"
#include "hall/core/net/NetManagerImp.h"
#include "hall/core/reconnect/MixGameRecon.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/core/texts/TamboResManager.h"
#include "hall/core/timers/Timers.h"
#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using enum eumMODULEID;

constexpr auto kNetworkWait = 200us;

// Modules begin in this order and end in the opposite one: links close before the network manager goes.
constexpr eumMODULEID kModules[] = {
    NetManager,
    ZankLoginInfo,
    MixDataManager,
    MixGameRecon,
    GameHallProtocolManager,
    MainSvrProtocolManager,
    GameMessageDispatcher,
    GameProxy,
    ResMgr,
    StatisticInfoCollector,
    HallUserDetailInfoManager,
};

hall::Immortal<std::shared_ptr<CTamboHallImp>> tamboHall;
_tagInviteData inviteData;

template <class Module>
void addOwnCreator() {
    if (!HasCreator(Module::ModuleId)) AddCreator<Module>();
}

// The answer of a module, or `neutral` without it.
template <class Module, class Answer>
std::decay_t<Answer> ask(Answer (Module::*question)() const, std::decay_t<Answer> neutral) {
    auto* module = FindHallModule<Module>();
    return module ? (module->*question)() : neutral;
}

template <class Module, class Operation, class... Arguments>
void order(Operation operation, Arguments&&... arguments) {
    if (auto* module = FindHallModule<Module>()) std::invoke(operation, module, arguments...);
}

}  // namespace

bool CTamboHallImp::Initialize(std::int16_t gameId, ITimerManager* timerManager) {
    addOwnCreator<CNetManagerImp>();
    addOwnCreator<CZankLoginInfoImp>();
    addOwnCreator<CMixDataManagerImp>();
    addOwnCreator<CMixGameRecon>();
    addOwnCreator<CTamboResManagerImp>();
    addOwnCreator<IStatisticInfoCollector>();
    gameId_ = gameId;
    SetTimerManager(timerManager);

    // All of them stand before the first one starts: they look each other up.
    if (!std::ranges::all_of(kModules, [](eumMODULEID id) { return GetHallModule(id) != nullptr; }))
        return false;
    const bool started =
        std::ranges::all_of(kModules, [](eumMODULEID id) { return GetHallModule(id)->Initialize(); });

    if (auto* apn = GetApnServiceInstance()) {
        apn->Startup();
        apn->AddObserver(this);
    }
    order<IMixGameRecon>(&IMixGameRecon::SetGameID, gameId);
    return started;
}

void CTamboHallImp::Unitialize() {
    sinks_.clear();  // the game ends the hall, and wants no word of lost links any more
    if (auto* apn = GetApnServiceInstance()) apn->RemoveObserver(this);
    eachPart(&HallPart::endLogin);
    eachPart(&HallPart::end);
    for (auto& [type, part] : parts_) part->heard_.clear();
    for (auto& part : std::exchange(parts_, {}) | std::views::reverse) hall::retire(std::move(part.second));

    for (eumMODULEID id : kModules | std::views::reverse)
        if (auto* module = FindHallModule(id)) module->Unitialize();
    for (eumMODULEID id : kModules | std::views::reverse) ReleaseHallModule(id);
}

void CTamboHallImp::Update() {
    if (auto* apn = GetApnServiceInstance()) apn->Process();
    if (auto* network = FindHallModule<INetManager>()) network->Update(kNetworkWait);
    hall::deleteRetired();  // this object too, when it was released meanwhile
}

void CTamboHallImp::Exit() {
    CancelLoginProcess();
    order<IMainSvrProtocolManager>(&IMainSvrProtocolManager::Release);
    eachPart(&HallPart::exit);
    SetUploadLog(false);
}

void CTamboHallImp::CancelLoginProcess() {
    order<IGameHallProtocolManager>(&IGameHallProtocolManager::Release);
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

// A part may call others into being meanwhile, or end the hall.
void CTamboHallImp::eachPart(void (HallPart::*moment)()) {
    for (auto& [type, part] : std::vector(parts_)) (*part.*moment)();
}

void CTamboHallImp::SetGameID(std::int16_t gameId) {
    gameId_ = gameId;
    order<IMixGameRecon>(&IMixGameRecon::SetGameID, gameId);
}

std::int32_t CTamboHallImp::GetClientType() const {
    const int device = GetSystemFactoryInstance()->GetSystemAPI()->GetDeviceType();
    return device >= 1 && device <= 3 ? 13 : 64;
}

void CTamboHallImp::SetZankSelfInfo(IZankSelfInfo* info) {
    order<IZankLoginInfo>(&IZankLoginInfo::SetZankSelfInfo, info);
}
std::uint32_t CTamboHallImp::GetUIN() const {
    return ask(&IZankLoginInfo::GetUIN, 0);
}
std::string CTamboHallImp::GetPlayerHeadUrl() const {
    return ask(&IZankLoginInfo::GetHeadUrl, "");
}

void CTamboHallImp::PauseEvent() {
    order<INetManager>(&INetManager::Pause);
}
void CTamboHallImp::RestoreEvent() {
    order<INetManager>(&INetManager::Restore);
}

void CTamboHallImp::SetGamePtr(ITamboGame* game) {
    order<IGameProxy>(&IGameProxy::SetIGamePtr, game);
}
IGameProxy* CTamboHallImp::GetGameProxy() const {
    return FindHallModule<IGameProxy>();
}
ITamboGameSite* CTamboHallImp::GetGameSite() const {
    auto* proxy = GetGameProxy();
    return proxy ? proxy->GetGameSite() : nullptr;
}

void CTamboHallImp::SetGameVersionString(const std::string& version) {
    order<IMainSvrProtocolManager>(&IMainSvrProtocolManager::SetGameVersionString, version);
}
void CTamboHallImp::StopMainSvrSayHelloTimer() {
    order<IMainSvrProtocolManager>(&IMainSvrProtocolManager::StopSayHelloTimerTruely);
}
std::uint32_t CTamboHallImp::GetGameVersion() const {
    return ask(&IMainSvrProtocolManager::GetGameVersion, 0);
}
std::uint32_t CTamboHallImp::GetPlayerID() const {
    return ask(&IMainSvrProtocolManager::GetPlayerID, 0xFFFFFFFF);
}
std::int32_t CTamboHallImp::GetRoomCharge() const {
    return ask(&IMainSvrProtocolManager::GetRoomCharge, 0);
}
const BexoGameSvr::TPlayerDetailInfoBXG* CTamboHallImp::getPlayerDetailInfo() const {
    auto* session = FindHallModule<IMainSvrProtocolManager>();
    return session ? &session->getPlayerDetailInfo() : nullptr;
}

std::uint16_t CTamboHallImp::GetServerID() const {
    return ask(&IMixGameRecon::GetServerID, 0xFFFF);
}
std::uint32_t CTamboHallImp::GetSceneID() const {
    return ask(&IMixGameRecon::GetSceneID, 0xFFFFFFFF);
}
std::uint16_t CTamboHallImp::GetSceneRoomID() const {
    return ask(&IMixGameRecon::GetSceneRoomID, 0xFFFF);
}

CTamboHallImp& GetTamboHallInstance() {
    if (!*tamboHall) *tamboHall = std::make_shared<CTamboHallImp>();
    return **tamboHall;
}

CTamboHallImp* FindTamboHall() {
    return tamboHall->get();
}

void ReleaseTamboHall() {
    if (!FindTamboHall()) return;
    FindTamboHall()->Unitialize();
    hall::retire(std::exchange(*tamboHall, nullptr));
    SetTimerManager(nullptr);
}

void CallGameUICmd(eumCALLGAMEUICMD command, std::string_view text) {
    if (auto* hall = FindTamboHall()) hall->tell(&ITamboHallEventToGame::OnCallGameUICmd, command, text);
}

_tagInviteData& GetInviteData() {
    return inviteData;
}

}  // namespace SorvGame
