#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Label;
class TweenAlpha;
class TweenPosition;
class UIIcon;
namespace NorwendData {
struct FishAchievementData;
}

// Tells for a moment what a catch has achieved.
class UIFishAchievementNotification : public NorwendBehaviour {
public:
    void Play(float delay, Ptr<const NorwendData::FishAchievementData> data);
    void Reset();

private:
    Routine PlayAchievement(float delay);
    Setting<float> duration{"duration", 1.5f};
    Bound<UIIcon> icon{"icon"};
    Bound<Label> label{"label"};
    Bound<TweenAlpha> tweenAlpha{"tweenAlpha"};
    Bound<TweenPosition> tweenPosition{"tweenPosition"};
};
