// For tests: a hall, time that stands still until `timers.advance(15s)`, and the account of a player who can log in.
//
//     struct SeatTest : testing::Test, TestHall { ... };
//     hall().part<CMixGameRecon>().SetServerID(12);
#pragma once

#include <algorithm>

#include "hall/core/TamboHall.h"
#include "hall/core/login/ZankLoginInfo.h"
#include "hall/core/timers/ManualTimerManager.h"
#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

struct TestAccount final : IZankSelfInfo {
    std::uint32_t uin = 10001;
    Bytes signature = {0xA1, 0xB2, 0xC3, 0xD4, 0xE5};
    CryptKey key = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15};

    std::uint32_t GetUIN() const override { return uin; }
    void SetUIN(std::uint32_t value) override { uin = value; }
    Bytes GetSignature() const override { return signature; }
    void SetSignature(std::span<const std::uint8_t> value) override {
        signature = {value.begin(), value.end()};
    }
    CryptKey GetCryptKey() const override { return key; }
    void SetCryptKey(std::span<const std::uint8_t> value) override { std::ranges::copy(value, key.begin()); }
};

class TestHall {
public:
    TestHall() { hall().SetZankSelfInfo(&account); }
    TestHall(const TestHall&) = delete;
    TestHall& operator=(const TestHall&) = delete;

    CTamboHallImp& hall() const { return *tamboHall; }
    void logIn() { hall().part<CZankLoginInfoImp>().OnLoginSuccess(); }  // as the account is now

    ManualTimerManager timers;
    TestAccount account;
    TamboHallPtr tamboHall = MakeTamboHall(87, timers);
};

}  // namespace SorvGame
