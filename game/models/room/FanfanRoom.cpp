/*
 * Joins the flip game's logic to the network game and to the screens. While a room exists
 * CXGameLogic is connected to it; messages, playing state and leaving go on to GameModel, and the
 * table, message boxes and draw questions are opened from here. Boxes are put up under an owner's
 * address, either this or &refusal_, and are withdrawn by the same one.
 */
#include "game/models/room/FanfanRoom.h"

#include "engine/base/Single.h"
#include "game/bridge/UserReport.h"
#include "game/flip/messages/CXGameLogic.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/MatchingScreen.h"
#include "game/settings/player/Players.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Table.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {

FanfanRoom::FanfanRoom() {
    CXGameLogic::GetInstance().connect(*this);
}

FanfanRoom::~FanfanRoom() {
    // The singleton must not stay connected to a room that is gone, so FFGameRoom takes its place.
    CXGameLogic::GetInstance().connect(engine::single<FFGameRoom>());
}

void FanfanRoom::SendGameMsg(std::span<const std::uint8_t> frame) {
    GameModel::GetInstance().SendGameMsg(frame);
}

void FanfanRoom::setPlaying(bool playing) {
    GameModel::GetInstance().SetGameState(playing ? GAME_STATE_PLAY : GAME_STATE_NONE);
}

void FanfanRoom::leaveGame() {
    GameModel::GetInstance().ReqLeaveGame();
}

void FanfanRoom::reportWrongCount() {
    UserReport::PostPLWReportEvent("NotifyOnFFChessError");
}

// --- screens

FFGameTable* FanfanRoom::table() {
    return UIManager::GetInstance().GetUILayer<FFGameTable>(UI_TYPE_FANFAN_GAME);
}

FFGameTable* FanfanRoom::openTable() {
    if (!table()) openScreen(ways::FlipTable);
    return table();
}

// `then` must hold a function: without a matching screen it is called at once, before this
// returns.
void FanfanRoom::whenMatched(std::function<void()> then) {
    if (MatchingScreen* matching = openMatching())
        matching->ShowMatchSuccess(std::move(then));
    else
        then();
}

void FanfanRoom::joinGame() {
    UIManager& screens = UIManager::GetInstance();
    // A table without a matching or result screen is a game going on, and stays. Otherwise the
    // screens are cleared first, since openTable would keep a table that it finds.
    if (table() && !openMatching() && !screens.GetUILayer(UI_TYPE_GAME_RESULT)) return;
    screens.ClearAllUILayer();
    openTable();
    SoundManager::stopMusic();
}

// --- questions

void FanfanRoom::ask(const std::string& text, std::function<void()> yes) {
    MessageBoxUILayer::Ask(text, this, std::move(yes));
}

void FanfanRoom::askForDraw(std::uint32_t opponent) {
    const PlayerOnlineInfo* player = Players::GetInstance().find(opponent);
    if (!player) return;
    // The answer captures nothing of this room and goes through the singleton, so it does not need
    // the room to be there still.
    GameModel::GetInstance().questions.ask(
        opponent, {.name = nameOf(*player), .text = textOf("ReqPeaceTip"), .answer = [](bool yes) {
                       CXGameLogic::GetInstance().OnReqDrawCallback(yes);
                   }});
}

void FanfanRoom::tellDrawRefused(std::uint32_t opponent) {
    if (const PlayerOnlineInfo* player = Players::GetInstance().find(opponent))
        MessageBoxUILayer::ShowMessage(
            {.text = nameOf(*player) + textOf("deny_draw_tips"), .answer = {&refusal_, [](int) {}}});
}

void FanfanRoom::withdrawDraw() {
    // With an owner of its own the refusal can go while boxes put up by ask stay.
    MessageBoxUILayer::Withdraw(&refusal_);
    UIManager::GetInstance().Close(UI_TYPE_SUR_FOR_PEACE);
}

// Questions wait in three places: the boxes of ask, the refusal with the draw screen, and what
// askForDraw has handed to GameModel.
void FanfanRoom::withdrawQuestions() {
    MessageBoxUILayer::Withdraw(this);
    withdrawDraw();
    GameModel::GetInstance().questions.forget();
}

}  // namespace game
