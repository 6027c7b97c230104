#pragma once
#include "LotteryProducts.h"
#include "core/NorwendBehaviour.h"

class ScrollPageController;
class UIBannerPicture;
class UILotteryOffer;
class UILotteryPickups;

// All that the lottery tells of a product: pictures, who is to be had, and how to draw.
class UILotteryProductPanel : public NorwendBehaviour {
public:
    Bound<UILotteryOffer> offer{"offer"};
    Bound<UILotteryPickups> pickups{"pickups"};
    void SetUp(const LotteryProductCategory& product);

private:
    Bound<ScrollPageController> images{"images"};
    Template<UIBannerPicture> image{"image"};
    std::vector<Ref<UIBannerPicture>> lotteryDescriptionImages_;
};
