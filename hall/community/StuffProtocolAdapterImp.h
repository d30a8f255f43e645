// Fetches the configuration files that the community server keeps for the game, into the save folder. Nothing is fetched
// that is there already: the server compares digests.
//
//     auto& files = hall.part<CStuffProtocolAdapterImp>();
//     files.RequestStuffInfo();                             // all that the hall itself reads
//     files.DownloadCfgIni(700, "events.ini");              // -1 when the request could not leave
//
// The sinks hear `OnResponseDownloadCfgEnd` of each file that is up to date now, and `OnGetGameOnlineNumber`; the rest of the
// hall hears what it waits for. Without an answer they hear nothing, and the old files stay.
#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "hall/community/CommunityRequests.h"
#include "hall/core/TamboHall.h"
#include "hall/core/events/Event.h"
#include "hall/platform/crypto/Digest.h"

namespace SorvGame {

class CMixDataManagerImp;

class IStuffProtocolAdapterEvent : public JBX::IEvent {
public:
    virtual void OnRspSceneOnlineInfo(std::span<const SceneOnline> /*scenes*/) {}
    virtual void OnRspMainSvrListInfo() {}
    virtual void OnRspGamePrivateCfg() {}
};

class CStuffProtocolAdapterImp final : public HallPart,
                                       public JBX::IEventProducerImpl<IStuffProtocolAdapterEvent> {
public:
    explicit CStuffProtocolAdapterImp(CTamboHallImp& hall);

    void RequestStuffInfo();
    // The first name that is given for an id stays. It is a plain file name.
    int DownloadCfgIni(std::uint16_t id, const std::string& fileName, std::int16_t gameId = kThisGame);
    int RequestGameOnlineNumber(std::int16_t gameId = kThisGame);  // how many play in each scene

    static constexpr std::int16_t kThisGame = -1;

private:
    void take(const StuffReply& reply);
    void OnDirDecodeStuffSucc(const tagDirStuffInfo& file);
    void OnDirDecodeOnlineInfo(BytesView content);
    std::string gamesOwnFile() const;
    std::string fileOf(std::uint16_t id) const;  // empty when it has none
    Md5Digest GetStuffHash(std::uint16_t id) const;

    CTamboHallImp& hall_;
    CMixDataManagerImp& servers_;
    CommunityRequests::CAppDirStuffProtocolHandlerImp handler_;
    std::map<std::uint16_t, std::string> m_mapCfgFileName;
};

}  // namespace SorvGame
