// What the client knows, one model a subject (the player, the mail, the tasks), kept apart from the screens
// that show it. CXModelManager.h tells when the models start, restart and refresh.
#pragma once

namespace game {

class Answer;  // game/bridge/Parcel.h
struct Unanswered;

class CXModelBase {
public:
    virtual ~CXModelBase() = default;

    // At launch and after new configuration: subscribe, read the tables, forget the rest.
    virtual void Init() {}
    virtual void Destroy() {}  // before the next `Init`: unsubscribe
    virtual void Update() {}   // once a day, soon after midnight: ask the servers again

    // Somebody else plays now: nothing of the last player may be shown to him.
    virtual void forgetPlayer() {}

    // An answer or a notification that the model has subscribed to. Its record lives only during the call.
    virtual void OnCommandDataRecv(const Answer&) {}
    // There will be none to a question, by anybody, that it would have got. False: the model makes nothing of it.
    virtual bool OnNoAnswer(const Unanswered&) { return false; }
};

}  // namespace game
