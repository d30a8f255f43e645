// The player's formations on the screen, in the model and on the server, changed by touch.
#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/ui/Ui.h"
#include "game/board/model/ChessLogic.h"
#include "game/bridge/testing/World.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/Models.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Formations.h"
#include "game/screens/formations/LayoutPopupUILayer.h"
#include "game/screens/formations/LayoutUILayer.h"
#include "game/screens/formations/LayoutUnlockConfirmUILayer.h"
#include "game/screens/formations/LayoutUnlockSucUILayer.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"
#include "hall/community/CommunityLink.h"
#include "hall/community/GameHallProtocolManagerImp.h"
#include "localserver/Otherwise.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

using Stored = LogicSvc_LayoutOperation::ChessBoardLayout;

// Each test begins with a player logged in to the local server and his formations in the model.
// `open` puts up a screen and sets `slots`, which the helpers for single slots go through, so it
// has to come before them. A test can then compare three places: the pictures on the screen
// (`shown`), the model, and the server's own copy (`stored`).
struct FormationsTest : ScreenTest, World {
    FormationsTest() {
        files().setWritable(phone.folder.string());
        frame({1136, 640});
        installModels();
        CXModelManager::GetInstance().Init();
        addScreen<LayoutUnlockSucUILayer>(ways::FormationUnlocked);
        // Instead of opening a screen this counts how often the player is sent to recharge. The
        // count is above 0 from the first call on, so the answer is true each time.
        addScreen(ways::Recharge, [this](RechargeTab) { return ++recharges > 0; });
        logIn("lurvi-ming");
        // ASSERT macros can't be used in a constructor, so a failed start is thrown; otherwise the
        // tests would go on without formations.
        if (!stepUntil([] { return LayoutModel::GetInstance().GetLayoutNum() > 0; }))
            throw std::runtime_error("nobody has told the formations");
    }
    // The body of a destructor runs before members and bases are destroyed, so the screens go
    // while the server and the counters they may reach still exist.
    ~FormationsTest() override { stage().reset(); }

    static LayoutModel& model() { return LayoutModel::GetInstance(); }
    // A reference into the server's storage: a change made through it is what the server tells at
    // the next fetch. Take a copy with `cellsOf` to compare with later.
    std::vector<Stored>& stored() { return server.community.formations.of(10001); }
    static Layout cellsOf(const Stored& formation) {
        Layout cells;
        std::ranges::transform(formation.szLayout, cells.begin(),
                               [](int piece) { return CHESS_TYPE(piece); });
        return cells;
    }

    // The slots are counted before any time passes, so they must come from what the model already
    // has. Then the open request is waited for, lest its answer arrive in the middle of a test and
    // renew the list.
    template <class Screen>
    Screen* open() {
        auto* screen = openScreen<Screen>();
        slots = screen->template find<ListView>("ListView_Layout");
        EXPECT_GT(slots->count(), 0) << "what the client knows is there at once";
        EXPECT_TRUE(stepUntil([] { return !net().isOpen({CS_TAMBOHALL_LAYOUT_FUNCTION}); }));
        return screen;
    }
    Node& slot(int index) { return *slots->item(index); }
    bool isLocked(int index) { return slot(index).find("img_Lock")->visible(); }
    // The same grid as the item draws, in world coordinates. Cell 29 is column 4 of row 5, at 37 +
    // 240 = 277 across and 327 - 290 = 37 up on the board.
    static Vec2 cellOf(Node& slot, int cell) {
        return slot.find("node_ChessBoard")
            ->worldFrom({37 + 60 * float(cell % 5), 327 - 58 * float(cell / 5)});
    }
    // On a locked slot the same tap brings up the offer to unlock it instead.
    void beginEditing(int index) {
        tap(slot(index).worldFrom({10, 10}));
        seconds(1.2f);  // it may have scrolled
    }
    // The wait outlasts the 0.3 seconds that two pieces take to change places. A piece that is
    // still moving can't be picked first, so a following exchange would fail without it.
    void exchange(int index, int first, int second) {
        tap(cellOf(slot(index), first));
        tap(cellOf(slot(index), second));
        seconds(0.4f);
    }
    void press(int index, std::string_view button) {
        tap(*slot(index).find(button));
        frames();
    }
    // The cancel button is visible in the editing status alone, whereas the save button may be
    // visible and disabled.
    bool isEditing(int index) { return slot(index).find("btn_Cancel")->visible(); }
    // The faces that a slot shows, by cell.
    Layout shown(int index) {
        // Read from the pictures and not from the item's draft, so a piece that was swapped in the
        // data but not moved on the board is noticed. For each cell the piece that covers its
        // point is found, and its picture's name is compared with the face of each type. A cell
        // without a piece keeps the initial value.
        Layout cells{};
        Node& board = *slot(index).find("node_ChessBoard");
        for (int cell = 0; cell < 30; ++cell)
            for (const auto& child : board.children())
                if (const auto* piece = cast<ChessSprite>(child);
                    piece && piece->hit(cellOf(slot(index), cell)))
                    for (int type = CHESS_FLAG; type < ChessTypes; ++type)
                        if (piece->GetChessSpriteName() == chessFace(CHESS_TYPE(type)))
                            cells[cell] = CHESS_TYPE(type);
        return cells;
    }

    void fetchAgain() {
        int answers = 0;
        // The observer writes to a local variable, so it has to be removed before this returns;
        // `ear` is what it is registered and removed by.
        notices().observe(&ear, NOTIFY_ON_LAYOUT_FUNCTION, [&answers] { ++answers; });
        model().ReqLayoutInfo();
        EXPECT_TRUE(stepUntil([&answers] { return answers > 0; }));
        notices().removeAll(&ear);
    }

    // An empty text stands for no message box, which `buy` below takes for a purchase without
    // complaint.
    static std::string question() {
        auto* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        return box ? engine::textOf(box->find("Text_tips")) : "";
    }

    Ref ear;
    ListView* slots = nullptr;
    int recharges = 0;
};

// --- the editor

TEST_F(FormationsTest, AreRearrangedRenamedAndSaved) {
    open<LayoutUILayer>();
    ASSERT_EQ(slots->count(), 6);
    // The server has three formations for this player and the list has six slots, so 0 to 2 are
    // open and 3 to 5 locked.
    for (int i = 0; i < 6; ++i) EXPECT_EQ(isLocked(i), i > 2) << i;
    beginEditing(4);
    EXPECT_FALSE(isEditing(4)) << "there is nothing to edit";
    UIManager::GetInstance().Close(UI_TYPE_LAYOUT_UNLOCK_CONFIRM);
    frames();

    const Layout before = cellsOf(stored()[1]);
    Layout wanted = before;
    std::swap(wanted[0], wanted[29]);
    beginEditing(1);
    exchange(1, 0, 29);
    EXPECT_EQ(shown(1), wanted);
    EXPECT_EQ(cellsOf(stored()[1]), before);
    // Five characters of three bytes each in UTF-8 make 15 bytes, the longest name that may be
    // saved.
    slot(1).find<TextField>("txt_LayoutName")->setText("五个字名称");
    press(1, "btn_Save");
    EXPECT_EQ(model().GetLayouts()[1].cells, before) << "the server hasn't agreed yet";
    ASSERT_TRUE(stepUntil([this] { return !isEditing(1); }));
    EXPECT_EQ(tip(), game::textOf("successsavelayout"));
    EXPECT_EQ(model().GetLayouts()[1].cells, wanted) << "a game may begin at once";
    EXPECT_EQ(cellsOf(stored()[1]), wanted);
    EXPECT_EQ(stored()[1].text_szName(), "五个字名称");
    // LoadGameLayout takes the formation that this setting names, so it is set first.
    UserSettingInfo::getInstance().m_nSelectLayout = 1;
    ChessLogic::Singleton().LoadGameLayout();
    EXPECT_EQ(ChessLogic::Singleton().m_layout, wanted);

    model().forgetPlayer();  // as a new start does
    model().ReqLayoutInfo();
    // The client has dropped its own copy, so what is shown from here on can only have come from
    // the server.
    ASSERT_TRUE(stepUntil([] { return model().GetLayoutNum() > 0; }));
    open<LayoutUILayer>();
    EXPECT_EQ(shown(1), wanted);
    EXPECT_EQ(engine::textOf(slot(1).find("txt_LayoutName")), "五个字名称");
}

TEST_F(FormationsTest, StayAsTheyWereWhenTheServerRefuses) {
    open<LayoutUILayer>();
    const Layout before = shown(0);
    beginEditing(0);
    exchange(0, 0, 1);
    server.community.formations.refuses = true;
    press(0, "btn_Save");
    ASSERT_TRUE(stepUntil([] { return tip() == game::textOf("failsavelayout"); }));
    // A refusal leaves the draft on the screen, so the player may try again, while a game that
    // begins now still gets the stored formation.
    EXPECT_TRUE(isEditing(0));
    EXPECT_NE(shown(0), before);
    UserSettingInfo::getInstance().m_nSelectLayout = 0;
    ChessLogic::Singleton().LoadGameLayout();
    EXPECT_EQ(ChessLogic::Singleton().m_layout, before);

    // A touch on another slot ends the editing of the first and throws its draft away, but doesn't
    // yet begin to edit the one touched.
    tap(slot(2).worldFrom({10, 10}));
    EXPECT_FALSE(isEditing(0) || isEditing(2));
    EXPECT_EQ(shown(0), before);
}

TEST_F(FormationsTest, OnlyPermittedExchangesHappen) {
    open<LayoutUILayer>();
    const Layout before = shown(0);
    beginEditing(0);
    exchange(0, 26, 0);
    EXPECT_EQ(tip(), game::textOf("flagtip"));
    // The second tap on a picked piece just drops the pick. Nothing is exchanged, so the draft
    // doesn't count as edited and there is nothing to save.
    tap(cellOf(slot(0), 3));
    tap(cellOf(slot(0), 3));  // thinks better of it
    EXPECT_EQ(shown(0), before);
    EXPECT_FALSE(cast<Widget>(slot(0).find("btn_Save"))->enabled());

    // Cells 26 and 28 may change places, though 26 and 0 may not. The second exchange undoes the
    // first, so the difference from `before` is that of 0 and 4.
    exchange(0, 26, 28);
    exchange(0, 28, 26);
    exchange(0, 0, 4);
    EXPECT_NE(shown(0), before);
    const std::string name = engine::textOf(slot(0).find("txt_LayoutName"));
    slot(0).find<TextField>("txt_LayoutName")->setText("改名");
    press(0, "btn_Cancel");
    EXPECT_FALSE(isEditing(0));
    EXPECT_EQ(shown(0), before);
    EXPECT_EQ(engine::textOf(slot(0).find("txt_LayoutName")), name);
}

TEST_F(FormationsTest, ThePencilStartsWriting) {
    open<LayoutUILayer>();
    Node& pencil = *slot(0).find("btn_NameEditTag");
    // A point near the right end of the pencil. The name hides the helper `tip()` within this
    // test.
    const Vec2 tip = pencil.worldFrom({pencil.size().width - 20, 22});
    const auto& name = *slot(0).find<TextField>("txt_LayoutName");
    tap(tip);
    EXPECT_TRUE(isEditing(0) && name.editing());
    tap(cellOf(slot(0), 0));
    EXPECT_FALSE(name.editing());
    // The slot is being edited already, so this tap goes another way than the first: OnTouchEnded
    // finds the pencil hit and opens the name.
    tap(tip);
    EXPECT_TRUE(name.editing());
}

TEST_F(FormationsTest, HaveShortNames) {
    open<LayoutUILayer>();
    beginEditing(0);
    // Beginning to write marks the draft as edited, which enables the save button; without this
    // tap the presses below would meet a disabled one.
    tap(*slot(0).find("txt_LayoutName"));
    // An empty name and one of 16 bytes are turned down before anything is sent; 15 bytes pass.
    // The good one comes last because a successful save disables the button again.
    const struct {
        std::string name;
        const char* answer;
    } cases[] = {{"", "string_null"},
                 {"0123456789abcdef", "LayoutNameTooLong"},
                 {"0123456789abcde", "successsavelayout"}};
    for (const auto& [name, answer] : cases) {
        slot(0).find<TextField>("txt_LayoutName")->setText(name);
        press(0, "btn_Save");
        EXPECT_TRUE(stepUntil([&] { return tip() == game::textOf(answer); })) << name;
    }
    EXPECT_EQ(stored()[0].text_szName(), "0123456789abcde");
}

// Nobody can tell what older versions have stored.
TEST_F(FormationsTest, EveryPieceIsSavedWhereItStood) {
    std::ranges::fill(stored()[0].szLayout, std::int8_t(CHESS_PLATOON));  // in the camps, too
    stored()[1].szLayout[7] = CHESS_EMPTY;
    std::ranges::fill(stored()[2].szName, 'x');  // without an end
    stored()[2].iNameLen = 32;
    open<LayoutUILayer>();
    EXPECT_EQ(engine::textOf(slot(2).find("txt_LayoutName")), std::string(32, 'x'));
    EXPECT_EQ(shown(2), cellsOf(stored()[2]));

    std::vector<Layout> sent;
    // Records the cells of each update that is sent, in the order of sending, so the test sees the
    // request itself and not what the server makes of it.
    server.community.commands.on<LogicSvc_LayoutOperation::CReqChessboardLayout>(
        {.shMsgID = 16096, .service = 160},
        [&](const auto& asked) { sent.push_back(cellsOf(asked.stReqData.stReqUpdate.stChessBoardLayout)); });
    for (const int index : {0, 1}) {
        beginEditing(index);
        exchange(index, 0, 9);
        press(index, "btn_Save");
        ASSERT_TRUE(stepUntil([&] { return sent.size() == std::size_t(index) + 1; }));
        press(index, "btn_Cancel");
    }
    Layout full, gap = cellsOf(stored()[1]);
    // Camps are emptied before a formation is edited, so the platoons put there are not sent back.
    // Exchanging the platoons in 0 and 9 changes nothing in `full`, while `gap` needs the same
    // swap as on the screen and keeps its hole at cell 7.
    for (int cell = 0; cell < 30; ++cell) full[cell] = isCamp(cell) ? CHESS_EMPTY : CHESS_PLATOON;
    std::swap(gap[0], gap[9]);
    EXPECT_THAT(sent, ElementsAre(full, gap));
}

TEST_F(FormationsTest, NewsEndsTheEditingAndTheListScrollsAgain) {
    open<LayoutUILayer>();
    beginEditing(1);
    // The finger goes down before the news and is lifted after it, so the slot must cope with a
    // touch whose editing has ended in between.
    finger(TouchPhase::Began, cellOf(slot(1), 0));
    fetchAgain();
    EXPECT_TRUE(isEditing(1)) << "nothing is new";

    // Changed on the server behind the client's back. The slot has no changes of its own to
    // protect, so the different news ends its editing.
    std::swap(stored()[1].szLayout[0], stored()[1].szLayout[1]);
    fetchAgain();
    EXPECT_FALSE(isEditing(1));
    finger(TouchPhase::Ended, cellOf(slot(1), 0));
    seconds(1.2f);
    press(1, "btn_Cancel");

    // A drag of 500 to the left has to move the content by more than 100, which shows that neither
    // the editing nor the interrupted touch still holds the list.
    const float place = slots->inner().position().x;
    finger(TouchPhase::Began, {800, 300});
    for (int x = 780; x > 300; x -= 20) finger(TouchPhase::Moved, {float(x), 300});
    finger(TouchPhase::Ended, {300, 300});
    EXPECT_LT(slots->inner().position().x, place - 100);
}

TEST_F(FormationsTest, AShorterListEndsTheEditingOfOneThatIsGone) {
    open<LayoutUILayer>();
    beginEditing(2);
    exchange(2, 0, 4);
    // The server keeps its three formations, but its answer is altered on the way to count two.
    // Slot 2 loses its formation while it holds an unsaved exchange, which does not save it from
    // being locked.
    localserver::amend<LogicSvc_LayoutOperation::CRspChessboardLayout>(
        server.community.frames, 16096,
        [](auto& reply) { reply.stRspData.stRspFetch.stChessBoardLayoutGroup.nCount = 2; });
    fetchAgain();
    EXPECT_FALSE(isEditing(2));
    EXPECT_TRUE(isLocked(2));
    // Slot 1 is now the last one with a formation and must still take touches.
    beginEditing(1);
    EXPECT_TRUE(isEditing(1));
}

TEST_F(FormationsTest, AnEmptyListSaysWhyUntilTheyAreThere) {
    model().forgetPlayer();
    server.community.isSilent = true;
    Node* const words[] = {openScreen<LayoutUILayer>()->find("Nothing"),
                           openScreen<LayoutPopupUILayer>()->find("Nothing")};
    // A hidden message counts as an empty text, so `say("")` checks that both screens have put
    // theirs away.
    const auto say = [&](const std::string& text) {
        for (Node* word : words) EXPECT_EQ(word->visible() ? engine::textOf(word->find("Text")) : "", text);
    };
    say(game::textOf("ListOnItsWay"));
    auto& session = hall().part<SorvGame::CGameHallProtocolManagerImp>();
    // With the connection gone no answer can be on its way any more, and the words have to change
    // on both screens.
    session.DoSimulatorDisconnect();
    frames(2);
    say(game::textOf("ListDidNotCome"));

    // The server speaks again before the connection is made, so the request repeated after it is
    // answered.
    server.community.isSilent = false;
    hall().part<SorvGame::CCommunityLink>().ConnectToLirraSvr();
    ASSERT_TRUE(stepUntil([&] { return session.IsBaseProtocolValid(); }));
    seconds(3.2f);  // until they are asked for again
    ASSERT_TRUE(stepUntil([] { return model().GetLayoutNum() > 0; }));
    say("");
}

// --- the choice at the table

TEST_F(FormationsTest, OneIsChosenByATouchThatBeginsAndEndsOnIt) {
    // A table that does nothing but count how often it is told that the formation has changed.
    struct Table : UIBaseLayer, TableScreen {
        Table() : UIBaseLayer({.type = UI_TYPE_GAME_CONTROLLER}) {}
        void InitPlayerHeadView() override {}
        void InitGroupGameUI() override {}
        void removeChessSprite(int) override {}
        void refreshGameLayer() override {}
        void showTips(const std::string&) override {}
        void NotifyChangeLayout() override { ++changes; }
        void NotifyGameContinue() override {}
        void GameLeaveTransitionProcess() override {}
        int changes = 0;
    };
    auto* table = openScreen<Table>();
    auto& selected = UserSettingInfo::getInstance().m_nSelectLayout;
    // Opens the choice with slot 1 selected, puts the finger down at `from`, fetches the
    // formations and lifts the finger at `to`. The result tells whether the screen is still open,
    // which means that nothing was decided. The fetch happens each time, so news without a change
    // must not disturb a touch, while `isChanged` makes it differ.
    const auto touch = [&](Vec2 from, Vec2 to, bool isChanged = false) {
        selected = 1;
        ChessLogic::Singleton().m_gameState = GAME_STATE_LAYOUT;
        open<LayoutPopupUILayer>();
        for (int i = 0; i < 6; ++i) EXPECT_EQ(slot(i).find("img_layout_sel_mask")->visible(), i == 1);
        finger(TouchPhase::Began, from);
        if (isChanged) std::swap(stored()[0].szLayout[0], stored()[0].szLayout[1]);
        fetchAgain();
        finger(TouchPhase::Ended, to);
        frames();
        const bool isOpenStill = isOpen(UI_TYPE_LAYOUT_POPUP);
        UIManager::GetInstance().Close(UI_TYPE_LAYOUT_POPUP);
        frames();
        // The state set above has to be left however the screen went away: by a choice, by a touch
        // beside it or by Close.
        EXPECT_EQ(ChessLogic::Singleton().m_gameState, GAME_STATE_NONE);
        return isOpenStill;
    };
    // Points on slots 0 and 2, and one above the list. The last closes the screen but leaves the
    // selection alone.
    const Vec2 first{180, 300}, third{900, 300}, above{568, 630};
    EXPECT_TRUE(touch(first, third));
    EXPECT_EQ(selected, 1);
    EXPECT_FALSE(touch(above, above));
    EXPECT_EQ(selected, 1);
    EXPECT_EQ(table->changes, 0);
    EXPECT_TRUE(touch(third, third, true)) << "he may have meant another";
    EXPECT_EQ(selected, 1);
    EXPECT_EQ(table->changes, 0);
    EXPECT_FALSE(touch(third, third));
    EXPECT_EQ(selected, 2);
    EXPECT_EQ(table->changes, 1);
    EXPECT_EQ(ChessLogic::Singleton().m_layout, cellsOf(stored()[2]));
}

// --- more slots

TEST_F(FormationsTest, ASlotIsSoldToMembersInOrder) {
    open<LayoutUILayer>();
    auto& purse = server.community.property.of(10001);
    // Level and coupons are written both to the server and to the client's record, because the
    // client checks its own numbers before it asks and the server decides in the end. Returns the
    // text of the message that came up, or an empty one.
    const auto buy = [&](int slot, int vipLevel, int coupons) {
        server.community.players.career.vipLevel = vipLevel;
        purse.coupons = coupons;
        PlayerOnlineInfo& me = PlayerModel::GetInstance().AddPlayerInfo(10001);
        me.iVipLevel = vipLevel;
        me.iCoupon = coupons;
        auto* offer = openScreen<LayoutUnlockConfirmUILayer>(slot);
        tap(*offer->find("Button_ok"));
        // Stops at a message or once slot 3 is open. The count is tested before isLocked, which
        // would reach for a slot that an emptied list doesn't have.
        stepUntil([this] { return question() != "" || slots->count() == 0 || !isLocked(3); });
        const std::string said = question();
        if (said != "") tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
        frames();
        UIManager::GetInstance().Close(UI_TYPE_LAYOUT_UNLOCK_CONFIRM);
        return said;
    };
    EXPECT_EQ(buy(5, 0, 0), game::textOf("LayoutUnlockNotVIPTip"));
    EXPECT_EQ(recharges, 1);
    // Slot 3 is still locked, so 4 is refused even with plenty of coupons.
    EXPECT_EQ(buy(4, 1, 9999), game::textOf("LayoutUnlockUnSequence"));
    // The price is 300: one coupon less is not enough, and the same sum gets as far as the server
    // below.
    EXPECT_EQ(buy(3, 1, 299), game::textOf("ActivityGetRewardError10"));
    server.community.formations.refuses = true;
    EXPECT_EQ(buy(3, 1, 300), game::textOf("LayoutUnlockFailed2"));
    // A refused purchase must not cost anything.
    EXPECT_EQ(purse.coupons, 300);
    // The client now counts as knowing nothing of the player, so level 0 and no coupons don't stop
    // him here. The request goes out, and the message is that of the server's refusal, not the one
    // for players without VIP.
    PlayerModel::GetInstance().AddPlayerInfo(10001).iKnownSections = 0;
    EXPECT_EQ(buy(3, 0, 0), game::textOf("LayoutUnlockFailed2")) << "only the servers know what he has";
    // The player's data has been asked for meanwhile. Its answer is awaited, or it could overwrite
    // the numbers that the next `buy` sets.
    stepUntil([] { return !net().isOpen({CS_TAMBOHALL_QUERY_PERSONAL_INFO}); });
    server.community.formations.refuses = false;
    EXPECT_EQ(buy(3, 1, 300), "");
    EXPECT_EQ(purse.coupons, 0);
    EXPECT_TRUE(isOpen(UI_TYPE_LAYOUT_UNLOCK_SUC));
    EXPECT_TRUE(isLocked(4));
    // The client's record still says 300 from `buy` and has to catch up with the server.
    EXPECT_TRUE(stepUntil([] { return PlayerModel::GetInstance().GetMyInfo()->iCoupon == 0; }));
}

}  // namespace
}  // namespace game
