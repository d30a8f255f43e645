// The fields of a record that know their counts, shown on some of the room server's records.
#include "messages/runtime/Counted.h"

#include <gmock/gmock.h>

#include "messages/room/Units.h"

namespace {

using namespace BexoGameSvr;

constexpr std::size_t kRoom = sizeof CRequestHelloBXGPara::szInfo;

TEST(Counted, CutsTextsBetweenCharacters) {
    const std::string almostFull(kRoom - 2, 'a');
    CRequestHelloBXGPara hello;
    hello.set_szInfo("中文");
    EXPECT_EQ(hello.text_szInfo(), "中文");
    // 30 + 3 bytes are one more than the field's 32, so the whole last character goes.
    hello.set_szInfo(almostFull + "中");
    EXPECT_EQ(hello.text_szInfo(), almostFull);
    // Five bytes would end inside the second character; three remain.
    hello.set_szInfo("中文", 5);
    EXPECT_EQ(hello.text_szInfo(), "中");
}

TEST(Counted, ACharacterThatAPeerHasCutIsNone) {
    const std::string whole = "a中文", gbk = "\xCE\xD2\xC3\xC7";
    CRequestHelloBXGPara hello;
    // Six and five bytes leave two and one of the last character's three. The lone E4 has a '!'
    // behind it and so is no cut end, and the GBK text is no UTF-8 at all; both stay.
    for (const auto& [text, read] : {std::pair(whole, whole),
                                     {whole.substr(0, 6), "a中"},
                                     {whole.substr(0, 5), "a中"},
                                     {"a\xE4!", "a\xE4!"},
                                     {gbk, gbk}}) {
        // Set as bytes, since the setter for texts could cut the half character off before the
        // reader sees it.
        hello.set_szInfo(std::vector<std::uint8_t>(text.begin(), text.end()));
        EXPECT_EQ(hello.text_szInfo(), read);
    }
}

TEST(Counted, ReadsNoFurtherThanTheField) {
    // A count too large reads as the full field and a negative one as nothing; the text ends at
    // the NUL in any case.
    CRequestHelloBXGPara hello{.szInfo = {'a', 0, 'c'}};
    const struct {
        std::int16_t count;
        std::size_t bytes;
        std::string text;
    } cases[] = {{3, 3, "a"}, {999, kRoom, "a"}, {-1, 0, ""}};
    for (const auto& c : cases) {
        hello.nInfoLength = c.count;
        EXPECT_EQ(hello.bytes_szInfo().size(), c.bytes) << c.count;
        EXPECT_EQ(hello.text_szInfo(), c.text) << c.count;
    }
}

TEST(Counted, AFullListTakesNoMore) {
    CNotifyGroupReadyPara ready;
    // There are four places: the fifth and sixth both land in the last one, where 6 remains.
    for (std::uint32_t uin = 1; uin <= 6; ++uin) ready.add_astGroupUin().dwUin = uin;
    EXPECT_THAT(
        ready.list_astGroupUin(),
        testing::ElementsAre(testing::Field(&TGroupData::dwUin, 1), testing::Field(&TGroupData::dwUin, 2),
                             testing::Field(&TGroupData::dwUin, 3), testing::Field(&TGroupData::dwUin, 6)));

    T3DMJPlayInfo looks;
    looks.set_AvatarList(std::vector<std::int32_t>(99, 7));
    EXPECT_EQ(looks.list_AvatarList().size(), std::size(looks.AvatarList));
}

TEST(Counted, AUnitStartsFromItsDefaults) {
    TTLVUNIT unit;
    // The values of a unit share their storage, so a new choice has to clear what the 99 left
    // behind.
    unit.choose_stValue(ETLV_MATCH_ID).stTMatchID.dwMatchID = 99;
    EXPECT_EQ(unit.choose_stValue(ETLV_PLAYER_DETAIL).stPlayerDetailInfo.iPlayerID, -1);
    EXPECT_EQ(unit.nType, ETLV_PLAYER_DETAIL);
}

}  // namespace
