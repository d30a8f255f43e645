// What stands in place of a list without rows (UI/Kit/Empty.csb), and why there are none: they are on their way, they
// didn't come, or there is nothing. What the client knows already is shown at once, while it is asked for anew:
//
//     showWhyEmpty(m_nothing, m_rows.empty(), {.isKnown = tasks.HasList(), .isAsked = tasks.GetListNews().isAsked},
//                  textOf("TasksDoneToday"));
//
// A screen says it again with "NOTIFY_ON_QUESTION": the answer may have come, or have failed to.
#pragma once

#include <string_view>

#include "engine/scene/Node.h"

namespace game {

struct ListNews {
    bool isKnown;  // a list has come, with rows or without
    bool isAsked;  // for another
};

void showWhyEmpty(engine::Node* word, bool isEmpty, ListNews news, std::string_view nothing);

}  // namespace game
