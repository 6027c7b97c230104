#include "UIOneShotFullScreenEffectWindow.h"

#include "WindowManager.h"
#include "core/WindowIndex.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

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
    co_await WindowManager::UntilClosed(kIndex);
}

void UIOneShotFullScreenEffectWindow::Set(int effectID) {
    WindowBase::OpenWnd(this);
    Start(PlayEffect(effectID));
}

void UIOneShotFullScreenEffectWindow::OnHidden() {
    PlayingCount = 0;  // its routines have ended, too
    for (const auto& playing : std::exchange(effects_, {}))
        if (playing)
            playing->RequestDelete();
}

void UIOneShotFullScreenEffectWindow::OnClickSkipButton() {
    for (const auto& effect : std::exchange(effects_, {}))
        if (effect)
            effect->RequestDelete();
}

void UIOneShotFullScreenEffectWindow::Take(EffectController& made) {
    if (!IsOpen())
        return made.RequestDelete();  // closed meanwhile
    effects_.emplace_back(made);
    made.isSelfDestruct = false;
    UIUtility::SetLayer(made, GetObject().layer);
}

Routine UIOneShotFullScreenEffectWindow::PlayEffect(int effectID) {
    ++PlayingCount;
    if (const auto root = EffectRootController::FindEffectRoot()) {
        const auto arrived = std::make_shared<std::optional<Ref<EffectController>>>();
        const auto take = [this, arrived](Ref<EffectController> made) {
            *arrived = made;
            if (made)
                Take(*made);
        };
        root->CreateOneShotUIEffect(effectID, false, 0, 0, 1, {this, take});
        co_await Until([&] { return *arrived || !root; });
        const Ref<EffectController> playing = arrived->value_or(nullptr);
        co_await Until([&] { return !playing || !playing->IsPlaying(); });
        if (playing)
            playing->RequestDelete();
    }
    if (--PlayingCount <= 0)
        Close();
}
