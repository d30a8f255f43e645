/*
 * Shows received things as cells in one or two rows, with a sound and an opening animation. Start
 * has the item list fetched anew, then fills the cells from m_received. The OK button closes the
 * layer and tells the sign-in screen, if one is open, which may then go on to its next prizes.
 */
#include "game/screens/rewards/ItemGetUILayer.h"

#include "game/models/items/ItemModel.h"
#include "game/screens/rewards/LoginRewardUILayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/widgets/Grid.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr const char* kLayout = "UI/ItemGetUI/ItemGetLayer.csb";
constexpr int kPerRow = 6;
constexpr float kStep = 120;

// One row stands in the middle; from seven items on there are two, the upper one full.
engine::Vec2 placeOf(int index, int count) {
    // Half the width of the row is taken off, so three things stand at -180, -60 and 60.
    if (count <= kPerRow) return {kStep * float(index) - kStep / 2 * float(count), -170};
    const bool isUpper = index < kPerRow;
    return {kStep * float(isUpper ? index : index - kPerRow) - kStep / 2 * kPerRow, isUpper ? -90.f : -230.f};
}

}  // namespace

ItemGetUILayer::ItemGetUILayer(const ReceivedItems& received)
    : UIBaseLayer({.type = UI_TYPE_ITEM_GET, .popUp = true, .replace = true},
                  {.layout = kLayout,
                   .widgets = {{"Node_1", &m_grids}, {"Button_ok", &ItemGetUILayer::OnBtnOkClick}},
                   .timelines = {{"Light", "EffectCsb/effect_SJ_juhua.csb"}}}),
      m_received(received) {}

void ItemGetUILayer::Start() {
    ItemModel::GetInstance().ReqGetItemList();  // it is his from now on, wherever that matters
    SoundManager::playSoundWithFilePath("music/gongxihuode.mp3");
    PlayAnimation();
    InitView();
}

void ItemGetUILayer::PlayAnimation() {
    const auto reel = engine::play(m_pRootNode, kLayout, "once");
    if (!reel) return;
    reel->setSpeed(2);
    // The callback takes itself off before it starts "loop", so it runs only once. It holds a
    // plain pointer and does not keep the reel alive.
    reel->onEnd([reel = reel.get()] {
        reel->onEnd({});
        reel->play("loop", true);
    });
}

void ItemGetUILayer::InitView() {
    const int count = int(m_received.items.size());
    // The loop indexes m_cells up to count, so the cells must be there before it.
    EnsureGridCount(m_grids, m_cells, count);
    for (int i = 0; i < count; ++i) {
        m_cells[i]->SetData(viewOf(m_received.items[i], true));
        m_cells[i]->setPosition(placeOf(i, count));
    }
}

void ItemGetUILayer::OnBtnOkClick() {
    SoundManager::playSound(SOUND_CLOSE);
    if (!m_received.message.empty()) MessageBoxUILayer::ShowMessage(m_received.message);
    // From here on no member of this layer is used; the message is read from m_received before.
    Hide();
    if (auto* signIn = UIManager::GetInstance().GetUILayer<LoginRewardUILayer>(UI_TYPE_LOGIN_REWARD))
        signIn->OnPrizesTaken();
}

}  // namespace game
