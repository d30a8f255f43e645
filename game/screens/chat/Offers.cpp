/*
 * Fills a chat panel's list with a row for each phrase and makes square emoji buttons. Both only
 * report a tap through the say callback they were given.
 */
#include "game/screens/chat/Offers.h"

#include "engine/ui/Ui.h"
#include "game/screens/chat/EmotionObject.h"
#include "game/screens/chat/Phrases.h"

namespace game {

void offerPhrases(engine::ListView& list, std::function<void(const std::string& phrase)> say) {
    // The template has to be taken before removeItems() empties the list.
    list.setTemplate(list.item(0));
    list.removeItems();
    for (const std::string& phrase : phrases()) {
        engine::Node* row = list.addCopy();
        engine::setText(engine::find(row, "Text"), phrase);
        // Captured by value, as the phrases are gone once the loop ends.
        engine::onClick(row, [say, phrase](engine::Widget&) { say(phrase); });
    }
}

engine::Own<engine::Button> emojiButton(int code, float side, std::function<void()> say) {
    auto button = engine::make<engine::Button>();
    button->setNormal(emojiPicture(code));
    button->setSize({side, side});
    button->onClick([say = std::move(say)](engine::Widget&) { say(); });
    return button;
}

}  // namespace game
