// Lines about profiles that were asked for. They name neither accounts nor what proves them.
#pragma once

#include <string>

#include "hall/log/Log.h"
#include "hall/web/WebExchange.h"

namespace SorvGame {

inline void profileLog(const std::string& text) {
    hall::log(hall::LogLevel::Info, "Web", text);
}

inline void profileLog(const std::string& question, const WebReply& reply) {
    profileLog(question + ": status " + std::to_string(reply.code) +
               ", length=" + std::to_string(reply.body.size()));
}

}  // namespace SorvGame
