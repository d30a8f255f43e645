// The hall's way to the session of the player who is logged in (hall/platform/files/LoginInfo.h).
#pragma once

#include <algorithm>

#include "hall/core/login/ZankLoginInfo.h"
#include "hall/platform/files/LoginInfo.h"

namespace game {

// Holds no data of its own: each call goes through session() to the one ZKGLoginInfo, so a value
// set here is seen by whoever else reads that instance.
class CZankSelfInfoImp final : public SorvGame::IZankSelfInfo {
public:
    std::uint32_t GetUIN() const override { return session().uin; }
    void SetUIN(std::uint32_t uin) override { session().uin = uin; }
    std::vector<std::uint8_t> GetSignature() const override { return session().signature; }
    // A signature longer than kMaxSignature keeps only its first kMaxSignature bytes; an empty one
    // empties what was stored.
    void SetSignature(std::span<const std::uint8_t> signature) override {
        const auto kept = signature.first(std::min(signature.size(), SorvGame::ZKGLoginInfo::kMaxSignature));
        session().signature.assign(kept.begin(), kept.end());
    }
    SorvGame::CryptKey GetCryptKey() const override { return session().cryptKey; }
    void SetCryptKey(std::span<const std::uint8_t> key) override {
        // Cleared first for the sake of a short key: the bytes behind its end become zero instead
        // of staying from the previous key. Bytes beyond the array's size are dropped.
        session().cryptKey = {};
        std::copy_n(key.begin(), std::min(key.size(), session().cryptKey.size()), session().cryptKey.begin());
    }

private:
    static SorvGame::ZKGLoginInfo& session() { return SorvGame::ZKGLoginInfo::GetInstance(); }
};

}  // namespace game
