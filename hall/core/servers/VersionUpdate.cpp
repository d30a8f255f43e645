/*
 * Decides from an XML file in the save folder whether this version of the game must or may update.
 * ParseVersionInfo() moves into the Android element, readType() compares versions there, and the
 * type it finds chooses the description to read. One parser does all this and searches onward from
 * where it stands, so the reads have to follow the order of the elements.
 */
#include "hall/core/servers/VersionUpdate.h"

#include <algorithm>
#include <cstdlib>

#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/files/XMLParser.h"
#include "hall/platform/text/Utf8.h"

namespace SorvGame {
namespace {

constexpr std::size_t kMaxText = 259;

std::string cut(const std::optional<std::string>& text) {
    return std::string(ZKGPlatform::CutUtf8(text.value_or(""), kMaxText));
}

// The first part of a version: the digits that it begins with.
int firstPart(std::string_view version) {
    // Two parts lie at most 2^30 apart this way, so their difference in CompareVer() fits an int.
    constexpr long kMost = 1 << 29;
    return int(std::clamp(std::strtol(std::string(version).c_str(), nullptr, 10), -kMost, kMost));
}

EUpdateType readType(CTXMLParser& xml, const std::string& version, CUpdateInfo& info) {
    EUpdateType type = UPDATE_NONE;
    if (xml.FindElem("VersionGroup") && xml.IntoElem()) {
        while (type == UPDATE_NONE && xml.FindElem("ver"))
            if (CVersionUpdate::CompareVer(cut(xml.GetAttrib("v")), version) == 0) type = UPDATE_REQUIRED;
        xml.OutOfElem();
    }
    // Without a Version element the group alone decides, and both version fields stay empty.
    if (!xml.FindElem("Version")) return type;
    info.miniVersion = cut(xml.GetAttrib("MiniVersion"));
    info.currVersion = cut(xml.GetAttrib("CurrVersion"));
    if (CVersionUpdate::CompareVer(info.miniVersion, version) > 0) return UPDATE_REQUIRED;
    return CVersionUpdate::CompareVer(info.currVersion, version) > 0 ? UPDATE_OFFERED : type;
}

}  // namespace

std::optional<CUpdateInfo> CVersionUpdate::ParseVersionInfo(const std::string& fileName) {
    const auto& system = *GetSystemFactoryInstance()->GetSystemAPI();
    const std::string path = system.GetSaveFilePath() + "/" + fileName;
    if (!system.IsFileExist(path)) return std::nullopt;
    hall::log(hall::LogLevel::Info, "ZelSDK", "ParseVersionInfo m_pXmlParser->Load(" + path + "):");
    CTXMLParser xml;
    if (!xml.Load(path) || !xml.FindElem("Upgrade") || !xml.IntoElem()) return std::nullopt;
    if (!xml.FindElem("Android") || !xml.IntoElem()) return std::nullopt;

    CUpdateInfo info;
    const std::string version = system.GetGameVersionString();
    info.updateType = readType(xml, version, info);
    if (info.updateType == UPDATE_NONE) return std::nullopt;
    // An update without its description is not reported at all.
    if (!xml.FindElem(info.updateType == UPDATE_REQUIRED ? "MustUpdateDesc" : "CanUpdateDesc"))
        return std::nullopt;
    info.description = cut(xml.GetAttrib("Value"));
    // A patch for exactly this version goes before the general address. With neither, the address
    // stays empty and the update is still reported.
    if (xml.FindElem("Patch" + version) || xml.FindElem("UpdateURL")) info.updateUrl = cut(xml.GetData());
    return info;
}

int CVersionUpdate::CompareVer(std::string_view a, std::string_view b) {
    while (true) {
        if (const int difference = firstPart(a) - firstPart(b)) return difference;
        const std::size_t endOfA = a.find('.'), endOfB = b.find('.');
        // At least one version ends here, and all parts so far agree. For 1.2 and 1.2.0 this gives
        // 0 - 1 = -1.
        if (endOfA == a.npos || endOfB == b.npos) return (endOfA != a.npos) - (endOfB != b.npos);
        a.remove_prefix(endOfA + 1);
        b.remove_prefix(endOfB + 1);
    }
}

}  // namespace SorvGame
