// For tests of screens: a scene that shows them, on a frame of any shape.
//
//     struct MailTest : game::ScreenTest {};
//     TEST_F(MailTest, ...) {
//         frame({1024, 768});
//         auto* mail = openScreen<MailUILayer>();
//         tap(*mail->find("Button_close"));
//         EXPECT_FALSE(isOpen(UI_TYPE_MAIL));
//     }
#pragma once

#include "engine/assets/Files.h"
#include "engine/scene/StageTest.h"
#include "engine/ui/Ui.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/ScreenList.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/eUIType.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {

class ScreenTest : public engine::StageTest {
protected:
    ScreenTest() {
        releaseShared();
        frame({1136, 640});
    }
    ~ScreenTest() override { forgetScreens(); }

    // A new scene on such a frame.
    void frame(engine::Size pixels) {
        engine::stage().setFrame(pixels);
        UIManager::FitDesign();
        scene = &StageTest::open();
        UIManager::GetInstance().EnterScene(*scene);
    }

    // A scene file for this test alone.
    static void sceneFile(const std::string& name, std::string_view xml) {
        auto& files = engine::files();
        files.addSearchPathInFront(files.writable());
        files.makeFolder(files.writable() + name.substr(0, name.rfind('/')));
        files.write(files.writable() + name, xml);
    }

    static bool isOpen(eUIType type) { return UIManager::GetInstance().GetUILayer(type) != nullptr; }

    static std::string tip() {  // the passing word on the screen
        auto* shown = km::KMHelper::findComponent<TipsLayer>(engine::stage().scene());
        return engine::textOf(km::KMHelper::findComponent<engine::RichText>(shown));
    }

    engine::Scene* scene = nullptr;
};

}  // namespace game
