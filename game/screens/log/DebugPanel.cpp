/*
 * Keeps the latest log lines and shows them on demand. DebugInfo holds the lines, and the panel is
 * only a view: opening one replays what is kept, and from then on addLog writes to both. The scene
 * owns the panel while DebugInfo has a weak reference, so a panel that goes away with its scene
 * simply counts as not shown.
 */
#include "game/screens/log/DebugPanel.h"

#include <algorithm>

#include "engine/assets/Log.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"

namespace game {
namespace {

constexpr int kAboveAll = 20000;
constexpr engine::Colour kBlack{0, 0, 0}, kWhite{255, 255, 255}, kRed{255, 0, 0}, kGrey{166, 166, 166};
// Six entries, for levels 0 to 5. A level outside them is clamped in addText: 7 turns grey and -1
// black.
constexpr engine::Colour kColours[] = {kBlack, kWhite, kWhite, kWhite, kRed, kGrey};  // by level

}  // namespace

// --- the panel

DebugPanel::DebugPanel() : ColourLayer({0, 0, 0, 128}) {
    // Five sixths of the stage each way: 1136 wide gives about 947, with some 95 left free on
    // either side.
    constexpr float kShare = 1 / 1.2f;
    const engine::Size stage = engine::stage().size(), panel{stage.width * kShare, stage.height * kShare};
    setSize(panel);
    setPosition({(stage.width - panel.width) / 2, (stage.height - panel.height) / 2});

    const auto lines = engine::make<RichTextUI>();
    lines->setSize(panel);
    lines->followEnd();
    m_lines = lines.get();
    add(lines);

    const auto close = engine::make<engine::Button>();
    close->setNormal("AtlasCommon/btn_close.png");
    close->setAnchor({1, 1});
    close->setPosition({panel.width, panel.height});
    close->onClick([this](engine::Widget&) {
        // Called through a copy, because the listener may remove the panel, and closed_ would then
        // be destroyed while it still runs.
        if (const auto closed = closed_) closed();
    });
    add(close);

    auto listener = engine::make<engine::TouchListener>();  // the game below waits
    listener->began = [](const engine::Touch&) { return true; };
    listen(listener);
}

void DebugPanel::addText(int level, const std::string& text) {
    constexpr int kItems = 2;  // the text and the end of its line
    while (m_lines->getElementsCount() >= kMostLines * kItems) m_lines->removeElement(0);
    m_lines->pushBackElement(
        {.colour = kColours[std::clamp(level, 0, 5)],
         .what = RichItemText{.text = text, .fontName = "Font/FZZhunYuan-M02S.TTF", .fontSize = 18}});
    m_lines->insertNewLine();
}

// --- what is kept

void DebugInfo::addLog(int level, const std::string& text) {
    // Makes room before it adds, so after 129 lines the second is the oldest kept.
    if (m_lines.size() >= DebugPanel::kMostLines) m_lines.pop_front();
    m_lines.push_back({level, text});
    if (DebugPanel* panel = m_panel.get()) panel->addText(level, text);
}

void DebugInfo::showDebugPanel() {
    if (m_panel) return engine::warn("debug panel has show!!!");
    engine::Scene* scene = engine::stage().scene();
    if (!scene) return;
    const auto panel = engine::make<DebugPanel>();
    // Filled before it joins the scene, so the first layout already has all the lines.
    for (const Line& line : m_lines) panel->addText(line.level, line.text);
    scene->add(panel, kAboveAll);
    m_panel = panel;
}

void DebugInfo::hideDebugPanel() {
    if (!m_panel) return engine::warn("debug panel is not show!!!");
    m_panel.get()->removeFromParent();
    m_panel = {};
}

// The listener lives in the panel, so it has to be set after showDebugPanel, and again for each
// new panel. With none open it is dropped.
void DebugInfo::setCloseListener(std::function<void()> closed) {
    if (DebugPanel* panel = m_panel.get()) panel->setCloseListener(std::move(closed));
}

}  // namespace game
