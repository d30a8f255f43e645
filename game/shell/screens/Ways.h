// The ways to screens of other parts of the client, whether those are built already or not:
//
//     openScreen(ways::Mail);
//     openScreen(ways::Bag, STORE_TAB_BAG);
//     .widgets = {{"Button_mail", opens(ways::Mail)}}
//
// Each names the class that it leads to, says what that screen must be told, and what the player calls it: until it is
// built he reads that it is still to come. ScreenList.h tells how a screen is put at the end of its way.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "game/shell/screens/ScreenList.h"

namespace game {

enum StoreTab { STORE_TAB_COUPON_MARKET, STORE_TAB_HEAD_FRAME, STORE_TAB_ITEM, STORE_TAB_BAG };
enum RechargeTab { RECHARGE_TAB_DIAMOND, RECHARGE_TAB_COIN, RECHARGE_TAB_COUPON };
enum class Activities { All, Vip };
enum class Platform { Zank, Lurvi };

struct RoomList {
    std::int32_t roomType = 0;  // GameRoomType
};
struct DailyVipGift {
    int kind = 0;
    std::int32_t growth = 0, coupons = 0;
};

// What another player asks, and what becomes of the answer. No answer within ten seconds is a no.
struct PeaceQuestion {
    std::string name{}, text{};
    std::function<void(bool yes)> answer{};
};
struct CoinHandsel {
    std::int32_t coins = 0, timesLeft = 0;
};

struct ItemCount {
    std::int32_t id = 0, count = 0;
};
struct ReceivedItems {
    ReceivedItems(std::vector<ItemCount> received, std::string said = {})
        : items(std::move(received)), message(std::move(said)) {}
    std::vector<ItemCount> items;
    std::string message;  // to be read after them; may be empty
};
struct PlayerReport {
    std::uint32_t uin = 0;
    int scene = 0;  // 2 his profile, 3 the end of a game
};

struct ItemTip {
    std::string name{}, time{}, description{};
    engine::Vec2 at{};  // on the stage
};

namespace ways {

// --- In and out
inline constexpr Way<> Update{"UpdateUILayer", "更新"};
inline constexpr Way<> Home{"HomeUILayer", "大厅"};  // or back to it, where it waits behind another screen
inline constexpr Way<> GuestLogin{"GuestLoginLayer", "切换账号"};
inline constexpr Way<> RightAge{"LoginPrivacyRightAgeLayer", "适龄提示"};

// --- Into the games
inline constexpr Way<RoomList> Rooms{"SelectFieldUILayer", "四国军棋"};
inline constexpr Way<RoomList> TwoPlayerRooms = Rooms.called("双人军棋");
inline constexpr Way<RoomList> FlipRooms{"FanfanSelectFieldUILayer", "翻翻棋"};
inline constexpr Way<> Match{"MatchUILayer", "比赛"};
inline constexpr Way<> Replays{"ReviewGameUILayer", "棋谱"};
inline constexpr Way<> Formations{"LayoutUILayer", "布阵"};
inline constexpr Way<> Tutorial{"NewbieGuideView", "新手教程"};
inline constexpr Way<> Rules{"GameRulerUILayer", "规则"};  // of the mode whose rooms are shown

// --- At the table
inline constexpr Way<> Table{"GameController", "棋桌"};
inline constexpr Way<> FlipTable{"FanfanGameUILayer", "翻翻棋"};
inline constexpr Way<> FlipRules{"FanFanRuleLayer", "翻翻棋规则"};
inline constexpr Way<> FlipTutorial{"FFNewbieWelcomeUILayer", "翻翻棋教程"};
inline constexpr Way<> Matching{"GameMatchUILayer", "匹配"};
inline constexpr Way<> GameResult{"GameResultUILayer", "结算"};
inline constexpr Way<> FormationChoice{"LayoutPopupUILayer", "布阵"};
inline constexpr Way<> Chat{"ChatLayer", "聊天"};
inline constexpr Way<> EmojiShop{"EmojiKindBuyLayer", "军营表情"};
inline constexpr Way<int> PieceTracker{"RecordChessUILayer", "记牌器"};  // the seat whose losses are counted
inline constexpr Way<PeaceQuestion> Peace{"SurForPeaceLayer", "求和"};
inline constexpr Way<> CoinsLack{"MoneyLackLayer", "金币不足"};
inline constexpr Way<CoinHandsel> CoinGift{"MoneyHandselLayer", "赠送金币"};
inline constexpr Way<> InviteFriends{"FriendInviteListUILayer", "邀请好友"};
inline constexpr Way<> Invitation{"FriendInviteNotifyUILayer", "好友邀请"};  // the latest that waits

// --- After a game
inline constexpr Way<> Share{"ShareUILayer", "分享"};
inline constexpr Way<> SaveGame{"ReviewDataModel", "保存棋谱"};  // no screen; a notice tells when it is
inline constexpr Way<PlayerReport> ReportPlayer{"ReportWithURL", "举报"};
inline constexpr Way<> FriendOvertaken{"RankUpUILayer", "好友排名"};
inline constexpr Way<> FormationUnlocked{"LayoutUnlockSucUILayer", "布阵栏位"};

// --- Around them
inline constexpr Way<> Mail{"MailUILayer", "邮件"};
inline constexpr Way<> Tasks{"TaskUILayer", "任务"};
inline constexpr Way<> Settings{"SettingsLayer", "设置"};
inline constexpr Way<> RealName{"RealNameRegisterUILayer", "实名注册"};
inline constexpr Way<std::uint32_t> PlayerInfo{"PlayerInfoUILayer", "个人资料"};  // whose
inline constexpr Way<> Friends{"FriendUILayer", "好友"};
inline constexpr Way<> AddFriend{"FriendAddUILayer", "添加好友"};
inline constexpr Way<std::uint32_t> AskForFriendship{"FriendAddConfirmUILayer", "好友申请"};  // whom
inline constexpr Way<Activities> Activity{"ActivityUILayer", "活动"};
inline constexpr Way<int> Notice{"NoticeUILayer", "公告"};  // 0: the latest; else the one of the login

// --- What costs money, and what is given
inline constexpr Way<StoreTab> Store{"StoreUILayer", "商城"};
inline constexpr Way<StoreTab> Bag = Store.called("背包");
inline constexpr Way<ReceivedItems> ItemsReceived{"ItemGetUILayer", "获得道具"};
inline constexpr Way<ItemTip> ItemTips{"ItemTipsLayer", "道具说明"};  // while a finger rests on its icon
inline constexpr Way<> SignIn{"LoginRewardUILayer", "签到"};
inline constexpr Way<std::int32_t> MergeFragments{"MergeFragmentUILayer", "合成"};  // the fragment
inline constexpr Way<std::int32_t> ClearNegScore{"ItemUseClearNegScoreUILayer", "清负分"};  // by this card
inline constexpr Way<ItemCount> CouponGoods{"DQMarketMsgBoxUILayer", "点券商城"};   // of the coupon market
inline constexpr Way<RechargeTab> Recharge{"RechargeUILayer", "充值"};
inline constexpr Way<> ZankVip{"ZankVipUILayer", "会员特权"};
inline constexpr Way<Platform> Startup{"ZankLRVStartupUILayer", "启动特权"};
inline constexpr Way<> VipLevels{"ActivityVipDescLayer", "等级特权"};  // what they bring
inline constexpr Way<int> VipLevel{"VipBeingUILayer", "会员等级"};  // the new one
inline constexpr Way<> VipInvitation{"VipInvitationOpenUILayer", "会员邀请"};
inline constexpr Way<DailyVipGift> VipGift{"VipDailyGetUILayer", "会员礼包"};

}  // namespace ways
}  // namespace game
