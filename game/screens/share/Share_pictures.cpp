/*
 * Sets up invented games and opens the share screen on them, for a list of named pictures. play()
 * fills the models that the screen reads, share() and shareUpright() open the screen, and sent()
 * goes on to tap the friend button and lay the resulting file over the stage. Much of this runs
 * later on the ticker, so a picture in kShare has to wait longer than the delays of its steps.
 */
#include "engine/assets/Files.h"
#include "engine/draw/Texture.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Picture.h"
#include "engine/scene/Stage.h"
#include "game/board/messages/GameManager.h"
#include "game/board/result/GameResultModel.h"
#include "game/flip/table/FanfanGameUILayer.h"
#include "game/models/MatchModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/screens/share/ShareUILayer.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

constexpr std::uint32_t kOpponent = 90001;

void play(std::int32_t scene) {
    GameData& game = GameManager::GetInstance().gameData();
    game.kills = 14;
    game.reportRecord = {0, 0, 1, 0, 1, 1, 2, 0, 1, 2, 0, 1, 0, 2};
    game.reportScore = {190, 50, 240};
    auto& players = PlayerModel::GetInstance();
    players.AddPlayerInfo(kOpponent).strDisplayNick = "千里走单骑";
    // The badge of the ranked match reads this same first entry.
    auto& mine = players.AddPlayerInfo(players.GetMyUin()).stMatchInfo.astMatchInfoData[0];
    mine.iMatchCurrRank = 4;
    mine.iMatchCurrStar = 3;
    auto& table = TableSession::GetInstance();
    table.setCurGameSceneID(scene);
    table.m_adwSeatUin = table.m_adwSeatUinKept = {players.GetMyUin(), kOpponent};
    // The last game gets the same two players as the seats, for the two heads of the upright card.
    GameResultModel::GetInstance().lastGame.players = table.m_adwSeatUin;
}

auto share(std::int32_t scene) {
    // The scene is copied into the lambda, which runs after share() has returned.
    return [scene] {
        play(scene);
        openScreen(ways::Share);
        // The layout is chosen while the screen opens, so the scene can be reset at once and
        // doesn't leak into the next picture.
        TableSession::GetInstance().setCurGameSceneID(0);
    };
}

// The table takes a picture of its end first.
void shareUpright() {
    play(41087);
    SelectFieldModel::GetInstance().SetFanfanMode(true);
    auto& game = CXGameLogic::GetInstance();
    game.Initialize();
    game.m_GameRule.StartGame(0);
    game.m_GameRule.OpenChess({1, 5}, FF_SIDE_RED, FF_CHESS_MARSHAL);
    game.m_GameRule.OpenChess({3, 6}, FF_SIDE_BLUE, FF_CHESS_MINE);
    openScreen(ways::FlipTable);
    // The delay gives the table time to be drawn. The share screen opens only from the capture's
    // callback, because it reads that file as it starts.
    engine::ticker().once(engine::stage().scene(), "end", 0.5f, [](float) {
        engine::stage().capture(engine::files().writable() + FanfanGameUILayer::kScreenshot,
                                engine::stage().scene(),
                                [](bool, const std::string&) { openScreen(ways::Share); });
    });
}

// What arrives at a friend, laid above the screen.
auto sent(std::function<void()> open) {
    return [open] {
        open();
        // For the flip variant the share screen itself opens only after 0.5, so the tap must come
        // well after that; the file then has until 2.5 to be written.
        engine::ticker().once(engine::stage().scene(), "send", 1.5f, [](float) { tap("btn_haoyou"); });
        engine::ticker().once(engine::stage().scene(), "show", 2.5f, [](float) {
            engine::sheets().forget(ShareUILayer::picture());
            const auto picture = engine::Picture::create(ShareUILayer::picture());
            if (!picture) return;
            const engine::Size stage = engine::stage().size();
            picture->setPosition({stage.width / 2, stage.height / 2});
            // The picture fills four fifths of the stage's height, whichever way it stands: on a
            // stage 640 high, one of 1136 is scaled to about 0.45.
            picture->setScale(0.8f * stage.height / picture->size().height);
            engine::stage().scene()->add(picture, 10'000);
        });
    };
}

constexpr Pictures::Manner kLater{.after = 2}, kSent{.after = 3};

const Pictures kShare = {
    "share",
    {
        {"game", share(11087)},
        {"ranked match", share(MatchModel::kScene)},
        {"flip variant", shareUpright, kLater},
        {"what a friend gets", sent(share(11087)), kSent},
        {"what a friend gets, flip variant", sent(shareUpright), kSent},
    },
};

}  // namespace
}  // namespace game
