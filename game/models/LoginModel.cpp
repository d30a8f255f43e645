/*
 * Takes the hall's answers around a login and turns them into notices for the rest of the game.
 * The routes lead each server command to its handler. A good login runs nested: OnLoginSuccess
 * asks for the login info, OnLoginInfo stores the player's id and may announce him, and then
 * OnLoginSuccess checks the white list and asks for his data. A failed one ends in a reason and
 * the same closing notice. Apart from that, the model keeps two answers for others to read: the
 * operators' notice and the numbers of players by scene.
 */
#include "game/models/LoginModel.h"

#include <algorithm>

#include "engine/assets/Files.h"
#include "engine/scene/Stage.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/UserReport.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/log/Log.h"
#include "game/models/LayoutModel.h"
#include "game/models/NetStatusWatchModel.h"
#include "game/models/TimeModel.h"
#include "game/models/WhiteListModel.h"
#include "game/models/mail/MailBoxManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/replays/ReviewDataModel.h"
#include "game/models/rewards/LoginRewardModel.h"
#include "game/models/web/Services.h"
#include "game/notices/Login.h"
#include "game/notices/Mail.h"
#include "game/notices/Network.h"
#include "game/notices/Rooms.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Login.h"
#include "game/text/StringParser.h"
#include "game/text/TimeText.h"
#include "hall/core/TamboHall.h"
#include "hall/web/WebJson.h"
#include "messages/community/Pellor.h"
#include "sdk/IOrvoAccountService.h"
#include "sdk/IOrvoSnsService.h"

namespace game {
namespace {

using OBase::OrvoPlatform;

// The hall reads the login service's key from a file of its own. A new version may bring another key. Where there is no
// room for it, the packaged one does, too.
void installPublicKey() {
    auto& files = engine::files();
    const std::string path = files.writable() + "pubkey.key";
    files.unpack("pubkey.key", path);
    // The hall gets a path, not the key itself. The packaged copy is named only when no file
    // stands at the writable path after unpacking.
    if (auto* hall = SorvGame::GetTamboHallInstance())
        hall->SetPublicKeyPath(files.exists(path) ? path : files.fullPath("pubkey.key"));
}

bool isInstalled(OrvoPlatform platform) {
    const auto* service = NOrvo::FindService<NOrvo::IOrvoAccountService>();
    return !service || service->IsPlatformInstalled(platform);
}

// The answer goes to those who observe the service.
void queryMyInfo(OrvoPlatform platform) {
    if (auto* service = NOrvo::FindService<NOrvo::IOrvoSnsService>()) return service->QueryMyInfo(platform);
    warn("Get LBS Service Error ");
}

}  // namespace

std::span<const LoginModel::Route> LoginModel::routes() {
    // Static, because the span that is returned only points at the table.
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_LOGIN_END, &LoginModel::OnLoginSuccess>,
        route<SC_TAMBOHALL_LOGIN_FAILED, &LoginModel::OnLoginFailed>,
        route<SC_TAMBOHALL_LOGIN_INFO, &LoginModel::OnLoginInfo>,
        route<SC_TAMBOHALL_ONLINE_PLAYER_NUM, &LoginModel::OnGetOnLinePlayerInfo>,
    };
    return kRoutes;
}

void LoginModel::Init() {
    NetModel::Init();
    installPublicKey();
    // The old notice is dropped before a new one is asked for. Until an answer has been read,
    // GetNotice() gives version 0.
    notice_ = {};
    ReqNoticeInfo();
}

// --- the login

void LoginModel::OnLoginSuccess() {
    // Nothing but the arrival of this answer is reported here; whether he may play is decided
    // below.
    NetStatusWatchModel::GetInstance().OnRecvNetCmd(NetStatusWatchModel::kGuestLogin);
    request(CS_TAMBOHALL_GET_LOGIN_INFO);  // before it returns, `OnLoginInfo` knows who has come
    // The id read here is the one that OnLoginInfo has just stored, so this check has to stay
    // below the request. A player who may not play causes none of the requests, yet the end of the
    // login is still posted for him.
    if (WhiteListModel::GetInstance().mayPlay(PlayerModel::GetInstance().GetMyUin())) AskForEverything();
    engine::notices().post(NotifyOnLoginEnd);
}

void LoginModel::OnLoginInfo(const TCMD_LOGIN_INFO& info) {
    // Stored before the white list is consulted, since OnLoginSuccess reads it back from the
    // PlayerModel for a check of its own.
    PlayerModel::GetInstance().SetMyUin(info.dwUin);
    ReviewDataModel::GetInstance().LoadFile();
    if (!WhiteListModel::GetInstance().mayPlay(info.dwUin)) {
        // Leaving here skips checkLoginDone, so his settings aren't read and NOTIFY_ONLOGINSUCCESS
        // isn't posted. Any answer to the box ends the stage, as the handler ignores which one it
        // was.
        return MessageBoxUILayer::ShowMessage(
            {.text = textOf("WhiteListTips"), .answer = [](int) { engine::stage().end(); }, .forced = true});
    }
    note("NetManager::OnLoginInfo iAccountType:" + std::to_string(info.iAccountType));
    // Types 0 and 2 both ask Zank, type 1 asks Lurvi, and any other type asks neither.
    if (info.iAccountType == 0 || info.iAccountType == 2) queryMyInfo(OrvoPlatform::Zank);
    if (info.iAccountType == 1) queryMyInfo(OrvoPlatform::Lurvi);
    checkLoginDone();
}

void LoginModel::checkLoginDone() {
    note("NetManager::checkLoginDone");
    // The exchange sets the flag and hands back its old value. The first call finds false and goes
    // on; a later one finds true and stops, so login info that comes again doesn't announce the
    // player twice.
    if (std::exchange(LoginInfoManager::GetInstance().m_bLoginSuccessPosted, true)) return;
    // Read before the notice goes out, so that whoever hears it finds the settings of this player.
    UserSettingInfo::getInstance().readUserDefaultInfo();
    engine::notices().post(NOTIFY_ONLOGINSUCCESS, PlayerModel::GetInstance().GetMyUin());
}

// Needs the player's id to be stored already, because it is passed on with the request for the
// personal info.
void LoginModel::AskForEverything() {
    auto& players = PlayerModel::GetInstance();
    players.ReqUpdatePlayerOnlineStatus();
    players.ReqPersonalInfo(players.GetMyUin());
    players.ReqOpenInfo();
    players.UpdateMyIP();
    TimeModel::GetInstance().ReqServerTime();
    request(CS_TAMBOHALL_GET_GAME_FRIEND);
    LoginRewardModel::GetInstance().ReqLoginReward(ZIVOLoginReward::LOGIN_REWARD_QUERY);
    request(CS_TAMBOHALL_FETCH_MY_ITEM);
    request(CS_TAMBOHALL_QUERY_TASK_LIST);
    MailBoxManager::GetInstance().sendRequestToMail();
    players.ReqPlayerStatusMsgSend();
    players.ReqVipLogin();
    LayoutModel::GetInstance().ReqLayoutInfo();
}

void LoginModel::OnLoginFailed(const TCMD_LOGIN_FAILED& failure) {
    // This case ends here: the account info stays, and neither NOTIFY_ONLOGINFAILED nor
    // NotifyOnLoginEnd is posted.
    if (failure.iStage == SorvGame::LOGIN_STAGE_LIRRA)  // he was in, and the servers have forgotten him
        return engine::notices().post(REQUEST_LOGIN_AGAIN, {textOf("LoginFaildTip2")});
    const bool noKey = failure.iStage == SorvGame::LOGIN_STAGE_PUBKEY;
    warn("LoginModel::OnLoginFailed, stage = " + std::to_string(failure.iStage));
    Logout(LogoutType::InUse);

    // The reason goes out before NotifyOnLoginEnd, so whoever waits for the end has already been
    // told why. A missing key has its own text; the other stages share one.
    engine::notices().post(NOTIFY_ONLOGINFAILED, textOf(noKey ? "LoginFaildTip1" : "LoginFaildTip2"));
    if (noKey) UserReport::PostPLWReportEvent("NotifyOnLoginPubKeyFail");
    if (failure.iStage == SorvGame::LOGIN_STAGE_SAFECGI)
        UserReport::PostPLWReportEvent("NotifyOnLoginSafeCgiFail");
    engine::notices().post(NotifyOnLoginEnd);
}

// --- how he logs in

bool LoginModel::IsZankPlatform() {
    return LoginInfoManager::GetInstance().getLoginType() == LoginType::Zank;
}
bool LoginModel::IsZankInstalled() {
    return isInstalled(OrvoPlatform::Zank);
}
bool LoginModel::IsLRVInstalled() {
    return isInstalled(OrvoPlatform::Lurvi);
}

void LoginModel::ReqPCLogin(std::string_view account, std::string_view password) {
    TCMD_PC_LOGIN command;
    // At most size() - 1 characters are taken, which leaves the last place of the field alone.
    // Longer text is cut without a word, and the password is treated alike.
    account.copy(command.szAccount.data(), command.szAccount.size() - 1);
    password.copy(command.szPassword.data(), command.szPassword.size() - 1);
    request(CS_TAMBOHALL_PC_LOGIN, command);
    engine::notices().post(NotifyOnLoginBegin);
}

void LoginModel::Logout(LogoutType which) {
    // On any other screen this does nothing, so a login that fails there keeps its account info.
    if (UIManager::GetInstance().GetUILayer(UI_TYPE_LOGIN_CHOOSE))
        LoginInfoManager::GetInstance().resetInfo(which);
}

// --- how many play where

void LoginModel::ReqOnlinePlayerNum(std::span<const std::int32_t> scenes) {
    TCMD_QUERY_ONLINE_PLAYER_NUM query;
    // Scenes beyond the room in the command are dropped. With 32 places and 40 scenes, the first
    // 32 are asked for. An empty list is sent too, with a count of 0.
    query.iCount = std::int32_t(std::min(scenes.size(), query.SceneID.size()));
    std::copy_n(scenes.begin(), query.iCount, query.SceneID.begin());
    request(CS_TAMBOHALL_QUERY_ONLINE_PLAYER_NUM, query);
}

void LoginModel::OnGetOnLinePlayerInfo(const Pellor::CRspGetSceneOnlinePara& numbers) {
    // Each answer replaces the one before. A scene that it leaves out then has no number, rather
    // than an old one.
    online_.clear();
    for (std::size_t i = 0; i < numbers.list_PlayerNum().size(); ++i)
        online_[numbers.OnlineTypeID[i]] = numbers.PlayerNum[i];
    engine::notices().post(NOTIFY_ON_GET_ONLINE_PLAYERINFO);
}

std::optional<int> LoginModel::GetOnlineNumber(std::int32_t scene) const {
    const auto number = online_.find(scene);
    // A scene with nobody in it gives 0, which is different from a scene that the answer didn't
    // mention.
    return number == online_.end() ? std::nullopt : std::optional(number->second);
}

// --- the operators' notice

void LoginModel::ReqNoticeInfo() {
    download("notice", "10009", this, [this](const std::string& body) { OnGetNoticeInfo(body); });
}

void LoginModel::OnGetNoticeInfo(std::string_view body) {
    const auto notice = SorvGame::readJsonObject(body);
    // A body that isn't a JSON object leaves the last notice in place and tells nobody.
    if (!notice) return;
    const auto text = [&notice](const char* name) { return SorvGame::jsonText(*notice, name).value_or(""); };
    // All members are set at once, so nothing of an older notice shines through. Whatever is
    // missing or can't be read becomes 0 or empty; a version written as the text "9" counts as 0,
    // which means no notice.
    notice_ = {.version = SorvGame::jsonInteger(*notice, "version").value_or(0),
               .start = ConvertTimeStringToUnixTime(text("start")).value_or(0),
               .end = ConvertTimeStringToUnixTime(text("end")).value_or(0),
               .header = text("header"),
               .content = text("content")};
    engine::notices().post(NOTIFY_ON_GET_NOTICE_DATA);
}

}  // namespace game
