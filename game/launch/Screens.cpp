/*
 * Ties the ways, by which the rest of the game asks for a screen, to the classes that are the
 * screens. Code that wants to go somewhere needs just a header from ways/, while the many includes
 * of concrete layers are gathered here. installScreens() enters the pairs once; afterwards opening
 * a way runs the opener that was entered for it. Most ways simply open their layer, a few need a
 * function of their own, and some of these show no layer at all.
 */
#include "game/launch/Screens.h"

#include "game/flip/rooms/FanfanSelectFieldUILayer.h"
#include "game/flip/table/FanfanGameUILayer.h"
#include "game/flip/tutorial/FFNewbieWelcomeUILayer.h"
#include "game/models/replays/ReviewDataModel.h"
#include "game/models/web/PlayerReport.h"
#include "game/screens/activities/ActivityUILayer.h"
#include "game/screens/chat/ChatLayer.h"
#include "game/screens/common/GuestLoginLayer.h"
#include "game/screens/common/ItemTipsLayer.h"
#include "game/screens/common/MoneyHandselLayer.h"
#include "game/screens/common/MoneyLackLayer.h"
#include "game/screens/common/SurForPeaceLayer.h"
#include "game/screens/formations/LayoutPopupUILayer.h"
#include "game/screens/formations/LayoutUILayer.h"
#include "game/screens/formations/LayoutUnlockSucUILayer.h"
#include "game/screens/friends/FriendAddConfirmUILayer.h"
#include "game/screens/friends/FriendAddUILayer.h"
#include "game/screens/friends/FriendInviteListUILayer.h"
#include "game/screens/friends/FriendInviteNotifyUILayer.h"
#include "game/screens/friends/FriendUILayer.h"
#include "game/screens/home/HomeUILayer.h"
#include "game/screens/items/DQMarketMsgBoxUILayer.h"
#include "game/screens/items/MergeFragmentUILayer.h"
#include "game/screens/login/PrivacyLayers.h"
#include "game/screens/mail/MailUILayer.h"
#include "game/screens/match/MatchUILayer.h"
#include "game/screens/matching/GameMatchUILayer.h"
#include "game/screens/notices/FanFanRuleLayer.h"
#include "game/screens/notices/GameRulerUILayer.h"
#include "game/screens/notices/NoticeUILayer.h"
#include "game/screens/profile/PlayerInfoUILayer.h"
#include "game/screens/replays/ReviewGameUILayer.h"
#include "game/screens/result/GameResultUILayer.h"
#include "game/screens/result/RankUpUILayer.h"
#include "game/screens/rewards/ItemGetUILayer.h"
#include "game/screens/rewards/LoginRewardUILayer.h"
#include "game/screens/rooms/SelectFieldUILayer.h"
#include "game/screens/settings/RealNameRegisterUILayer.h"
#include "game/screens/settings/SettingsLayer.h"
#include "game/screens/share/ShareUILayer.h"
#include "game/screens/store/EmojiKindBuyLayer.h"
#include "game/screens/store/RechargeUILayer.h"
#include "game/screens/store/StoreUILayer.h"
#include "game/screens/tasks/TaskUILayer.h"
#include "game/screens/vip/ActivityVipDescLayer.h"
#include "game/screens/vip/ItemUseClearNegScoreUILayer.h"
#include "game/screens/vip/VipBeingUILayer.h"
#include "game/screens/vip/VipDailyGetUILayer.h"
#include "game/screens/vip/VipInvitationOpenUILayer.h"
#include "game/screens/vip/ZankLRVStartupUILayer.h"
#include "game/screens/vip/ZankVipUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/shell/screens/ways/Vip.h"
#include "game/table/GameController.h"
#include "game/table/RecordChessUILayer.h"
#include "game/table/view/GameLayer.h"
#include "game/tutorial/NewbieGuideView.h"
#include "game/update/UpdateUILayer.h"

namespace game {

// Has to run before the first way is opened, since a way leads nowhere until it has its entry. The
// short form names the layer's class; the form with a function is for ways that do more, or
// something else, than open a new layer. Such a function returns whether the way could be gone. A
// new screen needs its way, its include and a line here.
void installScreens() {
    addScreen<UpdateUILayer>(ways::Update);
    addScreen(ways::Home, [] {
        // Home may still be there beneath other screens. In that case it is told to come back and
        // keeps its state; a new one is opened only if there is none, because || stops at a home
        // that was found. Opening it regardless would put a second home beside the first.
        auto* home = UIManager::GetInstance().GetUILayer<HomeUILayer>(UI_TYPE_HOME);
        if (home) home->ComeBack();
        return home || openScreen<HomeUILayer>();
    });
    addScreen<GuestLoginLayer>(ways::GuestLogin);
    addScreen<LoginPrivacyRightAgeLayer>(ways::RightAge);

    addScreen<SelectFieldUILayer>(ways::Rooms);
    addScreen<MatchUILayer>(ways::Match);
    // The flip variant has rooms, a table, a tutorial and rules of its own, each with its own way
    // beside that of the main game. A change to one of these screens may be due in its counterpart
    // too.
    addScreen<FanfanSelectFieldUILayer>(ways::FlipRooms);
    addScreen<FanfanGameUILayer>(ways::FlipTable);
    addScreen<FFNewbieWelcomeUILayer>(ways::FlipTutorial);
    // The controller is given the maker of its game layer, which the short form has no place for.
    // The comparison turns the pointer into the yes or no that a way answers with.
    addScreen(ways::Table, [] { return openScreen<GameController>(makeGameLayer) != nullptr; });
    addScreen<GameMatchUILayer>(ways::Matching);
    addScreen<RecordChessUILayer>(ways::PieceTracker);
    addScreen<NewbieGuideView>(ways::Tutorial);
    addScreen<ChatLayer>(ways::Chat);
    addScreen<SurForPeaceLayer>(ways::Peace);
    addScreen<MoneyLackLayer>(ways::CoinsLack);
    addScreen<MoneyHandselLayer>(ways::CoinGift);
    addScreen<GameResultUILayer>(ways::GameResult);
    addScreen<ShareUILayer>(ways::Share);
    addScreen<RankUpUILayer>(ways::FriendOvertaken);
    // Nothing opens here: the way lets a screen have the last game saved without knowing the model
    // of the replays. It answers true whatever the saving has come to, so the caller learns
    // nothing about that.
    addScreen(ways::SaveGame, [] {
        ReviewDataModel::GetInstance().SaveLastRecentGame();
        return true;
    });
    addScreen<FriendUILayer>(ways::Friends);
    addScreen<FriendAddUILayer>(ways::AddFriend);
    addScreen<FriendAddConfirmUILayer>(ways::AskForFriendship);
    addScreen<FriendInviteListUILayer>(ways::InviteFriends);
    addScreen<FriendInviteNotifyUILayer>(ways::Invitation);
    addScreen<PlayerInfoUILayer>(ways::PlayerInfo);
    addScreen<TaskUILayer>(ways::Tasks);
    addScreen<ItemTipsLayer>(ways::ItemTips);
    addScreen<LayoutUILayer>(ways::Formations);
    // Two ways to the formations: the full screen above, and this popup, which can be opened while
    // he sits at the table.
    addScreen<LayoutPopupUILayer>(ways::FormationChoice);
    addScreen<LayoutUnlockSucUILayer>(ways::FormationUnlocked);
    addScreen<NoticeUILayer>(ways::Notice);
    addScreen<GameRulerUILayer>(ways::Rules);
    addScreen<FanFanRuleLayer>(ways::FlipRules);
    addScreen<MailUILayer>(ways::Mail);
    addScreen<ReviewGameUILayer>(ways::Replays);
    addScreen<SettingsLayer>(ways::Settings);
    addScreen<RealNameRegisterUILayer>(ways::RealName);
    // The one way here whose function takes an argument: the report carries the player's number
    // and the scene in which he was met. Both go on to ReportWithURL, and its answer is the answer
    // of the way.
    addScreen(ways::ReportPlayer,
              [](const PlayerReport& report) { return ReportWithURL(report.uin, report.scene); });
    addScreen<MergeFragmentUILayer>(ways::MergeFragments);
    addScreen<DQMarketMsgBoxUILayer>(ways::CouponGoods);
    addScreen<ItemGetUILayer>(ways::ItemsReceived);
    addScreen<LoginRewardUILayer>(ways::SignIn);
    addScreen<StoreUILayer>(ways::Store);
    addScreen<RechargeUILayer>(ways::Recharge);
    addScreen<ItemUseClearNegScoreUILayer>(ways::ClearNegScore);
    addScreen<ZankVipUILayer>(ways::ZankVip);
    addScreen<ZankLRVStartupUILayer>(ways::Startup);
    addScreen<ActivityVipDescLayer>(ways::VipLevels);
    addScreen<VipBeingUILayer>(ways::VipLevel);
    addScreen<VipInvitationOpenUILayer>(ways::VipInvitation);
    addScreen<VipDailyGetUILayer>(ways::VipGift);
    addScreen<EmojiKindBuyLayer>(ways::EmojiShop);
    addScreen<ActivityUILayer>(ways::Activity);
}

}  // namespace game
