// What goes to friends by a messaging service, and which tasks hear of it.
#include "game/models/sharing/Sharing.h"

#include <gmock/gmock.h>

#include "game/board/result/GameResultModel.h"
#include "game/bridge/account/Invites.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/models/friends/FriendModel.h"
#include "game/notices/Replays.h"
#include "game/text/StringParser.h"
#include "messages/community/Murnel.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

using testing::ElementsAre;

// `story` gathers what the local server hears, each event number with a space behind it and in the
// order of arrival, and "refused " when the error notice comes.
struct SharingTest : OnlineTest {
    SharingTest() {
        NPlsdkAdapter::Install();
        server.community.commands.on<Murnel::CQuestSvrNotifyEventPara>(
            {.shMsgID = 19706, .service = 160},
            [this](const auto& told) { story += std::to_string(told.astEventArray[0].iEventID) + " "; });
        engine::notices().observe(&ear, NOTIFY_ON_SHARE_SUCCESS, [this] { isAnswered = true; });
        engine::notices().observe(&ear, NOTIFY_ON_SHARE_ERROR, [this](int) {
            isAnswered = true;
            story += "refused ";
        });
        logIn("lurvi-ming");
        // Events travel over this link, so no test starts before it is in use.
        EXPECT_TRUE(stepUntil([] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
    }
    ~SharingTest() override { releaseShared(); }

    // The events that the servers hear of, and whether it was refused.
    std::string becomes(const std::function<void()>& share) {
        constexpr std::int16_t kTasks = 19700;
        story.clear();
        share();
        isAnswered = false;
        // Emptied after `share()`, so that a request heard for an earlier share can't end the wait
        // below.
        server.community.heard.clear();
        obase_target_unity_update();
        stepUntil([this] { return isAnswered; });
        // After a success the task list is asked for last, behind the events. Once that request is
        // heard, `story` is complete, and an empty one means that there was no event rather than
        // that it is late.
        if (!story.ends_with("refused ")) stepUntil([this] { return server.community.hasHeard(kTasks); });
        return story;
    }

    engine::Ref ear;
    std::string story;
    bool isAnswered = false;
};

TEST_F(SharingTest, TasksHearOfWhatHasArrived) {
    auto& game = GameResultModel::GetInstance().lastGame;
    // `shareToLurviAndZank` doesn't touch the marks, so they are set by hand: target 1 is a
    // friend, 2 the feed.
    const auto picture = [&game](int target, int toFriend) {
        return [&game, target, toFriend] {
            game.m_nShareTarget = target;
            game.m_nSendToFriend = toFriend;
            Sharing::GetInstance().shareToLurviAndZank("game.png", SHARE_LURVI_FEED);
        };
    };
    const auto invite = [] { FriendModel::GetInstance().SendPVPInviteToLRV(); };
    EXPECT_EQ(becomes(invite), "32 ");
    EXPECT_EQ(becomes(picture(1, 0)), "35 ");
    // Unlike the marks, these two flags outlive the answer, which is why only the feed's is looked
    // at after the next picture.
    EXPECT_TRUE(game.m_bSharedToFriend && !game.m_bSharedToFeed);
    // One picture, two events: 35 for the target and 36 for the friend.
    EXPECT_EQ(becomes(picture(2, 1)), "35 36 ");
    EXPECT_TRUE(game.m_bSharedToFeed);

    // A refused share has to leave no marks. Had the invitation's stayed, the last picture, which
    // has no target, would bring "32 ".
    localSdk().shareWorks = false;
    EXPECT_EQ(becomes(invite), "refused ");
    EXPECT_EQ(becomes(picture(1, 1)), "refused ");
    localSdk().shareWorks = true;
    EXPECT_EQ(becomes(picture(0, 0)), "") << "the invitation did not arrive";

    // The same the other way round: with the picture's target still there, the invitation would
    // bring "32 35 ".
    localSdk().shareWorks = false;
    EXPECT_EQ(becomes(picture(1, 0)), "refused ");
    localSdk().shareWorks = true;
    EXPECT_EQ(becomes(invite), "32 ") << "nor did the picture";

    // Stands for a picture whose result never comes. `Take` has had no chance to clear this mark,
    // so `awaitAnswer` must do it when the invitation goes out.
    game.m_nShareTarget = 1;  // there is no answer
    EXPECT_EQ(becomes(invite), "32 ");
}

// Both letters carry the same title, words and place, but one has the place in its link and the
// other in a field of its own.
TEST_F(SharingTest, AnInvitationSaysWhereThePlayerIs) {
    const std::string title = textOf("inviteFriendTitle"), words = textOf("GroupInviteFriendSummary");
    const std::string here = "10001x-1x0x-1";  // in no room
    FriendModel::GetInstance().SendPVPInviteToZank();
    EXPECT_THAT(localSdk().lastLetter,
                ElementsAre("2", "", title, words, gameCentreLink("msg_pvp") + "&gamedata=" + here,
                            gameCentrePicture(), "", "", ""));
    FriendModel::GetInstance().SendPVPInviteToLRV();
    EXPECT_THAT(localSdk().lastLetter, ElementsAre("", title, words, gameIcon(), here, "MSG_heart_send", ""));
    // The comparison above would also hold if the icon were empty on both sides.
    EXPECT_FALSE(gameIcon().empty());
}

TEST_F(SharingTest, AFriendReadsThatHeHasBeenPassed) {
    // The two halves of "rankupcontent", without the bar between them.
    const std::string title = "我的排名超过你了！", words = "快来和我下一局，看看谁更厉害！";
    const auto letterBy = [](LoginType login) {
        // The last letter is cleared first, so that an empty one at the end shows that a guest
        // sent nothing, and isn't hidden by the letter before.
        localSdk().lastLetter.clear();
        LoginInfoManager::GetInstance().setLoginType(login);
        Sharing::GetInstance().TellHeSomeInfoFromGameEnd("friend4", "10001");
        return localSdk().lastLetter;
    };
    EXPECT_THAT(letterBy(LoginType::Lurvi), ElementsAre("friend4", title, words, " thumbMediaId ",
                                                        " extinfo ", "MSG_heart_send", "plsdkExtInfo"));
    EXPECT_THAT(letterBy(LoginType::Zank),
                ElementsAre("1", "friend4", title, words, gameCentreLink("msg_heart", "10001"),
                            gameCentrePicture(), "Test", "MSG_HEART_SEND", "plsdkExtInfo"));
    EXPECT_THAT(letterBy(LoginType::Guest), testing::IsEmpty());
}

}  // namespace
}  // namespace game
