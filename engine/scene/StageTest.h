// For tests of whatever stands on the stage: an empty stage for each test, moved on frame by frame, and a
// finger. The player has no files yet.
//
//     struct ShopTest : engine::StageTest {};
//     TEST_F(ShopTest, ...) {
//         auto& scene = open();
//         scene.add(make<Shop>());
//         tap(*scene.find("Button_buy"));
//         seconds(0.5f);
//     }
#pragma once

#include <gtest/gtest.h>

#include <cmath>

#include "engine/assets/Files.h"
#include "engine/scene/Stage.h"

namespace engine {

class StageTest : public testing::Test {
protected:
    StageTest() {
        stage().reset();
        files().reset();
    }
    ~StageTest() override { files().reset(); }
    void TearDown() override { stage().reset(); }  // while what the test holds still stands

    static void frames(int count = 1) {
        while (count-- > 0) stage().step(stage().interval());
    }
    static void seconds(float time) { frames(static_cast<int>(std::lround(time / stage().interval()))); }

    static Scene& open(Own<Scene> scene = make<Scene>()) {
        stage().run(scene);
        frames();
        return *stage().scene();
    }

    // Points are world units. The finger has rested before it goes down, but for `tapAgain`.
    static void finger(TouchPhase phase, Vec2 at, int id = 0) {
        if (phase == TouchPhase::Began) stage().restFinger();
        stage().touch(phase, stage().toFrame()(at), id);
    }
    static void tap(Vec2 at) {
        finger(TouchPhase::Began, at);
        finger(TouchPhase::Ended, at);
    }
    static void tap(const Node& node) { tap(middle(node)); }
    static void tapAgain(Vec2 at) {  // in haste
        for (const auto phase : {TouchPhase::Began, TouchPhase::Ended})
            stage().touch(phase, stage().toFrame()(at));
    }
    static Vec2 middle(const Node& node) {
        return node.worldFrom({node.size().width / 2, node.size().height / 2});
    }
};

}  // namespace engine
