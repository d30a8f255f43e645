/*
 * Shows a player's head, his level in picture digits and a row of reward cells, with a sound. The
 * constructor copies what it needs from the player and takes over the rewards, so Start can fill
 * the widgets without the caller's objects.
 */
#include "game/screens/result/LevelUpUILayer.h"

#include "game/log/Log.h"
#include "game/playing/Playing.h"
#include "game/screens/common/PictureNumber.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/widgets/Grid.h"
#include "game/shell/widgets/Head.h"
#include "game/sound/SoundManager.h"

namespace game {

LevelUpUILayer::LevelUpUILayer(const PlayerOnlineInfo& player, std::vector<ItemCount> rewards)
    : UIBaseLayer({.type = UI_TYPE_LEVEL_UP, .popUp = true},
                  {.layout = isPlayed(Play::FlipVariant) ? "UI/GameResultUI/LevelUpShu.csb"
                                                         : "UI/GameResultUI/LevelUp.csb",
                   .widgets = {{"sp_head", &m_spHead},
                               {"sp_level", &m_spLevel},
                               {"prize", &m_prize},
                               {"btn_close", &LevelUpUILayer::Hide}},
                   .timelines = {{"", "UI/GameResultUI/Honour.csb", "once", false},
                                 {"FileNode_1", "EffectCsb/effect_SJ_juhua.csb", "once", false}}}),
      m_strHeadPath(player.strFacePath),
      m_nLevel(player.iLevel),
      m_rewards(std::move(rewards)) {}

void LevelUpUILayer::Start() {
    constexpr float kCell = 100;
    note("LevelUpUILayer::InitView path = " + m_strHeadPath);
    SoundManager::playSoundWithFilePath("music/level_up.mp3");
    showHead(m_spHead, m_strHeadPath);
    // A negative level would become a huge number in the unsigned cast, so it is shown as 0.
    showNumber(*m_spLevel, "AtlasCommon/sp_", std::uint64_t(std::max(m_nLevel, 0)), 21);
    // The loop below runs over the grids but reads the rewards by the same index, so there must
    // not be more grids than rewards.
    EnsureGridCount(m_prize, m_grids, int(m_rewards.size()));
    for (std::size_t i = 0; i < m_grids.size(); ++i) {
        m_grids[i]->SetData(viewOf(m_rewards[i]));
        // Centres the row on x = 0: three cells stand at -100, 0 and 100, two at -50 and 50.
        m_grids[i]->setPosition({kCell * (float(i) - float(m_grids.size() - 1) / 2), 0});
        m_grids[i]->setScale(0.84f);
    }
}

}  // namespace game
