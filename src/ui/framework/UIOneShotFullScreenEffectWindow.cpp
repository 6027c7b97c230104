#include "UIOneShotFullScreenEffectWindow.h"

#include "UIUtility.h"
#include "WindowManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "field/EffectController.h"

COMPONENT(UIOneShotFullScreenEffectWindow);

static constexpr auto kIndex = WindowIndex::OneShotFullScreenEffectWindow;

void UIOneShotFullScreenEffectWindow::Play(int effectID, bool showSkipButton) {
    WindowManager::CreateAndOpen<UIOneShotFullScreenEffectWindow>(
        kIndex, {}, [=](UIOneShotFullScreenEffectWindow& window) {
            UIUtility::SetActive(window.skipButton, showSkipButton);
            window.Set(effectID);
        });
}

Routine UIOneShotFullScreenEffectWindow::PlayAndWait(int effectID, bool showSkipButton) {
    Play(effectID, showSkipButton);
    while (WindowManager::IsActiveWindow(kIndex))
        co_await NextFrame();
}

void UIOneShotFullScreenEffectWindow::Set(int effectID) {
    WindowBase::OpenWnd(this);
    Start(PlayEffect(effectID));
}

void UIOneShotFullScreenEffectWindow::OnHidden() {
    PlayingCount = 0;  // its routines have ended, too
    if (const auto playing = std::exchange(effect, nullptr))
        playing->RequestDelete();
    HideFieldMenu(false);
}

void UIOneShotFullScreenEffectWindow::HideFieldMenu(bool hide) {
    WindowManager::SetTemporarilyHideWindow(this, WindowIndex::FieldMenu, hide);
}

void UIOneShotFullScreenEffectWindow::OnClickSkipButton() {
    if (effect)
        effect->OnDormancy();
}

void UIOneShotFullScreenEffectWindow::OnEffect(Ref<EffectController> made) {
    hasArrived_ = true;
    effect = made;
    if (effect)
        UIUtility::SetLayer(effect, GetObject().layer - 1);
}

Routine UIOneShotFullScreenEffectWindow::PlayEffect(int effectID) {
    ++PlayingCount;
    if (const auto root = EffectRootController::FindEffectRoot()) {
        hasArrived_ = false;
        const Callback<Ref<EffectController>> onResult(this, &UIOneShotFullScreenEffectWindow::OnEffect);
        root->CreateOneShotUIEffect(effectID, false, 0, 0, 1, onResult);
        while (!hasArrived_)
            co_await NextFrame();
        const auto playing = effect;
        if (playing)
            playing->isSelfDestruct = false;
        while (playing && playing->IsPlaying())
            co_await NextFrame();
        if (playing)
            playing->RequestDelete();
        effect = nullptr;
    }
    if (--PlayingCount <= 0)
        Close();
}
