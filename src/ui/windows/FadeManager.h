#pragma once
#include "core/Instances.h"

class UIFade;

// Covers the screen and clears it again: between scenes, around results and dramas.
//
//     co_await FadeManager::FadeOutAndWait();
class FadeManager : public ComponentInstance<FadeManager> {
public:
    Template<UIFade> fadeTemplate{"fadeTemplate"};

    // True when a fade has begun: false while one is under way or there is nothing to do.
    static bool FadeOut();
    static bool FadeIn();
    static bool isFade();  // one is under way
    static Routine FadeOutAndWait();
    static Routine FadeInAndWait();

    UIFade& Fade();  // made when it is first needed
    bool isPlayingFade();
    bool isPlayingFadeOut();  // the screen is covered

private:
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override;
    Ref<UIFade> _fade;
};
