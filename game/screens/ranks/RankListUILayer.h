// The rank lists: among friends and in the world, for both games and all that counts in them.
//
//     openScreen<RankListUILayer>();
//
// A list may be long. It is shown by eight rows, which move on along it as the player scrolls.
#pragma once

#include <set>

#include "engine/ui/ListView.h"
#include "game/screens/ranks/HomeRankListViewItem.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class RankListUILayer : public UIBaseLayer {
public:
    RankListUILayer();

private:
    void Start() override;
    void OnDestroy() override;

    // --- Tabs. Another game or another circle begins with the rank of the game.
    void OnZeroTabClick(int game);
    void OnFirstTabClick();
    bool IsFanfan() const { return m_zeroTab.currentChecked() == 0; }
    bool IsWorld() const { return m_firstTab.currentChecked() == 1; }
    RankKind GetKind() const { return RankKind(m_secondTab.open()); }
    std::int32_t TabToCheckId() const;

    // --- The list
    void OpenList();
    void OnRankList();
    void ShowFromMyEntry();
    void UpdateUI();
    void ShowBottomTips();
    void OnListViewScrollEvent(engine::ScrollView::End end);
    float GetRowHeight() const;

    km::TabCheckBoxGroup m_zeroTab{[this](int game) { OnZeroTabClick(game); }};
    km::TabCheckBoxGroup m_firstTab{[this](int) { OnFirstTabClick(); }};
    km::TabCheckBoxGroup m_secondTab{[this](int) { OpenList(); }};
    std::set<std::int32_t> m_asked;  // each list is asked for until it has come
    engine::ListView* m_list = nullptr;
    std::vector<engine::Own<HomeRankListViewItem>> m_rows;
    int m_curShowIndex = 0;  // what the first row shows, from the top of the list
};

}  // namespace game
