/*
 * Prepares the notices and rules so that each can be drawn, a name and a function for every
 * picture. Each function first sets what its screen reads when it opens, such as the room type,
 * the match data or the variant, and then opens it. Where a picture needs an argument, a helper
 * like rulesOf() or page() returns a function that carries it until it is run.
 */
#include "engine/scene/Stage.h"
#include "game/models/MatchModel.h"
#include "game/playing/Playing.h"
#include "game/screens/notices/NoticeBoardLayer.h"
#include "game/screens/notices/NoticeLayer.h"
#include "game/screens/notices/NoticeUILayer.h"
#include "game/screens/notices/RuleLayer.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {
namespace {

auto rulesOf(GameRoomType room) {
    return [room] {
        TableSession::GetInstance().m_nGameRoomType = room;
        openScreen(ways::Rules);
    };
}

// Makes up a season with two opening times a day and ten ranks, hands it to MatchModel as if it
// had been received, and then opens the rules over the match screen.
void readOfMatches() {
    MatchSvr::CRspMatchInfoPara info{.iResult = 0};
    info.add_astMatchTypeInfo() = {
        .bMatchType = 0, .iPeriod = 1, .ullRankedStartTime = 1793491200, .ullRankedEndTime = 1801440000};
    auto& match = info.astMatchTypeInfo[0].stMatchCfg;
    match.add_astOpenTimeSectionArray() = {{10, 0, 0}, {12, 0, 0}};
    match.add_astOpenTimeSectionArray() = {{19, 0, 0}, {22, 30, 0}};
    // The amounts grow with the rank, so rows can't be mistaken for each other: rank 3 brings 3000
    // and 15. The ranks 7 to 9 have a third item, to show a longer row. Rank 0 has amounts of
    // zero, but the rules give it no row.
    for (int rank = 0; rank < 10; ++rank) {
        auto& prize = info.add_astTMatchPrizeCfg();
        prize.add_astFixRewardList() = {2004000003, 1000 * rank};
        prize.add_astFixRewardList() = {2004000005, 5 * rank};
        if (rank > 6) prize.add_astFixRewardList() = {2007030009, 30};
    }
    MatchModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_MATCH_INFO, info});
    // The rules choose the page of the matches only while a screen of this type is open, so it has
    // to come before them.
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_MATCH, .showMask = false});
    openScreen(ways::Rules);
}

// The phone is held upright only until they are drawn.
void readUpright(const Way<>& way) {
    const Playing flipVariant(Play::FlipVariant);
    openScreen(way);
}

// As the activity centre shows it.
auto page(NoticeLayer::Page which) {
    return [which] {
        const auto panel = engine::make<engine::Node>();
        // The panel lies in the middle of the stage and the page is moved back by half its size,
        // which puts the page's own middle there.
        panel->setPosition({engine::stage().size().width / 2, engine::stage().size().height / 2});
        engine::stage().scene()->add(panel);
        const auto page = createScreen<NoticeLayer>(which);
        const engine::Size size = page->getContentSize();
        page->setPosition({-size.width / 2, -size.height / 2});
        page->ShowIn(panel.get());
    };
}

void readBoard(int lines) {
    // The text opens with a "$" and each line adds one at its end, so that every line stands
    // between two: three lines have four of them.
    std::string text = "$";
    for (int i = 1; i <= lines; ++i) text += std::to_string(i) + ". 今晚八点服务器维护，请提前结束对局$";
    NoticeBoardLayer::showDialog(nullptr, *engine::stage().scene(),
                                 {{"title", "维护公告"}, {"context", text}});
}

// The board comes with 3 lines and with 13, for a short list and a long one. The flip variant's
// pictures go through readUpright(), as its screens ask for the variant while they open.
const Pictures kNotices = {
    "notices",
    {
        {"notice", [] { openScreen(ways::Notice, NoticeUILayer::Latest); }},
        {"login", [] { openScreen(ways::Notice, NoticeUILayer::AtLogin); }},
        {"hidden pieces", rulesOf(ROOM_SIGUO_ANQI)},
        {"open pieces", rulesOf(ROOM_SIGUO_MINGQI)},
        {"two players", rulesOf(ROOM_DANTIAO_ANQI)},
        {"matches", readOfMatches},
        {"no gambling", page(NoticeLayer::NoGambling)},
        {"healthy play", page(NoticeLayer::HealthyPlay)},
        {"penalties", page(NoticeLayer::Penalties)},
        {"no resellers", page(NoticeLayer::NoResellers)},
        {"payment limits", page(NoticeLayer::PaymentLimits)},
        {"flip variant", [] { readUpright(ways::Rules); }},
        {"board", [] { readBoard(3); }},
        {"long board", [] { readBoard(13); }},
        {"all rules", [] { openScreen<RuleLayer>(); }},
        {"a camp", [] { openScreen<RuleLayer>(), tap("CellCamp"); }},
        {"flip variant's table", [] { readUpright(ways::FlipRules); }},
    },
};

}  // namespace
}  // namespace game
