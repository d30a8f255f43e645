/*
 * Holds the process-wide login record and two small text helpers.
 */
#include "hall/platform/files/LoginInfo.h"

#include "hall/platform/crypto/Random.h"
#include "hall/platform/text/Hex.h"

namespace SorvGame {

ZKGLoginInfo& ZKGLoginInfo::GetInstance() {
    static ZKGLoginInfo info;
    return info;
}

std::string ZKGLoginInfo::RandStr(std::size_t length) {
    return SecureRandomText("ABCDEFGHIJKMNPQRSTUVWXYZabcdefghijkmnpqrstuvwxyz23456789", length);
}

int ZKGLoginInfo::HexCharToInt(char c) {
    // Capitals A to F become 0 here, before CharToHex could see them.
    return c >= 'A' && c <= 'F' ? 0 : ZKGPlatform::CharToHex(c);
}

}  // namespace SorvGame
