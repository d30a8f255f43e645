/*
 * Draws on canvases in memory, saves them and reads single pixels back, so that placing, clipping,
 * sheets and text are judged by what ends up in the picture. `CanvasTest` holds the canvas and the
 * path through which `shot` saves and loads it. `SheetsTest` builds on it with a loose picture, a
 * list of frames cut from that picture and a search path to both. Most text tests need no canvas:
 * they measure, or look into the rendered page.
 */
#include "engine/draw/Canvas.h"

#include <SDL_image.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/assets/Files.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/SdlCanvas.h"
#include "engine/draw/Slices.h"
#include "engine/draw/Text.h"

namespace engine {
namespace {

constexpr Colour kRed{255, 0, 0, 255}, kBlue{0, 0, 255, 255}, kBlack{0, 0, 0, 255};

// Converts whatever the file holds to 32 bits a pixel, the layout that `at` relies on.
Surface load(const std::string& path) {
    return Surface(
        SDL_ConvertSurfaceFormat(Surface(IMG_Load(path.c_str())).get(), SDL_PIXELFORMAT_ARGB8888, 0));
}
Colour at(const Surface& picture, int x, int y) {
    Colour c;
    // The pitch counts bytes and may exceed the width of a row, so the row is found in bytes and
    // only then read as pixels. `x` and `y` must lie inside the picture.
    const auto* row = static_cast<const char*>(picture->pixels) + y * picture->pitch;
    SDL_GetRGBA(reinterpret_cast<const Uint32*>(row)[x], picture->format, &c.r, &c.g, &c.b, &c.a);
    return c;
}

// A world of 100 x 50 units on a frame of 200 x 100 pixels.
struct CanvasTest : testing::Test {
    std::unique_ptr<Canvas> canvas = makePictureCanvas({200, 100});
    std::string path = files().writable() + "shot.png";
    CanvasTest() {
        // Two pixels a unit, with y turned over: the world point (10, 30) lands at pixel (20, 40),
        // and the origin at the bottom left, (0, 100).
        canvas->setView({200, 100}, {2, 0, 0, -2, 0, 100});
        canvas->clear(kBlack);
    }
    Surface shot() {
        EXPECT_TRUE(canvas->save(path));
        return load(path);
    }
    // 2 x 2 pixels: red above blue on the left, black on the right.
    Frame corner() {
        Surface pixels = SdlTexture::blank(2, 2);
        // The whole square goes black first, for the next two fills paint over its left column.
        SDL_FillRect(pixels.get(), nullptr, 0xFF000000);
        const SDL_Rect upper{0, 0, 1, 1}, lower{0, 1, 1, 1};
        SDL_FillRect(pixels.get(), &upper, 0xFFFF0000);
        SDL_FillRect(pixels.get(), &lower, 0xFF0000FF);
        return {std::make_shared<SdlTexture>(std::move(pixels)), {0, 0, 2, 2}};
    }
};

TEST_F(CanvasTest, PicturesStandWhereTheirNodeSays) {
    const Size size{20, 20};
    struct Case {
        const char* what;
        Transform place;
        bool flipX, flipY;
        int redX, redY;  // pixels that must be well inside the red corner
    };
    // Upright, the 20 units cover pixels 20 to 60 across and 40 to 80 down, so the red quarter
    // spans 20 to 40 and 40 to 60. The clockwise quarter turn takes the upper left corner (0, 20)
    // to the world point (30, 30), which is pixel (60, 40), so red is looked for at (55, 45).
    const Case cases[] = {
        {"upright", {1, 0, 0, 1, 10, 10}, false, false, 25, 45},
        {"flipped x", {1, 0, 0, 1, 10, 10}, true, false, 55, 45},
        {"flipped y", {1, 0, 0, 1, 10, 10}, false, true, 25, 75},
        {"negative scale", {-1, 0, 0, 1, 30, 10}, false, false, 55, 45},
        {"quarter turn clockwise", {0, -1, 1, 0, 10, 30}, false, false, 55, 45},
        {"half turn", {-1, 0, 0, -1, 30, 30}, false, false, 55, 75},
    };
    for (const Case& c : cases) {
        canvas->clear(kBlack);
        canvas->picture(corner(), size, c.place, {}, c.flipX, c.flipY);
        const Surface seen = shot();
        EXPECT_TRUE(at(seen, c.redX, c.redY) == kRed) << c.what;
        // Left of the picture in every case, so it must keep the cleared black.
        EXPECT_EQ(at(seen, 15, 45), kBlack) << c.what;
    }
}

TEST(Sheets, ABrokenFileIsReadOnce) {
    const std::string path = files().writable() + "broken.png";
    std::ofstream(path) << "no picture";
    EXPECT_FALSE(sheets().file(path));
    // From here on the file is a good picture, yet the failure is remembered until `forget`.
    IMG_SavePNG(SdlTexture::blank(9, 9).get(), path.c_str());
    EXPECT_FALSE(sheets().file(path)) << "each redraw asks";
    sheets().forget(path);
    EXPECT_TRUE(sheets().file(path));
}

TEST_F(CanvasTest, APlateThatGrowsHasNoGaps) {
    constexpr Size kPlate{90, 50};
    Surface pixels = SdlTexture::blank(30, 30);
    SDL_FillRect(pixels.get(), nullptr, 0xFFFF0000);
    const Frame plate{std::make_shared<SdlTexture>(std::move(pixels)), {0, 0, 30, 30}};
    canvas->setView({200, 200}, {1, 0, 0, -1, 0, 200});
    // The small steps put the seams between the parts at ever different fractions of a pixel.
    for (float scale = 0.5f; scale < 1.5f; scale += 0.01f) {
        const Transform kAsItIs{scale, 0, 0, scale, 10, 10};
        const Transform kTurnedLeft{0, scale, -scale, 0, 100, 10}, kTurnedRight{0, -scale, scale, 0, 10, 150};
        for (const Transform& place : {kAsItIs, kTurnedLeft, kTurnedRight}) {
            canvas->clear(kBlack);
            drawSlices(*canvas, plate, {10, 10, 10, 10}, kPlate, place, {}, false, false);
            const Surface seen = shot();
            const Rect box = place.box({0, 0, kPlate.width, kPlate.height});
            const int left = int(box.x), bottom = int(box.y);
            int gaps = 0;
            // Runs through the bottom strip, about 5 pixels above the edge, and so crosses the
            // upright seams. The outermost pixels are left out, as the plate may cover them only
            // in part.
            for (int x = left + 2; x < int(box.right()) - 1; ++x)
                gaps += !(at(seen, x, 195 - bottom) == kRed);
            // The same up the left strip, across the level seams.
            for (int y = bottom + 2; y < int(box.top()) - 1; ++y)
                gaps += !(at(seen, left + 5, 200 - y) == kRed);
            EXPECT_EQ(gaps, 0) << scale << ", turned " << place.b;
        }
    }
}

TEST_F(CanvasTest, APlainColourTurnsWithItsNode) {
    canvas->fill({20, 5}, {0, -1, 1, 0, 10, 30}, kRed);  // clockwise: 5 units wide and 20 high
    // The bar covers the world from (10, 10) to (15, 30), which is pixels 20 to 30 across and 40
    // to 80 down. The samples lie just inside and just outside these edges.
    const Surface seen = shot();
    EXPECT_EQ(at(seen, 21, 79), kRed);
    EXPECT_EQ(at(seen, 28, 41), kRed);
    EXPECT_EQ(at(seen, 31, 41), kBlack);
    EXPECT_EQ(at(seen, 28, 81), kBlack);
}

TEST_F(CanvasTest, ClipsLieWithinClips) {
    canvas->clip({10, 10, 50, 50});
    canvas->clip({0, 0, 20, 20});
    // The two clips share the world from (10, 10) to (20, 20), pixels 20 to 40 across and 60 to 80
    // down, and only that turns red.
    canvas->fill({100, 50}, {}, kRed);
    canvas->clip({70, 0, 10, 10});  // wholly outside: nothing is left
    canvas->fill({100, 50}, {}, kBlue);
    canvas->unclip();
    canvas->unclip();
    canvas->unclip();
    // With all three clips taken back, this corner far outside the first one can be drawn on
    // again.
    canvas->fill({5, 5}, {1, 0, 0, 1, 95, 0}, kBlue);
    const Surface seen = shot();
    EXPECT_EQ(at(seen, 30, 70), kRed);
    EXPECT_EQ(at(seen, 10, 70), kBlack);
    EXPECT_EQ(at(seen, 50, 70), kBlack);
    EXPECT_EQ(at(seen, 150, 95), kBlack);
    EXPECT_EQ(at(seen, 195, 95), kBlue);
}

TEST_F(CanvasTest, AFrameThatCannotBeSavedSaysSo) {
    EXPECT_FALSE(canvas->save(files().writable() + "no such folder/shot.png"));
    EXPECT_TRUE(canvas->save(files().writable() + "shot.jpg"));
    // A JPEG file starts with these two bytes, so the ending did choose the format.
    EXPECT_EQ(files().read(files().writable() + "shot.jpg").substr(0, 2), "\xFF\xD8");
}

// Puts a picture of 200 x 100 pixels, red in its left half, and a list of two frames on it where
// files are searched first. The sheets outlast a single test, so they are reset before the new
// files are written.
struct SheetsTest : CanvasTest {
    std::string folder = files().writable();
    SheetsTest() {
        sheets().reset();
        canvas->fill({50, 50}, {}, kRed);
        canvas->save(folder + "loose.png");
        files().write(folder + "common.plist",
                      "<sheet picture='loose.png'><frame name='Atlas/a.png' x='10' y='0' w='40' h='30'/>"
                      "<frame name='Atlas/far.png' x='190' y='90' w='40' h='30'/></sheet>");
        files().addSearchPathInFront(folder);
    }
    void draw(const std::string& drawing, Size pixels, Colour colour) {
        // Goes by way of a PNG at `path`, the same file that `shot` overwrites, so neither may
        // count on it later.
        const auto plain = makePictureCanvas(pixels);
        plain->clear(colour);
        plain->save(path);
        files().write(folder + drawing, packDrawing(*load(path)));
    }
};

TEST_F(SheetsTest, FindsFramesThenLooseFiles) {
    EXPECT_FALSE(sheets().frame("Atlas/a.png"));
    sheets().add("common.plist");
    EXPECT_EQ(sheets().frame("Atlas/a.png")->size(), (Size{40, 30}));
    EXPECT_EQ(sheets().frame("Atlas/far.png")->size(), (Size{10, 10}));  // cut to what the picture has
    EXPECT_EQ(sheets().frame("loose.png")->size(), (Size{200, 100}));
    EXPECT_EQ(sheets().file("loose.png", Rect{100, 50, 20, 10})->area, (Rect{100, 50, 20, 10}));
    sheets().remove("common.plist");
    EXPECT_FALSE(sheets().frame("Atlas/a.png"));
}

TEST_F(SheetsTest, AFoldersSheetComesByItselfAndComesBack) {
    files().makeFolder(folder + "Coins");
    canvas->save(folder + "Coins/Coins.png");
    files().write(
        folder + "Coins/Coins.plist",
        "<sheet picture='Coins.png'><frame name='Coins/gold.png' x='0' y='0' w='20' h='20'/></sheet>");
    // Nobody adds the list here; asking for one of its frames is enough. No frame is held when the
    // first round drops what is unused, so the second round has to find the sheet again.
    for (int time = 0; time < 2; ++time) {
        EXPECT_EQ(sheets().frame("Coins/gold.png")->size(), (Size{20, 20}));
        EXPECT_FALSE(sheets().frame("Coins/silver.png"));
        sheets().dropUnused();
    }
}

TEST_F(SheetsTest, KeepsWhatIsShownOrNamed) {
    // The start of a name is enough: `Atlas/far.png` begins with this, `Atlas/a.png` doesn't.
    const std::string kept[] = {"Atlas/f"};
    sheets().add("common.plist");
    sheets().dropUnused(kept);
    EXPECT_FALSE(sheets().frame("Atlas/a.png"));
    EXPECT_TRUE(sheets().frame("Atlas/far.png"));

    sheets().add("common.plist");  // what was dropped comes back
    // Holding the frame is what keeps it, for the next drop is given no names.
    const auto shown = sheets().frame("Atlas/a.png");
    sheets().dropUnused();
    EXPECT_TRUE(sheets().frame("Atlas/a.png"));
}

TEST_F(SheetsTest, ARewrittenFileIsReadAnewOnceForgotten) {
    const auto before = sheets().file("loose.png");
    makePictureCanvas({8, 4})->save(folder + "loose.png");
    // The file is 8 x 4 by now, but until it is forgotten the texture read first is handed out.
    EXPECT_EQ(sheets().file("loose.png")->texture, before->texture);
    sheets().forget("loose.png");
    EXPECT_EQ(sheets().file("loose.png")->size(), (Size{8, 4}));
    // A frame given out earlier keeps its old picture.
    EXPECT_EQ(before->size(), (Size{200, 100}));
}

TEST_F(SheetsTest, AFineFrameShowsTheFinerDrawing) {
    makePictureCanvas({10, 10})->save(folder + "piece.png");
    draw("piece@1x.pixels", {10, 10}, kBlue);
    draw("piece@2x.pixels", {20, 20}, kRed);
    const Frame piece = *sheets().frame("piece.png");
    // The size stays that of `piece.png`, whichever drawing is shown for it.
    EXPECT_EQ(piece.size(), (Size{10, 10}));
    canvas->picture(piece, piece.size(), {}, {});
    // At two pixels a unit the piece covers 20 x 20 pixels at the bottom left, and the red drawing
    // of that size is used. At one pixel a unit, below, it is the blue one of 10 x 10.
    EXPECT_TRUE(at(shot(), 19, 81) == kRed);
    canvas->setView({100, 50}, {1, 0, 0, -1, 0, 50});
    canvas->picture(piece, piece.size(), {}, {});
    EXPECT_TRUE(at(shot(), 9, 41) == kBlue);
}

// Whoever asks for a picture of a sheet needs the list at once, but the sheet's picture only to draw it.
TEST_F(SheetsTest, ADrawingIsReadWhenItIsDrawn) {
    draw("loose@2x.pixels", {400, 200}, kBlue);
    sheets().add("common.plist");
    const Frame piece = *sheets().frame("Atlas/a.png");
    EXPECT_EQ(piece.size(), (Size{40, 30}));
    // Replaced after the frame was given out: blue in the shot would mean that the drawing had
    // been read too early.
    draw("loose@2x.pixels", {400, 200}, kRed);
    canvas->picture(piece, piece.size(), {}, {});
    EXPECT_TRUE(at(shot(), 40, 70) == kRed);

    files().write(folder + "loose@2x.pixels", "\xFF\xFF\xFF\xFF no drawing");
    const auto other = makePictureCanvas({200, 100});
    other->setView({200, 100}, {2, 0, 0, -2, 0, 100});
    other->clear(kBlue);
    other->picture(piece, piece.size(), {}, {});  // broken since
    EXPECT_TRUE(other->save(path));
    // The piece leaves no mark on the blue ground, not even the red that `loose.png` has in that
    // place.
    EXPECT_TRUE(at(load(path), 40, 70) == kBlue);
}

TEST_F(SheetsTest, BrokenFilesGiveNothing) {
    files().write(folder + "broken.png", "\x89PNG no more");
    files().write(folder + "broken.plist", "<sheet picture='gone.png'><frame name='x'");
    sheets().add("broken.plist");
    sheets().add("missing.plist");
    EXPECT_FALSE(sheets().frame("broken.png"));
    EXPECT_FALSE(sheets().frame("x"));
    // A plate without a picture still has a size, and its height of 0 comes out as 1.
    EXPECT_EQ(sheets().plate("x", {30, 0}).size(), (Size{30, 1}));
}

TEST(Text, WrapsBetweenWordsAndAnywhereInChinese) {
    const auto lines = [](std::string_view text, float width) {
        // An empty text is as high as one line, so the quotient below counts lines.
        const float line = measureText("", {.size = 20}).height;
        return measureText(text, {.size = 20, .area = {width, 0}}).height / line;
    };
    // Four characters of 20 units fill 80 exactly. One unit less moves the last one down, and a
    // width of 0 sets no limit.
    EXPECT_EQ(lines("四国军棋", 80), 1);
    EXPECT_EQ(lines("四国军棋", 79), 2);
    EXPECT_EQ(lines("四国军棋", 0), 1);
    EXPECT_EQ(lines("四国军棋，", 80), 2);
    EXPECT_EQ(lines("红\n\n蓝", 80), 3);
    EXPECT_EQ(lines("one two", measureText("one", {.size = 20}).width + 1), 2);  // the blank needs no room
    // There is no blank to break at, so the word itself is cut where the width is used up.
    EXPECT_EQ(lines("onetwothree", measureText("onetwo", {.size = 20}).width), 2);
    EXPECT_EQ(lines("四国", 1), 2);  // too narrow for anything: a character a line
    // Bytes that are no valid UTF-8 still take a single line.
    EXPECT_EQ(measureText("\xFF\xD6", {.size = 20}).height, measureText("", {.size = 20}).height);
}

// What fits in one window must fit in every other.
TEST(Text, GrowsEvenlyWithTheFrame) {
    const std::string text = "您确定要离开房间吗? Room 1234, iiiiii WWWWWW";
    const TextStyle style{.size = 21};
    const float width = measureText(text, style).width;
    for (const float scale : {0.9f, 1.f, 1.69f, 2.f}) {
        const auto page = renderText(text, style, scale);
        const SDL_Surface* pixels = static_cast<SdlTexture&>(*page).pixels();
        int last = 0;
        for (int y = 0; y < pixels->h; ++y) {
            const auto* row =
                reinterpret_cast<const Uint32*>(static_cast<const char*>(pixels->pixels) + y * pixels->pitch);
            for (int x = 0; x < pixels->w; ++x) {
                // The top 8 bits are the opacity, so `last` ends up as the rightmost column with
                // any ink.
                if (row[x] >> 24) last = std::max(last, x);
            }
        }
        // Divided by the scale, the ink must end within 2.5 units of the width that was measured
        // without one.
        EXPECT_NEAR(float(last + 1) / scale, width, 2.5f) << scale;
        EXPECT_LE(last + 1, pixels->w);
    }
}

// A face shows all that it lacks as the same empty box.
TEST(Text, ShowsEmojiThatAChineseFaceLacks) {
    const TextStyle style{.size = 40};
    const auto ink = [&](std::string_view text) {
        const auto page = renderText(text, style, 1);
        const SDL_Surface* pixels = static_cast<SdlTexture&>(*page).pixels();
        const auto* bytes = static_cast<const char*>(pixels->pixels);
        // The page as raw bytes, so that two texts count as equal only when every byte agrees.
        return std::string(bytes, std::size_t(pixels->pitch) * std::size_t(pixels->h));
    };
    EXPECT_NE(ink("😀"), ink("😎"));
    EXPECT_EQ(ink("👍🏻"), ink("👍"));  // what only dresses a character takes no room
    // An emoji adds its own width to the line and, as checked next, nothing to the height.
    EXPECT_FLOAT_EQ(measureText("红😀旗", style).width,
                    measureText("红旗", style).width + measureText("😀", style).width);
    EXPECT_EQ(measureText("😀", style).height, measureText("红", style).height);
}

TEST_F(CanvasTest, AnOutlineKeepsItsOwnColour) {
    const TextStyle style{.size = 40, .outline = 2, .outlineColour = kRed};
    // Blue is meant for the letter alone; multiplied into the red outline it would give black.
    drawText(*canvas, "口", style, {1, 0, 0, 1, 10, 0}, kBlue);
    const Surface seen = shot();
    int red = 0, blue = 0;
    for (int y = 0; y < seen->h; ++y) {
        for (int x = 0; x < seen->w; ++x) red += at(seen, x, y) == kRed, blue += at(seen, x, y) == kBlue;
    }
    // Blended pixels at the edges match neither colour, so only a fair number of pure ones is
    // asked for.
    EXPECT_GT(red, 100);
    EXPECT_GT(blue, 100);
}

}  // namespace
}  // namespace engine
