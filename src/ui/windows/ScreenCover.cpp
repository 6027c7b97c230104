#include "ScreenCover.h"

#include "app/NorwendSceneManager.h"
#include "core/LayerUtility.h"
#include "engine/Sprite.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

void LieOverLoading(SceneObject& window) {
    const auto scenes = NorwendSceneManager::GetInstance();
    const bool isLoading = scenes && scenes->IsLoading();
    UIUtility::SetLayer(window, (isLoading ? LayerUtility::GuiCommon : LayerUtility::GuiFront).Layer());
}

Sprite& AddScreenCover(SceneObject& window, float darkness) {
    constexpr int kLargerThanAnyScreen = 5000;
    auto& cover = window.AddChild("Cover").Add<Sprite>();
    cover.color = Color{0, 0, 0, darkness};
    cover.depth = -100;
    cover.SetSize(kLargerThanAnyScreen, kLargerThanAnyScreen);
    cover.GetObject().Add<HitBox>();
    return cover;
}
