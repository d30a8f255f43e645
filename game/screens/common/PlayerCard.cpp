/*
 * Puts what PlayerModel knows of a player onto nodes that the owner has bound. Show may run again
 * and again on one card, for the same player or another: it rewrites picture, name and rank, while
 * the frame and the VIP badge are made once and then reused. Membership and military rank can also
 * be had without a card.
 */
#include "game/screens/common/PlayerCard.h"

#include "engine/ui/Ui.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/models/LoginModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/HeadPictures.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/shell/widgets/Head.h"

namespace game {

std::string militaryRank(const PlayerOnlineInfo& player) {
    const auto* rank = GameResultModel::GetInstance().GetMilitaryRankByScore(
        std::max(player.iJQMilitaryRankScore, player.iFFQMilitaryRankScore));
    return rank ? "[" + rank->name + "]" : "";
}

bool offersMembership() {
    return FeatureSwitches::GetInstance().m_bEnableZankVip &&
           LoginModel::IsZankPlatform();
}

void showMembership(engine::Node* badge, const PlayerOnlineInfo* player) {
    constexpr int kSuper = 4, kAny = 7;
    // The lowest three bits make a member: 1 or 2 gives the first picture, 5 has the super bit and
    // gives the second, and 8 hides the badge.
    const int member = player && offersMembership() ? player->iZankVipFlag & kAny : 0;
    engine::show(badge, member != 0);
    engine::setPicture(badge, member & kSuper ? "AtlasCommon/zankvip2.png" : "AtlasCommon/zankvip1.png");
}

// Alone, or in a list of many.
static bool isAskedFor(std::uint32_t uin) {
    const NetManager& net = NetManager::sharedNetManager();
    return net.isOpen(CS_TAMBOHALL_QUERY_PERSONAL_INFO,
                      [uin](const auto& question) { return question.dwUin == uin; }) ||
           net.isOpen(CS_TAMBOHALL_FETCH_ONLINE_LIST, [uin](const auto& list) {
               // Only the first iCount entries are searched; whatever lies behind them doesn't
               // count as asked for.
               return std::ranges::count(std::span(list.UinList).first(std::size_t(list.iCount)), uin) > 0;
           });
}

const PlayerOnlineInfo* PlayerCard::Show(std::uint32_t uin, Stranger stranger) {
    using namespace LogicSvc_PersonalInfo;
    PlayerModel& players = PlayerModel::GetInstance();
    const PlayerOnlineInfo* player = players.GetPlayerInfo(uin);
    // Showing a stranger again while a question about him is still open sends no second one.
    if (!player && stranger == Stranger::Ask && !isAskedFor(uin))
        players.ReqPersonalInfo(uin, BIT_FLAG_QUERY_FACE_NICK | BIT_FLAG_QUERY_PLAYER_INFO);
    if (player && player->strFacePath.empty()) HeadPictures::GetInstance().GetHeadImgByUrl(*player);

    showHead(head, player ? player->strFacePath : "");
    showFrame(player && player->iAvatarCount > 0 ? player->iAvatarID : 0);
    engine::setText(name, playerName(player ? player->strDisplayNick : "", uin));
    engine::setText(rank, player ? militaryRank(*player) : "");
    // When it can't be made, the next Show tries again. One that exists may still carry another
    // player, hence SetData each time.
    if (!m_vip) m_vip = VipLevelNode::create(head, {0, -3}, uin, false);
    if (m_vip) {
        m_vip->SetData(uin, false);
        m_vip->InitView();
    }
    return player;
}

void PlayerCard::showFrame(std::int32_t item) {
    if (!head) return;
    // The head keeps the node alive and m_frame merely points to it, so the card must not be shown
    // once its head is gone.
    if (!m_frame) {
        const auto frame = engine::make<engine::Node>();
        frame->setPosition({head->size().width / 2, head->size().height / 2});
        frame->setScale(0.88f);  // what stands out of it stays on the card
        head->add(frame);
        m_frame = frame.get();
    }
    showHeadFrame(m_frame, item);
}

}  // namespace game
