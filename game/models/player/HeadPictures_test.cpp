#include "game/models/player/HeadPictures.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/media/Http.h"
#include "engine/scene/StageTest.h"
#include "game/board/model/ChessLogic.h"
#include "game/models/replays/ReplayTest.h"
#include "game/notices/Players.h"
#include "game/settings/player/TableSession.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using std::chrono::days;
using testing::ElementsAre;

struct HeadPicturesTest : engine::StageTest {
    HeadPicturesTest() {
        releaseShared();
        phone.emplace();
    }
    ~HeadPicturesTest() override {
        engine::useHttp(nullptr);
        phone.reset();
        releaseShared();
    }

    static void ask(std::uint32_t uin, const std::string& address) {
        PlayerOnlineInfo& player = PlayerModel::GetInstance().AddPlayerInfo(uin);
        player.strFaceUrl = address;
        HeadPictures::GetInstance().GetHeadImgByUrl(player);
        frames(2);
    }

    std::string path(const std::string& name) const { return phone->folder + name; }
    void age(const std::string& name, days since) const {
        const std::chrono::sys_seconds now{std::chrono::seconds(clocks::seconds())};
        fs::last_write_time(path(name), fs::file_time_type::clock::from_sys(now - since));
    }
    void leave(const std::string& name, days since) const {
        engine::files().write(path(name), "picture");
        age(name, since);
    }

    std::optional<ReplayPhone> phone;
    engine::HttpTable& web = engine::recordHttp();
};

TEST_F(HeadPicturesTest, WhatIsRefusedIsNotLoadedAgain) {
    web.answer("large", 200, std::string((1 << 20) + 1, 'x'));
    web.answer("moving", 200, "GIF89a");
    for (int hour = 0; hour < 3; ++hour) {
        ask(501, "https://heads.example/large");
        ask(502, "https://heads.example/moving");
        phone->clock += std::chrono::hours(1);
    }
    EXPECT_EQ(web.sent.size(), 2u);
    web.answer("none", 404, "GIF89a");  // the server's own, in its place
    ask(501, "https://heads.example/none");
    phone->clock += std::chrono::minutes(1);
    web.answer("none", 200, "picture");
    ask(501, "https://heads.example/none");
    EXPECT_EQ(PlayerModel::GetInstance().GetPlayerInfo(501)->strFacePath, path("501.png"));
}

TEST_F(HeadPicturesTest, TheTableHearsOfItsPlayers) {
    engine::Ref ear;
    std::vector<int> seats;
    engine::notices().observe(&ear, NOTIFY_GETLRVHEADURL_SUCCESS,
                              [&seats](int seat) { seats.push_back(seat); });
    ChessLogic::Singleton().SetMySide(0);
    TableSession::GetInstance().m_adwSeatUin = {ReplayPhone::kMe, 501, 502, 503};
    web.answer("heads", 200, "picture");
    for (const std::uint32_t uin : {502, 504}) ask(uin, "https://heads.example/");
    web.answer("heads", 404);
    ask(503, "https://heads.example/");
    EXPECT_THAT(seats, ElementsAre(1)) << "the partner's";
}

TEST_F(HeadPicturesTest, OldOnesGoButForThoseInStoredGames) {
    PlayerModel::GetInstance().AddPlayerInfo(10003).strFacePath = path("10003.png");
    phone->store(playedGame());
    phone->logIn(777);  // another player on the same phone

    const std::vector<std::string> old = {"1.png", "4294967295.png"},
                                   others = {"10003.png",      "ActExtra1.png", "4294967296.png", "007.png",
                                             "VESK_Share.jpg", "10005",         "10005.png.txt"};
    for (const auto& names : {old, others})
        for (const std::string& name : names) leave(name, days(31));
    leave("10002.png", days(29));
    leave("10006.png", days(31));
    fs::create_directory(path("10004"));
    age("10004", days(31));

    HeadPictures::GetInstance().DropOld();
    leave("10006.png", days(0));  // he is met in the meantime
    frames(20);
    for (const std::string& name : old) EXPECT_FALSE(fs::exists(path(name))) << name;
    for (const std::string& name : others) EXPECT_TRUE(fs::exists(path(name))) << name;
    for (const char* name : {"10002.png", "10004", "10006.png"}) EXPECT_TRUE(fs::exists(path(name))) << name;
}

}  // namespace
}  // namespace game
