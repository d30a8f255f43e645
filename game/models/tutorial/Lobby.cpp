/*
 * Looks at which screens are open to decide whether a tutorial may begin now.
 */
#include "game/models/tutorial/Lobby.h"

#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Tutorials.h"

namespace game {
namespace {

constexpr eUIType kLobby[] = {UI_TYPE_HOME, UI_TYPE_SELECT_FIELD, UI_TYPE_FANFAN_SELECT_FIELD};
constexpr eUIType kElsewhere[] = {
    UI_TYPE_LOADING,     UI_TYPE_MESSAGE_BOX,       UI_TYPE_GAME_MATCH, UI_TYPE_GAME_CONTROLLER,
    UI_TYPE_FANFAN_GAME, UI_TYPE_NEWBIE_GUIDE_VIEW, UI_TYPE_FF_NEWBIE,  UI_TYPE_FF_NEWBIE_WELCOME};

bool isOpen(eUIType type) {
    return UIManager::GetInstance().GetUILayer(type) != nullptr;
}

}  // namespace

// One screen of the first list must be open and none of the second. An open UI_TYPE_MATCH also
// prevents it, unless `isWanted` is true; that doesn't lift the other two conditions.
bool isInLobby(bool isWanted) {
    return std::ranges::any_of(kLobby, isOpen) && std::ranges::none_of(kElsewhere, isOpen) &&
           (isWanted || !isOpen(UI_TYPE_MATCH));
}

}  // namespace game
