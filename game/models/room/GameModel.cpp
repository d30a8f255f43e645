/*
 * Keeps the table in step with the room server. A game message reaches OnGameMsg, which passes its
 * frame to the flip variant's logic or to GameManager; board events come back through heard, where
 * Hearing changes the model and posts notices, and the open table gets the event as well. The play
 * scope game_ begins and ends in SetGameState, so the state has to be changed through it and not
 * on the board directly. Two seat lists are kept: the present one, and one that still names who
 * has left, for results, names and late messages.
 */
#include "game/models/room/GameModel.h"

#include "engine/base/Single.h"
#include "engine/loop/Ticker.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/UserReport.h"
#include "game/bridge/room/UserManager.h"
#include "game/flip/messages/CXGameLogic.h"
#include "game/log/Log.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Players.h"
#include "game/notices/Table.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"
#include "hall/core/InviteData.h"

namespace game {
namespace {

TableSession& session() {
    return TableSession::GetInstance();
}

std::int64_t myCoins() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    return me ? me->llCoin : 0;
}

}  // namespace

// --- its life

GameModel::~GameModel() {
    // The constructor has connected this object to GameManager; another listener takes its place
    // here, so that no event goes to a model that is gone.
    GameManager::GetInstance().connect(engine::single<GameMessage>());
}

void GameModel::Init() {
    NetModel::Init();
    GameResultModel::GetInstance().Init();
    SetGameState(GAME_STATE_NONE);
    m_moves.restart();
    m_bRecordChessOn = false;
    ClearRecordChess();
}

void GameModel::forgetPlayer() {
    Init();
    ClearTable();
    m_strChatInput.clear();
}

// Forgets the seats but not the game: the state stays as it is, which is why forgetPlayer runs
// Init as well. The kept list goes too, so GetServerSeat finds nobody from the last room.
void GameModel::ClearTable() {
    UserManager::sharedUserManager().CleanUsers();
    session().m_adwSeatUin = session().m_adwSeatUinKept = {};
    session().seats = {};
    m_abReady = {};
    m_bStandsUp = false;
    m_moves.restart();
}

void GameModel::SetGameState(GAME_STATE state) {
    ChessLogic::Singleton().m_gameState = state;
    // game_ exists just while the state is PLAY or OVER. A step inside the game, as from PLAY to
    // OVER, or outside it, as from READY to NONE, ends here, so the coins are not noted twice and
    // the items are not asked for again.
    if (isRunning() == game_.has_value()) return;
    if (isRunning()) {
        UnscheduleReqSitDown();  // a friend may have found the table
        FriendModel::GetInstance().ForgetInvites();
        game_.emplace(Play::Game);
        m_coinsBefore = myCoins();
        UserReport::SetInGameFlag();
    } else {
        game_.reset();
        UserReport::ClearInGameFlag();
        ItemModel::AskWhatHeHas();  // it may have used up a card, or brought a prize
    }
}

bool GameModel::isRunning() const {
    return GetGameState() == GAME_STATE_PLAY || GetGameState() == GAME_STATE_OVER;
}

// --- who sits where

int GameModel::GetServerSeat(std::uint32_t uin) const {
    // For a stranger the search gives the end, so side becomes SideCount and the answer is -1. Uin
    // 0 marks an empty chair and would be found there, so it is refused.
    const auto side = std::ranges::find(m_adwSeatUinKept, uin) - m_adwSeatUinKept.begin();
    return uin != 0 && side < SideCount ? int(side) : -1;
}

std::uint32_t GameModel::GetUinByPlayerId(std::int32_t playerId) {
    return UserManager::sharedUserManager().getUinByPlayerID(std::int16_t(playerId));
}

bool GameModel::CheckAllPlayerSitDown() const {
    return std::ranges::all_of(sidesOf(session().m_nGameRoomType),
                               [this](SIDE side) { return m_adwSeatUin[side] != 0; });
}

int GameModel::ToNewSeatId(int chair) {
    // The flip variant is asked first, whatever the room type: its seat 2 becomes 1. In a
    // ROOM_DANTIAO_ANQI room it goes the other way, and chair 1 becomes side 2, since two players
    // sit on sides 0 and 2.
    if (isPlayed(Play::FlipVariant)) return chair == 2 ? 1 : chair;
    return chair == 1 && session().m_nGameRoomType == ROOM_DANTIAO_ANQI ? 2 : chair;
}

int GameModel::Get2PlayerLocalSeat(std::uint32_t uin) {
    const bool isForTwo = isPlayed(Play::FlipVariant) || session().m_nGameRoomType == ROOM_DANTIAO_ANQI;
    return isForTwo ? uin != Players::GetInstance().me : -1;
}

// --- what happens on the board

void GameModel::OnGameMsg(const TCMD_GAME_MSG& message) {
    // The length comes with the message, and first() must not be asked for more than the array
    // holds: -5 becomes 0, and a length above the array's size becomes that size.
    const auto size = std::clamp<std::int32_t>(message.iDataLen, 0, std::int32_t(message.abyData.size()));
    const auto frame = std::span(message.abyData).first(size);
    if (isPlayed(Play::FlipVariant)) return CXGameLogic::GetInstance().OnGameMessage(frame);
    GameManager::GetInstance().HandleUserGameMsg(frame);
}

// What only the table follows is not named here: the table takes every event.
struct GameModel::Hearing {
    GameModel& model;

    static void tell(const engine::Notice<>& notice) { engine::notices().post(notice); }
    // Turns go by, and he still waits for a game.
    bool hasMissedBegin() const { return model.GetGameState() == GAME_STATE_READY; }

    void operator()(const NOTIFY_ROOM_TYPE&) const { tell(NOTIFY_ON_SID_ROOM_TYPE); }
    void operator()(const SO_MSG_INFO&) const { tell(NOTIFY_ON_SID_ROOM_TYPE); }
    void operator()(const GAME_USER_READY& ready) const {
        model.m_abReady[ready.side] = true;
        tell(NOTIFY_ON_USER_READY);
    }
    void operator()(const NOTIFY_GAME_BEGIN&) const {
        model.m_moves.restart();
        model.m_abOut = {};
        model.questions.forget();
        // The state changes before the table is opened, so the table finds the game already
        // running. Without a table neither the notice nor the request for coins goes out.
        model.SetGameState(GAME_STATE_PLAY);
        if (!openTable()) return;
        tell(NOTIFY_ON_USER_READY);
        PlayerModel::GetInstance().ReqGetCoin();
    }
    void operator()(const GAME_CONTEXT_DATA& context) const { model.takeContext(context); }
    void operator()(const MOVE_RESULT& move) const {
        tell(NOTIFY_ON_MOVE_RESULT);
        // A gap in the numbers means that a move was lost, and a move while he is still READY
        // means that the beginning was; in both cases the state of the game is asked for anew.
        if (!model.m_moves.follows(move.iSeqID) || hasMissedBegin())
            GameManager::GetInstance().ReqReplayInfo();
    }
    void operator()(const NOTIFY_TIME_OUT&) const {
        tell(NOTIFY_ON_PLAYER_TIMEOUT);
        if (hasMissedBegin()) GameManager::GetInstance().ReqReplayInfo();
    }
    void operator()(const NOTIFY_LEFT_TIME&) const { tell(NOTIFY_ON_TIME_LEFT); }
    // OnPlayerExit tells the same by his chair. Whichever comes first counts: after it he has no seat.
    void operator()(const USER_EXIT& user) const {
        const auto side = std::ranges::find(model.m_adwSeatUin, user.uin) - model.m_adwSeatUin.begin();
        if (user.uin != 0 && side < SideCount && !model.isRunning())
            model.OnPlayerExit({.iSeatID = std::int32_t(side)});
    }
    void operator()(const NOTIFY_GAME_OVER& over) const {
        model.m_abOut[ToNewSeatId(over.side)] = true;
        tell(NOTIFY_ON_GAME_OVER);
    }
    void operator()(const NOTIFY_GAME_END&) const {
        model.m_abReady = model.m_abOut = {};
        // He may already be waiting for the next game: READY is not a running game, so a late end
        // leaves it alone.
        if (model.isRunning()) model.SetGameState(GAME_STATE_NONE);
        if (openTable()) tell(NOTIFY_ON_GAMEEND);
    }
    void operator()(const NOTIFY_GAME_CONTINUE& wish) const {
        if (const auto seat = ChessLogic::Singleton().GetSeatbySide(wish.nPlayerNum))
            engine::notices().post(NOTIFY_QIPAO_SEATID, *seat);
        tell(NOTIFY_ON_GAME_CONTINUE);
    }
    void operator()(const RECONNECT_FINISH& finish) const {
        constexpr std::int32_t kGameIsOver = 1;
        // The upper 16 bits decide: 0x00010005 >> 16 is 1 and posts the notice, 0x00000005 >> 16
        // is 0 and does not.
        if (finish.status >> 16 == kGameIsOver) tell(NOTIFY_RECONNECTGAMEISFINISH);
    }
    void operator()(const NOTIFY_DEADCOUNT& counts) const {
        model.m_bRecordChessOn = counts.has_value();
        model.ClearRecordChess();
        if (!counts) return;
        model.m_aiRecordChess[2] = counts->second;
        model.m_aiRecordChess[3] = counts->third;
    }

    // Partners give up together.
    void operator()(const GIVE_UP_STATUS& answer) const {
        constexpr const char* kWhyNot[] = {"", "PlayerOfflineTip", "GiveUpTip1",
                                           "", "GiveUpTip2",       "GiveUpTip3"};
        const auto status = std::size_t(answer.status);
        if (status < std::size(kWhyNot) && *kWhyNot[status])
            MessageBoxUILayer::ShowMessage(textOf(kWhyNot[status]));
    }
    void operator()(const DENY_GIVE_UP& answer) const {
        if (const auto* partner = model.playerOn(answer.side))
            MessageBoxUILayer::ShowMessage(nameOf(*partner) + textOf("ResDenyGiveUpTip"));
    }
    void operator()(const REQ_GIVE_UP& question) const {
        const auto* partner = model.playerOn(question.side);
        if (!partner) return;
        // Kept until he answers, because the answer frame has to name the chair that asked.
        model.m_chairGiveUp = question.side;
        model.questions.ask(
            partner->dwUin,
            {.name = nameOf(*partner), .text = textOf("ReqGiveUpTip"), .answer = [](bool yes) {
                 GameModel::GetInstance().OnGiveUpAgreeCallback(yes);
             }});
    }

    // Takes the events without an overload above, which std::visit needs in order to compile; an
    // exact overload is preferred to this template.
    void operator()(const auto&) const {}
};

// The table hears last, but for the end of its game: that game is forgotten here.
void GameModel::heard(const GameEvent& event) {
    if (std::holds_alternative<GAME_CONTEXT_DATA>(event) && hasStoodUp()) return;  // it is of the game before
    const bool isEnd = std::holds_alternative<NOTIFY_GAME_END>(event);
    // The table is looked up when it is told, not before: the beginning of a game may have opened
    // it in Hearing. For the end it is told first, while game_ still exists.
    const auto tellTable = [&event] {
        if (TableScreen* table = openTable()) table->hear(event);
    };
    if (isEnd) tellTable();
    std::visit(Hearing{*this}, event);
    if (!isEnd) tellTable();
}

bool GameModel::hasStoodUp() const {
    // The kept list remembers his chair after the present one has lost it. Someone who has not sat
    // here yet, as after a restart, is in neither, so the context of his game is taken.
    const bool hasSat = GetServerSeat(Players::GetInstance().me) >= 0;
    return GetGameState() == GAME_STATE_NONE &&
           (m_bStandsUp || (hasSat && session().GetMyServerSeat() < 0));
}

void GameModel::takeContext(const GAME_CONTEXT_DATA& context) {
    using namespace LogicSvc_PersonalInfo;
    constexpr std::int32_t kStranger = BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_FACE_NICK |
                                       BIT_FLAG_QUERY_PLAYER_INFO | BIT_FLAG_QUERY_ZANK_VIP_INFO |
                                       BIT_FLAG_QUERY_ONLINE_STATUS | BIT_FLAG_QUERY_MATCH_INFO;
    session().m_adwSeatUin = session().m_adwSeatUinKept = context.uins;
    // Who sits there may be told later, or never.
    if (const int mine = GetServerSeat(Players::GetInstance().me); mine >= 0)
        ChessLogic::Singleton().SetMySide(SIDE(mine));
    for (const std::uint32_t uin : context.uins)
        if (!Players::GetInstance().find(uin)) PlayerModel::GetInstance().ReqPersonalInfo(uin, kStranger);
    // The context already holds what was missed, so the numbering starts afresh with the next
    // move. Otherwise that move could look like another gap.
    m_moves.restart();
    SetGameState(GAME_STATE_PLAY);
    engine::notices().post(NOTIFY_ON_GAME_CONTEXT);
}

const PlayerOnlineInfo* GameModel::playerOn(SIDE side) const {
    return Players::GetInstance().find(m_adwSeatUinKept[side]);
}

// --- to the room server

void GameModel::SendGameMsg(std::span<const std::uint8_t> frame) {
    if (isPlayed(Play::Tutorial)) return;  // its table stands in no room
    TCMD_SEND_GAME_MSG command{.iDataLen = std::int32_t(frame.size())};
    if (frame.size() > command.abyData.size()) return fault("game frame not sent, it is too long");
    std::ranges::copy(frame, command.abyData.begin());
    request(CS_TAMBOHALL_GAME_MSG, command);
}

void GameModel::OnGiveUpAgreeCallback(int button) {
    XGAME_CMD_DATA frame(SID_GIVE_UP_ANSWER, ChessLogic::Singleton().mySide());
    frame.SetData(std::array<std::uint8_t, 2>{button == MessageBoxUILayer::kOk, m_chairGiveUp});
    SendGameMsg(frame.bytes());
}

void GameModel::requestSitDown(std::uint32_t inviteKey) {
    UnscheduleReqSitDown();
    SetGameState(GAME_STATE_READY);
    // The sit-down request carries no record, so the key is left in the invite data. A plain
    // request writes 0 there and so replaces the key of an earlier invitation.
    SorvGame::GetInviteData().inviteKey = inviteKey;
    request(CS_TAMBOHALL_SIT_DOWN);
}

// Whoever does it goes on without his friend.
void GameModel::requestStand() {
    FriendModel::GetInstance().m_groupMember = {};
    m_bStandsUp = true;
    request(CS_TAMBOHALL_STAND_UP);
}

void GameModel::ScheduleReqSitDown(float seconds, std::uint32_t inviteKey) {
    engine::ticker().once(this, "DelayReqSitDown", seconds,
                          [this, inviteKey](float) { requestSitDown(inviteKey); });
}

void GameModel::UnscheduleReqSitDown() {
    engine::ticker().cancel(this, "DelayReqSitDown");
}

// Behind a head of its own, which names the player. What is too long ends with a whole character.
void GameModel::SendChatMsg(std::string_view text) {
    const std::uint32_t uin = Players::GetInstance().me;
    const ZozuvUser* me = UserManager::sharedUserManager().getUserByUin(uin);
    if (!me) return fault("SendSoundRequest: can't find my info.");

    TCMD_SEND_CHAT_MSG command{.iTableID = me->GetTableID(), .iPlayerID = me->GetPlayerId()};
    // A text that fits is sent whole. Otherwise the end moves back while the first byte left out
    // has the form 10xxxxxx, which lies inside a UTF-8 character: with room for 10 bytes and
    // characters of three, the byte at index 10 belongs to the fourth, so 9 bytes are sent.
    std::size_t size = std::min(text.size(), command.abyData.size() - kChatHead);
    while (size < text.size() && (text[size] & 0xC0) == 0x80) --size;

    std::memcpy(command.abyData.data(), &uin, sizeof uin);
    command.abyData[4] = command.abyData[5] = 1;
    std::ranges::copy(text.substr(0, size), command.abyData.begin() + kChatHead);
    command.iDataLen = std::int32_t(kChatHead + size);
    request(CS_TAMBOHALL_CHAT_MSG, command);
}

// --- out again

void GameModel::requestExitGame(bool clearTeam) {
    if (clearTeam) FriendModel::GetInstance().ClearGroupMemberInfo();
    // A sit-down still waiting for its time would otherwise ask for a seat in a room he has left.
    UnscheduleReqSitDown();
    if (TableScreen* table = openTable()) table->forgetResult();
    SelectFieldModel::GetInstance().ReqExitGame();
    CXGameLogic::GetInstance().LeaveRoom();
    SetGameState(GAME_STATE_NONE);
}

void GameModel::DoLeaveGame() {
    UIManager& screens = UIManager::GetInstance();
    for (const auto type : {UI_TYPE_GAME_RESULT, UI_TYPE_GAME_MATCH}) screens.Close(type);
    if (isPlayed(Play::FlipVariant)) {
        for (const auto type : {UI_TYPE_FANFAN_GAME, UI_TYPE_FANFAN_SELECT_FIELD}) screens.Close(type);
        SelectFieldModel::GetInstance().ShowSelectUI();
    } else if (TableScreen* table = openTable()) {
        table->GameLeaveTransitionProcess();
    }
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
}

// What it has cost, or brought, may be known only when his purse has come.
void GameModel::TellUnseenEnd() {
    const auto tell = [this] {
        // From 1000 to 1200 coins the text gets "+200", from 1000 to 900 it gets "-100"; no
        // difference and an unknown one both give the text without a number.
        const bool isKnown = m_coinsBefore > 0 && myCoins() >= 0;
        const std::int64_t coins = isKnown ? myCoins() - m_coinsBefore : 0;
        const std::string change = (coins > 0 ? "+" : "") + std::to_string(coins);
        MessageBoxUILayer::ShowMessage({.text = coins == 0 ? textOf("ff_offline_gameover")
                                                           : textOf("ff_offline_gameover_coins", {change}),
                                        .answer = {&m_unseenEnd, [this](int) {
                                                       if (openTable()) ReqLeaveGame();
                                                   }}});
    };
    tell();
    // Tells it again once the coins have come, but only while the box is still open, so that a
    // closed one does not return. The observer is set before the request, so the answer cannot
    // pass unheard.
    engine::notices().observe(&m_unseenEnd, NOTIFY_ON_COIN_CHANGE, [this, tell] {
        if (MessageBoxUILayer::Asks(&m_unseenEnd)) tell();
    });
    PlayerModel::GetInstance().ReqGetCoin();
}

// --- the piece tracker

int GameModel::GetMaxChessNum(int code) {
    constexpr int kMost[] = {0, 0, 2, 2, 2, 2, 2, 2, 1, 1, 2, 2, 2, 2, 2, 3, 3, 3, 3, 1};
    return code >= 0 && code < int(std::size(kMost)) ? kMost[code] : 0;
}

int GameModel::GetRecordChess(int seat, int code) const {
    const bool isKept = seat >= 0 && seat < SideCount && code >= 0 && code < 32;
    return isKept ? m_aiRecordChess[seat][code] : 0;
}

void GameModel::InitRecordChess() {
    constexpr int kFirst = 9, kLast = 18;
    ClearRecordChess();
    // Codes 9 to 18 start at their maximum: once 1, five times 2 and four times 3, which makes 23
    // for each of the two seats.
    for (const int seat : {2, 3})
        for (int code = kFirst; code <= kLast; ++code)
            m_aiRecordChess[seat][code] = std::int8_t(GetMaxChessNum(code));
}

void GameModel::ChangeRecordChess(int seat, int code, int by) {
    const int most = GetMaxChessNum(code);
    if (seat < 0 || seat >= SideCount || most == 0) return;
    // ClearOneRecordChess subtracts the maximum and so lands on 0, and counting past the maximum
    // has no effect: code 9 stays at 1 after a second piece.
    m_aiRecordChess[seat][code] = std::int8_t(std::clamp(m_aiRecordChess[seat][code] + by, 0, most));
}

}  // namespace game
