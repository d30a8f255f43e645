// The hall's modules: one instance of each, reached by its interface from anywhere in the hall, so that no
// module knows another's class.
//
//     if (auto* login = FindHallModule<IZankLoginInfo>()) uin = login->GetUIN();
//
// An interface says which module it is: `static constexpr auto ModuleId = eumMODULEID::ZankLoginInfo;`. The
// folder that holds the class names it once, before the hall is initialised:
// `AddCreator<CZankLoginInfoImp>()`; a test may name a class of its own instead. The hall object initialises
// the modules and releases them.
#pragma once

#include <functional>
#include <memory>

namespace SorvGame {

enum class eumMODULEID {
    NetManager = 0,
    ZankLoginInfo = 1,
    MixDataManager = 2,
    GameHallProtocolManager = 3,  // community session
    MainSvrProtocolManager = 5,   // room session
    GameMessageDispatcher = 6,
    GameProxy = 7,
    ResMgr = 8,
    StatisticInfoCollector = 9,
    HallUserDetailInfoManager = 10,
    MixGameRecon = 11,
};

class ITamboObject {
public:
    virtual ~ITamboObject() = default;
    virtual bool Initialize() { return true; }
    // Leaves nothing behind: no timer, no registration, no open link. The object itself may live a little
    // longer.
    virtual void Unitialize() {}
};

using ModuleCreator = std::function<std::unique_ptr<ITamboObject>()>;

// A living instance stays when its creator is replaced.
void AddCreator(eumMODULEID id, ModuleCreator create);
bool HasCreator(eumMODULEID id);
ITamboObject* GetHallModule(eumMODULEID id);   // created on first use; null when nobody named a class
ITamboObject* FindHallModule(eumMODULEID id);  // null unless it lives
void ReleaseHallModule(eumMODULEID id);        // the next use creates a new one
void ForgetHallModules();                      // instances and creators, as at the start of the process

template <class Module>
void AddCreator() {
    AddCreator(Module::ModuleId, [] { return std::make_unique<Module>(); });
}
template <class Interface>
Interface* GetHallModule() {
    return static_cast<Interface*>(GetHallModule(Interface::ModuleId));
}
template <class Interface>
Interface* FindHallModule() {
    return static_cast<Interface*>(FindHallModule(Interface::ModuleId));
}

}  // namespace SorvGame
