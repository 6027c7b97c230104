#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

namespace Norwend::Zoz {

// Turns the player's graphics settings into what the engine draws with. One for the whole run; what else depends on the
// settings reads them here and follows OnApply: cameras, clipped objects, feet on uneven ground.
class GraphicsConfig : public Component {
public:
    enum class RenderingResolution { VeryLow, Low, Default, High, VeryHigh };
    enum class ShadowQuality { Off, VeryLow, Low, Default, High, VeryHigh };
    enum class DistanceObjectClip { Low, Default, None };
    enum class ViewLimitDistance { Low, Normal, High };
    enum class DisplayModelType { Default, Simple, Empty };
    enum class ServantDisplayType { None, OnlySelf, All };

    static Ref<GraphicsConfig> Instance() { return instance_; }  // null before the first Initialize
    static void Initialize();                                    // makes it, with the settings as they are

    RenderingResolution Resolution = RenderingResolution::Default;
    ShadowQuality Shadow = ShadowQuality::Default;
    DistanceObjectClip DistanceClip = DistanceObjectClip::Default;
    bool FootIK = true, Physics = true, SpecularLighting = true, NormalMapping = true, PostEffect = true;
    bool SimpleMenuBackground = false;
    // Of the screen as it is now.
    bool IsLandscape = false;
    float DefaultAsspect = 1;  // the short side in parts of the long one
    int DefaultScreenWidth = -1, DefaultScreenHeight = -1;

    void ApplyConfig();  // from the settings
    void Apply();
    void SetResolution(int longSide);
    void ApplyShadowSettings() const;
    Event<GraphicsConfig&> OnApply;

    // How far away others are still drawn.
    static float GetViewLimitAnotherPlayer();
    static float GetViewLimitScale(ViewLimitDistance distance);

private:
    void OnFrame() override;
    void KeepScreenSize();
    static inline Ref<GraphicsConfig> instance_;
};

// At the start of the game.
class ResolutionSettings : public Component {
private:
    void OnWake() override;
};

}  // namespace Norwend::Zoz
