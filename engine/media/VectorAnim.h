// Vector animations, of which only the lengths are known here: whoever plays one shows a picture for as long.
//
//     if (auto emotion = VectorAnim::load("Emoji/101/emotion/Emotion1")) {
//         std::optional<int> frames = emotion->frames("10105");   // nothing when there is no such timeline
//
// A file is XML and ends in ".anim": <anim rate="24"><timeline name="10105" frames="12"/></anim>
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class VectorAnim {
public:
    static std::optional<VectorAnim> load(std::string_view nameWithoutEnding);

    float rate() const { return rate_; }                              // frames a second
    std::optional<int> frames(std::string_view timeline = {}) const;  // without a name: of the first one

private:
    struct Reader;
    struct Timeline {
        std::string name;
        int frames;
    };
    float rate_ = 24;
    std::vector<Timeline> timelines_;
};

}  // namespace engine
