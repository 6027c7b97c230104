#pragma once
#include "ui/features/hud/UIActiveFeed.h"
#include "ui/features/hud/UIActiveFeedBannerBase.h"

class TweenAlpha;

// A raid has appeared.
class UIActiveRaidFeed : public UIActiveFeed {
public:
    Event<UIActiveRaidFeed&> OnDestroyAction;
    static inline bool IsPlaying = false;  // one takes the other's place: nobody hears the finger

    void FadeIn(bool isImmediate) { Fade(true, isImmediate); }
    void FadeOut(bool isImmediate) { Fade(false, isImmediate); }

private:
    void OnHidden() override { IsPlaying = false; }  // nobody ends what he doesn't see
    void OnRemoved() override { OnDestroyAction.Raise(*this); }
    void OnClickBackGround() override;
    void Fade(bool in, bool isImmediate);
    Routine EndFade();
    Bound<TweenAlpha> fadeTween{"fadeTween"};
};

// The raids that have appeared, one at a time.
class UIActiveRaidFeedManager : public UIActiveFeedBannerBase {
public:
    std::size_t Count() const override { return bannerList.size(); }
    Bound<SceneObject> bannerRoot{"bannerRoot"};
    void AddBanner(UIActiveRaidFeed& banner);
    void Clear();
    void ShowNextBanner();

private:
    void OnFrame() override;
    void RemoveBanner(UIActiveRaidFeed& banner);
    void Refresh();

    Setting<float> viewTime{"viewTime", 60};  // seconds for each
    Bound<SceneObject> rightArrow{"rightArrow"};
    std::vector<Ref<UIActiveRaidFeed>> bannerList;
    std::size_t listIndex = 0;
    float updateTimer = 0;
    Handler showNextBanner_{"ShowNextBanner", this, &UIActiveRaidFeedManager::ShowNextBanner};
};
