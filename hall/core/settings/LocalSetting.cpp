#include "hall/core/settings/LocalSetting.h"

#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/files/XMLParser.h"

namespace SorvGame {

bool CLocalSetting::SetInt(const std::string& section, const std::string& key, int value) {
    const std::string path =
        GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath() + "/TamboHallSettings.xml";
    CTXMLParser xml;
    if (!xml.Load(path) || !xml.FindElem("Settings") || !xml.IntoElem()) return false;
    if (!xml.FindElem(section) && !xml.AddElem(section, 0)) return false;
    return xml.SetAttrib(key, value) && xml.Save(path);
}

}  // namespace SorvGame
