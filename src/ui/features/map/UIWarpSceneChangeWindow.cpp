/*
 * Hides a warp behind a fade. StartFadeOut keeps the code and plays the tween forward; at its end
 * the warp is requested. StartFadeIn plays it backwards and closes the window, called either when
 * the scene manager reports the end of loading or when the model reports a failure.
 */
#include "UIWarpSceneChangeWindow.h"

#include "app/NorwendSceneManager.h"
#include "engine/ComponentType.h"
#include "engine/Tween.h"
#include "models/map/WarpPointModel.h"

using Norwend::Models::WarpPointModel;
using Norwend::Zoz::NorwendSceneManager;

COMPONENT(UIWarpSceneChangeWindow);

void UIWarpSceneChangeWindow::OnShown() {
    Follow(WarpPointModel::Get().OnReceiveWarpFailure, &UIWarpSceneChangeWindow::StartFadeIn);
}
void UIWarpSceneChangeWindow::StartFadeOut(std::uint32_t code) {
    constexpr float kDelay = 0.5f;
    warpPointCode_ = code;
    fadeAlphaTween->ResetToBeginning();
    fadeAlphaTween->delay = kDelay;
    // One tween serves both directions, so each start sets its own ending: forward leads to the
    // request, backward to Close().
    fadeAlphaTween->onFinished.Set(this, [this] { OnFinishFadeOut(); });
    fadeAlphaTween->PlayForward();
}
void UIWarpSceneChangeWindow::OnFinishFadeOut() {
    WarpPointModel::Get().RequestWarp(warpPointCode_);
    NorwendSceneManager::GetInstance()->OnFinishFadeAndStopLoading.Add(this, &UIWarpSceneChangeWindow::StartFadeIn);
}
void UIWarpSceneChangeWindow::StartFadeIn() {
    NorwendSceneManager::GetInstance()->OnFinishFadeAndStopLoading.Remove(this, &UIWarpSceneChangeWindow::StartFadeIn);
    // Takes back the half second that StartFadeOut left on the tween.
    fadeAlphaTween->delay = 0;
    fadeAlphaTween->onFinished.Set(this, [this] { Close(); });
    fadeAlphaTween->PlayReverse();
}
