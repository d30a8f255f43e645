#include "game/screens/mail/MailItemView.h"

#include <charconv>

#include "game/models/room/SelectFieldModel.h"
#include "game/text/StringParser.h"

namespace game {

ItemView viewOf(const MailItem& item) {
    return viewOf(countOf(item));
}

// A room that is closed for good keeps its name among the texts.
std::string sceneOf(const GameRecordMail& game) {
    std::int32_t scene = 0;
    std::from_chars(game.sceneId.data(), game.sceneId.data() + game.sceneId.size(), scene);
    const std::string open = SelectFieldModel::GetInstance().GetSceneName(scene);
    const std::string closed = textOf("sceneName" + game.sceneId);
    return !open.empty() ? open : !closed.empty() ? closed : game.sceneId;
}

std::string outcomeOf(const GameRecordMail& game) {
    return textOf("jieju" + game.outcome);
}

}  // namespace game
