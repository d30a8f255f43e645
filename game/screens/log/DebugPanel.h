// What the client logs, on the screen: for who develops it and has only a phone in his hand.
#pragma once

#include <deque>
#include <string>

#include "engine/scene/Scene.h"
#include "game/screens/log/RichTextUI.h"

namespace game {

// Lies above everything, and shows the lines in the colours of their levels.
class DebugPanel : public engine::ColourLayer {
public:
    static constexpr int kMostLines = 128;

    DebugPanel();
    void addText(int level, const std::string& text);
    void setCloseListener(std::function<void()> closed) { closed_ = std::move(closed); }

private:
    RichTextUI* m_lines = nullptr;
    std::function<void()> closed_;
};

// Keeps the latest lines, whether they are shown or not.
//
//     debugInfo.addLog(4, "connect failed");      // levels as ZKGLoggerService.h counts them
//     debugInfo.showDebugPanel();
class DebugInfo : public engine::Ref {
public:
    void addLog(int level, const std::string& text);
    void showDebugPanel();
    void hideDebugPanel();
    void setCloseListener(std::function<void()> closed);
    DebugPanel* panel() const { return m_panel.get(); }

private:
    struct Line {
        int level;
        std::string text;
    };
    std::deque<Line> m_lines;
    engine::Weak<DebugPanel> m_panel;
};

}  // namespace game
