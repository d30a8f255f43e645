#include "game/bridge/account/AdsUtils.h"

#include "engine/loop/MainQueue.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/log/Log.h"
#include "host/Host.h"

namespace game {
namespace {

constexpr std::string_view kJava = "com/varnok/kwpt/PembaZIVO/AdsJNI";

}  // namespace

AdsUtils::AdsUtils() {
    constexpr std::int32_t kWatched = 1;
    const engine::Weak<AdsUtils> self(this);
    const auto answer = [self](Answer which) {
        engine::mainQueue().post(self, [which](AdsUtils& me) { me.Call(which); });
    };
    host::onCall(kJava, "onADClose", [answer](std::int32_t result) {
        note("onADClose " + std::to_string(result));
        answer(result == kWatched ? &Answers::success : &Answers::fail);
    });
    host::onCall(kJava, "onError", [answer] {
        note("onError");
        answer(&Answers::error);
    });
    for (const char* step :
         {"onADLoad", "onVideoCached", "onADShow", "onADExpose", "onReward", "onADClick", "onVideoComplete"})
        host::onCall(kJava, step, [step] { note(step); });
}

void AdsUtils::PlayAds(Answers answers) {
    answers_ = std::move(answers);
    const auto& account = LoginInfoManager::GetInstance();
    const char* platform = account.getLoginType() == LoginType::Lurvi ? "lrv" : "zank";
    note(std::string("PlayAds ") + platform);
    host::call(kJava, "PlayAds", platform, account.getOpenID());
}

void AdsUtils::Call(Answer answer) {
    const Answers heard = std::exchange(answers_, {});
    if (heard.*answer) (heard.*answer)();
}

}  // namespace game
