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
//
// In the file, animations and tracks stand at the top. All are optional; an animation needs no tracks:
//
//     <anim name="once" from="0" to="30"/>
//     <track node="light" property="rotation">
//       <key frame="0" value="0"/>
//       <key frame="30" value="360"/>
//     </track>
//
// A track without `node` moves the node that the reel runs on. The properties x, y, scale, scalex, scaley,
// rotation and opacity change evenly between keys; visible (0 or 1) jumps.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/scene/Action.h"

namespace engine {

class Reel : public Action {
public:
    struct Film;  // what the file says

    static Own<Reel> load(std::string_view sceneFile);
    explicit Reel(std::shared_ptr<const Film> film);
    ~Reel() override;

    void play(std::string_view animation, bool loop = false);
    void playFrom(int frame, bool loop = false);  // to the last frame of the file
    void stop() override;                         // the nodes keep the look of that moment
    bool playing() const;
    void setSpeed(float factor);
    void onEnd(std::function<void()> call);

    void start(Node& node) override;
    float step(Node& node, float seconds) override;  // never ends: another animation may follow

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
