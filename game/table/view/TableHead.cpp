/*
 * Shows one player in two places at once: on his panel, and on his arm of the board, which lights
 * up in his turn and darkens when he is out. The parts are looked up by name at each call, while
 * the badge, the clock's ring and the present tag are kept between calls. showClock() drives the
 * turn lights too, so they go on and off together with the clock.
 */
#include "game/table/view/TableHead.h"

#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"
#include "game/board/motion/SceneEffect.h"
#include "game/board/view/ChessSprite.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/shell/widgets/Head.h"

namespace game {
namespace {

using engine::find;
using engine::show;

constexpr const char* kClock = "UI/GameUI/Time.csb";
constexpr int kSeconds = 20, kFramesPerSecond = 30, kEffectZ = 100;

// By what is left: up to so many seconds.
constexpr struct {
    int seconds;
    engine::Colour colour;
} kHurry[] = {{5, {255, 90, 69}}, {9, {255, 210, 62}}, {kSeconds, {102, 255, 0}}};

struct Tag {
    const char *picture, *animation;
    bool isOut;
};
// Indexed by the number of the HeadTag, so the rows must keep the order of that enum.
constexpr Tag kTags[] = {
    {"AtlasSiguo/sp_tag_offline.png", "UI/GameUI/animation_duanxian.csb", false},
    {"AtlasSiguo/sp_tag_dead.png", "UI/GameUI/animation_zhenwang.csb", true},
    {"AtlasSiguo/sp_tag_touxiang.png", "UI/GameUI/animation_touxiang.csb", true},
    {"AtlasSiguo/sp_tag_run.png", "UI/GameUI/animation_taopao.csb", true},
};

// Fades down and up again in 1.2 seconds, without end. It is started once and goes on while the
// light is hidden; showTurn() merely switches visibility.
void breathe(engine::Node* light) {
    using namespace engine;
    if (light) light->run(forever(seq(fadeTo(0.6f, 110), fadeTo(0.6f, 255))));
}

bool isMyGuestAccount(std::uint32_t uin) {
    return uin == PlayerModel::GetInstance().GetMyUin() &&
           LoginInfoManager::GetInstance().getLoginType() == LoginType::Guest;
}

}  // namespace

TableHead::TableHead(engine::Node* panel, engine::Node* arm) : panel_(panel), arm_(arm) {
    badge_ = VipLevelNode::create(part("Vip"), {}, 0, false);
    if (badge_) badge_->setScale(0.6f);
    breathe(part("Turn"));
    breathe(find(arm_, "Light"));
}

engine::Node* TableHead::part(std::string_view name) const {
    return find(panel_, name);
}

// --- the player

void TableHead::show(bool visible) {
    engine::show(panel(), visible);
}

void TableHead::showFace(bool visible) {
    for (const char* shown : {"ImageFrame", "ImageHead", "Image_headItem", "Vip", "Plate"})
        engine::show(part(shown), visible);
}

void TableHead::showPlayer(const PlayerOnlineInfo& player, std::string_view rank, SIDE colour) {
    show(true);
    showFace(true);
    showHead(part("ImageHead"), player.strFacePath);
    showHeadFrame(part("Image_headItem"), player.iAvatarCount > 0 ? player.iAvatarID : 0);
    // A guest's own nick is withheld, and playerName() has to make do with his number.
    engine::setText(part("TextName"),
                    playerName(isMyGuestAccount(player.dwUin) ? "" : player.strDisplayNick, player.dwUin));
    engine::setText(part("TextJunxian"), rank);
    engine::setPicture(part("Stone"), chessPlate(colour, false));
    if (!badge_) return;
    badge_->SetData(player.dwUin, false);
    badge_->InitView();
}

// --- the clock

void TableHead::showTurn(bool his) {
    engine::show(part("Turn"), his);
    engine::show(part("Clock"), his);
    engine::show(find(arm_, "Light"), his);
}

void TableHead::showClock(std::optional<int> secondsLeft) {
    showTurn(secondsLeft.has_value());
    if (!secondsLeft) {
        // The ring is stopped but kept, so that the next turn can start it again.
        if (ring_) ring_->stop();
        return;
    }
    engine::Node* digits = part("TextSeconds");
    engine::setText(digits, std::to_string(std::max(*secondsLeft, 0)));
    // With 25 seconds left the digits say 25 while the ring waits at its first frame. The clamp
    // also guarantees that a row of kHurry fits, because the last one reaches to kSeconds.
    const int left =
        std::clamp(*secondsLeft, 0, kSeconds);  // of the ring, which stays full while there is more
    const auto hurry = std::ranges::find_if(kHurry, [left](const auto& it) { return left <= it.seconds; });
    engine::setColour(digits, hurry->colour);
    if (digits && left <= kHurry[0].seconds)
        digits->run(engine::seq(engine::scaleTo(0.1f, 1.3f), engine::scaleTo(0.2f, 1)));

    // The ring begins at 20 seconds, so 12 left means frame (20 - 12) * 30 = 240.
    const int frame = (kSeconds - left) * kFramesPerSecond;
    if (ring_)
        ring_->playFrom(frame);
    else
        ring_ = engine::playFrom(part("Ring"), kClock, frame);
}

// --- what has become of him

void TableHead::showTag(TableView::HeadTag kind) {
    // Stores the new tag and compares the old one in a single step. The same tag again changes
    // nothing and plays no second scene, until hideTag() has cleared it.
    if (std::exchange(tag_, kind) == kind) return;
    const Tag& tag = kTags[int(kind)];
    engine::setPicture(part("Image_tag"), tag.picture);
    engine::show(part("Image_tag"), true);
    engine::show(part("Image_tagMask"), true);
    engine::show(find(arm_, "Dark"), tag.isOut);
    if (panel_) playAnimation(tag.animation, *panel_, {.at = {}, .z = kEffectZ});
}

void TableHead::hideTag() {
    tag_.reset();
    engine::show(part("Image_tag"), false);
    engine::show(part("Image_tagMask"), false);
    engine::show(find(arm_, "Dark"), false);
}

void TableHead::showOffline(bool offline) {
    constexpr float kNoticed = 3;
    engine::Node* mark = part("Offline");
    engine::show(mark, offline);
    if (!mark) return;
    // A hiding still pending from an earlier call would cut the new mark short: shown at 0 and
    // again at 2 seconds, it would vanish at 3 instead of 5.
    mark->stopActions();
    if (offline) mark->run(engine::seq(engine::delay(kNoticed), engine::show(false)));
}

}  // namespace game
