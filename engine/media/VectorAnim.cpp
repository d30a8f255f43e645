/*
 * Reads the frame rate and the timelines' lengths out of an XML file. `load` lets `Reader` fill an
 * animation during the parse and moves it out only when the parse succeeds, so nobody gets a
 * half-read one.
 */
#include "engine/media/VectorAnim.h"

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/assets/Sax.h"
#include "engine/base/Number.h"

namespace engine {

struct VectorAnim::Reader : Sax {
    VectorAnim anim;

    // Keeps rate and lengths above 0: a rate of "-3" becomes 24, and a length of "0" becomes 1.
    static int positive(std::string_view text, int otherwise) {
        const int value = numberOf<int>(text);
        return value > 0 ? value : otherwise;
    }
    void opened(std::string_view element, const Attributes& of) override {
        if (element == "anim") anim.rate_ = float(positive(of["rate"], 24));
        if (element == "timeline")
            anim.timelines_.push_back({std::string(of["name"]), positive(of["frames"], 1)});
    }
};

std::optional<VectorAnim> VectorAnim::load(std::string_view nameWithoutEnding) {
    const std::string file = std::string(nameWithoutEnding) + ".anim";
    const std::string xml = files().read(file);
    if (xml.empty()) return {};
    Reader reader;
    if (!reader.parse(xml)) {
        warn("broken animation: " + file);
        return {};
    }
    return std::move(reader.anim);
}

std::optional<int> VectorAnim::frames(std::string_view timeline) const {
    // Goes in the order of the file, so an empty name gives the first timeline, and of two with
    // equal names the first counts.
    for (const Timeline& one : timelines_) {
        if (timeline.empty() || one.name == timeline) return one.frames;
    }
    return {};
}

}  // namespace engine
