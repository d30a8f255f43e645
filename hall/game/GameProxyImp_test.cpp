/*
 * Checks the proxy alone, with a small game on one side and a listener on the other. Both write a
 * word for each call into a string, so one comparison shows what arrived, in which order and with
 * which number. The second test looks into the bytes of a block.
 */
#include "hall/game/GameProxyImp.h"

#include "hall/game/OtherMsgBlock.h"

namespace SorvGame {
namespace {

struct Game final : ITamboGame {
    explicit Game(std::string& heard) : heard(heard) {}
    void OnGameMsg(BytesView data) override { heard += "game" + std::to_string(data.size()); }
    void OnChatMsg(BytesView) override { heard += "chat"; }
    void OnOtherMsg(std::int32_t id, BytesView block) override {
        heard += "other" + std::to_string(id);
        // Copied, because the proxy frees the block as soon as the call returns and a view of it
        // would then dangle.
        last.assign(block.begin(), block.end());
    }
    void OnGameRoomMsg(BytesView) override { heard += "room"; }
    void OnLirraMsg(std::int32_t type, BytesView) override { heard += "lirra" + std::to_string(type); }
    std::string& heard;
    Bytes last;
};

struct Session final : IGameProxyEvent {
    void OnSendGameMessageToServer(BytesView data) override { heard += "game" + std::to_string(data.size()); }
    void OnSendChatMessageToServer(BytesView) override { heard += "chat"; }
    void OnSendOtherMessageToServer(std::int32_t type, BytesView data) override {
        heard += "other" + std::to_string(type) + ":" + std::to_string(data.size());
    }
    void OnSendGameRoomMessageToServer(BytesView) override { heard += "room"; }
    void OnSendLirraMessageToServer(std::int32_t type, BytesView) override {
        heard += "lirra" + std::to_string(type);
    }
    std::string heard;
};

TEST(GameProxy, PassesMessagesBothWays) {
    CGameProxyImp proxy;
    std::string heard;
    Game game(heard);
    // Without a game the message is dropped and not kept for later: the string below has "game4"
    // once.
    proxy.SendGameMessageToGame("move");  // nobody there yet
    proxy.SetIGamePtr(&game);
    proxy.SendGameMessageToGame("move");
    proxy.SendChatMessageToGame("hi");
    proxy.SendCmdMessageToGame(198, "ready");
    proxy.SendGameRoomMessageToGame("own");
    proxy.SendLirraMessageToGame(12, "rank");
    // Taking the game away works like never having had one, so the second rank message leaves no
    // trace.
    proxy.SetIGamePtr(nullptr);
    proxy.SendLirraMessageToGame(12, "rank");
    EXPECT_EQ(heard, "game4chatother198roomlirra12");

    Session session;
    // The result is held in a variable so that the registration lasts through the calls below.
    const auto heardBySession = proxy.AddEventHandler(&session);
    ITamboGameSite& site = proxy.GetGameSite();
    site.SendGameMsg("move");
    site.SendChatMsg("hi");
    site.SendGameRoomMsg("own");
    site.SendLirraMsg(11, "rank");
    // One byte over the limit for type 127, and then exactly the limit: just the second one is
    // heard.
    site.SendOtherMsg(127, std::string(1216, 'x'));
    site.SendOtherMsg(127, std::string(1215, 'x'));
    EXPECT_EQ(session.heard, "game4chatroomlirra11other127:1215");
}

TEST(GameProxy, NumbersTravelInABlock) {
    CGameProxyImp proxy;
    std::string heard;
    Game game(heard);
    proxy.SetIGamePtr(&game);
    // The id needs more than one byte and the extra number more than 32 bits, so a cut in either
    // would show. The text must leave no trace.
    proxy.SendCmdMessageToGameHelper(0x1BF, -5, "text", 1LL << 40);
    const auto block = std::make_unique<OtherMsgBlock>();
    ASSERT_EQ(game.last.size(), sizeof *block);
    std::memcpy(block.get(), game.last.data(), sizeof *block);
    EXPECT_EQ(heard, "other191");
    EXPECT_EQ(block->byID, 0xBF);
    EXPECT_EQ(block->iReserved, -5);
    // The 8 bytes of the extra number; "text" adds nothing to the length.
    EXPECT_EQ(block->iDataLen, 8);
    EXPECT_EQ(*readPayload<std::int64_t>(game.last), 1LL << 40);

    proxy.SendItemMessageToGame(127, "item");
    // A block of zeros: neither 127 nor "item" gets into it.
    EXPECT_EQ(game.last, Bytes(sizeof *block));
}

}  // namespace
}  // namespace SorvGame
