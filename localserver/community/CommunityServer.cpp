/*
 * Ties the community services together around one link server and one table of commands. A request
 * passes take, which checks its signature, notes the command and the sender's link, and hands it
 * to the handler registered for it. The constructor builds the services, connects them through
 * callbacks and registers the small greetings that need no class of their own. News that nobody
 * asked for goes out through tell, which finds the link in clients_, so a player can be told
 * something only after his first accepted request.
 */
#include "localserver/community/CommunityServer.h"

#include <algorithm>

#include "hall/platform/crypto/Digest.h"
#include "localserver/community/CommunityMessages.h"
#include "messages/community/AppQuickGameSvr.h"

namespace localserver {
namespace {

using namespace SorvGame;
using namespace AppQuickGameSvr;
using Request = FrameServer::Request;

constexpr std::int16_t kGame = 87;
constexpr std::int32_t kNoRoom = 1;
// Clients keep this text and send its digest when they log in, so changing a single character
// makes the server send it again to each of them.
constexpr std::string_view kConfiguration =
    "<TAMBO><Log><Level>Off</Level><HelloInterval>120000</HelloInterval></Log>"
    "<Monitor><Frequency>20</Frequency></Monitor></TAMBO>";

void require(bool condition, const char* otherwise) {
    if (!condition) throw Refusal(otherwise);
}

// Checks only the fields that a record has: the requires expressions drop the other tests at
// compile time, so one template serves records with and without gameId or clientType. A record
// without uin does not compile.
template <class Question>
void checkSender(const Question& question, const Request& request) {
    require(question.uin == request.package.uin, "names another player");
    if constexpr (requires { question.gameId; }) require(question.gameId == kGame, "another game");
    if constexpr (requires { question.clientType; })
        require(question.clientType == 13 || question.clientType == 64, "client type");
}

// Who has a game elsewhere is told of it instead.
CRspRecommandRoom recommendRoom(const World& world, const CReqRecommandRoom& question, const Room* held) {
    const TSearchInfo& search = question.stSearchInfo;
    require(search.iSearchType == 3 && search.nGameID == kGame && search.iAppID == kGame, "another search");
    const std::uint32_t scene = search.stSearchTypeDefinedCondition.stSearchCondition.dwSceneID;

    CRspRecommandRoom answer;
    answer.stSearchInfo = search;
    TSearchResultInfo& result = answer.stSearchResultInfo;
    result.dwSceneID = scene;
    result.iAppID = kGame;
    // A held room goes before the scene that was asked for. Without either, the answer repeats the
    // scene and carries kNoRoom.
    const Room* room = held ? held : world.findRoom(scene);
    if (!room) {
        result.iResultID = kNoRoom;
        return answer;
    }
    result.nSvrID = room->server;
    result.nRoomID = room->room;
    result.nOnline = room->online;
    // A held room in the very scene asked for is answered like any other. If he asks for scene 5
    // but has a game in scene 8, the answer names 8 and the lock fields name that room.
    if (room->scene == scene) return answer;
    result.dwSceneID = room->scene;
    answer.bIsLocked = 1;
    answer.nLockSvrID = room->server;
    answer.nLockRoomID = room->room;
    return answer;
}

}  // namespace

// Members are built in the order of their declaration in the header, whatever the order here, and
// later ones take references to earlier ones: quests needs players, people and property. clients_
// comes after the services, so none of them may call tell from its constructor. Many keep this, so
// the server must stay at its address.
CommunityServer::CommunityServer(Database& database, const World& world, const Logins& logins)
    : frames([&logins](std::uint32_t uin) { return logins.keyOf(uin); }),
      property(database),
      store(commands, logins, property),
      couponMarket(database, commands, logins, property, store),
      recharge(database, commands, logins, property, store),
      signIn(database, world, commands, logins, property),
      players(database, world, commands, property),
      activities(database, commands, logins, {property, recharge, players}),
      formations(database, commands, players, property),
      people(database, world, commands, players, std::bind_front(&CommunityServer::tell, this)),
      mail(database, world, commands, frames, std::bind_front(&CommunityServer::tell, this),
           [this](std::uint32_t uin, const Letter::Item& item) {
               // Coins are an item of the property like the rest, with this fixed id; the id in
               // the letter counts only for other kinds. A letter item of kind Coins with count
               // 200 gives 200 of 2004000003.
               constexpr std::int32_t kCoins = 2004000003;
               property.give(uin, item.kind == Letter::Item::Coins ? kCoins : std::int32_t(item.id),
                             std::int32_t(item.count));
           }),
      quests(database, commands, logins, {players, people, property},
             std::bind_front(&CommunityServer::tell, this)),
      broadcasts(world,
                 [this](std::int16_t command, const Bytes& body) {
                     // tell only looks up in clients_ and does not change it, so it may be called
                     // inside this loop.
                     for (const auto& [uin, client] : clients_) tell(uin, command, body);
                 }),
      lists(world, commands, players),
      appointments(world, commands, frames),
      tutorials(database, world, commands, property, players),
      vipGifts(database, commands, players, property),
      world_(world),
      logins_(logins) {
    // These callbacks are set once all members exist, because they lead from earlier members to
    // later ones, such as from store to quests, which could not be passed to a constructor.
    frames.onMessage = [this](const Request& request) { take(request); };
    store.onCard = [this](std::uint32_t uin) { quests.tellProgress(uin); };
    players.isHere = [this](std::uint32_t uin) { return frames.clientOf(uin).has_value(); };
    frames.onLeft = [this](std::uint32_t uin) { players.noteLeaving(uin); };
    people.onGift = [this](std::uint32_t uin, std::uint32_t giver) {
        // The coins are not given here but lie in a letter from the giver, and reach the property
        // through the function handed to mail above.
        mail.send(uin, {.from = giver, .items = {{Letter::Item::Coins, 2004000003, 200}}});
    };

    commands.on<StatisticsLogin>({.shMsgID = 14700, .type = 2, .service = 147},
                                 [this](const StatisticsLogin& login, const Request& request) {
                                     checkSender(login, request);
                                     const Md5Digest digest = Md5HashBuffer(kConfiguration);
                                     // The client already has this text, so nothing is sent.
                                     // Otherwise it gets the text and digest as a message of its
                                     // own, 14703, not as a direct answer.
                                     if (std::ranges::equal(login.configurationDigest, digest)) return;
                                     UserConfiguration news{.length = kConfiguration.size()};
                                     std::ranges::copy(digest, news.digest);
                                     // The copy does not check the space, so the configuration has
                                     // to fit the text field of the record.
                                     std::ranges::copy(kConfiguration, news.text);
                                     const auto body = gemlo_pdx::packRequest(news);
                                     frames.send(request.client, {{.shMsgID = 14703, .type = 2}, *body});
                                 });
    // The check is the whole handler here: it returns nothing, so a right message gets no answer
    // and a wrong one is refused.
    commands.on<StatisticsLogin>({.shMsgID = 14701, .type = 2, .service = 147}, checkSender<StatisticsLogin>);
    commands.on<SnsReport>({.shMsgID = 14799, .type = 2, .service = 147}, checkSender<SnsReport>);
    commands.on<StatisticsHello>({.shMsgID = 14702, .type = 2, .service = 147}, checkSender<StatisticsHello>);
    commands.on<BackgroundQuestion>({.shMsgID = 9907, .service = 99},
                                    [](const BackgroundQuestion& question, const Request& request) {
                                        checkSender(question, request);
                                        return BackgroundAnswer{.uin = question.uin};
                                    });
    commands.on<MissionLogin>({.shMsgID = 7301, .service = 73},
                              [](const MissionLogin& login, const Request& request) {
                                  checkSender(login, request);
                                  return MissionLoginAnswer{.uin = login.uin};
                              });
    commands.on<MissionLogout>({.shMsgID = 7302, .service = 73}, checkSender<MissionLogout>);
    // This command is kEndOfGreeting, by which others see that a client has asked for all it
    // wants.
    commands.on<MessageNotice>({.shMsgID = 361, .service = 110},
                               [](const MessageNotice& notice, const Request& request) {
                                   checkSender(notice, request);
                                   require(notice.kind == 100000, "another kind");
                               });
    commands.on<UnlockQuestion>({.shMsgID = 2053, .service = 63},
                                [](const UnlockQuestion& question, const Request& request) {
                                    checkSender(question, request);
                                    UnlockAnswer answer;
                                    // The block goes back just as it came.
                                    std::ranges::copy(question.block, answer.block);
                                    return answer;
                                });
    commands.on<CReqRecommandRoom>(
        {.shMsgID = 6100, .service = 47}, [this](const CReqRecommandRoom& question, const Request& request) {
            // holds is asked at each request, so the answer follows the game that he has at that
            // moment.
            return recommendRoom(world_, question, players.holds(request.package.uin));
        });
}

void CommunityServer::advance(std::chrono::milliseconds elapsed) {
    people.advance(elapsed);
    broadcasts.advance(elapsed);
}

// The order matters. A wrong signature leaves no trace in heard or clients_. The link is stored
// before the command is handled, so a handler can already tell the sender something, and a newer
// link replaces the older one. heard also gets unknown commands and those that come while the
// server is silent.
void CommunityServer::take(const Request& request) {
    if (!logins_.isProven(request.package)) return frames.refuse(request.client, "a wrong signature");
    heard.push_back(request.message.head.shMsgID);
    clients_[request.package.uin] = request.client;
    if (!isSilent) commands.take(request);
}

// True means that the message was handed to his latest link, not that he has received it.
bool CommunityServer::tell(std::uint32_t uin, std::int16_t command, BytesView body) {
    const auto client = clients_.find(uin);
    if (client == clients_.end()) return false;
    frames.send(client->second, {{.shMsgID = command, .type = 2}, body});
    return true;
}

}  // namespace localserver
