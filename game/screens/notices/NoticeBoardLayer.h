// A notice that lies above everything until it has been read: a title, and lines that scroll.
//
//     NoticeBoardLayer::showDialog(this, *scene, {{"title", "公告"}, {"context", "$今晚维护$请先退出$"}}, 10);
//
// It closes with its button, and also by itself where it is given some seconds.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "engine/scene/Scene.h"
#include "engine/ui/ListView.h"

namespace game {

// An engine object that wants to know when the notice has been read. One that is gone by then isn't told.
class NoticeBoardListner {
public:
    virtual ~NoticeBoardListner() = default;
    virtual void onNoticeBoardDialogExitClick(engine::Node& sender) = 0;
};

class NoticeBoardLayer : public engine::Layer {
public:
    // Null when there is nothing to show. `listener` may be null.
    static NoticeBoardLayer* showDialog(NoticeBoardListner* listener, engine::Node& parent,
                                        const engine::Value& content, float autoCloseSeconds = 0);
    static NoticeBoardLayer* findDialog(const engine::Node& parent);  // the topmost; null: none is open

    NoticeBoardLayer(NoticeBoardListner* listener, const engine::Value& content, float autoCloseSeconds);
    void removeDialogLayerWithAnim();

private:
    static std::string SetTitleContain(const std::string& text);              // up to the first "$"
    static std::vector<std::string> SetShowContain(const std::string& text);  // what stands between two "$"
    void onEnterFinished() override;
    void onExitClick(engine::Widget& button);

    engine::Weak<engine::Ref> m_listener;
    const float m_autoCloseSeconds;
    engine::Node* m_background = nullptr;
    engine::Node* m_title = nullptr;
    engine::ListView* m_lines = nullptr;
    engine::Widget* m_ok = nullptr;
};

}  // namespace game
