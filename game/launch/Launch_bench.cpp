// From launch to the first frame on the screen, which players should see within 300 ms.
#include <benchmark/benchmark.h>

#include "engine/draw/Canvas.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Stage.h"
#include "game/launch/AppDelegate.h"

namespace game {
namespace {

void launchToFirstFrame(benchmark::State& state) {
    for (auto _ : state) {
        engine::stage().reset();
        engine::sheets().reset();
        const auto screen = engine::makePictureCanvas(engine::stage().frame());
        AppDelegate app;
        app.applicationDidFinishLaunching();
        engine::stage().step(engine::stage().interval());
        engine::stage().draw(*screen);
    }
}
BENCHMARK(launchToFirstFrame)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
