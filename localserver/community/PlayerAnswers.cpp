/*
 * Answers questions about players: profile, online state, career, VIP level and memberships, for
 * the people of the world and for those who log in alike. What a player had at the start comes
 * from the world and a common career; what he has gained since is kept in the database, and the
 * two are added up afresh for each question, so levels are derived and not stored. The constructor
 * registers the handlers and reads the VIP tables that later lookups index. Matches, gifts of
 * items and the like change the kept records through small calls, and the profile gathers
 * everything into one buffer of tagged sections.
 */
#include "localserver/community/PlayerAnswers.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "localserver/community/CommunityMessages.h"
#include "localserver/property/Property.h"
#include "localserver/property/StoreAnswers.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/CPdxTLVUtil.h"
#include "messages/community/LogicSvc_ItemOperation.h"
#include "messages/community/LogicSvc_PersonalInfo.h"
#include "messages/community/Pellor.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"
#include "messages/community/ZIVOVip.h"

namespace localserver {
namespace {

using namespace LogicSvc_ItemOperation;
using namespace LogicSvc_PersonalInfo;
using namespace QuerySingleMirrorMsgPara;

// Answers stand at the same index as their questions and repeat their type and id. A room the
// world does not know counts zero players instead of dropping out, which would shift the rest.
Pellor::CRspGetSceneOnlinePara online(const World& world, const Pellor::CReqGetSceneOnlinePara& question) {
    Pellor::CRspGetSceneOnlinePara reply{.iResult = 0, .nNum = question.nNum};
    for (int i = 0; i < question.nNum; ++i) {
        const Room* room = world.findRoom(static_cast<std::uint32_t>(question.OnlineTypeID[i]));
        reply.OnlineType[i] = question.OnlineType[i];
        reply.OnlineTypeID[i] = question.OnlineTypeID[i];
        reply.PlayerNum[i] = room ? room->online : 0;
    }
    return reply;
}

// Of how he plays.
std::int32_t resultFor(const Person& player) {
    // Becomes the iResult of the play and scene sections, so both must agree on whether his
    // figures are hidden.
    return player.hidesFigures ? -1 : 0;
}

// The more he has won, the better his best game was.
BestRecord bestOf(int won) {
    constexpr int kMarshal = 3, kGeneral = 4;
    // Grows evenly up to 200 wins and then stays. It multiplies before it divides, or integer
    // division would give 0 below 200 wins: 50 wins make 360 * 50 / 200 = 90 in total score and 21
    // * 50 / 200 = 5 kills.
    const auto upTo = [won](int most) { return std::int16_t(most * std::min(won, 200) / 200); };
    BestRecord best{.nTotalScore = upTo(360),
                    .nAttackScore = upTo(260),
                    .nDefendScore = upTo(75),
                    .nKillCount = upTo(21)};
    // One from the first win on, whereas the next count needs 100 wins for 1 and 200 for 2.
    best.KillInfo[kMarshal] = won > 0;
    best.KillInfo[kGeneral] = upTo(2);
    return best;
}

// Half of his games were with hidden pieces, the others with open ones and in twos. The flip variant comes last.
TLVRSPQuerySceneInfo scenesOf(const Person& player, int flipGames, int flipWon) {
    TLVRSPQuerySceneInfo scenes{.iResult = resultFor(player), .dwUin = player.uin};
    // The shares are divisors: of 100 games, 50 go to the first scene and 25 to each of the
    // others.
    constexpr struct { std::int32_t scene, share; } kScenes[] = {{11087, 2}, {21087, 4}, {10087, 4}};
    for (const auto& [scene, share] : kScenes) {
        // Must come before the entry is added, while nSceneNum is still the index that entry will
        // get; so record and scene data match.
        scenes.stBestRecord.astBestRecord[scenes.nSceneNum] = bestOf(player.won / share);
        // Each figure is rounded down by itself, so they need not add up: 102 games with 51 won
        // give, at share 4, 25 games, 12 won and 12 lost.
        scenes.add_astSceneInfoData() = {.iSceneID = scene,
                                         .iTotalGame = player.games / share,
                                         .iWinGame = player.won / share,
                                         .iLostGame = (player.games - player.won) / share,
                                         .iEscapeGame = player.games / share / 20};
    }
    // The flip figures are counted, not shared out, and this scene gets no best record.
    scenes.add_astSceneInfoData() = {
        .iSceneID = 41087, .iTotalGame = flipGames, .iWinGame = flipWon, .iLostGame = flipGames - flipWon};
    return scenes;
}

}  // namespace

// The handlers hold this object and the world by reference, so both must stay where they are for
// as long as commands can call them.
PlayerAnswers::PlayerAnswers(Database& database, const World& world, Commands& commands, Property& property)
    : matches(database, commands),
      world_(world),
      property_(property),
      vipGrowth_(database, "vipGrowth"),
      isMember_(database, "isMember"),
      isSuperMember_(database, "isSuperMember"),
      gains_(database, "games"),
      isOpen_(database, "isOpen"),
      lastSeen_(database, "lastSeen") {
    commands.on<CReqQueryInfoByBitflag>({.shMsgID = 16033, .service = 160},
                                        [this](const auto& question) { return profile(question); });
    commands.on<Pellor::CReqGetSceneOnlinePara>(
        {.shMsgID = 19603, .service = 196},
        [&world](const auto& question) { return online(world, question); });
    // Keeps only the last status told. The profile prefers it to the state worked out from rooms
    // and presence.
    commands.on<Pellor::CReqUpdatePlayerOnlineStatus>(
        {.shMsgID = 19604, .service = 160},
        [this](const auto& told) { online_[std::uint32_t(told.ullUin)] = std::uint8_t(told.chStatus); });
    commands.on<AppStatusSvr::CReqGetServerTime>({.shMsgID = 14705, .service = 147}, [](const auto&) {
        return AppStatusSvr::CRspGetServerTime{.llUTCTime = clocks::seconds(), .iZone = 8};
    });
    commands.on<AppStatusSvr::CReqFetchPlayerGameStatus>(
        {.shMsgID = 14712, .service = 147}, [this](const auto& question) {
            const Room* room = holds(question.dwUin);
            // Who is in no room gets a reply with its defaults; the status 1 goes only with a
            // room.
            if (!room) return AppStatusSvr::CRspFetchPlayerGameStatus{};
            return AppStatusSvr::CRspFetchPlayerGameStatus{.iGameSvrID = room->server,
                                                           .iRoomID = room->room,
                                                           .iSceneID = std::int32_t(room->scene),
                                                           .iPlayerGameStatus = 1};
        });

    // Whether others may read his profile is all that this service keeps.
    commands.on<CReqSetSingleMirrorInfo>({.shMsgID = 9915, .service = 160}, [this](const auto& change) {
        isOpen_[change.dwUin] = change.iElementFieldValue;
        return CRspSetSingleMirrorInfo{.dwUin = change.dwUin, .iResultID = 0};
    });
    commands.on<CReqSingleMirrorInfo>({.shMsgID = 9914, .service = 160}, [this](const auto& question) {
        auto reply = std::make_unique<CRspSingleMirrorInfo>();
        reply->iResultID = 0;
        reply->set_ElementFieldID(question.list_ElementFieldID());
        // One element for the first uin asked about, whichever fields were named: the value last
        // set through 9915.
        TSingleMirrorAllElementInfo& player = reply->add_astSingleMirrorAllElementInfo();
        player.dwUin = question.Uin[0];
        player.add_astSingleMirrorElement().dwElementFieldValue = isOpen_[player.dwUin];
        return reply;
    });

    commands.on<CReqZeroNegativeScore>({.shMsgID = 16093, .service = 159}, [this](const auto& order) {
        // The item is taken first, and its success decides the rest: without one, the score stays
        // as it is and the reply says NotOwned.
        const bool isOwned = property_.take(order.dwUin, order.iItemID, 1);
        if (isOwned) forgive(order.dwUin, order.iScoreType);
        return CRspZeroNegativeScore{.dwUin = order.dwUin,
                                     .iRet = isOwned ? StoreAnswers::Done : StoreAnswers::NotOwned,
                                     .iItemID = order.iItemID,
                                     .iScoreType = order.iScoreType};
    });

    commands.on<BalanceQuestion>({.shMsgID = 9926, .service = 99}, [this](const auto& question) {
        return BalanceAnswer{.uin = question.uin, .beans = property_.of(question.uin).coins};
    });

    // The row index is the VIP level and the value the growth at which it begins. vipOf searches
    // by halves, so the rows must ascend.
    for (const Row& row : readTable("VIPGrowthCfg")) vipLevels_.push_back(std::int32_t(row.number(1)));
    constexpr std::size_t kTasks = 7;
    // Indexed by the same level, so this table needs a row for each level of the other, or the
    // lookup in vipTasksOf throws.
    for (const Row& row : readTable("VIPPowerCfg")) vipTasks_.push_back(std::size_t(row.number(kTasks)));
}

// Who is new starts from nothing, all others from the same career. Level must be at least 1 here,
// since careerOf looks up level - 1. The empty career is static because a reference to it is
// returned.
const Career& PlayerAnswers::careerBefore(std::uint32_t uin) const {
    static constexpr Career kNone{.level = 1, .vipLevel = 0, .experience = 0, .games = 0, .won = 0};
    return world_.isNew(uin) ? kNone : career;
}

// Adds the gains to the start and then turns experience into levels. What is left in experience is
// the progress within the level reached, not the sum.
Career PlayerAnswers::careerOf(std::uint32_t uin) const {
    Career his = careerBefore(uin);
    const Gains& gains = gainsOf(uin);
    his.games += gains.boardGames();
    his.won += gains.boardGamesWon();
    his.score += gains.score;
    his.experience += gains.experience;
    const auto needed = [&] { return levels_.at(std::size_t(his.level) - 1); };
    // The cost of the current level is paid before the level rises. If levels 1 and 2 cost 100 and
    // 200, 350 experience leads to level 3 with 50 left. At the last level the loop stops and
    // experience just piles up.
    for (; his.level < std::ssize(levels_) && his.experience >= needed(); ++his.level)
        his.experience -= needed();
    return his;
}

VipState PlayerAnswers::vipOf(std::uint32_t uin) const {
    const auto player = std::ranges::find(world_.players, uin, &Player::uin);
    if (player == world_.players.end()) return {};
    // The starting level counts as the growth at which it begins; what was gained since comes on
    // top.
    const std::int32_t growth = vipLevels_.at(std::size_t(careerBefore(uin).vipLevel)) + vipGrowth_.get(uin);
    // Finds the first level that begins beyond his growth; the one before is his, so reaching a
    // threshold exactly is enough. With thresholds 0, 100 and 300, a growth of 350 gives the end
    // of the list, hence level 2 with 50 beyond it.
    const auto next = std::ranges::upper_bound(vipLevels_, growth);
    return {.level = std::int32_t(next - vipLevels_.begin()) - 1, .growth = growth - *std::prev(next)};
}

std::size_t PlayerAnswers::vipTasksOf(std::uint32_t uin) const {
    return vipTasks_.at(std::size_t(vipOf(uin).level));
}

void PlayerAnswers::join(std::uint32_t uin, const std::string& service) {
    const bool isSuper = service == "ZANKSVIP";
    // An unknown service throws before anything is kept. The two memberships are separate records,
    // so joining one leaves the other alone.
    if (!isSuper && service != "ZANKVIP") throw std::runtime_error("no such membership");
    (isSuper ? isSuperMember_ : isMember_)[uin] = true;
}

// Counts a finished game and returns true if it was the first win of the day, which the caller may
// then reward.
bool PlayerAnswers::played(std::uint32_t uin, Mode mode, bool hasWon, std::int32_t score) {
    Gains& gains = gains_[uin];
    // Every game counts twice, in the total and under its own mode. Callers must pass a real mode:
    // Mode::Any would be counted double in the total.
    for (const Mode counted : {Mode::Any, mode}) {
        ++gains.games[int(counted)];
        gains.won[int(counted)] += hasWon;
    }
    (mode == Mode::Flip ? gains.flipScore : gains.score) += score;

    constexpr std::int64_t kDay = 22 * 3600;  // as the plaque on the home screen counts it down
    const std::int64_t now = clocks::seconds();
    // The time runs from the last win that counted; wins in between do not move it. After a first
    // win at second 1000000, one at 1079199 returns false and one at 1079200 returns true.
    if (!hasWon || now < gains.firstWin + kDay) return false;
    gains.firstWin = std::uint32_t(now);
    return true;
}

void PlayerAnswers::forgive(std::uint32_t uin, std::int32_t score) {
    constexpr std::int32_t kFlip = 1;
    Gains& gains = gains_[uin];
    // Flip scores consist of gains alone, so their floor is plain zero: -40 becomes 0, while 15
    // stays 15. Every number but kFlip means the other score.
    if (score == kFlip)
        gains.flipScore = std::max(gains.flipScore, 0);
    else
        gains.score = std::max(gains.score, -career.score);
}

// Reads without creating a record for a player who has none; the shared empty one stands in for
// it.
const Gains& PlayerAnswers::gainsOf(std::uint32_t uin) const {
    static const Gains kNone;
    const auto known = gains_.find(uin);
    return known == gains_.end() ? kNone : known->second;
}

int PlayerAnswers::stateOf(const Player& player) const {
    // The room is asked first, so that playing wins over merely being here.
    return holds(player.uin) ? Person::Playing : isHere(player.uin) ? Person::Online : Person::Away;
}

std::chrono::minutes PlayerAnswers::awayFor(const Player& player) const {
    const auto seen = lastSeen_.find(player.uin);
    // Until he has been seen once, the hours given with the player count, 3 becoming 180 minutes.
    // After that it is the time since, in whole minutes: 150 seconds are 2.
    if (seen == lastSeen_.end()) return std::chrono::hours(player.hoursAway);
    return std::chrono::floor<std::chrono::minutes>(std::chrono::seconds(clocks::seconds() - seen->second));
}

// Who is new has played no match before, however much he has learned since.
Matches::Standing PlayerAnswers::standingOf(std::uint32_t uin) const {
    const Person* person = world_.findPerson(uin);
    // People of the world bring their own level; careerOf would build on the players' common
    // career instead.
    return matches.find(uin, isNew(uin) ? 0 : person ? person->level : careerOf(uin).level);
}

// People of the world are returned as they stand. A player is put together from his kept records
// at each call, so the result is a snapshot that later gains do not change. Empty if the uin
// belongs to neither.
std::optional<Person> PlayerAnswers::find(std::uint32_t uin) const {
    if (const Person* person = world_.findPerson(uin)) return *person;
    const auto player = std::ranges::find(world_.players, uin, &Player::uin);
    if (player == world_.players.end()) return {};
    const Career his = careerOf(uin);
    return Person{.uin = uin,
                  .nick = player->nick,
                  .picture = player->picture,
                  .state = stateOf(*player),
                  .away = awayFor(*player),
                  .level = his.level,
                  .vipLevel = vipOf(uin).level,
                  .score = his.score,
                  .games = his.games,
                  .won = his.won,
                  .frame = property_.frameOf(uin)};
}

// Fills the buffer inside the reply section by section, in a fixed order, with those the
// question's flags ask for.
std::unique_ptr<CRspQueryInfoByBitflag> PlayerAnswers::profile(const Question& question) const {
    auto reply = std::make_unique<Profile>();
    reply->dwUin = question.dwUin;
    CPdxTLVUtil list;
    list.initTLVEncodeBuffer(reply->szTLVBuf);
    // Sets a section's flag in the reply only once it went in, so the flags tell what the buffer
    // holds. A section that fails is left out and the next is still tried. The length is brought
    // up to date each time.
    const auto add = [&](QueryInfoBitflag flag, const auto& section) {
        if (!(question.llQueryFlag & flag)) return;
        int failure = 0;
        if constexpr (std::integral<std::decay_t<decltype(section)>>)
            failure = list.Push(tagOf(flag), section);
        else
            failure = list.Push(tagOf(flag), gemlo_pdx::BytesView(gemlo_pdx::packRequest(section).value()));
        if (failure == 0) reply->llRspQueryFlag |= flag;
        reply->nTLVBufLen = static_cast<std::int16_t>(list.GetBuffLen());
    };
    const std::optional<Person> player = find(question.dwUin);
    if (!player) {
        // For an unknown uin this is the only section, and only if it was asked for; no other flag
        // is set.
        constexpr int kHasNeverPlayed = 1;
        add(BIT_FLAG_QUERY_PLAYER_INFO,
            TLVRSPQueryPlayInfo{.iResult = kHasNeverPlayed, .dwUin = question.dwUin});
        return reply;
    }

    const Estate& estate = property_.of(question.dwUin);
    add(BIT_FLAG_QUERY_ECSYS,
        TLVRSPQueryEcSys{.iResult = 0, .llBeanAmt = estate.coins, .iVipDianQuan = estate.coupons});
    add(BIT_FLAG_QUERY_DIAMOND, TLVRSPQueryDiamond{.iResult = 0, .iDiamond = estate.diamonds});
    add(BIT_FLAG_QUERY_ZANK_VIP_INFO,
        TLVRSPQueryZankVIPInfo{.iResult = 0,
                               .dwUin = player->uin,
                               .iIsZankVip = isMember_.get(player->uin),
                               .iIsSupperVip = isSuperMember_.get(player->uin)});
    TLVRSPQueryFaceNick face{.iResult = 0};
    face.set_szNick(player->nick);
    face.set_szFaceUrl(player->picture);
    add(BIT_FLAG_QUERY_FACE_NICK, face);
    TLVRSPQueryAvatarInfo avatar{.iResult = 0, .dwUin = player->uin};
    // Frame 0 means that he wears none, and the list stays unset.
    if (player->frame != 0) avatar.set_AvatarIDList({&player->frame, 1});
    add(BIT_FLAG_QUERY_AVATAR, avatar);
    const Gains& gains = gainsOf(player->uin);
    const std::int32_t flipGames = gains.games[int(Mode::Flip)], flipWon = gains.won[int(Mode::Flip)];
    add(BIT_FLAG_QUERY_PLAYER_INFO, TLVRSPQueryPlayInfo{.iResult = resultFor(*player),
                                                        .dwUin = player->uin,
                                                        .iPlayerLvl = player->level,
                                                        .llExp = careerOf(player->uin).experience,
                                                        .iTotalGame = player->games,
                                                        .iWinGame = player->won,
                                                        .iLostGame = player->games - player->won,
                                                        .dwLastFirstWinTime = gains.firstWin,
                                                        .iJQMilitaryRankScore = player->score,
                                                        .iFFQMilitaryRankScore = gains.flipScore,
                                                        .iFFQTotalGame = flipGames,
                                                        .iFFQWinGame = flipWon,
                                                        .iFFQLostGame = flipGames - flipWon,
                                                        .iVipLvl = player->vipLevel,
                                                        .iVipValue = vipOf(player->uin).growth});
    add(BIT_FLAG_QUERY_SCENE_INFO, scenesOf(*player, flipGames, flipWon));
    TLVRSPQueryMatchInfo match{.iResult = 0, .dwUin = player->uin};
    const Matches::Standing standing = standingOf(player->uin);
    // A rank assumed from the level for the time before: level 20 gives 6, so a best of 4 since
    // then still shows 6 as the highest ever.
    const int bestBefore = isNew(player->uin) ? 0 : player->level / 3;
    // A tenth of his games pass for matches, rounded down: 45 games with 23 won show as 4 and 2.
    match.add_astMatchInfoData() = {.iMatchCurrRank = standing.rank,
                                    .iMatchMaxRank = standing.best,
                                    .iMatchHistoryMaxRank = std::max(standing.best, bestBefore),
                                    .iMatchCurrStar = standing.stars,
                                    .iTotalGame = player->games / 10,
                                    .iWinGame = player->won / 10};
    match.stBestRecord.astBestRecord[0] = bestOf(player->won / 10);
    add(BIT_FLAG_QUERY_MATCH_INFO, match);
    add(BIT_FLAG_QUERY_MATCH_CFG_INFO, Matches::ranks(player->uin));
    add(BIT_FLAG_QUERY_RANK_INFO, TLVRSPQueryRankInfo{.iResult = 0, .dwUin = player->uin});
    const auto online = online_.find(player->uin);
    // The cast keeps this section an integer, which add pushes as it is, without packing. If no
    // status was told, it is 1 for any state but zero.
    add(BIT_FLAG_QUERY_ONLINE_STATUS,
        std::int16_t(online == online_.end() ? player->state != 0 : online->second));
    return reply;
}

}  // namespace localserver
