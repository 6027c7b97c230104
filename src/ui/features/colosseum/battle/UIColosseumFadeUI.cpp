/*
 * Fades a widget in when the screen is tapped and out again after a while. Initialize hides it and
 * registers it with the camera as its exception object; Tapped starts the countdown in left_, and
 * OnFrame runs it down.
 */
#include "UIColosseumFadeUI.h"

#include "battle/colosseum/ColosseumCameraControl.h"
#include "core/input/InputControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "masterdata/GameSettings.h"

COMPONENT(UIColosseumFadeUI);

using namespace Norwend::Zoz;

void UIColosseumFadeUI::Initialize() {
    FinalizeUI();
    if (auto* camera = CameraUtil::Control<ColosseumCameraControl>())
        camera->ExceptionObject = GetObject();
    if (const auto input = InputControl::GetInstance())
        input->ScreenTapped.Add(this, &UIColosseumFadeUI::Tapped);
    widget->SetAlpha(0);
}
void UIColosseumFadeUI::FinalizeUI() {
    left_ = 0;
    // The placement area uses the same camera field, so it is cleared only while it still points
    // here.
    if (auto* camera = CameraUtil::Control<ColosseumCameraControl>(); camera && camera->ExceptionObject == &GetObject())
        camera->ExceptionObject = nullptr;
}

static float FadeTime() {
    return GameSettings::Get<float>("COLOSSEUM_FADE_UI_TIME", 0, "0.5");
}
void UIColosseumFadeUI::Fade(float alpha) {
    TweenAlpha::Begin(widget->GetObject(), FadeTime(), alpha);
}
void UIColosseumFadeUI::Tapped() {
    if (auto* camera = CameraUtil::Control<ColosseumCameraControl>())
        camera->EnableInteractive = true;
    // The fade in is counted too: 0.5 seconds of fading and 2 of display give 2.5. Another tap
    // starts the count afresh.
    left_ = FadeTime() + GameSettings::Get<float>("COLOSSEUM_FADE_UI_DISPLAY_TIME", 0, "2");
    Fade(1);
}
void UIColosseumFadeUI::OnFrame() {
    // Once left_ has dropped to 0 or below, the first test fails, so the fade out begins once per
    // tap.
    if (left_ > 0 && (left_ -= Time::UnscaledDelta()) <= 0)
        Fade(0);
}
