#pragma once
#include "LotteryProducts.h"
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Label;
class ScrollPageController;
class UIBannerPicture;
class UILotteryOffer;

// What can be asked of a lottery, by whoever shows one.
struct LotteryRequests {
    using Info = Norwend::Zoz::LotteryInfo;
    Callback<std::uint32_t> OnTapWebviewDetail;  // the number of its page
    Callback<const Info&> OnTapProductContents, OnTapPurchaseConfirm, OnTapPointShop;
};

// One of several lotteries that the player can choose from. Only that in the middle has its buttons.
class UILotteryTwoStepChildCell : public NorwendBehaviour, public LotteryRequests {
public:
    void SetUp(const LotteryProductCategory::Lotteries& infos);
    void ShowButtons(bool areShown);

private:
    void OnTapWebviewDetailButton() { OnTapWebviewDetail(webZodo_); }
    void OnTapProductContentsButton() { OnTapProductContents(*info_); }

    Bound<Label> nameLabel{"nameLabel"};
    Bound<UIBannerPicture> lotteryIcon{"lotteryIcon"};
    Bound<UILotteryOffer> offer{"offer"};
    BoundList<SceneObject> buttonObjects{"buttonObjects", 1};
    Handler onTapWebviewDetailButton_{"OnTapWebviewDetailButton", this,
                                      &UILotteryTwoStepChildCell::OnTapWebviewDetailButton},
        onTapProductContentsButton_{"OnTapProductContentsButton", this,
                                    &UILotteryTwoStepChildCell::OnTapProductContentsButton};
    std::optional<Info> info_;
    std::uint32_t webZodo_ = 0;
};

// A product that the player first has to choose a lottery of.
class UILotteryTwoStep : public NorwendBehaviour, public LotteryRequests {
public:
    void SetUp(const LotteryProductCategory& product);

private:
    void OnShown() override;
    void OnCenter(int index);
    void OnDragStarted();
    void ShowButtonsOf(std::size_t index);

    Bound<ScrollPageController> pages{"pages"};
    Template<UILotteryTwoStepChildCell> childCell{"childCell"};
    std::vector<Ref<UILotteryTwoStepChildCell>> activeCellList_;
};
