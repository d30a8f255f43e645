/*
 * Turns the SceneNode element into a tree of scenes with player totals, and the tree into the
 * bytes of the "_tree.sol" file. readScenes walks the XML recursively and adds the players up from
 * the innermost rooms; WriteToBuffer then nests each child's finished block behind its parent's
 * table of offsets.
 */
#include "hall/core/servers/SceneTree.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

#include "hall/log/Log.h"
#include "hall/platform/files/XMLParser.h"
#include "hall/platform/text/Utf8.h"

namespace SorvGame {
namespace {

constexpr std::size_t kNameRoom = 60;

void append(std::string& out, std::uint32_t value) {
    // Byte by byte from the lowest, so the file is the same on any machine: 258 becomes 02 01 00
    // 00, and -1 four bytes FF.
    for (int shift = 0; shift < 32; shift += 8) out += static_cast<char>(value >> shift);
}

void append(std::string& out, const _tagSceneOnlineNodeEx& scene) {
    // Order and sizes are the file format: six numbers of 4 bytes and the name's 60 make 84.
    append(out, scene.SceneID);
    append(out, scene.Online);
    append(out, scene.LowLimit);
    append(out, scene.UpLimit);
    append(out, scene.RecommendLow);
    append(out, scene.RecommendUp);
    // One byte less than the room, so that resize adds at least one zero as the end of the name.
    std::string name(ZKGPlatform::CutUtf8(scene.SceneName, kNameRoom - 1));
    name.resize(kNameRoom);
    out += name;
}

std::int32_t number(const CTXMLParser& xml, std::string_view name, std::int32_t fallback = 0) {
    const std::string text = xml.GetAttrib(name).value_or("");
    // Read with 64 bits and then narrowed, so ids above 2147483647 survive the way through the
    // signed type. Text without digits gives 0, not the fallback.
    return text.empty() ? fallback : static_cast<std::int32_t>(std::strtoll(text.c_str(), nullptr, 10));
}

std::uint32_t playersIn(std::uint32_t scene, std::span<const SceneOnline> players) {
    const auto known = std::ranges::find(players, scene, &SceneOnline::sceneId);
    return known == players.end() ? 0 : known->online;
}

// Only fields have limits, not the rooms in them.
std::vector<TTreeDataHelper> readLevel(CTXMLParser& xml, std::span<const SceneOnline> players,
                                       bool areFields) {
    std::vector<TTreeDataHelper> scenes;
    if (!xml.IntoElem()) return scenes;
    // Any element counts as a scene, whatever its name.
    while (xml.FindElem()) {
        _tagSceneOnlineNodeEx scene{.SceneID = static_cast<std::uint32_t>(number(xml, "SceneID")),
                                    .SceneName = xml.GetAttrib("SceneName").value_or("")};
        if (areFields) {
            scene.LowLimit = number(xml, "LowLimit");
            scene.UpLimit = number(xml, "UpLimit", -1);
            scene.RecommendLow = number(xml, "RecommendLow");
            scene.RecommendUp = number(xml, "RecommendUp", -1);
        }
        // The call leaves the parser on this scene again, so the loop goes on with its next
        // sibling.
        auto rooms = readLevel(xml, players, false);
        // Starts with the scene's own players. Each room's total already includes everything below
        // it, so only direct children are added.
        scene.Online = std::accumulate(
            rooms.begin(), rooms.end(), playersIn(scene.SceneID, players),
            [](std::uint32_t sum, const TTreeDataHelper& room) { return sum + room.scene.Online; });
        hall::log(hall::LogLevel::Trace, "Servers",
                  "SceneID = " + std::to_string(scene.SceneID) + ". Name = " + scene.SceneName +
                      ". Online = " + std::to_string(scene.Online));
        scenes.push_back({std::move(scene), std::move(rooms)});
    }
    xml.OutOfElem();
    return scenes;
}

}  // namespace

std::string TTreeDataHelper::WriteToBuffer() const {
    std::string out;
    append(out, scene);
    append(out, children.size());
    std::string blocks;
    for (const TTreeDataHelper& child : children) {
        // The length so far is where this child begins, so it is written before the block is
        // added. For a scene with two childless rooms the offsets are 0 and 88, and its whole
        // block takes 96 + 176 = 272 bytes. Being relative to the first child, they stay right
        // wherever the block is nested.
        append(out, blocks.size());
        blocks += child.WriteToBuffer();
    }
    return out + blocks;
}

std::vector<TTreeDataHelper> readScenes(CTXMLParser& xml, std::span<const SceneOnline> players) {
    return readLevel(xml, players, true);
}

}  // namespace SorvGame
