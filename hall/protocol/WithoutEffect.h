// What may be asked of the codecs, and has no effect.
#pragma once

namespace SorvGame {

// A switch for lines about single fields. The log has each message as a whole.
struct CodecWithoutEffect {
    void EnableLog(bool /*isOn*/) {}
};

}  // namespace SorvGame
