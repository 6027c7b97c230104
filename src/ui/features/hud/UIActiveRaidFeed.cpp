#include "UIActiveRaidFeed.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "engine/Until.h"

COMPONENT(UIActiveRaidFeed);
COMPONENT(UIActiveRaidFeedManager);

void UIActiveRaidFeed::OnClickBackGround() {
    if (!IsPlaying)
        UIActiveFeed::OnClickBackGround();
}
void UIActiveRaidFeed::Fade(bool in, bool isImmediate) {
    if (isImmediate) {
        fadeTween->SetFactor(in ? 1 : 0);
        fadeTween->Sample(fadeTween->Factor(), true);
        fadeTween->SetEnabled(false);
        return;
    }
    fadeTween->Play(in);
    if (!in)
        return;
    IsPlaying = true;
    Start(EndFade());
}
Routine UIActiveRaidFeed::EndFade() {
    co_await Until([&] { return !fadeTween->IsPlaying(); });
    IsPlaying = false;
}

// ---- In turns

void UIActiveRaidFeedManager::AddBanner(UIActiveRaidFeed& banner) {
    GetObject().SetActive(true);
    banner.OnDestroyAction.Add(this, &UIActiveRaidFeedManager::RemoveBanner);
    bannerList.push_back(&banner);
    Refresh();
}
void UIActiveRaidFeedManager::RemoveBanner(UIActiveRaidFeed& banner) {
    if (std::erase(bannerList, &banner))
        Refresh();
}
void UIActiveRaidFeedManager::Clear() {
    for (auto& banner : std::exchange(bannerList, {}))
        if (banner)
            banner->DeleteThisObject();
    Refresh();
}
// The first one is seen, and has its whole time.
void UIActiveRaidFeedManager::Refresh() {
    listIndex = 0;
    updateTimer = 0;
    UIActiveRaidFeed::IsPlaying = false;
    for (std::size_t i = 0; i < bannerList.size(); ++i)
        i == 0 ? bannerList[i]->FadeIn(true) : bannerList[i]->FadeOut(true);
    rightArrow->SetActive(bannerList.size() > 1);
    GetObject().SetActive(!bannerList.empty());
}
void UIActiveRaidFeedManager::ShowNextBanner() {
    if (bannerList.size() < 2 || UIActiveRaidFeed::IsPlaying)
        return;
    updateTimer = 0;
    bannerList[listIndex]->FadeOut(false);
    listIndex = (listIndex + 1) % bannerList.size();
    bannerList[listIndex]->FadeIn(false);
}
void UIActiveRaidFeedManager::OnFrame() {
    if ((updateTimer += Time::Delta()) >= viewTime)
        ShowNextBanner();
}
