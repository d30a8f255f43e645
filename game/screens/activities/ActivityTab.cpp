/*
 * Fills one button of the activity centre with a name, a corner picture, a red point and a
 * highlight. The click handler is built once in the constructor and calls whatever SetData stored
 * last, so SetData has to run before the first press. SetData also keeps the kind, by which
 * ShowRedPoint can later ask for news again.
 */
#include "game/screens/activities/ActivityTab.h"

#include "engine/ui/Ui.h"
#include "game/models/activities/ActivityModel.h"
#include "game/shell/widgets/Once.h"
#include "game/shell/widgets/Plan.h"
#include "game/shell/widgets/ScreenUtils.h"
#include "game/sound/SoundManager.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

// A long one stands on two lines, before it becomes too small to read.
void showName(engine::Text& label, std::string_view name) {
    constexpr float kRoom = 146, kSmallest = 0.75f;
    // Clears the two-line size an earlier name may have left, so that this one is first measured
    // on a single line.
    label.setSize({});
    Utils::setTextWithin(&label, name, kRoom);
    if (label.scale().x >= kSmallest) return;
    // Half the line, plus one font size as slack for an uneven break. A line of 300 at size 24
    // gives 174, which is then scaled by 146 / 174, about 0.84.
    label.setSize({label.lineSize().width / 2 + label.style().size, 0});
    label.setScale(kRoom / label.size().width);
}

}  // namespace

ActivityTab::ActivityTab() {
    const auto click = [this] {
        SoundManager::playSound(SOUND_BUTTON2);
        m_onClick();
    };
    build(*this, {.layout = "UI/ActivityUI/ActivityTab.csb", .widgets = {{"BtnItem", once(click)}}});
}

void ActivityTab::SetData(const Activity& activity, std::function<void()> onClick) {
    constexpr const char* kCorners[] = {"", "ActivityUILayer/sp_ic_hot.png", "ActivityUILayer/sp_ic_new.png",
                                        "ActivityUILayer/sp_ic_xianshi.png"};
    constexpr int kLongest = 16;  // nobody could read a smaller one
    m_kind = activity.kind;
    setName("Act_" + std::to_string(m_kind));
    m_onClick = std::move(onClick);
    showName(need<engine::Text>(*this, "TextName"), Utils::ShortenUTF8String(activity.name, kLongest));
    // 0 and numbers beyond the table, such as 4, hide the picture, so kCorners is read only within
    // its bounds.
    const bool hasCorner = activity.corner > 0 && activity.corner < int(std::size(kCorners));
    engine::show(find("ImageTag"), hasCorner);
    if (hasCorner) engine::setPicture(find("ImageTag"), kCorners[activity.corner]);
    ShowRedPoint();
}

void ActivityTab::Select(bool isSelected) {
    engine::show(find("ImageHover"), isSelected);
}

void ActivityTab::ShowRedPoint() {
    engine::show(find("ImageRedPoint"), ActivityModel::GetInstance().HasNews(m_kind));
}

}  // namespace game
