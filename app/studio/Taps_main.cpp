// Taps every button of every state twice and three times, for tools/taps, and tells what happens then that doesn't after one
// tap: what is spent, sent, left or opened.
#include <cstdio>
#include <set>
#include <thread>

#include "app/studio/Studio.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Widget.h"
#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/Screen.h"
#include "game/shell/screens/UIManager.h"

namespace {

using namespace engine;
using game::Pictures;

// The order matters: the first tempo is the one that remains for --quick and for long states. In
// the report a frame counts as 33 ms, so these three show as 198, 99 and 297.
constexpr int kPauses[] = {6, 3, 9};        // frames: a double tap is between 100 and 300 ms long
constexpr float kLongState = 5;             // seconds; the real games, which one tempo has to do for
constexpr int kRowsOfAKind = 2;             // of a list
// The pauses between the taps are part of it, so it has to be longer than three taps at the
// slowest tempo, which are 27 frames or about 0.9 seconds.
constexpr float kSettled = 2.5f;            // seconds after the first tap
// Asked every few seconds, so in one time and not in another.
constexpr int kRegular[] = {14702, 14705, 15812, 24002};

// The middle is kept in the stage's coordinates; `effects` turns it into a pixel of the frame just
// before each tap.
struct Place {
    std::string name;
    Vec2 at;
};
using Things = std::multiset<std::string>;

// What a player could press, each by its middle.
void collect(const Node& node, const std::string& path, std::map<std::string, int>& seen,
             std::vector<Place>& places) {
    // What is hidden hides its children too, so the walk ends here.
    if (!node.visible()) return;
    // A node without a name adds nothing to the path. Rows of a list that have the same names
    // therefore share one path, and one count in `seen`.
    const std::string name = node.name().empty() ? path : path + "/" + node.name();
    const auto* widget = dynamic_cast<const Widget*>(&node);
    // The count stands last in the condition, so that labels and disabled buttons don't use up the
    // rows of their kind.
    if (widget && widget->touchable() && widget->enabled() && seen[name]++ < kRowsOfAKind) {
        const Vec2 at = node.worldFrom({node.size().width / 2, node.size().height / 2});
        const Size stage = engine::stage().size();
        if (Rect{0, 0, stage.width, stage.height}.contains(at)) places.push_back({name, at});
    }
    for (const auto& child : node.children()) collect(*child, name, seen, places);
}

// Those that lie behind another screen aren't there for him.
std::vector<Place> places() {
    std::vector<Place> all;
    std::map<std::string, int> seen;
    const auto& screens = stage().scene()->children();
    // From the topmost screen down, since the last child lies on top. `seen` goes along, so the
    // rows of a kind are counted over all screens together.
    for (auto screen = screens.rbegin(); screen != screens.rend(); ++screen) {
        std::vector<Place> here;
        collect(**screen, "", seen, here);
        // The range from `rbegin` to `screen` holds just what lies above this one, and is empty
        // for the topmost. Only a `Screen` covers what is below it; other nodes of the scene let
        // the tap count.
        std::erase_if(here, [&](const Place& place) {
            return std::any_of(screens.rbegin(), screen, [&](const auto& above) {
                return dynamic_cast<const game::Screen*>(above.get()) && above->hit(place.at);
            });
        });
        all.insert(all.end(), here.begin(), here.end());
    }
    return all;
}

// Takes away one for one, not by kind: {a, a, b} without {a} is {a, b}. So a message that is sent
// twice after two taps, and once after one, remains once.
Things without(Things all, const Things& known) {
    for (const auto& one : known)
        if (const auto found = all.find(one); found != all.end()) all.erase(found);
    return all;
}

// Measures a button by playing its state from the start for each number of taps and each tempo,
// and comparing what the servers heard, which screens changed and what was paid. Nothing carries
// over from one measurement to the next, as `open` clears the studio each time.
class Taster {
public:
    Taster() {
        auto& servers = studio_.servers();
        // The handler that was there is copied into the new one before it is replaced, and still
        // gives the answers. Only requests with a body are noted, without their query: "/buy?id=3"
        // becomes "/buy".
        servers.web.onRequest = [this, answer = servers.web.onRequest](const auto& question) {
            const std::string path = question.path.substr(0, question.path.find('?'));
            if (!question.body.empty()) posted_.push_back(path);
            return answer(question);
        };
    }
    // Logging in gives other threads a millisecond in each frame. Afterwards frames don't wait at
    // all, which makes the many repetitions quick, and `catchUp` gives that time where it is
    // needed.
    void logIn() {
        studio_.patience = std::chrono::milliseconds(1);
        studio_.logIn();
        studio_.patience = {};
    }
    bool isQuick = false;  // one tempo for all

    void taste(const std::string& area, const Pictures::State& state) {
        open(state);
        // The places are taken once, and the state is opened anew for each measurement. This
        // counts on a state having its buttons at the same points each time.
        const std::vector<Place> all = places();
        for (const Place& place : all) {
            const Things once = effects(state, place.at, 1, 0);
            std::map<std::string, std::string> more;  // what, and at which taps
            for (const int pause : kPauses) {
                if ((isQuick || state.manner.after > kLongState) && pause != kPauses[0]) continue;
                // The report has "2x198" for two taps 198 ms apart. What came two times too often
                // has its tempo there twice.
                for (const int taps : {2, 3})
                    for (const auto& one : added(state, place.at, taps, pause, once))
                        more[one] += " " + std::to_string(taps) + "x" + std::to_string(pause * 33);
            }
            for (const auto& [what, when] : more)
                std::printf("%s: %s | %s | %s |%s\n", area.c_str(), state.name.c_str(), place.name.c_str(),
                            what.c_str(), when.c_str());
        }
        std::printf("%s: %s | %zu buttons\n", area.c_str(), state.name.c_str(), all.size());
        // The lines of a finished state are out even if a later state ends the program.
        std::fflush(stdout);
    }

private:
    void open(const Pictures::State& state) {
        studio_.clear();
        app::Studio::enter(state.manner.from);
        studio_.play(1);
        catchUp();
        if (state.open) state.open();
        // Half a second at least, also for a state that asks for none.
        studio_.play(std::max(state.manner.after, 0.5f));
    }

    // What shows once only was chance: servers and client are real, and the machine has other things to do.
    Things added(const Pictures::State& state, Vec2 at, int taps, int pause, const Things& once) {
        const Things first = without(effects(state, at, taps, pause), once);
        if (first.empty()) return {};
        // The single tap is measured anew as well, so that chance in the first comparison doesn't
        // return in the second. Either may run first, since each opens its own state.
        const Things again = without(effects(state, at, taps, pause), effects(state, at, 1, 0));
        Things both;
        std::ranges::set_intersection(first, again, std::inserter(both, both.end()));
        return both;
    }

    // Web requests go their own way, and take real time.
    void catchUp() {
        // In all 40 ms of real time and a tenth of a second of the client's.
        for (int frame = 0; frame < 10; ++frame) {
            std::this_thread::sleep_for(std::chrono::milliseconds(4));
            studio_.play(0.01f);
        }
    }

    Things effects(const Pictures::State& state, Vec2 at, int taps, int pause) {
        open(state);
        auto& servers = studio_.servers();
        // Everything is noted after the state is open, so that what opening it sends, opens or
        // costs isn't put down to the tap. The lists of the servers are remembered by length, and
        // what follows is new.
        const std::size_t community = servers.community.heard.size(), room = servers.rooms.heard.size();
        const std::set<int> before = screens();
        const auto purse = money();
        posted_.clear();
        for (int tap = 0; tap < taps; ++tap) {
            const Vec2 pixel = stage().toFrame()(at);
            for (const auto phase : {TouchPhase::Began, TouchPhase::Ended}) stage().touch(phase, pixel);
            studio_.play(float(pause) * stage().interval() - 0.001f);
        }
        // The pauses are taken off, so that one tap and three are compared at the same time after
        // the first. Otherwise a screen that closes by itself could show as a difference.
        studio_.play(kSettled - float(taps * pause) * stage().interval());
        catchUp();

        Things happened(posted_.begin(), posted_.end());
        const auto add = [&](const std::string& to, const auto& heard, std::size_t from) {
            for (; from < heard.size(); ++from)
                if (std::ranges::find(kRegular, heard[from]) == std::end(kRegular))
                    happened.insert("sent " + to + std::to_string(heard[from]));
        };
        add("", servers.community.heard, community);
        add("room ", servers.rooms.heard, room);
        const std::set<int> after = screens();
        for (const int type : after)
            if (!before.contains(type)) happened.insert("opened " + std::to_string(type));
        for (const int type : before)
            if (!after.contains(type)) happened.insert("closed " + std::to_string(type));
        // From 100 to 70 is "paid 30"; a gain has a minus.
        if (const auto left = money(); left != purse) happened.insert("paid " + std::to_string(purse - left));
        return happened;
    }
    static std::set<int> screens() {
        std::set<int> open;
        for (int type = 0; type < 200; ++type)
            if (game::UIManager::GetInstance().GetUILayer(game::eUIType(type))) open.insert(type);
        return open;
    }
    // Read from the server's side, not from what the client shows, and added up over the three
    // currencies.
    std::int64_t money() {
        const auto& estate =
            studio_.servers().community.property.of(game::PlayerModel::GetInstance().GetMyUin());
        return estate.coins + estate.diamonds + estate.coupons;
    }

    app::Studio studio_;
    std::vector<std::string> posted_;
};

// The set is a copy, because "--quick" is taken out of it. What remains are areas, and none means
// all of them.
int tasteAll(std::set<std::string> areas) {
    Taster taster;
    taster.isQuick = areas.erase("--quick") > 0;
    // All states from before the login come first: the one `Taster` logs in once, and nothing here
    // logs out again.
    for (const bool isLoggedIn : {false, true}) {
        if (isLoggedIn) taster.logIn();
        for (const Pictures* pictures : game::allPictures()) {
            if (!areas.empty() && !areas.contains(pictures->area)) continue;
            for (const auto& state : pictures->states)
                if ((state.manner.from == game::From::Home) == isLoggedIn)
                    taster.taste(pictures->area, state);
        }
    }
    return 0;
}

}  // namespace

int main(int count, char** words) try {
    if (count == 2 && std::string(words[1]) == "--areas") {
        for (const Pictures* pictures : game::allPictures()) std::puts(pictures->area.c_str());
        return 0;
    }
    return tasteAll({words + 1, words + count});
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
