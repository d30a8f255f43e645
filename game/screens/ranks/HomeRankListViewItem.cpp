/*
 * Fills one row of a rank list, and fills it anew whenever the list gives the row another player.
 * SetData keeps the player's number first, since the press, the notice about a head picture and
 * ShowPlayer all read it from there. Place and value come with the entry, while name, level and
 * privileges come from what is known of the player and may be lacking. pictureOf and rankValue
 * both go by the kind, so icon and text belong to the same count.
 */
#include "game/screens/ranks/HomeRankListViewItem.h"

#include "engine/ui/Ui.h"
#include "game/board/result/GameResultModel.h"
#include "game/models/MatchModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/widgets/Head.h"
#include "game/shell/widgets/Plan.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

// May be null; both callers then give an empty text.
const TMilitaryRankCfg* militaryRankOf(std::int64_t score) {
    return GameResultModel::GetInstance().GetMilitaryRankByScore(int(score));
}

std::string pictureOf(RankKind kind, std::int64_t value) {
    switch (kind) {
        case RankKind::WeekRecord:
        case RankKind::Record:
            return "AtlasCommon/cup.png";
        case RankKind::WeekWealth:
        case RankKind::Wealth:
            return "AtlasCommon/coin.png";
        case RankKind::Military: {
            const auto* rank = militaryRankOf(value);
            return rank ? "AtlasCommon/" + std::to_string(rank->id) + ".png" : "";
        }
        case RankKind::Match:
            return MatchModel::GetInstance().GetMatchSmallIconIndex(int(value));
    }
    return "";
}

}  // namespace

// Rows and the line about the player himself both use this, so a number reads alike in either.
// Records have no form of their own and fall to the default.
std::string rankValue(RankKind kind, std::int64_t value) {
    switch (kind) {
        case RankKind::WeekWealth:
        case RankKind::Wealth:
            return UIManager::FormatMoneyText(value);
        case RankKind::Military: {
            const auto* rank = militaryRankOf(value);
            return rank ? rank->name : "";
        }
        case RankKind::Match:
            return MatchModel::GetInstance().GetMatchCfgNameByID(int(value));
        default:
            return std::to_string(value);
    }
}

HomeRankListViewItem::HomeRankListViewItem() {
    build(*this, {.layout = "UI/RankUI/ItemNode.csb",
                  .widgets = {{"Sp_01", [this] { openScreen(ways::PlayerInfo, m_uin); }},
                              {"Image_head", &m_player.head},
                              {"Text_nickName", &m_player.name},
                              {"Text_level", &m_txtLevel}},
                  .notices = {{NOTIFY_GETRANKHEADURL_SUCCESS, [this](const HeadPicture& head) {
                                   // A row passes from player to player, so the picture may belong
                                   // to one who has since left it.
                                   if (head.uin == m_uin) ShowPlayer();
                               }}}});
    // Has to follow build, which brings the layout that holds this node.
    need(*this, "Node_privileges").add(m_privileges);
}

void HomeRankListViewItem::SetData(const RankedPlayer& player, RankKind kind) {
    m_uin = player.uin;
    engine::show(find("Mine"), m_uin == PlayerModel::GetInstance().GetMyUin());
    ShowPlace(player.place);
    ShowPlayer();
    engine::setPicture(find("Image_value"), pictureOf(kind, player.value));
    engine::setText(find("Text_value"), rankValue(kind, player.value));
}

void HomeRankListViewItem::ShowPlace(std::int32_t place) {
    // Place 3 shows medal3.png; 4, and also 0, shows the number instead.
    const bool hasMedal = place >= 1 && place <= 3;
    engine::show(find("Medal"), hasMedal);
    engine::show(find("Text_rank"), !hasMedal);
    if (hasMedal) engine::setPicture(find("Medal"), "AtlasRank/medal" + std::to_string(place) + ".png");
    engine::setText(find("Text_rank"), std::to_string(place));
}

void HomeRankListViewItem::ShowPlayer() {
    constexpr int kLongest = 7;
    const PlayerOnlineInfo* player = m_player.Show(m_uin);
    engine::show(find("Level"), player && player->iLevel > 0);  // 0: not known yet
    if (player) {
        // The name is cut before playerName sees it, so a name made from the number, as "V3" for
        // an empty one, is not shortened.
        engine::setText(m_player.name,
                        playerName(Utils::ShortenUTF8String(player->strNickName, kLongest), m_uin));
        engine::setText(m_txtLevel, std::to_string(player->iLevel));
    }
    // Told of null as well, so that a reused row can drop what the last player had.
    m_privileges->Show(player);
}

}  // namespace game
