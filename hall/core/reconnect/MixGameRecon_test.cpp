/*
 * Checks, with files in a folder of its own, what an account leaves for its next login. The
 * fixture gives out that folder as the save path and logs in account 12345. The tests compare a
 * file's whole text or read it back, for the last game, for the appointment of SvrInfo, and for
 * saves that are cut off.
 */
#include "hall/core/reconnect/MixGameRecon.h"

#include <filesystem>

#include "base/KilledWriter.h"
#include "base/WholeFile.h"
#include "hall/core/TestHall.h"
#include "hall/core/reconnect/SvrInfo.h"
#include "hall/platform/files/TestFile.h"
#include "host/FunctionTable.h"
#include "host/Host.h"

namespace SorvGame {
namespace {

class MixGameReconTest : public testing::Test, protected TestHall {
protected:
    MixGameReconTest() {
        std::filesystem::create_directory(folder);
        auto phone = std::make_shared<host::FunctionTable>();
        phone->add("com/zankgame/SorvSDK/SorvHelper", "GetSaveFilePath", [this] { return folder; });
        host::use(phone);
        account.uin = 12345;
        hall().SetLoginType(LOGINTYPE_ZANK);
    }
    ~MixGameReconTest() override {
        // The function in the table holds `this`, so it goes before the fixture does.
        host::use(nullptr);
        std::filesystem::remove_all(folder);
    }
    std::optional<std::string> file(const std::string& name) { return base::readFile(folder + "/" + name); }

    const std::string folder = TestFile("save");
    CMixGameRecon recon{hall()};
};

TEST_F(MixGameReconTest, eachAccountFindsItsOwnGameAgain) {
    recon.Save();
    EXPECT_EQ(file("zank_GameRecon_12345"), "0\n0\n-1\n-1\n-1\n-1\n");

    // Scene 4000000000 doesn't fit a signed 32-bit number, nor table 70000 a 16-bit one, so a
    // field that is too narrow would show.
    recon.SetSceneID(4000000000);
    recon.SetServerID(7);
    recon.SetSceneRoomID(8);
    recon.SetRealRoomID(9);
    recon.SetTableID(70000);
    recon.setTicketKey("ticket");
    recon.SetGameStatus(1);
    EXPECT_EQ(file("zank_GameRecon_12345"), "1\n4000000000\n7\n8\n9\n70000\n");

    // Account 2 has no file, so only the change of account can have cleared the server, the rooms
    // and the ticket.
    account.uin = 2;
    recon.Read();
    recon.Save();
    EXPECT_EQ(file("zank_GameRecon_2"), "0\n0\n-1\n-1\n-1\n-1\n");
    EXPECT_EQ(recon.getTicketKey(), "");

    account.uin = 12345;
    CMixGameRecon restarted(hall());
    restarted.Read();
    EXPECT_TRUE(restarted.IsNeedReconnetMainSvr(4000000000));
    EXPECT_FALSE(restarted.IsNeedReconnetMainSvr(43));
    EXPECT_TRUE(restarted.IsMyRoomID(9));
    EXPECT_EQ(restarted.GetTableID(), 70000);
    restarted.Reset();
    EXPECT_EQ(file("zank_GameRecon_12345"), "0\n0\n7\n8\n9\n70000\n");

    // Only the account number decides whether values are dropped, so another kind of login with
    // the same number writes them under the other prefix.
    hall().SetLoginType(LOGINTYPE_GUEST);
    restarted.Save();
    EXPECT_EQ(file("lurvi_GameRecon_12345"), "0\n0\n7\n8\n9\n70000\n");
}

TEST_F(MixGameReconTest, takesFromADamagedFileWhatCanBeRead) {
    // Each case starts with 1, 9, 7, -1, -1, 5 in memory. An "x" makes the scene 0, and 99999
    // becomes the largest 16-bit number, 32767; the stream has then failed, and the 3 or 4 behind
    // it is not read. No file clears status and scene, an empty one clears nothing.
    const struct {
        std::optional<std::string> content;
        std::string then;
    } cases[] = {
        {"1\n42\n", "1\n42\n7\n-1\n-1\n5\n"},       {"", "1\n9\n7\n-1\n-1\n5\n"},
        {std::nullopt, "0\n0\n7\n-1\n-1\n5\n"},     {"1\nx\n3\n", "1\n0\n7\n-1\n-1\n5\n"},
        {"99999\n4\n", "32767\n9\n7\n-1\n-1\n5\n"},
    };
    for (const auto& [content, then] : cases) {
        recon.SetSceneID(9);
        recon.SetServerID(7);
        recon.SetTableID(5);
        recon.SetGameStatus(1);
        const std::string path = folder + "/zank_GameRecon_12345";
        content ? base::replaceFile(path, *content) : std::filesystem::remove(path);
        recon.Read();
        recon.end();
        EXPECT_EQ(file("zank_GameRecon_12345"), then) << content.value_or("no file");
    }
}

TEST_F(MixGameReconTest, anAppointmentWaitsForTheNextLogin) {
    // The first key has a line feed, a digit and a zero byte in it, so only its length can tell
    // where it ends.
    const SvrInfo info{
        .m_mainSvrStatus = 7, .values = {1, 2, 3, 4}, .appointment = {std::string("\n1\0", 3), "b"}};
    const std::string lines = "7\n1\n2\n3\n4\n.\n";
    EXPECT_TRUE(SaveSvrInfo(hall(), info));
    EXPECT_EQ(file("zank_12345"), lines + std::string("3\n\n1\0\1\0b", 8));
    // Where "known" stays, the appointment was refused as a whole: in the fifth case "ab" can be
    // read, but the second key claims 3 bytes and has 1.
    const std::pair<std::string, std::string> cases[] = {
        {*file("zank_12345"), info.appointment.firstKey},
        {lines + std::string("2ab\1\0b", 6), "ab"},  // as older versions wrote it
        {lines + "0", "known"},
        {lines + "31\n" + std::string(60, 'a'), "known"},
        {lines + std::string("2\nab\3\0b", 7), "known"},
        {"7\n", "known"},
    };
    for (const auto& [content, key] : cases) {
        base::replaceFile(folder + "/zank_12345", content);
        SvrInfo read{.appointment = {"known", ""}};
        ReadSvrInfo(hall(), read);
        EXPECT_EQ(read.m_mainSvrStatus, 7);
        EXPECT_EQ(read.appointment.firstKey, key) << content;
    }
    account.uin = 0;
    EXPECT_FALSE(SaveSvrInfo(hall(), info));
}

TEST_F(MixGameReconTest, aKillInTheMiddleOfASaveLeavesAWholeFile) {
    recon.Save();
    for (int round = 0; round < 20; ++round) {
        base::killWhile(round, [&, i = std::int16_t(1)]() mutable {
            i = !i;
            // The table waits in memory until SetGameStatus saves both, so the file may hold 1
            // with 70000 or 0 with -1, but no mix.
            recon.SetTableID(i ? 70000 : -1);
            recon.SetGameStatus(i);
        });
        EXPECT_THAT(file("zank_GameRecon_12345"),
                    testing::Optional(testing::AnyOf("0\n0\n-1\n-1\n-1\n-1\n", "1\n0\n-1\n-1\n-1\n70000\n")));
    }
}

}  // namespace
}  // namespace SorvGame
