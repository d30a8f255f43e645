// The activity centre: a tab for each activity that runs, and its page beside them. Another section has the standing notices;
// what only VIP players get has a centre of its own.
//
//     openScreen(ways::Activity, Activities::All);               // or {Activities::All, ACTIVITY_CHARGE}
//     engine::notices().post(NOTIFY_ON_QUERY_ALL_ACTIVITY);      // now it fills its tabs
//
// A page that depends on how far the player is waits until the servers have told. One that was seen before is shown
// meanwhile as it was.
#pragma once

#include <map>

#include "engine/ui/ListView.h"
#include "game/screens/activities/ActivityTab.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class ActivityUILayer : public UIBaseLayer {
public:
    explicit ActivityUILayer(ActivityCentre centre);

private:
    void Start() override;
    void OnDestroy() override;
    bool OnKeyReleased(int code) override;

    // --- Tabs
    enum Section { Running, Notices };
    void OnQueryAllActivity();
    void ShowSection(int section);
    std::vector<ActivityTab::Activity> GetActivities() const;
    bool IsListed(int kind) const;
    void SelectTab(std::size_t index);
    void OnRedPointChange();

    // --- Pages
    void ReqActivityInfo();
    void ShowPage();
    void HidePages();
    void ForgetPages();

    // --- What the servers answer
    void OnAnswer(int kind);
    void OnRefused(int kind);
    void OnGetTaskList();

    const Activities m_which;
    int m_wanted;  // the kind whose tab he was led to, until it has been there
    km::TabCheckBoxGroup m_sections{[this](int section) { ShowSection(section); }};
    engine::ListView* m_list = nullptr;
    engine::Node* m_panel = nullptr;
    std::vector<ActivityTab::Activity> m_activities;
    std::vector<engine::Own<ActivityTab>> m_tabs;
    ActivityTab::Activity m_current;
    std::map<int, engine::Own<Screen>> m_pages;  // that have been seen, by kind
};

}  // namespace game
