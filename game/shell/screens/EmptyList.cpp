#include "game/shell/screens/EmptyList.h"

#include "engine/ui/Ui.h"
#include "game/text/StringParser.h"

namespace game {

void showWhyEmpty(engine::Node* word, bool isEmpty, ListNews news, std::string_view nothing) {
    const bool isOnItsWay = !news.isKnown && news.isAsked;
    engine::show(word, isEmpty);
    engine::show(engine::findIfAny(word, "Asleep"), !isOnItsWay);  // a spinner may turn there
    // A known list wins over a running request: with both true, the caller's text stands, not
    // ListOnItsWay.
    engine::setText(engine::find(word, "Text"), news.isKnown ? std::string(nothing)
                                                : isOnItsWay ? textOf("ListOnItsWay")
                                                             : textOf("ListDidNotCome"));
}

}  // namespace game
