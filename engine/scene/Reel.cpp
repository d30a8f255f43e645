/*
 * Plays the timeline of a scene file on a tree of nodes. `load` reads animations and tracks into a
 * Film that isn't changed afterwards; `start` ties each track to a node by name, and `step` moves
 * the time on and sets every bound property from its keys. `play` and `playFrom` just set the
 * stretch to run and show its first frame, leaving the end to a later `step`. Time is counted in
 * frames, as a float, so that values also move between keys.
 */
#include "engine/scene/Reel.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/assets/Sax.h"
#include "engine/base/Number.h"

namespace engine {
namespace {

constexpr float kFramesPerSecond = 30;
// Added-up seconds may stop a hair short of a whole frame; without this slack an end could come
// one step late.
constexpr float kSlack = 1e-3f;  // of a frame

struct Property {
    std::string_view name;
    void (*set)(Node& node, float value);
    bool jumps = false;
};
// A setter for one axis reads the other back from the node, so tracks for x and y can run on the
// same node without undoing each other.
constexpr Property kProperties[] = {
    {"x",
     [](Node& node, float x) {
         node.setPosition({x, node.position().y});
     }},
    {"y",
     [](Node& node, float y) {
         node.setPosition({node.position().x, y});
     }},
    {"scale", [](Node& node, float scale) { node.setScale(scale); }},
    {"scalex",
     [](Node& node, float x) {
         node.setScale({x, node.scale().y});
     }},
    {"scaley",
     [](Node& node, float y) {
         node.setScale({node.scale().x, y});
     }},
    {"rotation", [](Node& node, float degrees) { node.setRotation(degrees); }},
    {"opacity",
     [](Node& node, float value) {
         // A float outside 0 to 255 can't be turned into a byte, hence the clamp. Fractions are
         // dropped.
         node.setOpacity(static_cast<std::uint8_t>(std::clamp(value, 0.f, 255.f)));
     }},
    {"visible", [](Node& node, float value) { node.setVisible(value != 0); }, true},
};

struct Key {
    int frame;
    float value;
};

struct Track {
    std::string node;
    const Property* property;
    std::vector<Key> keys;  // by frame

    // Needs at least one key, sorted by frame. Before the first key its value holds, after the
    // last one that one's. Between 0 at frame 0 and 60 at frame 30, frame 15 gives 30. Of several
    // keys on one frame the last wins, and the division is never by zero, since the next key lies
    // strictly later.
    float valueAt(float frame) const {
        const auto next =
            std::ranges::upper_bound(keys, frame, {}, [](const Key& key) { return float(key.frame); });
        if (next == keys.begin()) return next->value;
        const Key& last = next[-1];
        if (next == keys.end() || property->jumps) return last.value;
        return std::lerp(last.value, next->value, (frame - last.frame) / (next->frame - last.frame));
    }
};

struct Animation {
    std::string name;
    int from, to;
};

}  // namespace

struct Reel::Film {
    std::vector<Animation> animations;
    std::vector<Track> tracks;
    // The furthest frame named by a key or by an animation's end; `playFrom` runs up to it.
    int last = 0;
};

namespace {

// The limit keeps the distance between two keys within an int, and frame numbers small enough for
// a float to hold exactly.
int frameOf(std::string_view text) {
    constexpr int kMost = 1'000'000;  // some nine hours
    return std::clamp(numberOf<int>(text), -kMost, kMost);
}

class FilmReader final : public Sax {
public:
    explicit FilmReader(Reel::Film& film) : film_(film) {}

private:
    void opened(std::string_view element, const Attributes& attributes) override {
        if (element == "anim") {
            const int from = frameOf(attributes["from"]), to = frameOf(attributes["to"]);
            // An end before the start makes a run of one frame.
            film_.animations.push_back({std::string(attributes["name"]), from, std::max(from, to)});
            film_.last = std::max(film_.last, to);
        } else if (element == "track") {
            openTrack(attributes);
        } else if (element == "key" && track_) {
            const int frame = frameOf(attributes["frame"]);
            track_->keys.push_back({frame, numberOf<float>(attributes["value"])});
            film_.last = std::max(film_.last, frame);
        }
    }
    void openTrack(const Attributes& attributes) {
        const auto property = std::ranges::find(kProperties, attributes["property"], &Property::name);
        // No track is open after this, so the keys of an unknown property are passed over.
        if (property == std::end(kProperties))
            return warn("A track moves an unknown property: " + std::string(attributes["property"]));
        // Another track may move the vector's elements, but opening it also sets this pointer
        // anew.
        track_ = &film_.tracks.emplace_back(std::string(attributes["node"]), property);
    }
    void closed(std::string_view element) override {
        if (element == "track") track_ = nullptr;
    }

    Reel::Film& film_;
    Track* track_ = nullptr;
};

}  // namespace

struct Reel::State {
    // Points into the tracks of `film`, which the state therefore has to hold. The node is held
    // weakly: one that has gone is skipped.
    struct Bound {
        const Track* track;
        Weak<Node> node;
    };
    std::shared_ptr<const Film> film;
    std::vector<Bound> bound;
    std::function<void()> onEnd;
    float from = 0, to = 0, at = 0, speed = 1;  // frames
    bool playing = false, loops = false;

    void show() {
        for (auto& [track, weak] : bound)
            if (Node* node = weak.get()) track->property->set(*node, track->valueAt(at));
    }
    // A last frame before the first, as when playing from behind the end, becomes a run of one
    // frame. The end isn't reported here, even if it is already reached.
    void play(float first, float last, bool loop) {
        from = at = first;
        to = std::max(first, last);
        loops = loop;
        playing = true;
        show();
    }
};

Own<Reel> Reel::load(std::string_view sceneFile) {
    if (!files().exists(sceneFile)) return nullptr;
    auto film = std::make_shared<Film>();
    // What was read before the break is kept and played.
    if (!FilmReader(*film).parse(files().read(sceneFile)))
        warn("A scene file is broken, its timeline may end early: " + std::string(sceneFile));
    // `valueAt` counts on both steps: it takes a first key for granted and searches by frame. The
    // stable sort leaves keys of the same frame in file order.
    std::erase_if(film->tracks, [](const Track& track) { return track.keys.empty(); });
    for (auto& track : film->tracks) std::ranges::stable_sort(track.keys, {}, &Key::frame);
    return make<Reel>(std::move(film));
}

Reel::Reel(std::shared_ptr<const Film> film) : state_(std::make_unique<State>()) {
    state_->film = std::move(film);
}
Reel::~Reel() = default;

void Reel::play(std::string_view animation, bool loop) {
    const auto& animations = state_->film->animations;
    const auto found = std::ranges::find(animations, animation, &Animation::name);
    // Stays on the current frame, and the next step reports the end.
    if (found == animations.end()) return state_->play(state_->at, state_->at, loop);
    state_->play(float(found->from), float(found->to), loop);
}

void Reel::playFrom(int frame, bool loop) {
    state_->play(float(frame), float(state_->film->last), loop);
}
void Reel::stop() {
    state_->playing = false;
}
bool Reel::playing() const {
    return state_->playing;
}
void Reel::setSpeed(float factor) {
    // Zero holds the time still. Running backwards is ruled out, as `step` looks for the end at
    // `to` alone.
    state_->speed = std::max(factor, 0.f);
}
void Reel::onEnd(std::function<void()> call) {
    state_->onEnd = std::move(call);
}

// Names are looked up just here, so nodes added or renamed later aren't found until the next
// start.
void Reel::start(Node& node) {
    state_->bound.clear();
    for (auto& track : state_->film->tracks) {
        Node* moved = track.node.empty() ? &node : node.find(track.node);
        if (moved) state_->bound.push_back({&track, moved});
    }
    // A `play` before the start had no nodes to show its first frame on.
    if (state_->playing) state_->show();
}

float Reel::step(Node&, float seconds) {
    constexpr float kGoesOn = -1;
    auto& state = *state_;
    if (!state.playing) return kGoesOn;

    state.at += seconds * kFramesPerSecond * state.speed;
    const bool over = state.at + kSlack >= state.to;
    if (over) {
        const float length = state.to - state.from;
        // Settled before the call below, so that a `play` or `stop` from there isn't overwritten.
        state.playing = state.loops;
        // In a loop from 30 to 36, a time of 37 goes on near 31. The slack is added here too, or
        // 35.9995 would count as over, stay there and be reported again. A loop without length
        // stays on its frame and reports at each step.
        state.at = state.loops && length > 0 ? state.from + std::fmod(state.at + kSlack - state.from, length)
                                             : state.to;
    }
    state.show();
    // Comes last, with the look already set: the call may remove the node and the reel with it,
    // and nothing of the state is read afterwards.
    if (over && state.onEnd) std::function(state.onEnd)();  // a copy, for the call may set another
    return kGoesOn;
}

}  // namespace engine
