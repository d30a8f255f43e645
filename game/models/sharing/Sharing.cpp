/*
 * Sends pictures and letters through the messaging service, and turns the result that comes back
 * into notices and task events. The result is a bare number, so what it is about is kept in marks:
 * `m_bInviteSent` here, `m_nShareTarget` and `m_nSendToFriend` in `lastGame`. They are set before
 * something goes out; `Take` has `OnShared` read them and then clears them.
 */
#include "game/models/sharing/Sharing.h"

#include <algorithm>

#include "engine/assets/Files.h"
#include "engine/loop/MainQueue.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/account/Invites.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/log/Log.h"
#include "game/models/tasks/TaskModel.h"
#include "game/notices/Replays.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

NOrvo::IOrvoSnsService* snsService() {
    auto* service = NOrvo::FindService<NOrvo::IOrvoSnsService>();
    if (!service) fault("Get LBS Service Error ");
    return service;
}

}  // namespace

// 12 gives the text of "ShareErrorTips12"; a number that isn't listed, such as 5, gives that of
// plain "ShareErrorTips".
std::string shareErrorText(int why) {
    constexpr int kExplained[] = {3, 10, 11, 12, 13, 14};
    const bool isExplained = std::ranges::count(kExplained, why) > 0;
    return textOf("ShareErrorTips" + (isExplained ? std::to_string(why) : ""));
}

Sharing::Sharing() {
    if (auto* service = snsService()) service->AddObserver(this);
}

Sharing::~Sharing() {
    if (auto* service = snsService()) service->RemoveObserver(this);
}

void Sharing::shareToLurviAndZank(const std::string& picture, ShareKind kind) {
    // The numbers that the service is given, which aren't those of `ShareKind`: a friend is 2 and
    // the feed 3 in the first, 0 and 1 in the second.
    enum ZankScene { Friend = 2, Feed };
    enum LurviScene { Chat, Moments };
    auto* service = snsService();
    if (!service) return;
    if (kind == SHARE_ZANK_FRIEND || kind == SHARE_ZANK_FEED)
        return service->ShareImageToZank(kind == SHARE_ZANK_FRIEND ? Friend : Feed, picture);
    // This call takes the bytes of the picture, where the one above takes its path.
    service->ShareImageToLurvi(kind == SHARE_LURVI_FRIEND ? Chat : Moments, "MSG_INVITE",
                               engine::files().read(picture), "ZIVOTest", "LURVI_SNS_JUMP_APP");
}

void Sharing::TellHeSomeInfoFromGameEnd(std::string_view friendOpenid, std::string_view myUin) {
    constexpr const char* kExt = "plsdkExtInfo";
    auto* service = snsService();
    if (!service) return;
    const std::string content = textOf("rankupcontent");
    const std::size_t bar = content.find('|');
    const std::string title = content.substr(0, bar);
    // `npos + 1` wraps round to 0, hence the whole text. Of "a|b|c" the words are "b|c".
    const std::string words = content.substr(bar + 1);  // without a bar, both are the whole
    // With another login, such as a guest's, nothing goes out and nobody is told.
    const LoginType login = LoginInfoManager::GetInstance().getLoginType();
    if (login == LoginType::Lurvi)
        service->SendToLRVGameFriend(friendOpenid, title, words, " thumbMediaId ", " extinfo ",
                                     "MSG_heart_send", kExt);
    else if (login == LoginType::Zank)
        service->SendToZankGameFriend(1, friendOpenid, title, words, gameCentreLink("msg_heart", myUin),
                                      gameCentrePicture(), "Test", "MSG_HEART_SEND", kExt);
}

// Sets all three marks, not only its own, so that one left by an unanswered share isn't counted
// with this letter. Whoever wants a share target has to set it after this call.
void Sharing::awaitAnswer(Letter letter) {
    // Not every letter is answered: what comes next is about this one.
    m_bInviteSent = letter == Letter::Invitation;
    auto& last = GameResultModel::GetInstance().lastGame;
    last.m_nShareTarget = 0;
    last.m_nSendToFriend = letter == Letter::Message;
}

void Sharing::OnShareNotify(const NOrvo::_tagOrvoShareResult& result) {
    // The number is copied, as `result` is a reference and the lambda runs later, on the main
    // queue.
    engine::mainQueue().post(self_, [code = result.result](Sharing& sharing) { sharing.Take(code); });
}

void Sharing::Take(int result) {
    note("sharing answered with " + std::to_string(result));
    // `OnShared` needs the marks, so it comes before they are cleared. They go after a failure
    // too: otherwise a refused invitation would be counted when the next picture arrives.
    if (result == 0) OnShared();
    m_bInviteSent = false;
    auto& last = GameResultModel::GetInstance().lastGame;
    last.m_nShareTarget = last.m_nSendToFriend = 0;  // what is shared next may be no game
    if (result != 0) return engine::notices().post(NOTIFY_ON_SHARE_ERROR, result);
    engine::notices().post(NOTIFY_ON_SHARE_SUCCESS);
    TaskModel::GetInstance().ReqGetTaskList();
}

// The marks don't exclude each other: target 2 with `m_nSendToFriend` 1 sends both 35 and 36.
void Sharing::OnShared() {
    enum Target { None, Friend, Feed };
    constexpr std::int32_t kFriendInvited = 32, kGameShown = 35, kFriendTold = 36;
    if (m_bInviteSent) TaskModel::GetInstance().NotifyInviteFriend(kFriendInvited);
    auto& last = GameResultModel::GetInstance().lastGame;
    const int target = last.m_nShareTarget;
    if (target == Friend) last.m_bSharedToFriend = true;
    if (target == Feed) last.m_bSharedToFeed = true;
    if (target != None) TaskModel::GetInstance().NotifyInviteFriend(kGameShown);
    if (last.m_nSendToFriend == 1) TaskModel::GetInstance().NotifyInviteFriend(kFriendTold);
}

}  // namespace game
