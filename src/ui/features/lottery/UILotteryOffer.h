#pragma once
#include "engine/Callback.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "models/lottery/LotteryInfo.h"
#include "ui/widgets/CellList.h"

class Button;
class Label;
class UIIcon;
class UILotteryWishes;

// Draws from a lottery, and says what that costs.
class UILotteryOpenButtonSetting : public NorwendBehaviour {
public:
    using Info = Norwend::Zoz::LotteryInfo;
    Callback<const Info&> tapOpenButtonCallback;
    void SetUp(const Info& info);
    Button* GetUIButton() const { return button.Get(); }

private:
    void OnTapOpenButton();
    Bound<Label> priceLabel{"priceLabel"}, countLabel{"countLabel"};
    Bound<UIIcon> priceIcon{"priceIcon"};
    Bound<Button> button{"button"};
    Bound<SceneObject> paymentRoot{"paymentRoot"};  // only stones that were paid for
    Handler onTapOpenButton_{"OnTapOpenButton", this, &UILotteryOpenButtonSetting::OnTapOpenButton, Absent};
    std::optional<Info> info_;
};

// How the player draws from lotteries that are sold together: a button for each, how often he still may, whom he wishes
// for, and the points that he gets for it.
class UILotteryOffer : public NorwendBehaviour {
public:
    using Info = Norwend::Zoz::LotteryInfo;
    Callback<const Info&> onDraw, onPointShop;

    void SetUp(const std::vector<Info>& infos);  // the first one is their face; none: there is nothing to draw
    Button* FirstButton() const;
    // Its place in the chain, once so many draws of its own step are left.
    static std::uint32_t StepOfNextDraw(const Info& info, int remainingCount);
    static std::string TextOfDraws(const NorwendData::LotteryData& lottery);  // how many at once

private:
    void OnShown() override;
    void ShowCounts();
    void ShowPoints();
    void OnTapPointShopButton();

    Bound<SceneObject> lotteryOpenGrid{"lotteryOpenGrid"};
    Template<UILotteryOpenButtonSetting> openButton{"openButton"};
    Bound<Label> remainingCountLabel{"remainingCountLabel"}, stepUpCountLabel{"stepUpCountLabel", Absent};
    Bound<Label> stoneKindsLabel{"stoneKindsLabel"};  // the counter above has all stones, but not each will do
    Bound<UILotteryWishes> wishes{"wishes"};
    Bound<SceneObject> lotteryPointRoot{"lotteryPointRoot", Absent}, lotteryShopButtonRoot{"lotteryShopButtonRoot"};
    Bound<Label> lotteryPointLabel{"lotteryPointLabel", Absent};
    Bound<UIIcon> lotteryPointIcon{"lotteryPointIcon", Absent}, lotteryShopButtonIcon{"lotteryShopButtonIcon"};
    Handler onTapPointShopButton_{"OnTapPointShopButton", this, &UILotteryOffer::OnTapPointShopButton, Absent};

    std::optional<Info> face_;
    CellList<UILotteryOpenButtonSetting> openButtonList_;
};
