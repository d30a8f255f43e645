#include "game/models/player/HeadPictures.h"

#include <gtest/gtest.h>

#include "engine/media/Http.h"
#include "engine/scene/StageTest.h"
#include "game/models/replays/ReplayTest.h"

namespace game {
namespace {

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
    ask(501, "https://heads.example/none");  // he has another one
    phone->clock += std::chrono::minutes(1);
    web.answer("none", 200, "picture");
    ask(501, "https://heads.example/none");
    EXPECT_EQ(PlayerModel::GetInstance().GetPlayerInfo(501)->strFacePath, path("501.png"));
}

}  // namespace
}  // namespace game
