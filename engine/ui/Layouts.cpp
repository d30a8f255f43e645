/*
 * Turns an XML scene file into a tree of nodes. The parser calls opened and closed for the
 * elements; in between, a node waits on the stack open_, where it gets its style and attributes
 * and takes in its children. On closing it goes into the node below it on the stack, or becomes
 * the root when none is left. A file element leads back into loadLayout, which therefore keeps a
 * list of the files being read. Unknown kinds and missing pieces are logged and replaced by plain
 * nodes.
 */
#include "engine/ui/Layouts.h"

#include <algorithm>

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/assets/Sax.h"
#include "engine/scene/Picture.h"
#include "engine/ui/Attributes.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/DigitLabel.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/PageView.h"
#include "engine/ui/Panel.h"
#include "engine/ui/RichText.h"
#include "engine/ui/Shade.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Styles.h"
#include "engine/ui/TextField.h"
#include "engine/ui/WebView.h"

namespace engine {
namespace {

// Gives each type a function of the same signature, so that its address fits into the table below.
template <class Kind>
Own<Node> plain() {
    return make<Kind>();
}

struct Kind {
    std::string_view name;
    Own<Node> (*make)();
};
// A kind that is missing here is logged as unknown. The elements file, set and sheet and those of
// the timeline need no line, since opened deals with them before it comes to create.
constexpr Kind kKinds[] = {
    {"node", plain<Node>},      {"layout", plain<Node>},       {"sprite", plain<Picture>},
    {"image", plain<Image>},    {"text", plain<Text>},         {"digits", plain<DigitLabel>},
    {"button", plain<Button>},  {"checkbox", plain<CheckBox>}, {"panel", plain<Panel>},
    {"list", plain<ListView>},  {"scroll", plain<ScrollView>}, {"pages", plain<PageView>},
    {"bar", plain<LoadingBar>}, {"slider", plain<Slider>},     {"field", plain<TextField>},
    {"rich", plain<RichText>},  {"web", plain<WebView>},       {"shade", plain<Shade>},
};

class Reader final : public Sax {
public:
    explicit Reader(std::string file) : file_(std::move(file)) {}

    Own<Node> read() {
        // If a panel inside a layout is never closed, the loop adds the panel to the layout and
        // then makes the layout the root. If no element was opened at all, root_ stays null.
        if (!parse(files().read(file_))) warn(file_ + ":" + fault());
        while (!open_.empty()) close();  // a fault may have left some open
        return root_;
    }

private:
    struct Open {
        Own<Node> node;
        bool stands;  // it has its place already
    };

    void opened(std::string_view element, const Sax::Attributes& given) override {
        // Neither these elements nor a sheet push a node. closed has to pass over exactly the same
        // ones, or it would pop a node that belongs to another element.
        if (isTimeline(element)) return;
        if (element == "sheet") return sheets().add(given["file"]);

        engine::Attributes attributes;
        given.each([&](std::string_view name, std::string_view value) { attributes.emplace(name, value); });
        // Takes an attribute out of the map, so that apply doesn't get it and hand it back as
        // unused.
        const auto take = [&](std::string_view name) {
            const auto taken = attributes.extract(name);
            return taken ? taken.mapped() : std::string_view();
        };
        const bool stands = element == "set";
        const Own<Node> node = stands              ? within(take("name"))
                               : element == "file" ? part(take("src"))
                                                   : create(element);
        // A set that finds nothing still pushes a node, because its closing tag will pop one. That
        // node is not added to any parent, so whatever stands inside such a set is dropped with
        // it.
        open_.push_back({node ? node : make<Node>(), stands});
        if (!node) return;
        // The style comes first, so that the element's own attributes overrule it.
        if (const auto style = take("style"); !style.empty()) applyStyle(*node, style);
        for (const auto& [name, value] : apply(*node, std::move(attributes)))
            note(element, "has no use for the attribute " + std::string(name));
    }

    void closed(std::string_view element) override {
        if (!isTimeline(element) && element != "sheet") close();
    }

    void close() {
        // The entry is taken out before the pop; after it, back() is the parent.
        const auto [node, stands] = std::move(open_.back());
        open_.pop_back();
        if (open_.empty())
            root_ = node;
        else if (!stands)
            open_.back().node->add(node);
    }

    // engine/scene/Reel.h reads it.
    static bool isTimeline(std::string_view element) {
        return element == "anim" || element == "track" || element == "key";
    }

    Own<Node> create(std::string_view element) const {
        const auto kind = std::ranges::find(kKinds, element, &Kind::name);
        if (kind != std::end(kKinds)) return kind->make();
        note(element, "is an unknown kind");
        // A plain node can still take in the children of the unknown element.
        return make<Node>();
    }
    Own<Node> part(std::string_view source) const {
        if (const Own<Node> root = loadLayout(source)) return root;
        note("file", "names no scene file that is there");
        return make<Node>();
    }
    Own<Node> within(std::string_view name) const {
        // Searches inside the innermost open element only, for instance in the piece that a file
        // element has just brought in.
        if (Node* node = open_.empty() ? nullptr : open_.back().node->findIfAny(name)) return Own<Node>(node);
        note("set", "finds no node " + std::string(name));
        return nullptr;
    }

    void note(std::string_view element, const std::string& what) const {
        warn(file_ + ":" + std::to_string(line()) + ": <" + std::string(element) + "> " + what);
    }

    std::string file_;
    std::vector<Open> open_;  // from the root inwards
    Own<Node> root_;
};

}  // namespace

Own<Node> loadLayout(std::string_view file) {
    if (!files().exists(file)) return nullptr;
    const std::string name(file);

    // A file that holds itself would never end.
    static std::vector<std::string> open;
    // The list holds the chain of files from the outermost to the one being read. A name leaves it
    // after its read, so one file may be used twice side by side, but not inside itself.
    if (std::ranges::find(open, name) != open.end()) {
        warn("A scene file holds itself: " + name);
        return nullptr;
    }
    open.push_back(name);
    const Own<Node> root = Reader(name).read();
    open.pop_back();
    if (root) root->setSceneFile(name);
    return root;
}

}  // namespace engine
