#include "FadeManager.h"

#include "UIFade.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(FadeManager);

UIFade& FadeManager::Fade() {
    if (!_fade) {
        _fade = fadeTemplate.Copy(GetObject());
        _fade->Hide(true);
    }
    return *_fade;
}

void FadeManager::OnRemoved() {
    UIUtility::DeleteObject(_fade);
    RemoveInstance();
}

bool FadeManager::isPlayingFade() {
    return Fade().IsPlayFade();
}
bool FadeManager::isPlayingFadeOut() {
    return Fade().IsFadeOut();
}

bool FadeManager::isFade() {
    const auto manager = GetInstance();
    return manager && manager->isPlayingFade();
}
bool FadeManager::FadeOut() {
    const auto manager = GetInstance();
    return manager && manager->Fade().FadeOut();
}
bool FadeManager::FadeIn() {
    const auto manager = GetInstance();
    return manager && manager->Fade().FadeIn();
}

Routine FadeManager::FadeOutAndWait() {
    if (!isValid())
        co_return;
    co_await NextFrame();
    if (!isValid() || GetInstance()->isPlayingFadeOut())
        co_return;
    FadeOut();
    co_await NextFrame();
    co_await Until([&] { return !isFade(); });
}

Routine FadeManager::FadeInAndWait() {
    if (!isValid())
        co_return;
    co_await NextFrame();
    FadeIn();
    co_await NextFrame();
    co_await Until([&] { return !isFade(); });
}
