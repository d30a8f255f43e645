// What is going on that the whole client has to know of. Whoever starts it holds a `Playing` for as long as it lasts, so
// nothing of it can stay behind:
//
//     class NewbieModel { ... std::optional<Playing> tutorial_; };       // tutorial_.emplace(Play::Tutorial);
//     if (isPlayed(Play::FlipVariant)) turnUpright(panel);
#pragma once

namespace game {

enum class Play {
    Rooms,        // he looks for one: the home screen waits behind a list
    Table,        // a table is on the screen
    Game,         // and a game goes on there
    FlipVariant,  // the phone is held upright, and what opens above the table turns with it
    Tutorial,     // leads the player by the hand: no message boxes, no back key
    Count,
};

class Playing {
public:
    explicit Playing(Play what) : what_(what) { ++held(what); }
    Playing(const Playing&) = delete;
    Playing& operator=(const Playing&) = delete;
    ~Playing() { --held(what_); }

private:
    friend bool isPlayed(Play what);
    static int& held(Play what) {
        static int counts[int(Play::Count)];
        return counts[int(what)];
    }

    Play what_;
};

inline bool isPlayed(Play what) {
    return Playing::held(what) > 0;
}

}  // namespace game
