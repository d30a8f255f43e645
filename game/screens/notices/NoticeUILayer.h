// What the operators have to say.
#pragma once

#include "engine/ui/ListView.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class NoticeUILayer : public UIBaseLayer {
public:
    enum Kind { Latest, AtLogin };  // the text of that one stands in its scene file
    explicit NoticeUILayer(int kind);

private:
    void Start() override;
    bool OnKeyReleased(int code) override;

    const int m_kind;
    engine::ListView* m_content = nullptr;
};

}  // namespace game
