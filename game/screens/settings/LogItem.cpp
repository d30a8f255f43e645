/*
 * A row whose button flips m_selected; the mark shows that state, and LogUploadLayer reads it
 * through isSelected when it picks the files to send.
 */
#include "game/screens/settings/LogItem.h"

#include "engine/ui/Ui.h"

namespace game {

LogItem::LogItem() {
    build(*this, {.layout = "UI/MainUI/LogItem.csb",
                  .widgets = {{"Name", &m_name}, {"Image", &m_mark}, {"Button", &LogItem::OnLogBtnClick}}});
}

void LogItem::Init(const std::string& title) {
    engine::setText(m_name, title);
}

void LogItem::OnLogBtnClick() {
    m_selected = !m_selected;
    engine::show(m_mark, m_selected);
}

}  // namespace game
