/*
 * Applies a configuration text to the present settings and reads the push that brings such a text.
 * changedBy works on a copy, so the settings it is called on stay as they were, whatever the text
 * holds. The push is given back whole or as null, and its text is not parsed while reading.
 */
#include "hall/community/messages/UserConfig.h"

#include <algorithm>
#include <cstdlib>

#include "hall/platform/files/XMLParser.h"
#include "hall/protocol/DecodeHelper.h"

namespace SorvGame {
namespace {

constexpr std::int32_t kShortestInterval = 1000;  // the hall's clock ticks once a second

// A missing element leaves the number alone. One that is there without a number in it gives 0, as
// atoi does.
void readNumber(CTXMLParser& xml, const char* name, std::int32_t& number) {
    if (xml.FindElem(name)) number = std::atoi(xml.GetData().value_or("").c_str());
}

}  // namespace

std::optional<UserConfig> UserConfig::changedBy(const std::string& text) const {
    CTXMLParser xml;
    if (!xml.LoadText(text) || !xml.FindElem("TAMBO") || !xml.IntoElem()) return std::nullopt;
    // Without a Log element that has a Level, the text is refused as a whole, even if it has a
    // Monitor.
    if (!xml.FindElem("Log") || !xml.IntoElem() || !xml.FindElem("Level")) return std::nullopt;
    UserConfig changed = *this;
    changed.logLevel = xml.GetData().value_or("");
    readNumber(xml, "HelloInterval", changed.helloInterval);
    // 0 passes, as it turns hellos off. With 500 or -1 the interval in force stays.
    if (changed.helloInterval != 0 && changed.helloInterval < kShortestInterval)
        changed.helloInterval = helloInterval;
    // Leaves Log again, so that Monitor is looked for beside it and not inside.
    xml.OutOfElem();
    if (xml.FindElem("Monitor") && xml.IntoElem()) readNumber(xml, "Frequency", changed.monitorFrequency);
    return changed;
}

std::unique_ptr<UserConfigNotice> UserConfigNotice::read(BytesView body) {
    CDecodeHelper in(body);
    auto notice = std::make_unique<UserConfigNotice>();
    std::ranges::copy(in.DecodeBuffer(notice->digest.size()), notice->digest.begin());
    // The length is unsigned, so a text may have up to 65,535 bytes.
    const BytesView text = in.DecodeBuffer(static_cast<std::uint16_t>(in.DecodeInt16()));
    notice->text.assign(text.begin(), text.end());
    return in.isComplete() ? std::move(notice) : nullptr;
}

}  // namespace SorvGame
