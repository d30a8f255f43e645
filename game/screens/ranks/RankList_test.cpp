// The rank lists as their player scrolls through them. Who is on one is named after his number: the list's, or his place.
#include <gmock/gmock.h>

#include "engine/ui/Text.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Friends.h"
#include "game/screens/ranks/RankListUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Players.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

// Higher than the other numbers used here, so the player is never mistaken for someone else on a
// list.
constexpr std::uint32_t kMe = 10001;

struct RankListTest : ScreenTest {
    RankListTest() {
        files().addSearchPath("UI");
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
    }

    // Plays the server's answer. Numbers count up from first, except at myPlace: come(2002, 3, 2,
    // 800) lists 800, 10001 and 802. A myPlace of 0 or beyond the list puts the player in no row,
    // though the ranking still carries it.
    static void come(std::int32_t list, int players, int myPlace = 0, std::uint32_t first = 1) {
        Ranking ranking{.myPlace = myPlace, .myValue = 7};
        for (int place = 1; place <= players; ++place)
            ranking.players.push_back(
                {.place = place, .uin = place == myPlace ? kMe : first + place - 1, .value = 500 - place});
        auto& ranks = RankListManager::GetInstance();
        // The same border as in the screen's numbers: lists of the world start at 1000, those of
        // friends at 2000.
        list < 2000 ? ranks.OnResponseWorldRankDate(list, ranking)
                    : ranks.OnResponseRelationRankDate(list, ranking);
    }
    static Node& screen() { return *UIManager::GetInstance().GetUILayer(UI_TYPE_RANK_LIST); }
    static ListView& list() { return *screen().find<ListView>("ListView"); }
    static void press(std::string_view button) {
        frames(2);
        UIManager::GetInstance().Close(UI_TYPE_LOADING);  // or it keeps the finger from the tabs
        tap(*screen().find(button));
    }
    // The names that the player can read, from the top.
    static std::vector<std::string> seen() {
        std::vector<std::string> names;
        for (int row = 0; row < list().count(); ++row) {
            const Node* name = list().item(row)->find("Text_nickName");
            // There may be more rows than fit the view. One counts as seen if a touch at the
            // middle of its name would reach the list.
            if (list().hit(middle(*name))) names.push_back(textOf(name));
        }
        return names;
    }
    // A positive way leads on towards the end of the list, a negative one back to its top.
    static void drag(float way) {
        const Vec2 at = middle(list());
        finger(TouchPhase::Began, at);
        // Goes in quarters with a frame after each, 40, 80, 120 and 160 for a way of 160, so the
        // list can follow and report its end on the way.
        for (int step = 1; step <= 4; ++step) {
            finger(TouchPhase::Moved, at + Vec2{0, way * float(step) / 4});
            frames();
        }
        frames(6);  // it rests before it lifts
        finger(TouchPhase::Ended, at + Vec2{0, way});
        // Gives the list time to come to rest before names are read or the next drag begins.
        seconds(0.6f);
    }
    static std::string nameOf(int number) { return "V" + std::to_string(number); }
};

// Every list holds a single player whose number is that of the list, so the one name in view tells
// which list is open. The numbers in a case stand in the order of the kinds; the first game has
// five, as it has no matches.
TEST_F(RankListTest, EachTabHasItsList) {
    const char* kinds[] = {"Btn_zhouzhanji", "Btn_zongzhanji", "Btn_zhoucaifu",
                           "Btn_zongcaifu",  "Btn_junxian",    "Btn_match"};
    const struct {
        const char *game, *circle;
        std::vector<int> lists;
    } cases[] = {{"Btn_fanfan", "Btn_friend", {2010, 2009, 2006, 2005, 2008}},
                 {"Btn_siguo", "Btn_friend", {2002, 2001, 2006, 2005, 2007, 2011}},
                 {"Btn_fanfan", "Btn_world", {1010, 1009, 1006, 1005, 1008}},
                 {"Btn_siguo", "Btn_world", {1002, 1001, 1006, 1005, 1007, 1011}}};
    for (const auto& row : cases)
        for (const int id : row.lists) come(id, 1, 0, std::uint32_t(id));
    // Throws away what was gathered before, so that the check below speaks of this screen alone.
    takeMissingNames();
    ASSERT_TRUE(openScreen<RankListUILayer>());
    EXPECT_THAT(takeMissingNames(), IsEmpty());
    // Without a press it is the first game, the world and the military rank: 1000 + 8.
    EXPECT_THAT(seen(), ElementsAre("V1008"));
    for (const auto& [game, circle, lists] : cases) {
        press(game);
        press(circle);
        EXPECT_THAT(seen(), ElementsAre(nameOf(lists.back()))) << "the game's own rank comes first";
        // Six lists mean that the game has matches, five that their tab is hidden.
        EXPECT_EQ(screen().find("Btn_match")->visible(), lists.size() == 6);
        for (std::size_t kind = 0; kind < lists.size(); ++kind) {
            press(kinds[kind]);
            EXPECT_THAT(seen(), ElementsAre(nameOf(lists[kind]))) << game << circle << kinds[kind];
        }
    }
}

// The lengths lie around the eight rows: 3 is fewer, 8 fits exactly, 10 lets the rows move on by
// two instead of three, and the long ones need many steps.
TEST_F(RankListTest, AListOfAnyLengthIsSeenFromEndToEnd) {
    for (const int players : {3, 8, 10, 100, 120}) {
        come(1008, players);
        openScreen<RankListUILayer>();
        frames();
        std::set<std::string> all;
        // The limit of 150 turns ends the loop if scrolling gets stuck; the count of names then
        // fails instead of the test hanging.
        for (int turn = 0; turn < 150 && !all.contains(nameOf(players)); ++turn) {
            const std::vector<std::string> before = seen();
            // Names are gathered before and after each drag, so a player skipped when the rows
            // move on would be missing from the set.
            all.insert(before.begin(), before.end());
            drag(160);
            const std::vector<std::string> after = seen();
            all.insert(after.begin(), after.end());
            EXPECT_LE(list().count(), 8);
        }
        EXPECT_EQ(int(all.size()), players) << "nobody was left out";
        // The way back has to work as well, as rows are then added before those in view.
        for (int turn = 0; turn < 150 && seen().front() != "V1"; ++turn) drag(-160);
        EXPECT_EQ(seen().front(), "V1") << players;
        UIManager::GetInstance().Close(UI_TYPE_RANK_LIST);
        frames();
    }
}

// Seven characters stay whole, the eighth is replaced by dots, and an empty name gives way to one
// made from the number.
TEST_F(RankListTest, ARowHasRoomForSevenCharactersOfAName) {
    come(1008, 3);
    const std::pair<std::string, std::string> names[] = {
        {"七个字的好名字", "七个字的好名字"}, {"八个字的更好名字", "八个字的更好名..."}, {"", "V3"}};
    for (std::uint32_t uin = 1; uin <= 3; ++uin) {
        PlayerOnlineInfo& player = PlayerModel::GetInstance().AddPlayerInfo(uin);
        player.strNickName = names[uin - 1].first;
        // Levels 31 to 33, so that each row can be told from the next.
        player.iLevel = 30 + int(uin);
    }
    openScreen<RankListUILayer>();
    for (int row = 0; row < 3; ++row) {
        EXPECT_EQ(textOf(list().item(row)->find("Text_nickName")), names[row].second);
        EXPECT_EQ(textOf(list().item(row)->find("Text_level")), std::to_string(31 + row));
    }
}

// Places 1 and 3 are held at the top of the list and 18 and 20 at its end; 10 lies free between
// them. In each case the player has to be in view without any scrolling.
TEST_F(RankListTest, AmongFriendsThePlayerSeesHimself) {
    for (const int place : {1, 3, 10, 18, 20}) {
        come(2008, 20, place);
        openScreen<RankListUILayer>();
        press("Btn_friend");
        EXPECT_THAT(seen(), testing::Contains(nameOf(kMe))) << place;
        EXPECT_EQ(textOf(screen().find("Text_rankNum")), "我的排名：" + std::to_string(place));
        // If the player is first himself, the top row bears his name and not "V1".
        for (int turn = 0; turn < 20 && seen().front() != (place == 1 ? nameOf(kMe) : "V1"); ++turn)
            drag(-160);
        EXPECT_EQ(seen().front(), place == 1 ? nameOf(kMe) : "V1") << "and can go on to the top";
        UIManager::GetInstance().Close(UI_TYPE_RANK_LIST);
        frames();
    }
}

// The open list is 1008. Answers for 1007 and 2002 must change neither its rows nor the place that
// is told, though the second has the player in it.
TEST_F(RankListTest, AnAnswerToAnotherQuestionMovesNothing) {
    come(1008, 30);
    openScreen<RankListUILayer>();
    frames();
    drag(160);
    drag(160);
    const std::vector<std::string> before = seen();
    // Makes sure that the list has moved, or a jump back to the top would go unnoticed below.
    EXPECT_NE(before.front(), "V1");
    come(1007, 3, 0, 700);
    come(2002, 3, 2, 800);
    // Has the rows filled again from the open list, which must not lose the place scrolled to.
    notices().post(NOTIFY_RANKUPDATE_UI);
    frames();
    EXPECT_EQ(seen(), before);
    EXPECT_EQ(textOf(screen().find("Text_rankNum")), "暂未上榜");
}

// The server lists fewer of the best than it counts.
TEST_F(RankListTest, WhoIsNotFarFromTheBestIsToldHisPlace) {
    // 120 is the last place that counts, 121 the first beyond it, and 0 means no place. None of
    // them is in the list of 100, so the text can only come from myPlace.
    for (const auto& [place, told] : {std::pair(120, "我的排名：120"), {121, "暂未上榜"}, {0, "暂未上榜"}}) {
        come(1008, 100, place);
        openScreen<RankListUILayer>();
        EXPECT_EQ(textOf(screen().find("Text_rankNum")), told);
        UIManager::GetInstance().Close(UI_TYPE_RANK_LIST);
        frames();
    }
}

TEST_F(RankListTest, AGuestIsAskedToLogInBeforeHeSeesFriends) {
    LoginInfoManager::GetInstance().setLoginType(LoginType::Guest);
    // Friends are there to be shown, so it is the login and not an empty list that hides them.
    come(2008, 3);
    come(1008, 3);
    openScreen<RankListUILayer>();
    press("Btn_friend");
    EXPECT_TRUE(screen().find("NodeChangeAccount")->visible());
    EXPECT_FALSE(list().visible());
    // The lock belongs to the circle: going back to the world lifts it without a login.
    press("Btn_world");
    EXPECT_FALSE(screen().find("NodeChangeAccount")->visible());
    EXPECT_TRUE(list().visible());
}

}  // namespace
}  // namespace game
