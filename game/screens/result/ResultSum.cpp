/*
 * Shows the player's own result: the points, the percentage by which bonuses raised them, the
 * badges of services and memberships, and a bar towards the next rank. showMilitaryChange needs
 * the outcome alone and also fills the explanation in "tips". explainBonuses and showMilitary need
 * the profile; the first takes lines out of those same tips and the second adds to a bar, so a
 * repeated call would change the picture again. The table kBonuses decides both what is summed and
 * which line explains it.
 */
#include "game/screens/result/ResultSum.h"

#include "engine/loop/Ticker.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/Ui.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/screens/common/PictureNumber.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::find;
using engine::Node;
using engine::setText;
using engine::show;

constexpr int kMostOfOne = 100;  // a larger bonus is a fault of the server, and no part of the sum

// What made the score more: all of it counts, and the explanation has a line for each. Of several cards the last one here
// has the line.
constexpr struct {
    GAME_BONUS bonus;
    const char* line;
    // Null leaves the line with the text it has from the layout.
    const char* text = nullptr;  // of cards, which share a line
} kBonuses[] = {
    {BONUS_FIRST_WIN, "Vovidadud"},
    {BONUS_WINS_IN_A_ROW, "Sanliansheng"},
    {BONUS_HEAD_FRAME, "HeadFrame"},
    {BONUS_VIP, "VIP"},
    {BONUS_ZANK_VIP, "ZankVip"},
    {BONUS_NEW_TRIPLE_CARD, "Card", "TripleCardNew"},
    {BONUS_NEW_DOUBLE_CARD, "Card", "DoubleCardNew"},
    {BONUS_TRIPLE_CARD, "Card", "TripleCard"},
    {BONUS_DOUBLE_CARD, "Card", "DoubleCard"},
};

// Whole percents, cut off and not rounded: 4 of 12 gives 33. A whole of zero or less gives 0
// instead of a division by zero.
int percent(const GameBonuses& bonuses, GAME_BONUS part, GAME_BONUS whole) {
    return bonuses[whole] > 0 ? bonuses[part] * 100 / bonuses[whole] : 0;
}

std::string added(int percent) {
    return "+" + std::to_string(percent) + "%";
}

bool offersZankVip() {
    return FeatureSwitches::GetInstance().m_bEnableZankVip;
}

// The box loses the height of a line with every call, even if the line has gone already. That is
// why the memberships may be gone through only once for a screen.
void leaveOut(Node* tips, const char* name) {
    constexpr float kLine = 28;
    engine::remove(find(tips, name));
    if (tips) tips->setSize({tips->size().width, tips->size().height - kLine});
}

void explainScore(Node& root, const GameBonuses& bonuses) {
    Node* tips = find(&root, "tips");
    for (const auto& [bonus, name, text] : kBonuses) {
        Node* line = find(tips, name);
        // A bonus that brought nothing leaves its line as it is in the layout.
        if (bonuses[bonus] < 1) continue;
        if (text) setText(line, textOf(text));
        setText(find(line, "add"), added(percent(bonuses, bonus, BONUS_BASE_SCORE)));
    }
}

void showMemberships(Node& root, int vipLevel) {
    constexpr int kFirstVipWithBonus = 3;
    Node* tips = find(&root, "tips");
    setText(find(tips, "VIP"), textOf("JiesuanJiacheng01", {vipLevel}));
    // Levels 0 to 2 lose the line again; from 3 on it stays, with the level in its text.
    if (vipLevel < kFirstVipWithBonus) leaveOut(tips, "VIP");
    if (!offersZankVip()) leaveOut(tips, "ZankVip");
}

// What a messaging service adds for its members, and for players who came by it.
void showPrivilege(Node* badge, int percent, const char* picture, bool alsoNothing = false) {
    show(badge, percent > 0 || alsoNothing);
    engine::setPicture(find(badge, "sp"), picture);
    setText(find(badge, "txt_jiacheng"), percent > 0 ? added(percent) : "");
}

// Two places are filled independently: Node_ZankTQ by the service he came by, and VIPBuff by the
// first case that fits, hence the early returns. The flags are sets of bits, so one player can
// have come by several services.
void ShowTQ(Node& root, const GameOutcome& outcome, const PlayerOnlineInfo& me) {
    enum Came { ByZank = 2, ByLurvi = 4, ByLurviOnce = 8 };
    enum Member { Super = 4, Any = 7 };
    const GameBonuses& bonuses = outcome.bonuses;
    const LoginType login = LoginInfoManager::GetInstance().getLoginType();
    Node* badge = find(&root, "VIPBuff");

    // In a match this asks for a Zank login as well, but shows the badge even when it adds
    // nothing. Elsewhere any login will do, and the percentage must be above zero.
    if (me.iPlatformLogin & ByZank && (login == LoginType::Zank || !outcome.isMatch))
        showPrivilege(find(&root, "Node_ZankTQ"),
                      percent(bonuses, BONUS_ZANK_EXPERIENCE, BONUS_BASE_EXPERIENCE),
                      "AtlasResult/sp_Zank_Exp.png", outcome.isMatch);
    // Any covers the three lowest bits, so whichever of them is set makes him a member; the Super
    // bit then picks the picture.
    if (login == LoginType::Zank && !outcome.isMatch && offersZankVip() && me.iZankVipFlag & Any)
        return showPrivilege(
            badge, percent(bonuses, BONUS_ZANK_VIP, BONUS_BASE_SCORE),
            me.iZankVipFlag & Super ? "AtlasCommon/zankvip2.png" : "AtlasCommon/zankvip1.png");
    if (login != LoginType::Lurvi) return;
    if (me.iPlatformLogin & ByLurvi)
        return showPrivilege(badge, percent(bonuses, BONUS_LURVI_EXPERIENCE, BONUS_BASE_EXPERIENCE),
                             "AtlasResult/sp_LRV_Exp.png", outcome.isMatch);
    // Reached only without the ByLurvi bit. Zero percent with alsoNothing gives the picture alone.
    if (me.iPlatformLogin & ByLurviOnce) showPrivilege(badge, 0, "AtlasResult/sp_LRV_Exp_2.png", true);
}

}  // namespace

void showMilitaryChange(Node& root, const GameOutcome& outcome) {
    // Every call adds another FlyingScore, so this goes with the opening of the screen and not
    // with a later refresh.
    if (Node* place = find(&root, "sp_score")) place->add(engine::make<FlyingScore>(outcome.score));

    int total = 0;
    // With a base of 20, bonuses of 10 and 5 make 15 * 100 / 20, that is "+75%"; a bonus of 150 is
    // passed over.
    for (const auto& row : kBonuses) {
        const int bonus = outcome.bonuses[row.bonus];
        if (bonus > 0 && bonus <= kMostOfOne) total += bonus;
    }
    const int base = outcome.bonuses[BONUS_BASE_SCORE];
    show(find(&root, "jiacheng"), base > 0 && total > 0);
    if (base > 0) setText(find(&root, "jiacheng/txt_jiacheng"), added(total * 100 / base));
    explainScore(root, outcome.bonuses);
}

void explainBonuses(Node& root, const GameOutcome& outcome, const PlayerOnlineInfo& me) {
    showMemberships(root, me.iVipLevel);
    ShowTQ(root, outcome, me);
}

void showMilitary(Node& root, int score) {
    constexpr int kSteps = 40;
    const GameResultModel& ranks = GameResultModel::GetInstance();
    const TMilitaryRankCfg* rank = ranks.GetMilitaryRankByScore(score);
    if (!rank) return;
    // Ranks are looked up by consecutive ids. At the top there is none above, and the rank then
    // serves as its own next one.
    const TMilitaryRankCfg* above = ranks.GetMilitaryRankByID(rank->id + 1);
    const TMilitaryRankCfg& next = above ? *above : *rank;

    show(find(&root, "Progress"), true);
    engine::setPicture(find(&root, "sp_curjunxian"), "AtlasCommon/" + std::to_string(rank->id) + ".png");
    engine::setPicture(find(&root, "sp_nextjunxian"), "AtlasCommon/" + std::to_string(next.id) + ".png");
    setText(find(&root, "txt_jindu"), std::to_string(score) + "/" + std::to_string(next.score));

    auto* bar = find<engine::LoadingBar>(&root, "LoadingBar");
    if (!bar || score <= 0 || next.score <= 0) return;
    // 800 points of 1000 give 80 percent, reached in forty steps of 2 within about a second. The
    // steps add to what the bar shows already, so the target is right only for a bar that starts
    // empty. The cap keeps a score beyond the next rank at 100.
    const float target = std::min(100.f, float(score) * 100 / float(next.score));
    engine::ticker().times(bar, "UpdateLoadingBar", 0.025f, kSteps - 1,
                           [bar, target](float) { bar->setPercent(bar->percent() + target / kSteps); });
}

}  // namespace game
