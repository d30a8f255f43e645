/*
 * Shows the player's last game as a card and hands a picture of that card to a messaging service.
 * The constructor settles layout, orientation and service; Start then fills the card from the
 * player and result models. A tap runs Share, which hides the buttons and asks the stage for a
 * capture. OnScreenShot gets the file some frames later, turns it for the flip variant and passes
 * it to Sharing. Success comes back as a notice, after which LimitFeed may disable the feed
 * button.
 */
#include "game/screens/share/ShareUILayer.h"

#include "engine/assets/Files.h"
#include "engine/scene/Picture.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Ui.h"
#include "game/board/messages/GameManager.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/device/DeviceUtils.h"
#include "game/flip/table/FanfanGameUILayer.h"
#include "game/models/LoginModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/sharing/Sharing.h"
#include "game/notices/Replays.h"
#include "game/playing/Playing.h"
#include "game/screens/common/MatchBadge.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/screens/result/GameReportUILayer.h"
#include "game/screens/result/ResultPlayers.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/widgets/Head.h"
#include "game/shell/widgets/Once.h"
#include "game/shell/widgets/Upright.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

// The flip variant is asked first, so it keeps its own layout whatever the match mode says. The
// constructor sets m_isUpright by the same question, and the two must agree: ShowFanFanData looks
// for head_0 and head_1, ShowSiGuoData for a single head.
const char* layoutOfTheGame() {
    if (isPlayed(Play::FlipVariant)) return "UI/ShareUI/ShareShu.csb";
    return MatchModel::IsMatchMode() ? "UI/ShareUI/ShareMatch.csb" : "UI/ShareUI/Share.csb";
}

LoginType login() {
    return LoginInfoManager::GetInstance().getLoginType();
}

// Why he can't share anything; else nothing.
std::string obstacle() {
    if (LoginModel::IsZankPlatform() && !LoginModel::IsZankInstalled()) return textOf("zank_not_install");
    return login() == LoginType::Guest ? textOf("guest_share_tips") : "";
}

// The stage lies on its side while the phone is held upright.
bool turnUpright(const std::string& picture) {
    // Pictures are written to the same path again and again, so an earlier one may still be cached
    // under it.
    engine::sheets().forget(picture);
    const auto shot = engine::Picture::create(picture);
    if (!shot) return false;
    // Width and height change places: a shot of 1136 x 640 becomes 640 x 1136. The shot is put in
    // the middle of the new area and turned there, and the result replaces the file it came from.
    const engine::Size upright{shot->size().height, shot->size().width};
    shot->setRotation(90);
    shot->setPosition({upright.width / 2, upright.height / 2});
    const auto tree = engine::make<engine::Node>();
    tree->add(shot);
    return engine::stage().save(*tree, upright, picture);
}

}  // namespace

// The base is built before the members, so it gets the addresses of m_buttons and m_btnFeed before
// their nullptr defaults are set. It may fill them only later, or the defaults would wipe out what
// it found.
ShareUILayer::ShareUILayer()
    : UIBaseLayer({.type = UI_TYPE_SHARE, .replace = true},
                  {.layout = layoutOfTheGame(),
                   .widgets = {{"bot", &m_buttons},
                               {"btn_back", &ShareUILayer::OnBtnBackClick},
                               {"btn_haoyou", once([this] { Share(Friend); })},
                               {"btn_pengyouquan", &m_btnFeed, once([this] { Share(Feed); })}},
                   .notices = {{NOTIFY_ON_SHARE_SUCCESS, &ShareUILayer::OnShareSuccess}},
                   .timelines = {{}}}),
      m_isUpright(isPlayed(Play::FlipVariant)),
      m_isLurvi(login() == LoginType::Lurvi) {}

std::string ShareUILayer::picture() {
    const std::string shared = Utils::getSDCardDirectory();
    // writable() has to end with a slash of its own, since only the shared directory gets one
    // here.
    return (shared.empty() ? engine::files().writable() : shared + "/") + "VESK_Share.jpg";
}

// --- what is on the picture

void ShareUILayer::Start() {
    ShowService();
    LimitFeed();
    m_isUpright ? ShowFanFanData() : ShowSiGuoData();
}

void ShareUILayer::ShowService() {
    for (const char* name : {"sp_lrvfri", "sp_pengyouquan"}) show(FindChildNode(name), m_isLurvi);
    for (const char* name : {"sp_zankfri", "sp_pelmo"}) show(FindChildNode(name), !m_isLurvi);
}

void ShareUILayer::ShowSiGuoData() {
    showReport(*m_pRootNode, GameManager::GetInstance().gameData());
    ShowPlayer(FindChildNode("head"), PlayerModel::GetInstance().GetMyUin());
    engine::Node* badge = m_pRootNode->findIfAny("DuanWei");
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    // The badge is null in a layout without one. Where there is one but my info is missing, it is
    // hidden before the return, so the layout's sample doesn't pass for a rank.
    show(badge, me != nullptr);
    if (!badge || !me) return;
    const auto& mine = me->stMatchInfo.astMatchInfoData[0];
    showMatchBadge(badge, {mine.iMatchCurrRank, mine.iMatchCurrStar});
}

void ShareUILayer::ShowFanFanData() {
    standUpright(m_pRootNode);
    const GameOutcome outcome = GameOutcome::Read();
    ShowPlayer(FindChildNode("head_0"), outcome.players[0].uin);
    ShowPlayer(FindChildNode("head_1"), outcome.players[1].uin);
    ShowLastPosition();
}

void ShareUILayer::ShowPlayer(engine::Node* place, std::uint32_t uin) {
    const PlayerOnlineInfo* player = PlayerModel::GetInstance().GetPlayerInfo(uin);
    if (!place || !player) return;
    // The login type tells only of my own account, hence the comparison of uins. For a guest the
    // nick is dropped, and playerName makes do with the uin, as in V10001.
    const bool isGuest = uin == PlayerModel::GetInstance().GetMyUin() && login() == LoginType::Guest;
    engine::setText(place->find("txt_name"), playerName(isGuest ? "" : player->strDisplayNick, uin));
    engine::setText(place->findIfAny("txt_level"), "LV " + std::to_string(player->iLevel));
    // A score without a rank leaves the layout's text as it is.
    if (const auto* rank =
            GameResultModel::GetInstance().GetMilitaryRankByScore(militaryScore(*player, true)))
        engine::setText(place->findIfAny("txt_junxian"), rank->name);
    showHead(place->find("sp_head"), player->strFacePath);
    VipLevelNode::create(place->find("Node_vip"), {}, uin, false);
}

// The table has kept a picture of its end. The board lies in the middle of that; its rim stays out.
void ShareUILayer::ShowLastPosition() {
    constexpr engine::Size kBoard{744, 584};
    auto* place = FindChildNode<engine::Picture>("sp_screenshot");
    const std::string file = engine::files().writable() + FanfanGameUILayer::kScreenshot;
    engine::sheets().forget(file);
    const auto shot = engine::files().exists(file) ? engine::sheets().file(file) : std::nullopt;
    if (!shot || !place) return;

    const engine::Size stage = engine::stage().size(), pixels = shot->size();
    // kBoard is in stage units, the file in pixels. With a stage of 1136 x 640 and a file of 2272
    // x 1280, size is 1488 x 1168 and the cut starts at 392, 56.
    const engine::Size size{kBoard.width * pixels.width / stage.width,
                            kBoard.height * pixels.height / stage.height};
    // Taken before show() below, because the new picture may bring a size of its own.
    const engine::Size shown{place->size().width * place->scale().x, place->size().height * place->scale().y};
    place->show(*engine::sheets().file(
        file, engine::Rect{(pixels.width - size.width) / 2, (pixels.height - size.height) / 2, size.width,
                           size.height}));
    place->setRotation(90);
    // After the quarter turn the picture's width runs along the screen's height, so the x scale
    // comes from shown.height and the y scale from shown.width.
    place->setScale({shown.height / size.width, shown.width / size.height});
}

// --- sharing

void ShareUILayer::Share(Target target) {
    if (const std::string why = obstacle(); !why.empty()) return MessageBoxUILayer::ShowMessage(why);
    Sharing::GetInstance().awaitAnswer(Letter::Picture);
    GameResultModel::GetInstance().lastGame.m_nShareTarget = target;
    show(m_buttons, false);
    TipsLayer::RemoveTipsLayer(engine::stage().scene());  // else it is on the picture
    // The layer goes along with the request: if it is closed before the capture is done, nothing
    // is shared.
    engine::stage().capture(picture(), this, [this, target](bool done, const std::string& file) {
        OnScreenShot(done, file, target);
    });
}

void ShareUILayer::OnScreenShot(bool done, const std::string& file, Target target) {
    // Comes before the checks, so the buttons return after a failed capture too.
    show(m_buttons, true);
    if (m_isUpright) show(FindChildNode("sp_logo"), false);  // for the rest of its life
    if (!done || (m_isUpright && !turnUpright(file))) return;
    const ShareKind toFriend = m_isLurvi ? SHARE_LURVI_FRIEND : SHARE_ZANK_FRIEND;
    const ShareKind toFeed = m_isLurvi ? SHARE_LURVI_FEED : SHARE_ZANK_FEED;
    Sharing::GetInstance().shareToLurviAndZank(file, target == Friend ? toFriend : toFeed);
}

void ShareUILayer::OnShareSuccess() {
    LimitFeed();
    TipsLayer::showTips(textOf("ShareSuccessTips"));
}

// One picture of a game is enough for all who read the feed.
void ShareUILayer::LimitFeed() {
    // This only disables, never enables. The mark belongs to the last game and not to the screen,
    // so Start has to look at it as well as OnShareSuccess.
    if (GameResultModel::GetInstance().lastGame.m_bSharedToFeed) engine::setEnabled(m_btnFeed, false);
}

}  // namespace game
