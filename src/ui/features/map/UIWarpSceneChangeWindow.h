#pragma once
#include "ui/windows/WindowBase.h"

class TweenAlpha;

// Covers the screen while the player travels. If he isn't let through, he sees again where he is.
class UIWarpSceneChangeWindow : public WindowBase {
public:
    void StartFadeOut(std::uint32_t code);  // of a warp point

private:
    void OnShown() override;
    void OnFinishFadeOut();
    void StartFadeIn();

    Bound<TweenAlpha> fadeAlphaTween{"fadeAlphaTween"};
    std::uint32_t warpPointCode_ = 0;
};
