/*
 * Shows the log panel and the rich text with samples, each over a plain screen so that colours and
 * edges can be judged against a real background.
 */
#include "engine/scene/Stage.h"
#include "engine/ui/Layouts.h"
#include "game/screens/log/DebugPanel.h"
#include "game/shell/screens/Pictures.h"

namespace game {
namespace {

void showLog() {
    engine::stage().scene()->add(engine::loadLayout("UI/Kit/Screen.csb"));
    // Released when the function ends. The panel stays, as the scene owns it by then.
    const auto info = engine::make<DebugInfo>();
    // i % 6 runs through all the levels and their colours. Every seventh line is longer and partly
    // Chinese, to try the breaking of lines.
    for (int i = 1; i <= 40; ++i)
        info->addLog(i % 6, "2026-03-05 09:07:05.042 I NET(NetManager.cpp:" + std::to_string(i) +
                                "):the line to the room is lost, and comes back" +
                                (i % 7 ? "" : " after some time, when nobody expects it any more 断线重连"));
    info->showDebugPanel();
}

void showRichText() {
    engine::stage().scene()->add(engine::loadLayout("UI/Kit/Screen.csb"));
    const auto view = engine::make<RichTextUI>();
    view->setSize({420, 300});
    view->setPosition({120, 180});
    view->pushBackElement(
        {.colour = {255, 240, 200}, .what = RichItemText{.text = "司令吃掉了军长，", .fontSize = 28}});
    // The first two texts take about 8 * 28 + 5 * 36 = 404 of the 420, so the link no longer fits
    // beside them and falls on the next line.
    view->pushBackElement(
        {.colour = {255, 120, 90}, .what = RichItemText{.text = "红方获胜！", .fontSize = 36, .outline = 2}});
    view->pushBackElement({.what = RichItemImage{"AtlasCommon/coin.png"}});
    view->pushBackElement(
        {.colour = {150, 220, 255},
         .what = RichItemText{
             .text = "再看一遍", .fontSize = 28, .linkLine = 2, .linkLineColour = {150, 220, 255}}});
    engine::stage().scene()->add(view);
}

const Pictures kLog = {
    "log",
    {
        {"panel", showLog, {.from = From::EmptyScene}},
        {"rich text", showRichText, {.from = From::EmptyScene}},
    },
};

}  // namespace
}  // namespace game
