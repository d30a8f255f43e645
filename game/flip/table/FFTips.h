// The strip above the flip variant's board, where the player reads what he ought to know. One tip shows at a time.
//
//     FFTips tips(*find(root, "Image_tips"));
//     tips.ShowGameStateTips();                      // until another one comes
//     tips.ToastOvertimeTips(true, 2);
#pragma once

#include <functional>
#include <initializer_list>
#include <string>

#include "engine/scene/Node.h"

namespace game {

class FFTips : public engine::Ref {
public:
    explicit FFTips(engine::Node& strip);

    void ShowGameStateTips();                                   // while colours are sought
    void ShowCustomTips(const std::string& text, int seconds);  // unless another tip is being read
    void ToastOvertimeTips(bool mine, int times, std::function<void()> then);
    void ToastRepeatMoveTips(bool mine, int repeats, int steps, int mostRepeats);
    void HideTips();

private:
    using Texts = std::initializer_list<std::pair<const char*, std::string>>;  // by widget
    void show(const char* tip, const Texts& texts);
    void hideAfter(float seconds, std::function<void()> then = {});

    const engine::Own<engine::Node> strip_;
};

}  // namespace game
