#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Widget;
namespace NorwendData {
struct NorwendBattleConditionData;
}

// Something that covers a part of the player's view while a condition lasts, such as a blot. Its place and size are
// left to chance.
class UINorwendBattleConditionTextureEffect : public NorwendBehaviour {
public:
    Setting<int> effectType{"effectType"};       // enum_norwendbattle_condition_effect_type
    Setting<int> effectCount{"effectCount", 3};  // that come together

    Ptr<const NorwendData::NorwendBattleConditionData> Data;
    void Setup(const NorwendData::NorwendBattleConditionData& data);
    bool HasTimeRemaining() const { return remainingDuration_ > 0; }
    void FadeOut() { remainingDuration_ = std::min(remainingDuration_, 0.0f); }

private:
    void OnFrame() override;

    Bound<Widget> uITexture{"uITexture"};
    Setting<Color> startColorTint{"startColorTint"}, endColorTint{"endColorTint", {1, 1, 1, 0.8f}};
    Setting<float> fadeoutTime{"fadeoutTime", 0.5f};
    Setting<float> coverAreaMin{"coverAreaMin", 0.3f}, coverAreaMax{"coverAreaMax", 0.7f};  // shares of the screen
    Setting<float> maxEdgeOverlap{"maxEdgeOverlap", 0.25f};                                 // of its own width
    float totalDuration_ = 0, remainingDuration_ = 0;  // seconds; endless where the condition tells none
};
