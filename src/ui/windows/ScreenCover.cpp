#include "ScreenCover.h"

#include "engine/Sprite.h"

Sprite& AddScreenCover(SceneObject& window, float darkness) {
    constexpr int kLargerThanAnyScreen = 5000;
    auto& cover = window.AddChild("Cover").Add<Sprite>();
    cover.color = Color{0, 0, 0, darkness};
    cover.depth = -100;
    cover.SetSize(kLargerThanAnyScreen, kLargerThanAnyScreen);
    cover.GetObject().Add<HitBox>();
    return cover;
}
