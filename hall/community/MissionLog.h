// The log's lines about missions.
#pragma once

#include <string>

#include "hall/community/messages/Missions.h"
#include "hall/log/Log.h"

namespace SorvGame::MissionLog {

inline void note(const std::string& text) {
    hall::log(hall::LogLevel::Trace, "ZelSDK", "Start " + text);
}

// `what` is the operation with the field that names the player.
inline void noteRequest(const std::string& what, std::uint32_t uin, bool isSent) {
    note(what + ":" + std::to_string(uin) + (isSent ? " Success. " : " Failed. "));
}

template <class Reply>
void noteReply(const std::string& what, const Reply& reply) {
    std::string text = what + " m_shResultID:" + std::to_string(reply.m_shResultID) +
                       " m_uiUin:" + std::to_string(reply.m_uiUin);
    if constexpr (requires { reply.shMissionID; })
        text += " shGameid:" + std::to_string(reply.shGameid) +
                " shMissionID:" + std::to_string(reply.shMissionID);
    note(text + " Success. ");
}

inline void noteMission(const _CNotifyMissionComplete& mission) {
    note("OnNotifyMissionComplete unUin:" + std::to_string(mission.unUin) + "  shGameid:" +
         std::to_string(mission.shGameid) + " shMissionID:" + std::to_string(mission.shMissionID) +
         " shIsAchievement:" + std::to_string(mission.shIsAchievement) +
         " unFinishTime:" + std::to_string(mission.unFinishTime) +
         " shMissionStatus:" + std::to_string(mission.shMissionStatus));
}

}  // namespace SorvGame::MissionLog
