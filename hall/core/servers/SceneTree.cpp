#include "hall/core/servers/SceneTree.h"

namespace SorvGame {
namespace {

constexpr std::size_t kNameRoom = 60;

void append(std::string& out, std::uint32_t value) {
    for (int shift = 0; shift < 32; shift += 8) out += static_cast<char>(value >> shift);
}

void append(std::string& out, const _tagSceneOnlineNodeEx& scene) {
    append(out, scene.SceneID);
    append(out, scene.Online);
    append(out, scene.LowLimit);
    append(out, scene.UpLimit);
    append(out, scene.RecommendLow);
    append(out, scene.RecommendUp);
    std::string name = scene.SceneName.substr(0, kNameRoom - 1);
    name.resize(kNameRoom);
    out += name;
}

}  // namespace

std::string TTreeDataHelper::WriteToBuffer() const {
    std::string out;
    append(out, scene);
    append(out, children.size());
    std::string blocks;
    for (const TTreeDataHelper& child : children) {
        append(out, blocks.size());
        blocks += child.WriteToBuffer();
    }
    return out + blocks;
}

}  // namespace SorvGame
