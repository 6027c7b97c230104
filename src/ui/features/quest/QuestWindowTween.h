#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Tween.h"

// How the list of quests opens: its buttons grow, and the title slides in.
class QuestWindowTween : public NorwendBehaviour {
public:
    void Play() {
        for (Tween* tween : {static_cast<Tween*>(buttonTweenScale.Get()), static_cast<Tween*>(titleTweenPosition.Get()),
                             static_cast<Tween*>(titleTweenColor.Get())}) {
            tween->ResetToBeginning();
            tween->PlayForward();
        }
    }

private:
    Bound<TweenScale> buttonTweenScale{"buttonTweenScale"};
    Bound<TweenPosition> titleTweenPosition{"titleTweenPosition"};
    Bound<TweenColor> titleTweenColor{"titleTweenColor"};
};
