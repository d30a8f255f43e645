/*
 * Fills the player rows of the result screen from the outcome and from whatever profiles
 * PlayerModel holds. showDataChange writes coins and experience without needing a profile; rank,
 * head and membership badge wait until one is known, so it can run again over the same nodes.
 * showWish works apart from it: it hangs a bubble into a row once, and later calls for that row
 * switch between the two texts in it.
 */
#include "game/screens/result/ResultPlayers.h"

#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"
#include "game/board/result/GameResultModel.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/widgets/Head.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::find;
using engine::Node;
using engine::setText;

constexpr int kVipTag = 1001;
constexpr int kNamePlaces = 14;
constexpr int kReportScene = 3;
constexpr const char* kBubble = "EffectCsb/effect_qipao.csb";

// A layout need not have a row for every seat: then this is null, and the callers pass over the
// seat.
Node* rowOf(Node& root, int seat) {
    return root.findIfAny("Player_" + std::to_string(seat));
}

// to_string brings the minus itself, so only the plus is added. Zero counts as not negative and
// gives "+0".
std::string signedNumber(std::int64_t number) {
    return (number < 0 ? "" : "+") + std::to_string(number);
}

void showVip(Node* place, std::uint32_t uin) {
    if (!place) return;
    // The tag finds the badge of an earlier call, which is refreshed; otherwise each new profile
    // would lay another one on top.
    if (auto* badge = engine::cast<VipLevelNode>(place->childByTag(kVipTag))) return badge->InitView();
    if (VipLevelNode* badge = VipLevelNode::create(place, {}, uin, false)) badge->setTag(kVipTag);
}

void showProfile(Node& row, const PlayerOnlineInfo& player, bool isFlipVariant) {
    if (const auto* rank =
            GameResultModel::GetInstance().GetMilitaryRankByScore(militaryScore(player, isFlipVariant)))
        setText(find(&row, "txt_JXLevel"), "[" + rank->name + "]");
    showHead(find(&row, "sp_head"), player.strFacePath);
    showVip(find(&row, "Node_vip"), player.dwUin);
}

}  // namespace

int militaryScore(const PlayerOnlineInfo& player, bool isFlipVariant) {
    return isFlipVariant ? player.iFFQMilitaryRankScore : player.iJQMilitaryRankScore;
}

void showDataChange(Node& root, const GameOutcome& outcome) {
    for (int seat = 0; const GameOutcome::Player& player : outcome.players) {
        // The seat moves on before the check for a row, so a row that is not there does not shift
        // the players after it.
        Node* row = rowOf(root, seat++);
        if (!row) continue;
        // Zero coins stand without a sign, while zero experience below reads "+0".
        setText(find(row, "txt_num"),
                player.coins > 0 ? signedNumber(player.coins) : std::to_string(player.coins));
        setText(find(row, "txt_exp"), signedNumber(player.experience) + " " + textOf("jiangli_jingyan"));
        if (player.uin == 0) continue;
        // Null until the profile has come; the name is then made from the uin alone, and a later
        // call replaces it.
        const PlayerOnlineInfo* profile = PlayerModel::GetInstance().GetPlayerInfo(player.uin);
        setText(find(row, "txt_nick"),
                CutUtf8Len(playerName(profile ? profile->strDisplayNick : "", player.uin), kNamePlaces));
        if (profile) showProfile(*row, *profile, outcome.isFlipVariant);
        // The uin is copied, as the handler may run long after the outcome is gone.
        engine::onClick(find(row, "btn_reportPeople"), [uin = player.uin](engine::Widget&) {
            openScreen(ways::ReportPlayer, {.uin = uin, .scene = kReportScene});
        });
    }
}

void showWish(Node& root, int seat, Wish wish) {
    Node* row = rowOf(root, seat);
    Node* place = row ? find(row, "Bubble") : nullptr;
    if (!place) return;
    if (place->findIfAny("bg_qipao")) {
        // Whoever is ready there by now is somebody else.
        const Node* leaves = find(place, "txt_leave");
        // Only PlayAgain is refused. A Leave after a PlayAgain goes through, so leaving is the
        // last word in a row.
        if (wish == Wish::PlayAgain && leaves && leaves->visible()) return;
    } else {
        const auto bubble = engine::loadLayout(kBubble);
        if (!bubble) return;
        place->add(bubble);
        engine::play(bubble.get(), kBubble, "loop", true);
    }
    engine::show(find(place, "txt_continue"), wish == Wish::PlayAgain);
    engine::show(find(place, "txt_leave"), wish == Wish::Leave);
}

}  // namespace game
