// A package: how a message travels on a link, under a head that names the sender. Its body is the message,
// as a rule encrypted with the sender's session key (CSymmetryCrypt).
#pragma once

#include <cstdint>
#include <optional>

#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

struct _tagPackageHead {
    std::int32_t headField = -1;  // the room server's number of the player, once he has one
    std::int16_t sdialogID = 0;   // the same, or below 0 a kind of login, which the signature proves
    std::uint32_t uin = 0;
    bool isEncrypted = true;
    std::uint8_t otherFlags = 0;  // the sender's, for the server
    BytesView signature = {};     // at most 255 bytes
};

struct Package {
    _tagPackageHead head;
    BytesView body = {};
};

Bytes writePackage(const Package& package);           // empty when it cannot be written
std::optional<Package> readPackage(BytesView frame);  // none when the frame ends inside the head

}  // namespace SorvGame
