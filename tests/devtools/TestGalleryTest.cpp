/*
 * Tries the gallery of tests as a whole, with its weather, effects and status text, and separately
 * how a player figure slides along a slanted wall. The gallery works on the shared scene and
 * render settings, so results are read from there after a few frames.
 */
#include "core/assets/ResourcesManager.h"
#include "devtools/DebugPlayerControl.h"
#include "engine/CharacterController.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Rendering.h"
#include "tests/GameTest.h"
#include "world/effects/EffectController.h"

using namespace Norwend::Zoz;

TEST_F(GameTest, TheGalleryOfTestsShowsWeatherEffectsAndTouches) {
    std::dynamic_pointer_cast<Prefab>(Assets::Load("UI/Gallery/TestGallery.prefab"))->Make(ui);
    Frames(3);
    // Kept for comparison, since the fog colour changes with the hour.
    const Color noon = GetRenderSettings().fogColor;
    auto& hour = scene.FindObject("hourInput")->Get<InputField>();
    hour.SetValue("23");
    hour.Submit();
    Frames(2);
    EXPECT_NE(GetRenderSettings().fogColor, noon);

    Press("TestGallery.OnClickFigureEffect");
    Frames(3);
    auto* effect = scene.Root().FindBelow<EffectController>();
    ASSERT_TRUE(effect && !effect->IsDormancy());
    EXPECT_EQ(scene.FindObject("startLabel")->Get<Label>().text, "StartUI: OnClickFigureEffect");
    Press("TestGallery.OnClickEndEffect");
    Wait(3);
    // The same controller is still there after its end: it goes dormant and is not destroyed.
    EXPECT_TRUE(effect->IsDormancy());
    // The message is built only on failure, so the first line is not read from an empty log.
    EXPECT_TRUE(log.Lines().empty()) << log.Lines()[0];
}

TEST_F(GameTest, WhoRunsAlongTheScreenIsHardlyPushedIntoItByAWall) {
    auto& wall = scene.Root().AddChild("Wall");
    wall.Add<BoxCollider>().size = Vector3(1, 4, 20);
    wall.SetPosition({4, 0, 0});
    wall.SetLocalAngles({0, 45, 0});
    auto& figure = scene.Root().AddChild("Figure");
    figure.Add<CharacterController>().center = Vector3(0, 1, 0);
    // A hundred steps of 0.02 s at speed 4 would cover 8 units in the open, enough to reach the
    // wall at x = 4 and slide along it.
    for (int i = 0; i < 100; ++i)
        DebugPlayerControl::_MoveUpdate(figure, {4, 0, 0}, 0.02f);
    EXPECT_GT(figure.Position().x, 2);
    EXPECT_LT(std::abs(figure.Position().z), 1) << "else three metres";
}
