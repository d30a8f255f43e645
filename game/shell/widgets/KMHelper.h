// Finds widgets by their kind where a scene file gives them no names.
//
//     km::KMHelper::findComponent<engine::Image>(screen, 2);     // the first image within two levels
//     km::KMHelper::findAllComponents<engine::CheckBox>(strip);  // all tabs of a strip
#pragma once

#include <vector>

#include "engine/scene/Node.h"

namespace km {

struct KMHelper {
    static constexpr int kAnyDepth = -1;

    // Depth first, the node itself included.
    template <class Kind>
    static Kind* findComponent(engine::Node* node, int depth = kAnyDepth) {
        if (!node) return nullptr;
        if (auto* found = engine::cast<Kind>(node)) return found;
        if (depth == 0) return nullptr;
        for (auto& child : node->children())
            if (auto* found = findComponent<Kind>(child.get(), depth < 0 ? depth : depth - 1)) return found;
        return nullptr;
    }

    // In the same order, without those that lie within another of the kind.
    template <class Kind>
    static std::vector<Kind*> findAllComponents(engine::Node* node) {
        std::vector<Kind*> found;
        collect(node, found);
        return found;
    }

private:
    template <class Kind>
    static void collect(engine::Node* node, std::vector<Kind*>& found) {
        if (!node) return;
        if (auto* one = engine::cast<Kind>(node)) return found.push_back(one);
        for (auto& child : node->children()) collect(child.get(), found);
    }
};

}  // namespace km
