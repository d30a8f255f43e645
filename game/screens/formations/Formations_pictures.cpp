/*
 * Lists named pictures of the formation screens, each with a function that brings a screen into
 * the wanted state and, for some, an `after` of its own. Functions that need the open screen hand
 * the rest to `later`, which touches cells, presses buttons or gives the model an answer half a
 * second on. State that a screen reads while opening is set before openScreen.
 */
#include "engine/loop/Ticker.h"
#include "engine/media/Keyboard.h"
#include "engine/scene/Stage.h"
#include "engine/ui/ListView.h"
#include "game/models/LayoutModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/formations/LayoutUnlockConfirmUILayer.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Formations.h"

namespace game {
namespace {

// The servers have told the formations by then.
void later(std::function<void()> act) {
    engine::ticker().once(engine::stage().scene(), "later", 0.5f, [act = std::move(act)](float) { act(); });
}

engine::ListView& slots(eUIType screen) {
    return *UIManager::GetInstance().GetUILayer(screen)->find<engine::ListView>("ListView_Layout");
}
void touch(const engine::Node& node, engine::Vec2 at) {
    tap(node.worldFrom(at));
}

// Taps pieces of a formation, by their cells, and then a widget.
void edit(int formation, std::vector<int> cells, const char* widget = nullptr) {
    openScreen(ways::Formations);
    later([formation, cells = std::move(cells), widget] {
        engine::Node& item = *slots(UI_TYPE_LAYOUT).item(formation);
        // The tap near the corner starts the editing; until then the item ignores taps on its
        // pieces.
        touch(item, {8, 8});
        engine::Node& board = *item.find("node_ChessBoard");
        // Cells run row by row from the top, five to a row. Cell 12 is column 2 of row 2, at 37 +
        // 120 = 157 across and 327 - 116 = 211 up.
        for (const int cell : cells) touch(board, {37 + 60 * float(cell % 5), 327 - 58 * float(cell / 5)});
        if (widget) touch(*item.find(widget), {60, 20});
    });
}

void rename() {
    edit(0, {}, "txt_LayoutName");
    // 0.3 seconds after the tap of `edit` on the name, which has to be open for writing by then.
    engine::ticker().once(engine::stage().scene(), "name", 0.8f,
                          [](float) { engine::keyboard().type("改"); });
}

void showAll(int count) {
    openScreen(ways::Formations);
    later([count] {
        // The answer is built here and handed straight to the model, with the same command in
        // nCmdID and in `construct`, so the part filled below is the one that is read.
        LogicSvc_LayoutOperation::CRspChessboardLayout reply{.iRet = 0, .nCmdID = LayoutModel::Fetch};
        reply.stRspData.construct(LayoutModel::Fetch);
        auto& group = reply.stRspData.stRspFetch.stChessBoardLayoutGroup;
        for (int i = 0; i < count; ++i) {
            auto& formation = group.add_astChessBoardLayout();
            formation.set_szName("布阵" + std::to_string(i + 1));
            std::ranges::copy(DefaultLayout, formation.szLayout);
        }
        LayoutModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_LAYOUT_FUNCTION, reply});
        slots(UI_TYPE_LAYOUT).jumpToBottom();
    });
}

void forgetThen(const Way<>& way) {
    LayoutModel::GetInstance().forgetPlayer();
    openScreen(way);
}

// The answer finds nobody.
void loseThem(const Way<>& way) {
    // Init brings the model back half a second later, so the pictures that follow have one that
    // listens.
    LayoutModel::GetInstance().Destroy();
    forgetThen(way);
    later([] { LayoutModel::GetInstance().Init(); });
}

void choose(bool pressed) {
    UserSettingInfo::getInstance().m_nSelectLayout = 1;
    openScreen(ways::FormationChoice);
    if (pressed)
        later([] {
            // The touch is begun and not ended, so the item stays pressed and nothing is chosen.
            finger(engine::TouchPhase::Began, slots(UI_TYPE_LAYOUT_POPUP).item(0)->worldFrom({60, 60}));
        });
}

void buy(int vipLevel) {
    // The level goes into the client's own record before the offer opens, so the tap on its button
    // meets a player of that level.
    PlayerOnlineInfo& me = PlayerModel::GetInstance().AddPlayerInfo(PlayerModel::GetInstance().GetMyUin());
    me.iVipLevel = vipLevel;
    openScreen(ways::Formations);
    later([] {
        openScreen<LayoutUnlockConfirmUILayer>(3);
        tap("Button_ok");
    });
}

const Pictures kFormations = {
    "formations",
    {
        {"formations", [] { openScreen(ways::Formations); }},
        {"on their way", [] { forgetThen(ways::Formations); }, {.after = 0}},
        {"didn't come", [] { loseThem(ways::Formations); }},
        {"edited", [] { edit(1, {}); }, {.after = 2}},
        {"piece chosen",
         [] {
             // Cell 12 is a camp and has no piece, so that tap picks nothing and cell 0 is the one
             // that ends up chosen.
             edit(0, {12, 0});
         },
         {.after = 1.4f}},
        {"two have changed places",
         [] {
             edit(1, {9, 20});
         },
         {.after = 2}},
        {"not there",
         [] {
             // The exchange is refused, and the sign for it stays one second from the taps at 0.5,
             // so the picture is taken at 0.9.
             edit(2, {26, 0});
         },
         {.after = 0.9f}},
        {"renamed", rename},
        {"saved",
         [] {
             edit(0, {0, 29}, "btn_Save");
         }},
        {"six", [] { showAll(6); }},
        {"locked ones", [] { showAll(3); }},
        {"price", [] { openScreen<LayoutUnlockConfirmUILayer>(3); }},
        {"not a member", [] { buy(0); }},
        {"unlocked", [] { openScreen(ways::FormationUnlocked); }, {.after = 1.6f}},
        {"to choose from", [] { choose(false); }},
        {"none to choose from", [] { loseThem(ways::FormationChoice); }},
        {"one is pressed", [] { choose(true); }},
    },
};

}  // namespace
}  // namespace game
