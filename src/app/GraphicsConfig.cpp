/*
 * Carries the player's graphics settings to the renderer. ApplyConfig copies them into the public
 * fields, and Apply turns those into resolution, shadows and shader keywords and then raises
 * OnApply. Apply measures the screen first, since the resolution is a part of its size, and
 * OnFrame calls it again whenever that size changes. The view limits are static and read settings
 * or tables directly, without the instance. ResolutionSettings sets screen mode and frame pacing
 * when it wakes.
 */
#include "GraphicsConfig.h"

#include <algorithm>

#include "core/DeviceDisplay.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "masterdata/GameSettingsHelper.h"

COMPONENT(Norwend::Zoz::GraphicsConfig);
COMPONENT(Norwend::Zoz::ResolutionSettings);

namespace Norwend::Zoz {

void GraphicsConfig::Initialize() {
    if (instance_)
        return;
    constexpr const char* kName = "GraphicsConfig";
    // An object of this name that is already in the scene is used instead of a second one.
    auto* object = currentScene->FindObject(kName);
    if (!object) {
        object = &currentScene->Root().AddChild(kName);
        object->SetPersistent();
    }
    instance_ = object->Require<GraphicsConfig>();
    instance_->ApplyConfig();
}

void GraphicsConfig::ApplyConfig() {
    GameConfig& config = Config::GetGameConfig();
    // The numbers are cast unchecked; Apply and ApplyShadowSettings test the range before they use
    // them as an index.
    Resolution = static_cast<RenderingResolution>(config.GraphicsResolution.value());
    Shadow = static_cast<ShadowQuality>(config.GraphicsShadow.value());
    DistanceClip = static_cast<DistanceObjectClip>(config.GraphicsDistanceClip.value());
    FootIK = config.GraphicsFootIK.value();
    Physics = config.GraphicsPhysics.value();
    SpecularLighting = config.GraphicsSpecularLighting.value();
    NormalMapping = config.GraphicsNormalMapping.value();
    PostEffect = config.GraphicsPostEffect.value();
    SimpleMenuBackground = config.GraphicsSimpleMenuBackGround.value();
    // Comes before Apply, which measures the screen. If the size follows only later, OnFrame
    // notices and applies again.
    Screen::SetFullScreen(config.IsPcFullScreen.value());
    Apply();
}

// Sets both keywords of a pair, so that one is on and the other off whatever was set before.
static void SetShaderVariant(const char* on, const char* off, bool isOn) {
    ShaderValues& globals = GetRenderSettings().globals;
    globals.SetKeyword(on, isOn);
    globals.SetKeyword(off, !isOn);
}

void GraphicsConfig::Apply() {
    KeepScreenSize();
    // In the order of RenderingResolution. On a screen of 1920 x 1080, High takes 0.833: the long
    // side becomes 1599 and the short one 1599 * 1080 / 1920 = 899. A setting outside the table,
    // even a negative one, which turns into a huge index, leaves the resolution as it was.
    constexpr float kPartsOfTheScreen[] = {0.3125f, 0.5f, 0.667f, 0.833f, 1};
    const auto resolution = static_cast<std::size_t>(Resolution);
    if (resolution < std::size(kPartsOfTheScreen)) {
        const int longSide = IsLandscape ? DefaultScreenWidth : DefaultScreenHeight;
        SetResolution(static_cast<int>(static_cast<float>(longSide) * kPartsOfTheScreen[resolution]));
    }
    ApplyShadowSettings();
    SetShaderVariant("SPECULAR_ON", "SPECULAR_OFF", SpecularLighting);
    SetShaderVariant("NORMALMAP_ON", "NORMALMAP_OFF", NormalMapping);
    // Last, so that listeners find the fields and the render settings already complete.
    OnApply.Raise(*this);
}

// Whoever enlarges the window sees more of the world, not the same as before on larger spots.
void GraphicsConfig::OnFrame() {
    // Cut to whole numbers just as in KeepScreenSize, so that after one Apply the sizes agree and
    // the next frame does nothing.
    const Vector2 size = Display::Size();
    if (static_cast<int>(size.x) == DefaultScreenWidth && static_cast<int>(size.y) == DefaultScreenHeight)
        return;
    Apply();
}

void GraphicsConfig::KeepScreenSize() {
    const Vector2 size = Display::Size();
    DefaultScreenWidth = static_cast<int>(size.x);
    DefaultScreenHeight = static_cast<int>(size.y);
    IsLandscape = size.x >= size.y;
    // The same for both orientations: 1920 x 1080 and 1080 x 1920 give 0.5625.
    DefaultAsspect = std::min(size.x, size.y) / std::max(size.x, size.y);
}

void GraphicsConfig::SetResolution(int longSide) {
    // The 1 keeps the divisions below from a zero, and from the -1 that the sizes hold before the
    // first measurement.
    const int defaultLongSide = std::max({DefaultScreenWidth, DefaultScreenHeight, 1});
    int width = longSide * DefaultScreenWidth / defaultLongSide;
    int height = longSide * DefaultScreenHeight / defaultLongSide;
    if (longSide == defaultLongSide) {  // never quite the whole screen
        width = DefaultScreenWidth - 1;
        height = DefaultScreenHeight - 1;
    }
    GetRenderSettings().resolution = {static_cast<float>(width), static_cast<float>(height)};
}

void GraphicsConfig::ApplyShadowSettings() const {
    using Kind = ShadowSettings::Kind;
    using Detail = ShadowSettings::Resolution;
    // One row per ShadowQuality, in its order: Default is 3 and takes the fourth row, hard shadows
    // of medium detail. A new quality needs its row at the same place.
    static constexpr ShadowSettings kShadows[] = {
        {Kind::None, Detail::Low, 1, 1},           {Kind::Hard, Detail::Low, 2, 30},
        {Kind::Hard, Detail::Medium, 2, 30},       {Kind::Hard, Detail::Medium, 2, 50},
        {Kind::HardAndSoft, Detail::High, 2, 100}, {Kind::HardAndSoft, Detail::VeryHigh, 4, 200},
    };
    const auto shadow = static_cast<std::size_t>(Shadow);
    if (shadow < std::size(kShadows))
        GetRenderSettings().shadows = kShadows[shadow];
}

float GraphicsConfig::GetViewLimitAnotherPlayer() {
    switch (static_cast<ViewLimitDistance>(Config::GetGameConfig().ViewLimitAnotherPlayer.value())) {
        case ViewLimitDistance::Low:
            return GameSettingsHelper::FieldViewCharacterLimitApLow();
        case ViewLimitDistance::Normal:
            return GameSettingsHelper::FieldViewCharacterLimitApMiddle();
        case ViewLimitDistance::High:
            return GameSettingsHelper::FieldViewCharacterLimitApHigh();
    }
    // Reached when the stored number is none of the three distances; GetViewLimitScale ends in 1
    // instead.
    return 0;
}

float GraphicsConfig::GetViewLimitScale(ViewLimitDistance distance) {
    switch (distance) {
        case ViewLimitDistance::Low:
            return GameSettingsHelper::FieldViewCharacterLimitSwLow();
        case ViewLimitDistance::Normal:
            return GameSettingsHelper::FieldViewCharacterLimitSwMiddle();
        case ViewLimitDistance::High:
            return GameSettingsHelper::FieldViewCharacterLimitSwHigh();
    }
    return 1;
}

void ResolutionSettings::OnWake() {
    DeviceDisplay::Initialize();
    Screen::SetFullScreen(Config::GetGameConfig().IsPcFullScreen.value());
    GetRenderSettings().vSyncCount = 0;
    // GameMainObject::GlobalSetUp writes the player's own Fps setting to the target rate of its
    // scene's clock.
    GetScene().GetClock().targetRate = 60;
}

}  // namespace Norwend::Zoz
