// The text tools of Hex.h and Utf8.h under the one name by which callers of the facade know them.
#pragma once

#include "hall/platform/text/Hex.h"
#include "hall/platform/text/Utf8.h"

namespace ZKGZelSDKFacade {

struct ZKGGBKcode {
    static constexpr auto& wtSkey2Hex = ZKGPlatform::StringToHexString;
    static constexpr auto& CharToHex = ZKGPlatform::CharToHex;
    static constexpr auto& DecodeUtfCodeTwoChar = ZKGPlatform::DecodeUtfCodeTwoChar;
    static constexpr auto& DecodeUtfCodeThreeChar = ZKGPlatform::DecodeUtfCodeThreeChar;
    static constexpr auto& DecodeUtfCodeFourChar = ZKGPlatform::DecodeUtfCodeFourChar;
    static constexpr auto& DecodeUtfCodeFiveChar = ZKGPlatform::DecodeUtfCodeFiveChar;
    static constexpr auto& DecodeUtfCodeSixChar = ZKGPlatform::DecodeUtfCodeSixChar;
    static constexpr auto& IsEmoji = ZKGPlatform::IsEmoji;
    static constexpr auto& FilterEmoji = ZKGPlatform::FilterEmoji;
};

}  // namespace ZKGZelSDKFacade
