#include "game/shell/screens/ScreenList.h"

#include <map>

#include "game/shared/CXSingleton.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// Screens that buttons lead to already. Each row goes with the screen that fills it.
constexpr ScreenToCome kToCome[] = {
    {UI_TYPE_UPDATE, "更新"},
    {UI_TYPE_LOGIN_PRIVACY_TIP1, "适龄提示"},
    {UI_TYPE_SELECT_FIELD, "四国军棋"},
    {UI_TYPE_FANFAN_SELECT_FIELD, "翻翻棋"},
    {UI_TYPE_MATCH, "比赛"},
    {UI_TYPE_RANK_LIST, "排行榜"},
    {UI_TYPE_FRIEND, "好友"},
    {UI_TYPE_MAIL, "邮件"},
    {UI_TYPE_REVIEW_GAME, "棋谱"},
    {UI_TYPE_LAYOUT, "布阵"},
    {UI_TYPE_TASK, "任务"},
    {UI_TYPE_SETTINGS, "设置"},
    {UI_TYPE_STORE, "商城"},
    {UI_TYPE_RECHARGE, "充值"},
    {UI_TYPE_PLAYER_INFO, "个人资料"},
    {UI_TYPE_ACTIVITY, "活动"},
    {UI_TYPE_ZANK_VIP, "会员特权"},
    {UI_TYPE_ZANK_LRV_STARTUP, "启动特权"},
    {UI_TYPE_BROCAST, "广播"},
    {UI_TYPE_NOTICE, "公告"},
    {UI_TYPE_LOGIN_NOTICE, "公告"},
};

struct Openers : CXSingleton<Openers> {
    std::map<eUIType, ScreenOpener> byType;
};

void tellThatItIsToCome(eUIType type) {
    const auto* row = std::ranges::find(kToCome, type, &ScreenToCome::type);
    const std::string name = row == std::end(kToCome) ? "此功能" : row->name;
    TipsLayer::showTips(textOf("ScreenToCome", {name}));
}

}  // namespace

void addScreen(eUIType type, ScreenOpener opener) {
    Openers::GetInstance().byType[type] = std::move(opener);
}

void forgetScreens() {
    Openers::Renew();
}

bool hasScreen(eUIType type) {
    return Openers::GetInstance().byType.contains(type);
}

bool openScreen(eUIType type, const engine::Value& with) {
    const auto& openers = Openers::GetInstance().byType;
    const auto found = openers.find(type);
    if (found == openers.end()) {
        tellThatItIsToCome(type);
        return false;
    }
    const ScreenOpener opener = found->second;
    opener(with);
    return true;
}

std::span<const ScreenToCome> screensToCome() {
    return kToCome;
}

}  // namespace game
