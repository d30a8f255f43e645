// Pictures in memory, and the cache of picture files and sheets.
//
//     std::optional<Frame> frame = sheets().frame("AtlasCommon/chess_5.png");   // a sheet's frame or a loose file
#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Geometry.h"

namespace engine {

// A picture, shared by all nodes that show it. A node keeps its picture when the cache drops it.
class Texture {
public:
    virtual ~Texture() = default;
    virtual Size size() const = 0;
};

// A texture, or a rectangle of one, measured in pixels from the texture's top-left corner.
struct Frame {
    std::shared_ptr<Texture> texture;
    Rect area;
    Size size() const { return {area.width, area.height}; }
};

class Sheets {
public:
    Sheets();
    ~Sheets();

    // A sheet file and all its frames; a second time it has no effect. Its picture is read when one of them is drawn.
    void add(std::string_view sheetFile);
    void remove(std::string_view sheetFile);
    // Drops the frames that no node shows, except those whose names begin with one of the prefixes.
    void dropUnused(std::span<const std::string> keptPrefixes = {});

    // A frame by its name. The sheet of its folder ("Atlas/Atlas.plist" for "Atlas/coin.png") is added by itself. A
    // name that no sheet holds is taken as a loose file; nothing when there is none either.
    std::optional<Frame> frame(std::string_view name);
    // A loose file; with `area` a rectangle of it.
    std::optional<Frame> file(std::string_view name, std::optional<Rect> area = {});
    // A plain plate in a colour taken from the name, for pictures that nobody has drawn yet.
    Frame plate(std::string_view name, Size size);

    // Forgets one file, so that a rewritten one is read anew.
    void forget(std::string_view file);
    void reset();

private:
    struct State;
    std::unique_ptr<State> state_;
};

Sheets& sheets();

}  // namespace engine
