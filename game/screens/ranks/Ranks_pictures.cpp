/*
 * Sets up the rank screen in several states for a series of pictures. Each entry has a function
 * that fills the models with made-up rankings, opens the screen and taps its way to a list. The
 * rankings have to be there before the screen opens, for it shows what it finds and puts up the
 * loading layer where it finds nothing.
 */
#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/ranks/RankListUILayer.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/Pictures.h"

namespace game {
namespace {

// Thirty of all kinds, the player among them.
void come(std::int32_t list, std::int64_t best, std::int64_t step) {
    constexpr const char* kNames[] = {"铁血将军", "小红帽",   "千里走单骑的老将军",
                                      "司令夫人", "地雷专家", "七个字的好名字"};
    constexpr int kMine = 10;
    PlayerModel& players = PlayerModel::GetInstance();
    // The same sum as for the tenth row, so both agree: 30000 - 10 * 900 = 21000.
    Ranking ranking{.myPlace = kMine, .myValue = best - kMine * step};
    for (int place = 1; place <= 30; ++place) {
        const std::uint32_t uin = place == kMine ? players.GetMyUin() : 90000 + std::uint32_t(place);
        PlayerOnlineInfo& player = players.AddPlayerInfo(uin);
        // The names repeat every six places; place 6 takes the first. The player keeps the name he
        // has.
        if (place != kMine) player.strNickName = kNames[place % std::size(kNames)];
        // From 39 down to 10, so above 0 throughout, as a row hides a level of 0.
        player.iLevel = 40 - place;
        ranking.players.push_back({.place = place, .uin = uin, .value = best - place * step});
    }
    auto& ranks = RankListManager::GetInstance();
    list < 2000 ? ranks.OnResponseWorldRankDate(list, ranking)
                : ranks.OnResponseRelationRankDate(list, ranking);
}

auto ranks(std::vector<std::string_view> tabs) {
    // Keeps its own copy of the tabs, since it runs after ranks has returned.
    return [tabs] {
        PlayerModel::GetInstance().SetMyUin(10006);
        come(1008, 30000, 900), come(2007, 30000, 900);
        come(1005, 9'000'000, 290'000), come(1010, 60, 2), come(1011, 9, 1);
        openScreen<RankListUILayer>();
        for (const std::string_view tab : tabs) {
            // A list passed on the way may be empty, such as 2011 on the way to 2007, and its
            // loading layer would catch the next tap. After the last tap it is left standing.
            LoadingLayer::HideLoadingLayer();
            tap(tab);
        }
    };
}

void guest() {
    // Has to come before the tap on the friends, which is when the screen looks at the login.
    LoginInfoManager::GetInstance().setLoginType(LoginType::Guest);
    ranks({"Btn_friend"})();
}

// The lists of the local servers are short, so these are without them.
constexpr Pictures::Manner kAlone{.from = From::EmptyScene};

// Without a tap list 1008 is shown. "not yet there" leads to 1006, which is not filled, so it
// shows the screen waiting.
const Pictures kRanks = {
    "ranks",
    {
        {"world", ranks({}), kAlone},
        {"friends", ranks({"Btn_siguo", "Btn_friend", "Btn_junxian"}), kAlone},
        {"wealth", ranks({"Btn_zongcaifu"}), kAlone},
        {"week", ranks({"Btn_zhouzhanji"}), kAlone},
        {"matches", ranks({"Btn_siguo"})},
        {"not yet there", ranks({"Btn_zhoucaifu"}), kAlone},
        {"guest", guest, kAlone},
    },
};

}  // namespace
}  // namespace game
