/*
 * Picks the scene file of a standing notice by its page and gives the size of its picture, so that
 * whoever shows it can centre it.
 */
#include "game/screens/notices/NoticeLayer.h"

#include "engine/ui/Image.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {
namespace {

// In the order of NoticeLayer::Page, which is the index: HealthyPlay is 1 and gets NoticeLayer_1.
// A new page needs its place in both.
constexpr const char* kPages[] = {"MainUI/NoticeLayer.csb", "MainUI/NoticeLayer_1.csb",
                                  "MainUI/NoticeLayer_2.csb", "MainUI/NoticeLayer_3.csb",
                                  "MainUI/NoticeLayer_4.csb"};

}  // namespace

NoticeLayer::NoticeLayer(Page page)
    : AbstractLayer({.type = UI_TYPE_ABOUT, .showMask = false, .blockAllTouch = false},
                    {.layout = kPages[page]}) {}

engine::Size NoticeLayer::getContentSize() const {
    const auto* picture = km::KMHelper::findComponent<engine::Image>(m_pRootNode);
    return picture ? picture->size() : engine::Size{};
}

}  // namespace game
