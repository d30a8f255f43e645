#include "sdk/local/LocalSdk.h"

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "engine/base/Single.h"
#include "engine/media/Device.h"
#include "engine/media/Http.h"
#include "sdk/INotice.h"
#include "sdk/IOrvoAccountService.h"
#include "sdk/IOrvoCommonService.h"
#include "sdk/IOrvoPayService.h"
#include "sdk/IOrvoSnsService.h"
#include "sdk/PayRecords.h"

namespace {

using namespace NOrvo;
using OBase::OrvoPlatform;

constexpr int kFailed = 1;

// Answers that wait for the next update.
using Answers = std::vector<std::function<void()>>;
Answers& answers() {
    return engine::single<Answers>();
}
void answerLater(std::function<void()> answer) {
    answers().push_back(std::move(answer));
}

void message(std::string text) {
    IOrvo::GetInstance().Message(text);
}
std::string name(OrvoPlatform platform) {
    return std::to_string(int(platform));
}

struct Memory {
    std::function<void()> notKept;
};

// The platform of the last login is kept in a file, so that the next start finds it.
class LocalAccount : public IOrvoAccountService {
public:
    void Initialize(std::string_view) override {
        answerLater([this] { tell([](auto& observer) { observer.OnAccountInitializeProc(0); }); });
    }

    void Login(OrvoPlatform platform) override {
        message("login " + name(platform));
        if (platform == OrvoPlatform::Stored) platform = stored();
        if (platform == OrvoPlatform::LurviWithoutApp) platform = OrvoPlatform::Lurvi;
        const bool works = localSdk().loginWorks && platform != OrvoPlatform::None;
        if (works) keep(platform);
        answerLater([=, this] {
            const auto account = accountOn(platform);
            tell([&](auto& observer) { observer.OnAccountLoginProc(works ? 0 : kFailed, &account); });
        });
    }

    void Logout() override {
        message("logout");
        notKept_ = OrvoPlatform::None;
        if (engine::files().exists(file())) engine::files().remove(file());
        answerLater([this] { tell([](auto& observer) { observer.OnAccountLogoutProc(0); }); });
    }

    std::optional<OBase::_tagOrvoAccountInfo> GetRecord() const override {
        const OrvoPlatform platform = stored();
        if (platform == OrvoPlatform::None) return {};
        return accountOn(platform);
    }

    bool IsPlatformInstalled(OrvoPlatform platform) const override {
        return localSdk().installed.contains(platform);
    }

private:
    static std::string file() { return engine::files().writable() + "login"; }
    void keep(OrvoPlatform platform) {
        const bool isKept = engine::files().write(file(), name(platform));
        notKept_ = isKept ? OrvoPlatform::None : platform;
        const auto& tell = engine::single<Memory>().notKept;
        if (!isKept && tell) tell();
    }
    OrvoPlatform stored() const {
        if (notKept_ != OrvoPlatform::None) return notKept_;
        return OrvoPlatform(std::atoi(engine::files().read(file()).c_str()));
    }
    static OBase::_tagOrvoAccountInfo accountOn(OrvoPlatform platform) {
        auto account = localSdk().account;
        account.platform = platform;
        return account;
    }

    OrvoPlatform notKept_ = OrvoPlatform::None;
};

struct Letters {
    std::function<void()> written;
};

class LocalSns : public IOrvoSnsService {
public:
    void ShareImageToZank(int scene, std::string_view path) override {
        share(OrvoPlatform::Zank, std::to_string(scene) + " " + std::string(path));
    }
    void ShareImageToLurvi(int scene, std::string_view mediaTag, std::string_view, std::string_view,
                           std::string_view) override {
        share(OrvoPlatform::Lurvi, std::to_string(scene) + " " + std::string(mediaTag));
    }
    void SendToZankGameFriend(int action, std::string_view openid, std::string_view title,
                              std::string_view summary, std::string_view target,
                              std::string_view imageAddress, std::string_view preview,
                              std::string_view gameTag, std::string_view ext) override {
        keep(std::to_string(action), openid, title, summary, target, imageAddress, preview, gameTag, ext);
        share(OrvoPlatform::Zank, title);
    }
    void SendToLRVGameFriend(std::string_view openid, std::string_view title, std::string_view description,
                             std::string_view thumbnail, std::string_view messageExt,
                             std::string_view mediaTag, std::string_view ext) override {
        keep(openid, title, description, thumbnail, messageExt, mediaTag, ext);
        share(OrvoPlatform::Lurvi, title);
    }
    void QueryMyInfo(OrvoPlatform platform) override {
        answerLater([=, this] {
            const _tagOrvoShareResult result{platform, 0, {}, {}};
            tell([&](auto& observer) { observer.OnRelationNotify(result); });
        });
    }

private:
    static void keep(const auto&... parts) {
        localSdk().lastLetter = {std::string(parts)...};
        if (const auto& tell = engine::single<Letters>().written) tell();
    }
    void share(OrvoPlatform platform, std::string_view what) {
        message("share " + name(platform) + " " + std::string(what));
        const _tagOrvoShareResult result{platform, localSdk().shareWorks ? 0 : kFailed, {}, {}};
        answerLater([=, this] { tell([&](auto& observer) { observer.OnShareNotify(result); }); });
    }
};

struct Till {
    LocalTill take;
};
Till& till() {
    return engine::single<Till>();
}

class LocalPay : public IOrvoPayService {
public:
    void Initialize(std::string_view) override { ready_ = true; }
    void Uninitialize() override { ready_ = false; }

    bool Pay(std::string_view payInfo) override {
        const LocalOrder order = orderOf(payInfo);
        message("pay " +
                (order.months ? order.service + " " + std::to_string(order.months) : order.diamonds));
        if (!ready_) return false;

        const auto answer = [this, open = engine::Weak(&open_), amount = order.diamonds](bool taken) {
            if (!open) return;  // the client has started anew meanwhile
            _tagOrvoPayResponseInfo response;
            response.result = taken ? 0 : kFailed;
            response.realSaveNum = std::atoi(amount.c_str());
            answerLater([this, bytes = OBase::encode(response)] {
                tell([&](auto& observer) { observer.OnOrvoPaySvrNotify(bytes); });
            });
        };
        const auto payer = FindService<IOrvoAccountService>()->GetRecord();
        if (till().take && localSdk().payWorks && payer)
            till().take(*payer, order, answer);
        else
            answer(localSdk().payWorks);
        return true;
    }

private:
    static LocalOrder orderOf(std::string_view payInfo) {
        const auto order = OBase::decode<_tagPay4MounthInfo>(payInfo);
        if (order.action != order.Membership) return {.diamonds = order.amount};
        return {.service = order.serviceCode, .months = order.months};
    }

    bool ready_ = false;
    engine::Ref open_;  // as long as this lives
};

class LocalNotice : public INotice {
    std::string GetNoticeData(int, std::string_view) override { return localSdk().notices; }
};

struct FeedbackAddress {
    std::string text;
};

class LocalCommon : public IOrvoCommonService {
    void OpenUrl(std::string_view address) override {
        // What follows the "?" may be the player's secret.
        message("open " + std::string(address.substr(0, address.find('?'))));
        if (engine::isWebAddress(address)) engine::device().openAddress(address);
    }
    void OpenUrl(std::string_view address, int, int, std::string_view) override { OpenUrl(address); }
    std::string GetEncodeUrl(std::string_view address, std::string_view) override {
        return std::string(address);
    }
    void OpenWebViewWithJson(std::string_view) override { message("open a page"); }
    void Feedback(std::string_view text) override {
        message("feedback");
        const std::string& address = engine::single<FeedbackAddress>().text;
        if (address.empty()) return answerLater([this] { tellFeedback(true); });
        engine::http().send({.method = engine::HttpRequest::Post, .url = address, .body = std::string(text)},
                            &owner_, [this](const auto& answer) { tellFeedback(answer.code == 200); });
    }
    void ReportTraceId(std::string_view id) override { message("trace " + std::string(id)); }

private:
    void tellFeedback(bool arrived) {
        tell([&](auto& observer) { observer.OnFeedbackNotify(arrived ? 0 : kFailed, ""); });
    }

    engine::Ref owner_;  // of what is under way
};

template <class Service>
void install() {
    IOrvoEx::GetInstance().SetService(Service::kId, std::make_unique<Service>());
}

LocalSdk readSettings() {
    const engine::Value file = engine::DictFile::read("config/sdk.plist");
    LocalSdk sdk;
    sdk.account.openid = file["openid"].text();
    sdk.account.uin = file["uin"].integer();
    for (const auto type : {OBase::_tagOrvoToken::Access, OBase::_tagOrvoToken::Pay})
        sdk.account.tokens.push_back({type, file["token"].text()});
    sdk.account.pf = file["pf"].text();
    sdk.account.pfKey = file["pfKey"].text();
    for (const auto& platform : file["installed"].array())
        sdk.installed.insert(OrvoPlatform(platform.integer()));
    sdk.loginWorks = file["loginWorks"].truth();
    sdk.payWorks = file["payWorks"].truth();
    sdk.shareWorks = file["shareWorks"].truth();
    sdk.notices = file["notices"].text();
    return sdk;
}

}  // namespace

LocalSdk& localSdk() {
    return engine::single<LocalSdk>();
}

void payAt(LocalTill till) {
    engine::single<Till>().take = std::move(till);
}

void sendFeedbackTo(std::string address) {
    engine::single<FeedbackAddress>().text = std::move(address);
}

void whenLoginIsNotKept(std::function<void()> tell) {
    engine::single<Memory>().notKept = std::move(tell);
}

void whenFriendIsWrittenTo(std::function<void()> tell) {
    engine::single<Letters>().written = std::move(tell);
}

void NPlsdkAdapter::Install() {
    localSdk() = readSettings();
    answers().clear();
    install<LocalAccount>();
    install<LocalSns>();
    install<LocalPay>();
    install<LocalNotice>();
    install<LocalCommon>();
}

void obase_target_unity_enable_ui_update() {}

void obase_target_unity_update() {
    for (const auto& answer : std::exchange(answers(), {})) answer();
}
