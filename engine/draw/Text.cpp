#include "engine/draw/Text.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cmath>
#include <cstdlib>

#include "base/Utf8.h"
#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/SdlCanvas.h"
#include "engine/draw/TextureCache.h"

namespace engine {
namespace {

using Font = std::unique_ptr<TTF_Font, SdlDelete<TTF_CloseFont>>;

std::string facePath(const std::string& face) {
    if (face.find('.') != std::string::npos) {
        if (std::string path = files().fullPath(face); !path.empty()) return path;
    }
    const char* set = std::getenv("ZOZUV_FONT");
    return set ? set : "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
}
// Players write emoji into their names and talk, and no Chinese face has them.
constexpr const char* kSymbols = "/usr/share/fonts/truetype/ancient-scripts/Symbola_hint.ttf";

// Join or dress the characters beside them, and show nothing themselves.
bool isMark(char32_t c) {
    return c == 0x200D || (c >= 0xFE00 && c <= 0xFE0F) || (c >= 0x1F3FB && c <= 0x1F3FF);
}

// The library takes whole points only; at 9 dots an inch a point is an eighth of a pixel.
constexpr unsigned kDots = 9;
int pointsOf(float pixels) {
    return std::max(1, int(std::lround(pixels * 8)));
}

// Where each letter is looked up, as long as the program runs.
std::string_view mapFile(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    struct stat about {};
    const std::size_t size = fstat(file, &about) == 0 ? std::size_t(about.st_size) : 0;
    void* const bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    close(file);
    return bytes == MAP_FAILED ? std::string_view() : std::string_view(static_cast<char*>(bytes), size);
}

Font openFont(std::string_view file, float pixels) {
    static const bool ready = TTF_Init() == 0;
    Font font(ready ? TTF_OpenFontDPIRW(SDL_RWFromConstMem(file.data(), int(file.size())), 1,
                                        pointsOf(pixels), kDots, kDots)
                    : nullptr);
    if (!font) return nullptr;
    // Letters must grow evenly with the frame, or a line that fits one window would not fit another.
    TTF_SetFontHinting(font.get(), TTF_HINTING_LIGHT_SUBPIXEL);
    TTF_SetFontKerning(font.get(), 0);
    return font;
}

// Widths of a face's characters in shares of the letter size, which hold for every size.
class Face {
public:
    explicit Face(const std::string& path) : file_(mapFile(path)), ruler_(openFont(file_, kRuler)) {
        if (!ruler_) warn("no font " + path + ": " + TTF_GetError());
    }

    bool has(char32_t character) const {
        return ruler_ && TTF_GlyphIsProvided32(ruler_.get(), character) != 0;
    }
    float width(char32_t character) {
        const auto [known, isNew] = widths_.try_emplace(character, 0.f);
        if (isNew && ruler_) {
            int advance = 0;
            TTF_GlyphMetrics32(ruler_.get(), character, nullptr, nullptr, nullptr, nullptr, &advance);
            known->second = float(advance) / kRuler;
        }
        return known->second;
    }
    float ascent() const { return ruler_ ? float(TTF_FontAscent(ruler_.get())) / kRuler : 1; }
    float lineHeight() const { return ruler_ ? float(TTF_FontHeight(ruler_.get())) / kRuler : 1; }

    // One for all sizes: the first Chinese character of a font that has just been opened takes as long as a hundred others.
    TTF_Font* font(float pixels, int outline) {
        const std::pair shape(pointsOf(pixels), outline);
        if (!pen_ && ruler_) pen_ = openFont(file_, pixels);
        if (pen_ && std::exchange(shape_, shape) != shape) {
            TTF_SetFontSizeDPI(pen_.get(), shape.first, kDots, kDots);
            TTF_SetFontOutline(pen_.get(), outline);
        }
        return pen_.get();
    }

private:
    static constexpr float kRuler = 512;
    std::string_view file_;
    Font ruler_;
    std::unordered_map<char32_t, float> widths_;
    Font pen_;
    std::pair<int, int> shape_;  // the pen's points and outline
};

Face& faceAt(const std::string& path) {
    static std::map<std::string, Face> faces;
    return faces.try_emplace(path, path).first->second;
}

// A face, and the one that helps out with what it lacks.
class Letters {
public:
    explicit Letters(const std::string& name) : own_(faceAt(facePath(name))) {}

    Face& own() const { return own_; }
    Face& of(char32_t character) const {
        if (character < 0x2000 || own_.has(character)) return own_;
        Face& symbols = faceAt(kSymbols);
        return symbols.has(character) ? symbols : own_;
    }
    float width(char32_t character) const { return isMark(character) ? 0 : of(character).width(character); }

private:
    Face& own_;
};

struct Line {
    std::string_view text;
    float width = 0;
    float left = 0, top = 0;  // from the upper left corner
};

bool isWide(char32_t c) {
    return c >= 0x2E80;
}  // Chinese characters and their like: a line may end at any
bool mayNotStartLine(char32_t c) {
    return std::u32string_view(U"，。、！？；：）》」』】”’…,.!?;:)%").find(c) != std::u32string_view::npos;
}

// Cuts a paragraph where it reaches `most`: between words, or at any wide character; within a word only when
// that alone is too long.
void wrap(std::string_view text, float size, float most, const Letters& letters, std::vector<Line>& lines) {
    const char* start = text.data();
    const char* const end = start + text.size();
    const char* cut = nullptr;  // the last place where the line may end
    float width = 0, widthAtCut = 0;
    char32_t before = 0;
    const auto finish = [&](const char* until, float lineWidth) {
        lines.push_back({{start, until}, lineWidth});
        start = until;
        width -= lineWidth;
        cut = nullptr;
    };
    while (!text.empty()) {
        const char* const at = text.data();
        const char32_t character = base::takeUtf8(text).code;
        const float step = letters.width(character) * size;
        if (at != start && (before == ' ' || isWide(character) || isWide(before)) && character != ' ' &&
            !mayNotStartLine(character)) {
            cut = at, widthAtCut = width;
        }
        if (most > 0 && at != start && width + step > most + 0.01f && character != ' ') {
            cut ? finish(cut, widthAtCut) : finish(at, width);
        }
        width += step;
        before = character;
    }
    lines.push_back({{start, end}, width});
}

struct Layout {
    std::vector<Line> lines;
    float lineHeight;
    Size size;
};

Layout layOut(std::string_view text, const TextStyle& style) {
    const Letters letters(style.face);
    Layout layout{{}, letters.own().lineHeight() * style.size, {}};
    for (std::size_t from = 0; from <= text.size();) {
        const std::size_t end = std::min(text.find('\n', from), text.size());
        wrap(text.substr(from, end - from), style.size, style.area.width, letters, layout.lines);
        from = end + 1;
    }
    for (const Line& line : layout.lines) layout.size.width = std::max(layout.size.width, line.width);
    layout.size.height = layout.lineHeight * float(layout.lines.size());
    if (style.area.width > 0) layout.size.width = style.area.width;
    if (style.area.height > 0) layout.size.height = style.area.height;

    const auto share = [](auto align) {
        return float(align) / 2;
    };  // both kinds go from one side to the other
    float top = (layout.size.height - layout.lineHeight * float(layout.lines.size())) * share(style.valign);
    for (Line& line : layout.lines) {
        line.left = (layout.size.width - line.width) * share(style.align);
        line.top = std::exchange(top, top + layout.lineHeight);
    }
    return layout;
}

// What one face draws of a line, and how far it then is from the line's start, in shares of the letter size.
struct Run {
    Face* face;
    std::string text;
    float left;
};
std::vector<Run> runsOf(std::string_view line, const Letters& letters) {
    std::vector<Run> runs;
    for (float left = 0; !line.empty();) {
        const std::string_view rest = line;
        const char32_t character = base::takeUtf8(line).code;
        if (isMark(character)) continue;
        Face& face = letters.of(character);
        if (runs.empty() || runs.back().face != &face) runs.push_back({&face, {}, left});
        runs.back().text.append(rest.substr(0, rest.size() - line.size()));
        left += face.width(character);
    }
    return runs;
}

// The letters, grown on all sides by `outline` pixels.
std::shared_ptr<Texture> render(std::string_view text, const TextStyle& style, float scale, int outline) {
    const Layout layout = layOut(text, style);
    constexpr float kLargest = 8192;
    const auto side = [&](float units) {
        return int(std::ceil(std::min(units * scale, kLargest))) + 2 * outline;
    };
    Surface page = SdlTexture::blank(side(layout.size.width), side(layout.size.height));
    SDL_FillRect(page.get(), nullptr, 0x00FFFFFF);  // white, so that no dark rim appears when it is stretched

    const Letters letters(style.face);
    const float pixels = style.size * scale;
    for (const Line& line : layout.lines) {
        for (const Run& run : runsOf(line.text, letters)) {
            TTF_Font* font = run.face->font(pixels, outline);
            const Surface drawn(font ? TTF_RenderUTF8_Blended(font, run.text.c_str(), {255, 255, 255, 255})
                                     : nullptr);
            if (!drawn) continue;
            const float lower = letters.own().ascent() - run.face->ascent();  // all stand on one line
            SDL_Rect place{int(std::lround(line.left * scale + run.left * pixels)),
                           int(std::lround(line.top * scale + lower * pixels)), 0, 0};
            SDL_SetSurfaceBlendMode(drawn.get(), SDL_BLENDMODE_BLEND);  // rims may touch
            SDL_BlitSurface(drawn.get(), nullptr, page.get(), &place);
        }
    }
    return std::make_shared<SdlTexture>(std::move(page));
}

std::shared_ptr<Texture> cached(std::string_view text, const TextStyle& style, float scale, int outline) {
    std::string key(text);
    const float numbers[] = {style.size,         style.area.width,    style.area.height, scale,
                             float(style.align), float(style.valign), float(outline)};
    key.append(reinterpret_cast<const char*>(numbers), sizeof numbers).append(style.face);
    if (auto known = texts().find(key)) return *known;
    auto page = render(text, style, scale, outline);
    texts().keep(key, page);
    return page;
}

}  // namespace

Size measureText(std::string_view utf8, const TextStyle& style) {
    return layOut(utf8, style).size;
}

std::vector<TextLine> linesOf(std::string_view utf8, const TextStyle& style) {
    const Layout layout = layOut(utf8, style);
    std::vector<TextLine> lines;
    for (const Line& line : layout.lines) {
        const auto begin = std::size_t(line.text.data() - utf8.data());
        lines.push_back(
            {begin,
             begin + line.text.size(),
             {line.left, layout.size.height - line.top - layout.lineHeight, line.width, layout.lineHeight}});
    }
    return lines;
}

std::shared_ptr<Texture> renderText(std::string_view utf8, const TextStyle& style, float scale) {
    return cached(utf8, style, scale, 0);
}

void drawText(Canvas& canvas, std::string_view utf8, const TextStyle& style, const Transform& place,
              Colour colour) {
    if (utf8.empty()) return;
    const float scale = canvas.scale();
    const auto draw = [&](int outline, Colour in) {
        const auto texture = cached(utf8, style, scale, outline);
        const Size pixels = texture->size();
        const float rim = float(outline) / scale;
        canvas.picture({texture, {0, 0, pixels.width, pixels.height}},
                       {pixels.width / scale, pixels.height / scale},
                       place * Transform{1, 0, 0, 1, -rim, -rim}, in);
    };
    if (style.outline > 0) {
        Colour rim = style.outlineColour;
        rim.a = std::uint8_t(rim.a * colour.a / 255);
        draw(std::max(1, int(std::lround(style.outline * scale))), rim);
    }
    draw(0, colour);
}

}  // namespace engine
