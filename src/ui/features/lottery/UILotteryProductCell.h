/*
 * Holds what a shelf cell needs between frames: its own copy of the category, its index, and the
 * state of the countdown. SetUp() must run before a tap or Info() means anything, since both use
 * that copy. A tap reports index and category through the callback, and the cell changes nothing
 * itself.
 */
#pragma once
#include "LotteryProducts.h"
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/DateTime.h"

class Label;
class UIBannerPicture;

// A product on the shelf of the lottery.
class UILotteryProductCell : public NorwendBehaviour {
public:
    Callback<int, const LotteryProductCategory&> tapCategoryCallback;

    void SetUp(int index, const LotteryProductCategory& category);
    // The reference points into the cell, so the next SetUp() changes what it shows.
    const LotteryProductCategory& lotteryCategory() const { return category_; }
    const Norwend::Zoz::LotteryInfo& Info() const { return category_.Face(); }
    void UpdateSeletedFrame(bool isSelected);
    void OnTapProductCell() { tapCategoryCallback(index_, category_); }

private:
    void OnFrame() override;
    void ShowEnd();
    void ShowCounts();
    void ShowTimeLeft();

    Bound<Label> productNameLabel{"productNameLabel"}, limitTimeLabel{"limitTimeLabel"};
    Bound<Label> remainingCountLabel{"remainingCountLabel"}, limitCountLabel{"limitCountLabel"};
    Bound<UIBannerPicture> productBannerTexture{"productBannerTexture"};
    Bound<SceneObject> newEmphasis{"newEmphasis"}, recommendedEmphasis{"recommendedEmphasis"};
    Bound<SceneObject> soldOutSprite{"soldOutSprite"}, selectedSprite{"selectedSprite"}, twoStepSprite{"twoStepSprite"};
    Handler onTapProductCell_{"OnTapProductCell", this, &UILotteryProductCell::OnTapProductCell};

    LotteryProductCategory category_;
    int index_ = 0;
    // Holds a default DateTime when the product has no end; the label is hidden then.
    DateTime endTime_;
    bool isCountDown_ = false;  // it ends within the hour
    // Seconds gathered towards the next refresh of the time label; it grows only while
    // isCountDown_ is set.
    float currentTime_ = 0;
};
