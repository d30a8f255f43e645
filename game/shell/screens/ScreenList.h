// The way from a button to a screen of another part of the client, whether that is built already or not:
//
//     openScreen(UI_TYPE_MAIL);
//     openScreen(UI_TYPE_STORE, kBagTab);
//
// A screen tells once how it opens, where the client is put together:
//
//     addScreen<MailUILayer>(UI_TYPE_MAIL);
//     addScreen(UI_TYPE_STORE, [](const Value& tab) { openScreen<StoreUILayer>(int(tab.integer())); });
//
// Until then the player reads that it is still to come. The table in ScreenList.cpp names those screens; who
// builds one takes its row out.
#pragma once

#include <functional>
#include <span>

#include "engine/base/Value.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

using ScreenOpener = std::function<void(const engine::Value& with)>;

void addScreen(eUIType type, ScreenOpener opener);
template <class Screen>
void addScreen(eUIType type) {
    addScreen(type, [](const engine::Value&) { openScreen<Screen>(); });
}

void forgetScreens();  // for tests

bool hasScreen(eUIType type);
// False: it is still to come, and the player has been told.
bool openScreen(eUIType type, const engine::Value& with = {});

struct ScreenToCome {
    eUIType type;
    const char* name;  // for the player
};
std::span<const ScreenToCome> screensToCome();

}  // namespace game
