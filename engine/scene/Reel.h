// The timeline of a scene file: named animations, 30 frames a second.
//
//     auto reel = Reel::load("UI/ShareUI/Share.csb");    // null when the file is missing
//     node->run(reel);                                   // tracks find their nodes by name below it
//     reel->onEnd([this] { open(); });                   // may be set, replaced and cleared at any time
//     reel->play("once");
//
// The end is never reported from within `play`. A loop reports it at each wrap. An animation that the file
// doesn't have, or a file without a timeline, is a run of one frame, so that nothing that waits for an end
// can hang.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/scene/Node.h"

namespace engine {

class Reel : public Ref {
public:
    static Own<Reel> load(std::string_view sceneFile);
    ~Reel() override;

    void play(std::string_view animation, bool loop = false);
    void playFrom(int frame, bool loop = false);  // to the last frame of the file
    void stop();                                  // the nodes keep the look of that moment
    bool playing() const;
    void setSpeed(float factor);
    void onEnd(std::function<void()> call);

private:
    friend class Node;
    Reel();
    void bind(Node& node);
    void step(float seconds);
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
