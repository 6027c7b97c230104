#pragma once
#include "UIActiveFeedBannerBase.h"

class Box;
class UIBannerCell;

// Banners that take turns: one is seen, and after its time the next one slides into its place. A tap means the one that
// is seen.
class UIBannerTurns : public UIActiveFeedBannerBase {
public:
    void SetFeedOpenState(OpenState state) override;
    std::size_t Count() const override { return banners_.size(); }
    void ShowNextBanner();

protected:
    Bound<SceneObject> bannerRoot{"bannerRoot"};
    struct Banner {
        Ref<UIBannerCell> cell;
        std::uint64_t code = 0;  // by which its owner knows it
        Callback<> onTap;
    };
    std::vector<Banner> banners_;

    // The first place is seen at once, until another one has had its turn.
    void Add(const Banner& banner, std::size_t place);
    void Remove(std::uint64_t code);  // then the first one has its whole time
    void OnFrame() override;

private:
    void OnBannersChanged();
    void OnClickBanner();

    Bound<Box> view{"view"};  // as wide as the banners are just now
    Bound<SceneObject> rightArrow{"rightArrow"};
    Setting<float> openedWidth{"openedWidth", 380}, closedWidth{"closedWidth", 75};
    Handler onClickBanner_{"OnClickBanner", this, &UIBannerTurns::OnClickBanner};
    Handler showNextBanner_{"ShowNextBanner", this, &UIBannerTurns::ShowNextBanner, Absent};
    std::size_t shown_ = 0;
    float seconds_ = 0;
    bool hasTurned_ = false;
    bool isListOpen_ = true;
};
