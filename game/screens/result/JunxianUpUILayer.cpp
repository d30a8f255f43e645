/*
 * Plays a sound and shows the picture and name of the military rank that the player's present
 * score gives him. init works both out and keeps them as strings; Start only puts them on the
 * widgets, so init has to succeed first. The mode being played picks the score as well as the
 * layout.
 */
#include "game/screens/result/JunxianUpUILayer.h"

#include "engine/ui/Ui.h"
#include "game/board/result/GameResultModel.h"
#include "game/log/Log.h"
#include "game/models/player/PlayerModel.h"
#include "game/playing/Playing.h"
#include "game/screens/result/ResultPlayers.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/sound/SoundManager.h"

namespace game {

JunxianUpUILayer::JunxianUpUILayer()
    : UIBaseLayer({.type = UI_TYPE_LEVEL_UP, .popUp = true},
                  {.layout = isPlayed(Play::FlipVariant) ? "UI/GameResultUI/JunxianUpShu.csb"
                                                         : "UI/GameResultUI/JunxianUpHeng.csb",
                   .widgets = {{"btn_continue", &JunxianUpUILayer::Hide}},
                   .timelines = {{"", "UI/GameResultUI/Honour.csb", "once", false},
                                 {"FileNode_1", "EffectCsb/effect_SJ_juhua.csb"}}}) {}

bool JunxianUpUILayer::init() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    // Null in two cases: the player's own info isn't there, or his score finds no rank. Both end
    // in the same refusal below.
    const auto* rank = me ? GameResultModel::GetInstance().GetMilitaryRankByScore(
                                militaryScore(*me, isPlayed(Play::FlipVariant)))
                          : nullptr;
    if (!rank) {
        fault("JunxianUpUILayer::InitView empty!");
        return false;
    }
    // Pictures go by the rank's id: id 7 gives AtlasCommon/7.png.
    m_strPicture = "AtlasCommon/" + std::to_string(rank->id) + ".png";
    m_strName = rank->name;
    return true;
}

void JunxianUpUILayer::Start() {
    SoundManager::playSoundWithFilePath("music/level_up.mp3");
    engine::setPicture(FindChildNode("sp_junxian"), m_strPicture);
    engine::setText(FindChildNode("txt_junxian"), m_strName);
}

}  // namespace game
