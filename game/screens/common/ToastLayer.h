// A short message that rises into view, stays two seconds and fades. Several may float at once.
//
//     ToastLayer::show(textOf("NoFileUpLoad"));
//
// TipsLayer.h has the other kind, of which a node shows one at a time.
#pragma once

#include "game/shell/screens/AbstractLayer.h"

namespace game {

class ToastLayer : public AbstractLayer {
public:
    static void show(std::string_view text);

    explicit ToastLayer(std::string_view text);
    void setMessage(std::string_view text);  // another one, for what is left of its time

private:
    void onCreate() override;
    void onStart() override;
    void onTouchOutside() override {}

    std::string m_strText;
};

}  // namespace game
