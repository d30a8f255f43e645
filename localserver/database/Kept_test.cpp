#include "localserver/database/Kept.h"

#include <gmock/gmock.h>
#include <sqlite3.h>

#include <optional>

#include "base/WholeFile.h"
#include "messages/community/MailMsgPara.h"

namespace localserver {
namespace {

using ::testing::ElementsAre;
using ::testing::Pair;

enum class Colour { Red = 3 };

struct Part {
    std::string name{};
    std::optional<std::int32_t> count{};
    KEPT(name, count)
    bool operator==(const Part&) const = default;
};

struct Everything {
    bool isOn = false;
    std::uint32_t large = 0;
    Colour colour{};
    std::array<std::int32_t, 3> three{7, 7, 7};
    std::vector<Part> parts{};
    std::map<std::int32_t, std::set<std::int32_t>> sets{};
    MailMsgPara::SentInfo wire{};
    KEPT(isOn, large, colour, three, parts, sets, wire)
};

struct Older {
    std::int32_t gone = 0, large = 0;
    KEPT(gone, large)
};

class KeptTest : public testing::Test {
protected:
    ~KeptTest() override { std::filesystem::remove_all(folder); }

    const std::filesystem::path folder = testing::TempDir() + "kept-" + std::to_string(::getpid());
    const std::filesystem::path file = folder / "below" / "players.db";
};

TEST_F(KeptTest, WhatIsCommittedIsThereAtTheNextStart) {
    constexpr std::uint32_t kLargeUin = 3'000'000'001;
    const std::vector<Part> parts = {{"一", 1}, {"none", {}}};
    {
        Database database(file);
        Kept<Everything> all(database, "all");
        Kept<std::int32_t> numbers(database, "numbers");
        all[kLargeUin] = {true,  4'000'000'000, Colour::Red,     {1, 2, 3},
                          parts, {{5, {6, 7}}}, {.dwM_uiUin = 9}};
        numbers[1] = 11;
        numbers[2] = 22;
        database.commit();
        database.forget(2);
        numbers[1] = 12;  // told nobody
    }
    Database database(file);
    const Kept<Everything> all(database, "all");
    const Everything kept = all.get(kLargeUin);
    EXPECT_TRUE(kept.isOn);
    EXPECT_EQ(kept.large, 4'000'000'000);
    EXPECT_EQ(kept.colour, Colour::Red);
    EXPECT_THAT(kept.three, ElementsAre(1, 2, 3));
    EXPECT_EQ(kept.parts, parts);
    EXPECT_THAT(kept.sets, ElementsAre(Pair(5, ElementsAre(6, 7))));
    EXPECT_EQ(kept.wire.dwM_uiUin, 9u);
    const Kept<std::int32_t> numbers(database, "numbers");
    EXPECT_EQ(numbers.get(1), 11);
    EXPECT_EQ(numbers.find(2), numbers.end());
}

TEST_F(KeptTest, ReadsWhatAnotherVersionHasWritten) {
    {
        Database database(file);
        Kept<Older> all(database, "all");
        all[1] = {.gone = 5, .large = 6};
        Kept<std::string> texts(database, "texts");
        texts[1] = "six";
        database.commit();
    }
    Database database(file);
    EXPECT_EQ(Kept<Everything>(database, "all").get(1).large, 6u);
    EXPECT_THAT(Kept<Everything>(database, "all").get(1).three, ElementsAre(7, 7, 7));
    EXPECT_EQ(Kept<std::int32_t>(database, "texts").get(1), 0);
}

TEST_F(KeptTest, AFileThatCannotBeReadIsPutAside) {
    std::filesystem::create_directories(file.parent_path());
    const std::string broken(5000, 'x');
    ASSERT_TRUE(base::replaceFile(file, broken));
    Database database(file);
    EXPECT_EQ(base::readFile(database.putAside()), broken);
    Kept<std::int32_t> numbers(database, "numbers");
    numbers[1] = 1;
    database.commit();
}

TEST_F(KeptTest, OneBrokenRecordCostsNobodyElseAnything) {
    {
        Database database(file);
        Kept<std::int32_t> coins(database, "coins"), days(database, "days");
        coins[1] = coins[2] = days[1] = 7;
        database.commit();
    }
    sqlite3* raw = nullptr;
    ::sqlite3_open(file.c_str(), &raw);
    const auto run = [raw](const char* order) {
        return ::sqlite3_exec(raw, order, nullptr, nullptr, nullptr);
    };
    ASSERT_EQ(run("UPDATE kept SET record = '{\"a' WHERE what = 'coins' AND player = 1"), SQLITE_OK);
    ::sqlite3_close(raw);

    for (int start = 0; start < 2; ++start) {
        Database database(file);
        EXPECT_TRUE(database.putAside().empty());
        EXPECT_EQ(database.brokenRecords().size(), start == 0 ? 1u : 0u) << "told once";
        Kept<std::int32_t> coins(database, "coins");
        const Kept<std::int32_t> days(database, "days");
        EXPECT_EQ(coins.find(1), coins.end());
        EXPECT_EQ(coins.get(2), 7);
        EXPECT_EQ(days.get(1), 7);
    }
}

TEST_F(KeptTest, OneFileIsNotForTwo) {
    const Database database(file);
    EXPECT_THROW(Database other(file), std::runtime_error);
    EXPECT_TRUE(database.putAside().empty());
}

}  // namespace
}  // namespace localserver
