/*
 * Draws small scenes into a canvas that writes down each piece instead of painting it, then
 * compares the list. That makes drawing order, opacity, slices and clips checkable as plain
 * numbers. The list grows with each draw, so a test that draws twice clears it in between.
 */
#include "engine/scene/Picture.h"

#include <gmock/gmock.h>

#include "engine/draw/Canvas.h"
#include "engine/scene/StageTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Writes down what is drawn, where in the world, and how opaque.
struct Record : Canvas {
    struct Piece {
        Rect source, place;
        int opacity;
        bool operator==(const Piece&) const = default;
    };
    void setView(Size, const Transform&) override {}
    float scale() const override { return 1; }
    void picture(const Frame& frame, Size size, const Transform& place, Colour colour, bool, bool) override {
        // Keeps the box that the piece covers after its transform, so expected places are world
        // coordinates.
        pieces.push_back({frame.area, place.box({0, 0, size.width, size.height}), colour.a});
    }
    void fill(Size size, const Transform& place, Colour colour) override {
        pieces.push_back({{}, place.box({0, 0, size.width, size.height}), colour.a});
    }
    // The clips form a stack: the last one set is the first to go.
    void clip(const Rect& world) override { clips.push_back(world); }
    void unclip() override { clips.pop_back(); }
    void clear(Colour) override {}
    bool save(const std::string&) override { return false; }
    std::vector<Piece> pieces;
    std::vector<Rect> clips;
};

struct PictureTest : StageTest {
    Scene& scene = open();
    Record record;

    static Own<Picture> picture(Rect area) {
        auto made = make<Picture>();
        // No texture is needed, as the recording canvas reads just the frame's area.
        made->show(Frame{nullptr, area});
        // With the anchor in the corner, a node's position is also the corner of its box.
        made->setAnchor({0, 0});
        return made;
    }
    std::vector<int> opacities() {
        std::vector<int> all;
        for (auto& piece : record.pieces) all.push_back(piece.opacity);
        return all;
    }
};

TEST_F(PictureTest, DrawsInOrderAndPassesOpacityOnlyWhenAsked) {
    auto parent = make<ColourLayer>(Colour{0, 0, 0, 128}, Size{10, 10});
    const auto add = [&](int z, std::uint8_t opacity) {
        auto child = picture({0, 0, 1, 1});
        child->setOpacity(opacity);
        parent->add(child, z);
        return child;
    };
    // Added out of order on purpose, so that the result must come from z and not from the order of
    // adding.
    add(2, 40);
    add(-1, 20);
    add(0, 30)->add(picture({0, 0, 1, 1}));
    add(1, 255)->setVisible(false);
    scene.add(parent);
    stage().draw(record);
    // The child at -1 comes before its parent's own 128. The child with 30 is followed by its own
    // child with 255, before the next sibling; the hidden one is missing.
    EXPECT_THAT(opacities(), ElementsAre(20, 128, 30, 255, 40));

    record.pieces.clear();
    parent->passOpacity(true);
    stage().draw(record);
    // 128 of 255 is about half, so 20, 30 and 40 become 10, 15 and 20. The grandchild keeps 255,
    // because its own parent wasn't told to pass opacity on.
    EXPECT_THAT(opacities(), ElementsAre(10, 128, 15, 255, 20));
}

TEST_F(PictureTest, MarginsKeepTheirSizeWhenStretched) {
    auto plate = picture({100, 200, 30, 20});
    plate->setMargins(10, 5, 10, 5);
    plate->setSize({110, 60});
    scene.add(plate);
    stage().draw(record);
    ASSERT_EQ(record.pieces.size(), 9u);
    // The source counts downwards and the world upwards: the top strip starts at 200 in the
    // source, but at 60 - 5 = 55 in the world.
    EXPECT_EQ(record.pieces.front(), (Record::Piece{{100, 200, 10, 5}, {0, 55, 10, 5}, 255})) << "top left";
    // Margins take 20 of the width and 10 of the height: 10 by 10 of the source is stretched to 90
    // by 50.
    EXPECT_EQ(record.pieces[4], (Record::Piece{{110, 205, 10, 10}, {10, 5, 90, 50}, 255})) << "middle";

    record.pieces.clear();
    plate->setFlip(true, false);
    plate->setSize({10, 60});  // no room for the middle
    stage().draw(record);
    // Margins of 10 and 10 share a width of 10, so each shrinks to 5 and the middle column goes:
    // two columns by three rows. Flipped, the source's left piece lands on the right, at x = 5.
    ASSERT_EQ(record.pieces.size(), 6u);
    EXPECT_EQ(record.pieces.front(), (Record::Piece{{100, 200, 10, 5}, {5, 55, 5, 5}, 255}));
}

TEST_F(PictureTest, AClipHoldsForItsChildrenOnly) {
    struct Probe : Node {
        void draw(Canvas& canvas, const Transform&, Colour) override {
            // Copies the clips in force at the moment this node is drawn; afterwards the stack has
            // changed again.
            seen = static_cast<Record&>(canvas).clips;
        }
        std::vector<Rect> seen;
    };
    auto clip = make<Clip>();
    auto inside = make<Probe>(), beside = make<Probe>();
    clip->setPosition({10, 20});
    clip->setSize({30, 40});
    clip->add(inside);
    scene.add(clip);
    scene.add(beside);
    stage().draw(record);
    EXPECT_THAT(inside->seen, ElementsAre(Rect{10, 20, 30, 40}));
    // Empty only if the clip was taken back before the next sibling was drawn.
    EXPECT_THAT(beside->seen, ElementsAre());
}

TEST_F(PictureTest, ShowsAnotherPictureInPlace) {
    auto head = picture({0, 0, 30, 20});
    head->setPosition({7, 8});
    head->add(make<Node>());
    EXPECT_FALSE(head->show("AtlasCommon/nobody-drew-this.png"));
    EXPECT_EQ(head->size(), (Size{30, 20}));
    head->show(Frame{nullptr, {0, 0, 50, 60}});
    EXPECT_EQ(head->size(), (Size{50, 60}));
    EXPECT_EQ(head->position(), (Vec2{7, 8}));
    EXPECT_EQ(head->children().size(), 1u);
    // The copy must carry the frame shown last, not the one it began with.
    EXPECT_EQ(cast<Picture>(head->copy())->frame()->area, (Rect{0, 0, 50, 60}));
    EXPECT_EQ(Picture::create("AtlasCommon/nobody-drew-this.png"), nullptr);
}

}  // namespace
}  // namespace engine
