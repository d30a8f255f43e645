/*
 * Builds a notice from a dictionary with a title and a context, puts it above its parent's other
 * children and takes it away again. The texts are cut at "$" in the constructor, and the panel
 * pops open once the layer has entered. The button and the timer both end in
 * removeDialogLayerWithAnim(), but only the button tells the listener.
 */
#include "game/screens/notices/NoticeBoardLayer.h"

#include <ranges>

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/shell/widgets/Plan.h"

namespace game {
namespace {

constexpr int kAboveAll = 9999;

}  // namespace

// Content that isn't a dictionary opens nothing. The parent keeps the dialog, so the pointer
// returned is good only until the notice has closed.
NoticeBoardLayer* NoticeBoardLayer::showDialog(NoticeBoardListner* listener, engine::Node& parent,
                                               const engine::Value& content, float autoCloseSeconds) {
    if (!content.is<engine::Value::Dictionary>()) return nullptr;
    const auto dialog = engine::make<NoticeBoardLayer>(listener, content, autoCloseSeconds);
    parent.add(dialog, kAboveAll);
    return dialog.get();
}

NoticeBoardLayer* NoticeBoardLayer::findDialog(const engine::Node& parent) {
    // Searched from the last child back, so that of two open notices the later one is found.
    for (const auto& child : parent.children() | std::views::reverse)
        if (auto* dialog = engine::cast<NoticeBoardLayer>(child)) return dialog;
    return nullptr;
}

NoticeBoardLayer::NoticeBoardLayer(NoticeBoardListner* listener, const engine::Value& content,
                                   float autoCloseSeconds)
    : m_listener(engine::cast<engine::Ref>(listener)), m_autoCloseSeconds(autoCloseSeconds) {
    build(*this, {.layout = "UI/NoticeBoardUI/NoticeBoardLayer.csb",
                  .widgets = {{"Sp_bg", &m_background},
                              {"Title", &m_title},
                              {"ListView", &m_lines},
                              {"Button_ok", &m_ok, &NoticeBoardLayer::onExitClick}}});
    engine::setText(m_title, SetTitleContain(content["title"].text()));
    // The first line of the scene is taken as the pattern before the list is emptied, since every
    // line is a copy of it.
    m_lines->setTemplate(m_lines->item(0));
    m_lines->removeItems();
    for (const std::string& line : SetShowContain(content["context"].text()))
        engine::setText(m_lines->addCopy(), line);
    m_lines->refresh();
    m_lines->jumpToTop();
    // Nothing is to be seen of the panel until onEnterFinished() lets it grow.
    m_background->setScale(0);

    auto everything = engine::make<engine::TouchListener>();
    everything->began = [](const engine::Touch&) { return true; };
    listen(everything);
}

// Without a "$" the whole text is the title.
std::string NoticeBoardLayer::SetTitleContain(const std::string& text) {
    return text.substr(0, text.find('$'));
}

// Each "$" ends one line and begins the next: "$a$b$" gives "a" and "b". What stands before the
// first or after the last is dropped, "$$" gives an empty line, and a text with fewer than two
// gives none.
std::vector<std::string> NoticeBoardLayer::SetShowContain(const std::string& text) {
    std::vector<std::string> lines;
    for (std::size_t begin = text.find('$'); begin != text.npos;) {
        const std::size_t end = text.find('$', begin + 1);
        if (end != text.npos) lines.push_back(text.substr(begin + 1, end - begin - 1));
        begin = end;
    }
    return lines;
}

// It pops open, and swings to rest.
void NoticeBoardLayer::onEnterFinished() {
    using engine::delay, engine::scaleTo;
    m_background->run(seq(scaleTo(0.15f, 1), delay(0.02f), scaleTo(0.1f, 0.95f), delay(0.01f),
                          scaleTo(0.11f, 1), delay(0.01f), scaleTo(0.12f, 0.98f), delay(0.01f),
                          scaleTo(0.13f, 1)));
    if (m_autoCloseSeconds > 0)
        engine::ticker().once(this, "onAutoDisappear", m_autoCloseSeconds,
                              [this](float) { removeDialogLayerWithAnim(); });
}

void NoticeBoardLayer::onExitClick(engine::Widget& button) {
    if (auto* listener = engine::cast<NoticeBoardListner>(m_listener.get()))
        listener->onNoticeBoardDialogExitClick(button);
    removeDialogLayerWithAnim();
}

void NoticeBoardLayer::removeDialogLayerWithAnim() {
    // The button is switched off first, so that a second tap during the shrinking can't tell the
    // listener again. The opening swing is stopped, as it would pull at the same scale.
    m_ok->setTouchable(false);
    m_background->stopActions();
    m_background->run(seq(engine::scaleTo(0.15f, 0), engine::call([this] { removeFromParent(); })));
}

}  // namespace game
