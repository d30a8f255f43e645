// Finds players, by their number or among those whom the server recommends.
#pragma once

#include "engine/ui/ListView.h"
#include "game/notices/Questions.h"
#include "game/screens/friends/FriendAddListViewItem.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

// Works on UIBaseLayer as a number field, with one of several views below it. The Node and
// ListView pointers start out null and own nothing, while m_rows owns its rows.
class FriendAddUILayer : public UIBaseLayer {
public:
    FriendAddUILayer();

private:
    // One of these holds at a time, kept in m_view.
    enum class View { Recommended, Keyboard, Found, Waiting };  // below the number

    static Plan plan(FriendAddUILayer& screen);
    void Start() override;
    void show(View view);

    void ShowReFriend();
    void OnBtnShowKBClick();
    void ShowNumber();
    void OnDigit(int digit);
    void OnBtnDeleteClick();
    void OnBtnSearchClick();
    void ShowSearchResult(std::uint32_t uin);
    void ShowNobody();
    void OnQuestion();
    void OnRefusal(const Request& question);
    void ShowWhyEmpty();
    void SetBtnState();

    // Kept as text, so a leading zero and a half-typed number survive.
    std::string m_strID;                 // as typed
    // 32 bits end at 4294967295, so a typed 5000000000 has no place here.
    std::uint32_t m_unSearchFriUin = 0;  // 0: nobody
    View m_view = View::Recommended;
    PlayerCard m_player;
    engine::Node *m_keyboard = nullptr, *m_txtContext = nullptr, *m_txtHint = nullptr;
    engine::Node* m_txtRecommend = nullptr;
    engine::Node *m_card = nullptr, *m_btnApply = nullptr, *m_imgTips = nullptr, *m_nobody = nullptr;
    engine::ListView* m_listView = nullptr;
    std::vector<engine::Own<FriendAddListViewItem>> m_rows;
};

}  // namespace game
