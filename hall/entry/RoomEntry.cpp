/*
 * Brings the player into a room and tells the game's sinks how it went. A search asks the
 * community server for a room, its answer is written to last_, and connect() then has the session
 * connect; EnterRoom and the private tables bring a room already known and need no search. search_
 * is the one timer of a search: while it is not armed an answer is ignored, so stopping it cancels
 * the search. A lock that an answer names is kept in lock_ for entryFailed, which asks for it to
 * be undone; a success drops it.
 */
#include "hall/entry/RoomEntry.h"

#include "clocks/Clocks.h"
#include "hall/log/Log.h"
#include "hall/platform/text/Gbk.h"
#include "hall/stats/reports/StatisticInfoCollector.h"
#include "messages/room/Units.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using Sink = ITamboHallEventToGame;
using LoginReply = BexoGameSvr::CResponseLoginBXGPara;

// How long a search that has left may stay unanswered. After that the entry fails with kNoReply,
// without another attempt.
constexpr auto kReplyTime = 10s;
constexpr auto kPause = 4s;       // when the search could not be sent
constexpr auto kShortPause = 2s;  // when it was lost with its line: a new one is begun in a second
constexpr int kMostAttempts = 5;
// Goes into the unsigned dwResultID as 4294967295; entryFailed casts it back, so the log shows -1.
constexpr int kNoReply = -1;
constexpr std::uint32_t kSitDownAtOnce = 0x200;  // of the hall's game parameter
// Only with one of these results is the lock in a login reply taken over.
constexpr std::uint32_t kRoomLocked[] = {10509, 10516};

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "ENTRY", text);
}

void noteUnlocked(const CRoomLock::Result& result) {
    const std::string value = std::to_string(result.value);
    note(result.error ? "OnUnlockBeanFail " + value + ", error " + std::to_string(*result.error)
                      : "OnUnlockBeanSucc " + value);
}

// The kinds up to this one name a scene, those behind it a node.
bool isByNode(const AppQuickGameSvr::TSearchInfo& search) {
    return search.iSearchType > static_cast<std::int32_t>(QuickGame::Scene);
}

// Read from the search that the reply repeats, not from searched_. For a search by node it is
// iReserver that is compared with the scene found.
std::uint32_t searchedScene(const AppQuickGameSvr::TSearchInfo& search) {
    const auto& condition = search.stSearchTypeDefinedCondition;
    return isByNode(search) ? condition.stSearchByNode.iReserver : condition.stSearchCondition.dwSceneID;
}

}  // namespace

// quickGame_ and roomLock_ take community_.link() while they are built, so community_ must stay
// declared before them. The handlers are added in the body, when all members exist.
CRoomEntry::CRoomEntry(CTamboHallImp& hall)
    : hall_(hall),
      community_(hall.part<CGameHallProtocolManagerImp>()),
      communityLink_(hall.part<CCommunityLink>()),
      session_(hall.part<CMainSvrProtocolManagerImp>()),
      quickGame_(community_.link(), [this](const auto& reply) { OnRespQuickGameInfo(reply); }),
      roomLock_(hall, community_.link(), noteUnlocked),
      appointments_(hall.part<CAppointments>()),
      login_(hall.part<CGameLogin>()),
      last_(hall.part<CMixGameRecon>()),
      servers_(hall.part<CMixDataManagerImp>()),
      statistics_(hall.part<CStatisticInfoCollector>()) {
    heard_.push_back(community_.AddEventHandler(this));
    heard_.push_back(session_.AddEventHandler(this));
    heard_.push_back(appointments_.AddEventHandler(this));
}

// Nothing of this login may reach the next one: a late answer finds search_ unarmed, and a pending
// unlock ends without a result. searchAnew_ may stay, as it does nothing while search_ is not
// armed.
void CRoomEntry::endLogin() {
    search_.stop();
    lock_.reset();
    roomLock_.stop();
    isInvited_ = false;
}

// The ways in ask this before they stop a search or write to last_, so a refusal here leaves those
// as they were. The game gets a UI command for it; no OnEnterRoomFailed comes from here.
bool CRoomEntry::CheckVersion(const std::string& way) const {
    if (servers_.CheckVersionCanEnterGame()) return true;
    note(way + " CheckVersion Failed.");
    hall_.CallGameUICmd(CALLGAMEUICMD_MUST_UPDATE);
    return false;
}

// Searching

bool CRoomEntry::EnterGame(std::uint32_t scene) {
    if (!CheckVersion("StartEnterGame.")) return false;
    note("StartEnterGame. SceneID = " + std::to_string(scene));
    statistics_.OnBeginEnterRoom();
    // The node is not read in a search by scene; kAnyScene only fills its place.
    StartRequestQuickGame(QuickGame::Scene, scene ? scene : last_.GetSceneID(), kAnyScene);
    return true;
}

bool CRoomEntry::QuickEnterGame(std::uint32_t node) {
    if (!CheckVersion("QuickEnterGame.")) return false;
    statistics_.OnBeginEnterRoom();
    StartRequestQuickGame(QuickGame::Node, 0, node);
    return true;
}

void CRoomEntry::StartRequestQuickGame(QuickGame by, std::uint32_t scene, std::uint32_t node) {
    // Kept for the answer: only kAnyScene turns a refusal into a plain OnResponseQuickGame.
    // QuickEnterGame passes 0, so its refusals count as failed entries.
    searched_ = scene;
    search(quickGameRequest(hall_, by, by == QuickGame::Node ? node : scene), 1, kPause);
}

// `pause` is the wait before the next attempt if this one cannot leave. Once the question has
// left, the reply timer of RequestQuickGameInfo runs instead.
void CRoomEntry::search(const AppQuickGameSvr::CReqRecommandRoom& question, int attempt,
                        std::chrono::seconds pause) {
    if (RequestQuickGameInfo(question)) {
        // Must come after the request, which clears searchAnew_. The question is captured by
        // value, since the caller's may be gone when the line drops. Only the first loss gets the
        // short pause.
        searchAnew_ = [=, this] { search(question, attempt + 1, attempt == 1 ? kShortPause : kPause); };
        return;
    }
    note("not sent, m_nEnterRoomCount = " + std::to_string(attempt));
    // He wants to play now, and a lost link may get its next attempt only in half a minute. One that stands is only full for
    // a moment.
    const bool isUp = community_.IsBaseProtocolValid() || communityLink_.isConnecting();
    if (communityLink_.isInUse() && !isUp) communityLink_.ConnectToLirraSvr();
    search_.once(pause, [=, this] {
        // The last attempt has its pause, too: if none can leave, they are made after 0, 4, 8, 12
        // and 16 seconds, and the failure is told after 20.
        if (attempt >= kMostAttempts) return searchFailed(kNoReply);
        search(question, attempt + 1, kPause);
    });
}

// A line may have been dead for long, and only his search has told so.
void CRoomEntry::OnConnectLirraSvrDisconnect() {
    // Taken out before it is called, because the call may store a new function in searchAnew_.
    // When search_ is no longer armed, the answer has come or the search was given up, and nothing
    // is repeated.
    const auto again = std::exchange(searchAnew_, nullptr);
    if (again && search_.isArmed()) again();
}

bool CRoomEntry::RequestQuickGameInfo(const AppQuickGameSvr::CReqRecommandRoom& question) {
    // A question of the caller's own must not inherit the repetition of an earlier search;
    // search() sets it again for its own.
    searchAnew_ = nullptr;
    const auto& search = question.stSearchInfo;
    const auto& condition = search.stSearchTypeDefinedCondition;
    note("quickGameSendData. m_shSerchType = " + std::to_string(search.iSearchType) +
         (isByNode(search) ? ", m_unNodeID = " + std::to_string(condition.stSearchByNode.dwNodeID)
                           : ", m_unSceneID = " + std::to_string(condition.stSearchCondition.dwSceneID)));
    requestedAt_ = clocks::uptime();
    // On false no reply timer is started here, so search() can set its pause instead.
    if (!quickGame_.request(question)) return false;
    search_.once(kReplyTime, [this] { searchFailed(kNoReply); });
    return true;
}

// The game hears of it twice: first the UI command, then OnEnterRoomFailed with the text for the
// result.
void CRoomEntry::searchFailed(int result) {
    hall_.CallGameUICmd(CALLGAMEUICMD_ERROR);
    entryFailed(result, session_.refusalText(result));
}

void CRoomEntry::OnRespQuickGameInfo(const AppQuickGameSvr::CRspRecommandRoom& reply) {
    if (!search_.isArmed()) return;  // nobody waits for it any more
    search_.stop();
    const auto& found = reply.stSearchResultInfo;
    note("OnResponseQuickGame iResultID: " + std::to_string(found.iResultID) +
         " uSearchSceneID: " + std::to_string(searchedScene(reply.stSearchInfo)) +
         " CurSceneID: " + std::to_string(found.dwSceneID) + " SvrID = " + std::to_string(found.nSvrID) +
         ". Room = " + std::to_string(found.nRoomID) +
         ". Request Quick Game time cost : " + std::to_string(clocks::uptime() - requestedAt_));
    // Whoever only looked for a room has no entry that could fail. A search without any answer
    // still ends in searchFailed, even with kAnyScene.
    if (found.iResultID != 0 && searched_ == kAnyScene)
        return hall_.tell(&Sink::OnResponseQuickGame, reply, false);
    if (found.iResultID != 0) return searchFailed(found.iResultID);

    // A lock from an earlier answer must not be undone on account of this room.
    lock_.reset();
    if (reply.bIsLocked) takeLock({reply.nLockType, reply.nLockSvrID, reply.nLockRoomID});
    scene_ = found.dwSceneID;
    last_.SetServerID(found.nSvrID);
    last_.SetSceneRoomID(found.nRoomID);
    last_.SetSceneID(scene_);
    // In any other scene it is for the game to decide whether the player wants to go there.
    const bool isEntering = searchedScene(reply.stSearchInfo) == scene_;
    // When 5001 was searched and the room is in 5002, nothing is connected and the game is told
    // false. last_ holds the room found in either case.
    if (isEntering) connect();
    hall_.tell(&Sink::OnResponseQuickGame, reply, isEntering);
}

// Entering

void CRoomEntry::connect() {
    // From here the time to the room's server is measured, no longer that of the search.
    requestedAt_ = clocks::uptime();
    session_.StartConnectToMainServer();
}

bool CRoomEntry::EnterRoom(const _SvrInfo& room) {
    note("CTamboHallImp::EnterRoom: unRoomID: " + std::to_string(room.shRoomID) +
         ", shSvrID: " + std::to_string(room.shSvrID) + ", unSceneID: " + std::to_string(room.unSceneID) +
         ", shLifeStyle: " + std::to_string(room.shLifeStyle));
    if (!CheckVersion("StartEnterLockGame.")) return false;
    // Otherwise the answer to a search still under way could overwrite this room in last_ and
    // connect elsewhere.
    search_.stop();
    // last_ gets the scene only in OnEnterRoomSuccess. If this entry fails, EnterGame(0) still
    // means the scene that last_ held before.
    scene_ = room.unSceneID;
    last_.SetServerID(room.shSvrID);
    last_.SetSceneRoomID(room.shRoomID);
    last_.SetRealRoomID(room.shRoomID);
    last_.setTicketKey(room.strTicketKey);
    connect();
    return true;
}

// Private tables

bool CRoomEntry::EnterPrivateGame(std::uint32_t scene) {
    if (!CheckVersion("EnterPrivateGame.")) return false;
    note("StartEnterGame. SceneID = " + std::to_string(scene));
    appointments_.FireGetDateToEnterRoom(scene ? scene : last_.GetSceneID());
    return true;
}

void CRoomEntry::OnGetDateToEnterRoom(const TDateSvrInfo& server, int error) {
    constexpr int kNoSuchRoom = 7;
    constexpr int kAppointmentGone = 45069, kNoAppointment = 100;
    note("OnGetDateToEnterRoom errorID = " + std::to_string(error));
    // Even without an error the entry may be refused, for want of a profile or by the version
    // check; it then goes on as kNoAppointment.
    if (error == 0 && EnterGame(server)) return;
    auto refusal = std::make_unique<LoginReply>();
    refusal->dwResultID = error == kNoSuchRoom ? kAppointmentGone : kNoAppointment;
    // Neither of the two numbers is in kRoomLocked, so no lock is taken over on this path.
    OnEnterRoomFailed(*refusal, session_.refusalText(static_cast<int>(refusal->dwResultID)));
}

bool CRoomEntry::EnterGame(const TDateSvrInfo& server) {
    if (!login_.hasProfile() && !isInvited_) {
        note("Enter game failed !");
        return false;
    }
    // An invitation stands in for the profile for one entry only, even if EnterRoom then refuses.
    isInvited_ = false;
    EnterPrivateRoomData(server.dwSceneID);
    return EnterRoom({static_cast<std::int16_t>(server.dwSvrID), static_cast<std::int16_t>(server.dwRoomID),
                      server.dwSceneID});
}

// Runs before a private table is entered and again on each success, as the other ways in do not
// set the flag beforehand.
void CRoomEntry::EnterPrivateRoomData(std::uint32_t scene) {
    hall_.SetIsPrivateRoom(servers_.IsPrivateSceneID(scene));
    note("EnterPrivateRoomData dwSceneID: " + std::to_string(scene) +
         " isPrivate = " + std::to_string(hall_.IsPrivateRoom()));
}

// In the room's server

void CRoomEntry::OnConnectMainSvrSuccess(bool reconnecting) {
    // On the way back requestedAt_ still belongs to an earlier request, so no time is given.
    note("Connect MainSvr Succ! " + (reconnecting
                                         ? "On the way back"
                                         : "time cost : " + std::to_string(clocks::uptime() - requestedAt_)));
    session_.RequestBookRouter(last_.GetUin(), last_.GetServerID());
}

void CRoomEntry::OnConnectMainSvrFailed(int error, const std::string& text) {
    hall_.tell(&Sink::OnConnectFailed, CONNTYPE_MAINSVR);
    // A lock that the search named is undone here, too, although the room's server was never
    // reached.
    entryFailed(error, text);
}

void CRoomEntry::OnConnectMainSvrDisconnect() {
    hall_.tell(&Sink::OnConnDisconnect, CONNTYPE_MAINSVR);
}

void CRoomEntry::OnEnterRoomSuccess(const LoginReply& reply, bool inGame) {
    statistics_.OnEndEnterRoom(true);
    // He is in, so a lock named by the search must not be undone by some later failure.
    lock_.reset();
    last_.SetSceneID(scene_);
    last_.SetGameStatus(inGame);
    // Set before the sinks are told, so that a game which asks IsPrivateRoom() in its handler gets
    // the answer for this room.
    EnterPrivateRoomData(scene_);
    if (hall_.GetGameParam() & kSitDownAtOnce) session_.table().AutoSitDown();
    hall_.tell(&Sink::OnEnterRoomSuccess, reply, inGame);
}

void CRoomEntry::OnEnterRoomFailed(const LoginReply& reply, const std::string& text) {
    statistics_.OnEndEnterRoom(false);
    const auto* unit = findUnit(reply, BexoGameSvr::ETLV_LOCK_INFO);
    // The server's lock replaces one that the search may have named. Without it the earlier one
    // stays and is undone below.
    if (unit && std::ranges::count(kRoomLocked, reply.dwResultID)) {
        const auto& lock = unit->stLockInfo;
        takeLock({lock.nLockType, lock.nLockedSvrID, lock.nLockedRoomID});
    }
    entryFailed(reply, text);
}

void CRoomEntry::entryFailed(int result, const std::string& text) {
    auto reply = std::make_unique<LoginReply>();
    reply->dwResultID = static_cast<std::uint32_t>(result);
    entryFailed(*reply, text);
}

void CRoomEntry::takeLock(const Lock& lock) {
    lock_ = lock;
    note("LockInfo: LockType = " + std::to_string(lock.type) +
         ", LockedSvrID = " + std::to_string(lock.server) + ", LockedRoomID = " + std::to_string(lock.room));
}

void CRoomEntry::entryFailed(const LoginReply& reply, const std::string& text) {
    note("CallEnterRoomFailedEvent result: " + std::to_string(static_cast<std::int32_t>(reply.dwResultID)) +
         (lock_ ? ", the lock is to be undone" : ""));
    // Emptied as it is read, so one lock is asked for once. The game is told without waiting for
    // the outcome, which only goes to the log.
    if (const auto lock = std::exchange(lock_, std::nullopt)) roomLock_.RequestUnLock(*lock);
    hall_.tell(&Sink::OnEnterRoomFailed, reply, text);
}

// In the room, and out of it

bool CRoomEntry::IsViewSeatStatus() const {
    constexpr std::int16_t kLooksOn = 6;
    return session_.getPlayerDetailInfo().nPlayerStatus == kLooksOn;
}

void CRoomEntry::OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& reply) {
    // The server's text is GB2312, the game gets UTF-8.
    hall_.tell(&Sink::OnSitDownResult, reply, GBK_HELPER::GB2312ToUTF_8(reply.text_szResultStr()));
}

void CRoomEntry::OnMainSvrCommonProtocolResult(const _tagMsgHead& head, BytesView body) {
    hall_.tell(&Sink::OnMainSvrCommonProtocolResult, head, body);
}

void CRoomEntry::CancelEnterRoom(bool leave) {
    note("CTamboHallImp::CancelEnterRoom");
    // An answer that still arrives now finds the timer unarmed and leads into no room.
    search_.stop();
    community_.Release();
    communityLink_.ConnectToLirraSvr();
    session_.CancelEnterRoom(leave);
}

void CRoomEntry::LeaveRoom() {
    search_.stop();
    session_.LeaveRoom();
}

void CRoomEntry::OnLeaveRoom(int result, int reason, const std::string& text) {
    note("OnLeaveRoom result: " + std::to_string(result) + ", reason: " + std::to_string(reason));
    // Cleared before the sinks hear of it, so their handlers already see the hall's state.
    hall_.SetIsPrivateRoom(false);
    hall_.tell(&Sink::OnLeaveRoom, result, reason, text);
}

}  // namespace SorvGame
