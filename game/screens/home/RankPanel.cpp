/*
 * Two tabs share one refresh: a click stores m_nTab, and RefreshHomeRankUI lights the tab and
 * sizes the list by it. The spinners run apart from that: ShowRankLoading starts one, and
 * loadRankDataCompleted stops both, whichever was started. The login type has its say too: only
 * two kinds get a spinner, and for a guest the list keeps the size it has.
 */
#include "game/screens/home/RankPanel.h"

#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/friends/FriendModel.h"
#include "game/shell/widgets/Plan.h"

namespace game {
namespace {

using namespace engine;

// Indexed by the bool of ShowRankLoading: false takes the small one, true the big one.
constexpr const char* kSpinners[] = {"Image_bg_small/ImageLoading", "Image_bg/ImageLoading"};

LoginType loginType() {
    return LoginInfoManager::GetInstance().getLoginType();
}

}  // namespace

RankPanel::RankPanel(Node& home) : m_root(need(home, "Node_RankList")) {
    onClick(m_root.find("NodePWS/ImageClick"), [this](Widget&) { OnRankTabClick(0); });
    onClick(m_root.find("NodeZYL/ImageClick"), [this](Widget&) { OnRankTabClick(1); });
    play(&m_root, "UI/HomeUI/Node_RankList.csb", "moren");
    RefreshHomeRankUI();
    ShowRankLoading(false);
}

void RankPanel::OnRankTabClick(int tab) {
    // Whatever isn't 1 counts as 0, so m_nTab holds no third value.
    m_nTab = tab == 1 ? 1 : 0;
    RefreshHomeRankUI();
    if (m_nTab == 1) FriendModel::GetInstance().getToFriendLimit();
}

// Above the friends there is a line to read.
void RankPanel::RefreshHomeRankUI() {
    const bool isGuest = loginType() == LoginType::Guest, showsFriends = m_nTab == 1;
    show(m_root.find("NodePWS/ImageTabLight"), !showsFriends);
    show(m_root.find("NodeZYL/ImageTabLight"), showsFriends);
    show(m_root.find("Text_tips"), showsFriends && !isGuest);
    // The friends' list gives up 20 of its 368 in height to the line of text.
    if (!isGuest) need(m_root, "ListView_big").setSize({346, showsFriends ? 348.f : 368.f});
}

void RankPanel::ShowRankLoading(bool big) {
    constexpr float kTurn = 0.66f;
    if (loginType() != LoginType::Zank && loginType() != LoginType::Lurvi) return;
    Node* spinner = m_root.find(kSpinners[big]);
    if (!spinner) return;
    // A second call would otherwise add a turn to the one still running.
    spinner->stopActions();
    spinner->setVisible(true);
    spinner->run(forever(rotateBy(kTurn, 360)));
}

void RankPanel::loadRankDataCompleted() {
    for (const char* name : kSpinners) {
        Node* spinner = m_root.find(name);
        if (!spinner) continue;
        spinner->stopActions();
        spinner->setVisible(false);
    }
    if (loginType() != LoginType::Guest) FriendModel::GetInstance().getToFriendLimit();
}

}  // namespace game
