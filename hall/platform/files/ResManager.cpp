/*
 * Loads numbered texts from XML into a map and looks them up, with or without values filled in.
 */
#include "hall/platform/files/ResManager.h"

#include <cstdlib>

#include "hall/platform/files/XMLParser.h"
#include "hall/platform/text/Gbk.h"

namespace SorvGame {

bool CResManagerImp::Initialize(const std::filesystem::path& file) {
    CTXMLParser xml;
    if (!xml.Load(file) || !xml.FindElem("TAMBO") || !xml.IntoElem() || !xml.FindElem("String")) return false;

    while (xml.FindChildElem()) {
        const std::string id = xml.GetChildAttrib("id").value_or("");
        // The first text under a number stays when the number comes again. An id that isn't a
        // number counts as 0.
        texts_.try_emplace(std::atoi(id.c_str()), xml.GetChildAttrib("str").value_or(""));
    }
    return true;
}

std::string CResManagerImp::LoadString(std::uint32_t id) const {
    const auto text = texts_.find(id);
    return text == texts_.end() ? "" : text->second;
}

std::string CResManagerImp::LoadStringByFormat(
    std::uint32_t id, std::initializer_list<ZKGPlatform::PlaceholderValue> values) const {
    // The values are GBK, so the text must be too while they are put in.
    const std::string text = GBK_HELPER::UTF_8ToGB2312(LoadString(id));
    return GBK_HELPER::GB2312ToUTF_8(ZKGPlatform::FillPlaceholders(text, values));
}

}  // namespace SorvGame
