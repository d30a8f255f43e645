/*
 * Reads and writes single numbers in the settings file. Each call loads the file anew through
 * open(), which leaves the parser inside Settings, and SetInt() saves the whole document again.
 */
#include "hall/core/settings/LocalSetting.h"

#include <cstdlib>

#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/files/XMLParser.h"

namespace SorvGame {
namespace {

std::string path() {
    return GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath() + "/TamboHallSettings.xml";
}

bool open(CTXMLParser& xml) {
    return xml.Load(path()) && xml.FindElem("Settings") && xml.IntoElem();
}

}  // namespace

int CLocalSetting::GetInt(const std::string& section, const std::string& key, int defaultValue) {
    CTXMLParser xml;
    const auto value = open(xml) && xml.FindElem(section) ? xml.GetAttrib(key) : std::nullopt;
    // Text that is no number gives 0; the default is for a missing file, section or attribute.
    return value ? std::atoi(value->c_str()) : defaultValue;
}

bool CLocalSetting::SetInt(const std::string& section, const std::string& key, int value) {
    CTXMLParser xml;
    // A missing section is added, but a missing file or Settings element ends the call before
    // anything is written.
    if (!open(xml) || (!xml.FindElem(section) && !xml.AddElem(section, 0))) return false;
    return xml.SetAttrib(key, value) && xml.Save(path());
}

}  // namespace SorvGame
