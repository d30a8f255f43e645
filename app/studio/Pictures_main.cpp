// Draws the screens as players see them, for tools/pictures.
#include <malloc.h>

#include <cstdio>
#include <ctime>
#include <filesystem>

#include "app/studio/Studio.h"
#include "engine/assets/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Picture.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Text.h"
#include "engine/window/Window.h"

namespace {

using namespace engine;
using game::From;
using game::Pictures;

// The order holds throughout: a shot's files and the pictures in the overview follow it.
constexpr Size kFrames[] = {{1136, 640}, {1024, 768}, {1920, 1080}};
// A state that takes longer to open than this is marked with "!" in the list.
constexpr double kFrameTime = 33;  // milliseconds

struct Shot {
    std::string name;
    std::vector<std::filesystem::path> files;  // one for each frame
    double opening = 0;                        // milliseconds, the longest of them
};

// In milliseconds of the processor's time.
double mainThread() {
    // The clock counts this thread's work alone, so sleeping or waiting for others adds nothing.
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// Until its first frame is drawn. What any frame costs doesn't count: that is the graphics chip's work. Nor does what other
// threads do meanwhile: it delays no frame.
double timed(Canvas& screen, const std::function<void()>& happens) {
    const auto cost = [](const std::function<void()>& work) {
        const double begin = mainThread();
        work();
        return mainThread() - begin;
    };
    const auto draw = [&] { stage().draw(screen); };
    const double first = cost([&] {
        happens();
        stage().step(stage().interval());
        draw();
    });
    // The second drawing shows what an ordinary frame costs, and is taken off. If the first took
    // 40 ms and the second 12, opening cost 28.
    return first - cost(draw);
}

// Takes one state in each frame size, from a cleared studio every time, so that nothing loaded or
// opened for one size makes the next look quicker.
Shot take(app::Studio& studio, const Pictures& pictures, const Pictures::State& state,
          const std::filesystem::path& folder) {
    Shot shot{pictures.area + ": " + state.name, {}, 0};
    for (const Size frame : kFrames) {
        stage().setFrame(frame);
        const auto screen = makePictureCanvas(frame);
        studio.clear();
        double opening = timed(*screen, [&] { studio.enter(state.manner.from); });
        // A state with something to open is timed for that alone. The screen beneath is entered,
        // played for a second and drawn first, so its own loading doesn't count, and its time is
        // overwritten.
        if (state.open) {
            studio.play(1);
            stage().draw(*screen);
            opening = timed(*screen, state.open);
        }
        shot.opening = std::max(shot.opening, opening);
        studio.play(state.manner.after);

        char size[32];
        // Gives names such as "NAME 1136x640.png", in a folder for each area.
        std::snprintf(size, sizeof size, " %.0fx%.0f.png", frame.width, frame.height);
        shot.files.push_back(folder / pictures.area / (state.name + size));
        std::filesystem::create_directories(shot.files.back().parent_path());
        if (!savePicture(shot.files.back(), 0))
            throw std::runtime_error("can't write " + shot.files.back().string());
    }
    return shot;
}

// All of them side by side, each with its name.
bool saveOverview(const std::vector<Shot>& shots, const std::string& path) {
    constexpr float kHeight = 200, kGap = 12, kLetters = 22;
    float wide = kGap;
    // With 200 high, the widths are 355, 266.7 and 355.6. With four gaps of 12 a shot is about
    // 1025 wide, and 246 high.
    for (const Size frame : kFrames) wide += frame.width / frame.height * kHeight + kGap;
    const float high = kLetters + kHeight + 2 * kGap;
    // Makes the sheet roughly square. For 100 shots the root of 100 * 246 / 1025 is 4.9, so 5
    // columns and 20 rows, about 5126 by 4920.
    const int columns = std::max(1, int(std::lround(std::sqrt(float(shots.size()) * high / wide))));
    const int rows = (int(shots.size()) + columns - 1) / columns;

    const auto sheet = make<Node>();
    for (std::size_t i = 0; i < shots.size(); ++i) {
        // Heights count from the bottom, so the first row gets the greatest. The corner is the top
        // left of the first picture, with the name in the 22 above it.
        Vec2 corner{float(int(i) % columns) * wide + kGap, float(rows - int(i) / columns) * high - kLetters};
        const auto name = make<Text>(shots[i].name, 18);
        name->setAnchor({0, 0.5f});
        name->setPosition({corner.x, corner.y + kLetters / 2});
        sheet->add(name);
        for (const auto& file : shots[i].files) {
            const auto picture = Picture::create(file.string());
            if (!picture) return false;
            picture->setAnchor({0, 1});
            picture->setPosition(corner);
            // Brings every picture to the same height whatever its size, and its width follows.
            picture->setScale(kHeight / picture->size().height);
            corner.x += picture->size().width * picture->scale().x + kGap;
            sheet->add(picture);
        }
    }
    return stage().save(*sheet, {float(columns) * wide, float(rows) * high}, path);
}

// Uploaded pictures lie in the program's own memory here, and getting that from the system may take longer than opening them.
// So it is kept.
void keepMemory() {
    // Blocks under 32 MiB come from the heap instead of being mapped and given back one by one.
    // The second setting keeps the heap from shrinking when they are freed.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
}

int draw(const std::filesystem::path& folder, const std::string& area) {
    keepMemory();
    std::vector<Shot> shots;
    // Set before the studio is built, because that starts the desktop with the stage's frame.
    stage().setFrame(kFrames[0]);
    app::Studio studio;
    // A string_view needn't end in a zero, so its length is passed along.
    onWarning([](std::string_view text, auto) { std::printf("    %.*s\n", int(text.size()), text.data()); });
    // States that start at home wait for the second round and all others belong to the first. So
    // one login is enough, and no state is taken twice.
    for (const bool isLoggedIn : {false, true}) {
        if (isLoggedIn) studio.logIn();
        for (const Pictures* pictures : game::allPictures()) {
            if (!area.empty() && pictures->area != area) continue;
            for (const auto& state : pictures->states) {
                if ((state.manner.from == From::Home) != isLoggedIn) continue;
                shots.push_back(take(studio, *pictures, state, folder));
                std::printf("%6.1f ms%s  %s\n", shots.back().opening,
                            shots.back().opening > kFrameTime ? " !" : "  ", shots.back().name.c_str());
                // Shows each line at once, even when the output goes into a pipe.
                std::fflush(stdout);
            }
        }
    }
    const std::string overview = folder / "overview.png";
    if (shots.empty() || !saveOverview(shots, overview))
        return std::fprintf(stderr, "no pictures of %s\n", area.c_str()), 1;
    std::printf("%s\n", overview.c_str());
    return 0;
}

}  // namespace

// The try spans the whole function, so a studio that can't start or a picture that can't be
// written ends in a message and 1. A wrong command line gives 2.
int main(int count, char** words) try {
    if (count < 2 || count > 3) return std::fputs("pictures FOLDER [AREA]\n", stderr), 2;
    return draw(std::filesystem::absolute(words[1]), count > 2 ? words[2] : "");
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
