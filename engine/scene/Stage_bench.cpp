// One frame of a full table: 1,000 nodes, 200 running actions, 50 texts. Beside the time stands the share of a
// frame's 33 ms that it takes.
#include <benchmark/benchmark.h>

#include <chrono>
#include <functional>
#include <string>

#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/scene/Action.h"
#include "engine/scene/Picture.h"
#include "engine/scene/Stage.h"

namespace engine {
namespace {

class Label : public Node {
public:
    explicit Label(std::string text) : text_(std::move(text)) { setSize(measureText(text_, {})); }

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override {
        drawText(canvas, text_, {}, world, colour);
    }

private:
    std::string text_;
};

void fillTable() {
    stage().reset();
    auto scene = make<Scene>();
    // Steps of 37 and 53, wrapped at the sides, scatter the nodes: i = 70 gives 2590 % 1100 = 390
    // and 3710 % 600 = 110.
    const auto place = [](int i) { return Vec2{float(i * 37 % 1100), float(i * 53 % 600)}; };
    // A panel, its 18 pieces and its label are 20 nodes, and 50 such groups make the 1,000.
    for (int group = 0; group < 50; ++group) {
        auto panel = make<Node>();
        panel->setPosition(place(group * 7));
        for (int i = 0; i < 18; ++i) {
            auto piece = make<Picture>();
            piece->show(sheets().plate("piece " + std::to_string(i), {46, 30}));
            piece->setPosition({float(i % 6 * 50), float(i / 6 * 34)});
            // Four pieces in each of 50 panels make the 200 actions. Each goes out and back by 20
            // units, so the table looks alike however long it runs.
            if (i < 4) piece->run(forever(seq(moveBy(0.5f, {20, 0}), moveBy(0.5f, {-20, 0}))));
            panel->add(piece);
        }
        panel->add(make<Label>("司令 " + std::to_string(group)));
        scene->add(panel);
    }
    stage().run(scene);
    // run only puts the scene aside; this step brings it on stage before the measuring starts.
    stage().step(stage().interval());
}

void measure(benchmark::State& state, const std::function<void()>& frame) {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    for (auto _ : state) frame();
    const std::chrono::duration<double> taken = Clock::now() - start;
    // The average over all frames: 1 ms a frame at an interval of 1/30 s shows as 3.
    state.counters["% of a frame"] = 100 * taken.count() / double(state.iterations()) / stage().interval();
}

void step(benchmark::State& state) {
    fillTable();
    measure(state, [] { stage().step(stage().interval()); });
}
BENCHMARK(step)->Unit(benchmark::kMicrosecond);

void stepAndDraw(benchmark::State& state) {
    fillTable();
    // Made before the clock starts, so that only drawing into it is counted.
    const auto canvas = makePictureCanvas(stage().frame());
    measure(state, [&] {
        stage().step(stage().interval());
        stage().draw(*canvas);
    });
}
BENCHMARK(stepAndDraw)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
