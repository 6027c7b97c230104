#include "core/assets/ResourcesManager.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Rendering.h"
#include "tests/GameTest.h"
#include "world/effects/EffectController.h"

using namespace Norwend::Zoz;

TEST_F(GameTest, TheGalleryOfTestsShowsWeatherEffectsAndTouches) {
    std::dynamic_pointer_cast<Prefab>(Assets::Load("UI/Gallery/TestGallery.prefab"))->Make(ui);
    Frames(3);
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
    EXPECT_TRUE(effect->IsDormancy());
    EXPECT_TRUE(log.Lines().empty()) << log.Lines()[0];
}
