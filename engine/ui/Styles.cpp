/*
 * Reads the styles file into a table of attribute maps and applies one of them to a node by name.
 * The table is parsed at the first request and again once the file's full path changes.
 * Inheritance is settled while parsing, so that applying a style takes a single lookup.
 */
#include "engine/ui/Styles.h"

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/assets/Sax.h"
#include "engine/ui/Attributes.h"

namespace engine {
namespace {

using Style = std::map<std::string, std::string, std::less<>>;  // attributes and their values

class Styles : public Sax {
public:
    explicit Styles(const std::string& file) {
        if (!parse(files().read(file))) warn(file + ":" + fault());
    }
    const Style* find(std::string_view name) const {
        const auto found = styles_.find(name);
        return found == styles_.end() ? nullptr : &found->second;
    }

private:
    void opened(std::string_view element, const Attributes& attributes) override {
        if (element != "style") return;
        // The base is sought among the styles read so far, so it must stand earlier in the file;
        // without one the style starts empty. In the header's example `headline` copies size 28
        // from `title`, then overwrites it with 40.
        const Style* base = find(attributes["style"]);
        Style style = base ? *base : Style();
        attributes.each([&](std::string_view name, std::string_view value) {
            if (name != "name" && name != "style") style[std::string(name)] = value;
        });
        styles_[std::string(attributes["name"])] = std::move(style);
    }

    std::map<std::string, Style, std::less<>> styles_;
};

// Read once for each file: a newer one that was downloaded has another path.
const Styles& styles() {
    static std::string path;
    static std::optional<Styles> known;
    const std::string now = files().fullPath(kStylesFile);
    if (!known || now != path) {
        path = now;
        known.emplace(path);
    }
    return *known;
}

}  // namespace

void applyStyle(Node& node, std::string_view name) {
    const Style* style = styles().find(name);
    if (style)
        apply(node, {style->begin(), style->end()});
    else
        warn("No style has this name: " + std::string(name));
}

}  // namespace engine
