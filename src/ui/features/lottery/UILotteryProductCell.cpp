/*
 * Fills a shelf cell from a product category and keeps its time label fresh while the end is near.
 * SetUp() stores the category first, because Info() and the helpers read from that stored copy.
 * ShowEnd() then decides whether a countdown runs, and OnFrame() carries it on from there.
 */
#include "UILotteryProductCell.h"

#include "UIBannerPicture.h"
#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotterySaleSettingData.h"
#include "masterdata/TextOf.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILotteryProductCell);

using namespace Norwend::Zoz;
using Norwend::GameTime;

static constexpr float kRefreshTime = 60, kFirstRefresh = 1;  // seconds

void UILotteryProductCell::SetUp(int index, const LotteryProductCategory& category) {
    category_ = category;
    index_ = index;
    UIUtility::SetActive(*this, static_cast<bool>(Info().Data));
    // A category without lottery data hides the cell and leaves its labels as they were.
    if (!Info().Data)
        return;
    const auto& setting = category.settingData;
    const NorwendData::LotteryData& lottery = *Info().Data;
    // Two flags, which the table writes as the digits of one number.
    const bool isNew = lottery.pickupState % 10, isRecommended = lottery.pickupState / 10 % 10;
    // For example, a pickupState of 1 is new, 10 is recommended and 11 is both.
    UIUtility::SetActive(newEmphasis, isNew);
    UIUtility::SetActive(recommendedEmphasis, isRecommended);
    ShowEnd();
    productNameLabel->text = (setting ? setting->name : lottery.name).Str();
    productBannerTexture->Show(setting ? setting->icon : lottery.icon);
    UIUtility::SetActive(soldOutSprite, !Info().CanBuy());
    UIUtility::SetActive(twoStepSprite, category.IsTwoStep());
    ShowCounts();
}

void UILotteryProductCell::ShowEnd() {
    const auto end = Info().EndsAt();
    endTime_ = end.value_or(DateTime());
    UIUtility::SetActive(limitTimeLabel, end.has_value());
    isCountDown_ = end && endTime_.SecondsSince(GameTime::DateTimeNow()) < 3600;
    // The timer starts at 59 of its 60 seconds, so the first refresh comes after about one second
    // and the later ones a minute apart.
    currentTime_ = kRefreshTime - kFirstRefresh;
    ShowTimeLeft();
}
void UILotteryProductCell::ShowTimeLeft() {
    const double left = endTime_.SecondsSince(GameTime::DateTimeNow());
    // Past the end the difference is negative, and casting a negative double to an unsigned type
    // is undefined, so it is held at 0.
    limitTimeLabel->text = ShopPurchase::TimeLeft(static_cast<std::uint64_t>(std::max(left, 0.0)));
}
void UILotteryProductCell::OnFrame() {
    if (!isCountDown_ || (currentTime_ += Time::Delta()) < kRefreshTime)
        return;
    currentTime_ = 0;
    ShowTimeLeft();
}

void UILotteryProductCell::ShowCounts() {
    const int count = Info().RemainingCount;
    const bool isCounted = count > 0 && Info().IsShowRemainingCount();
    // At most one of the two labels is active: a two-step product shows the limit title in place
    // of the number.
    UIUtility::SetActive(remainingCountLabel, isCounted && !category_.IsTwoStep());
    UIUtility::SetActive(limitCountLabel, isCounted && category_.IsTwoStep());
    remainingCountLabel->text = FormatText(TextOf("DIC_LOTTERY_CAN_OPEN_REMAINING_COUNT_SEPARATE_2"), count);
    limitCountLabel->text = TextOf("DIC_LOTTERY_LIMIT_COUNT_TITLE");
}

void UILotteryProductCell::UpdateSeletedFrame(bool isSelected) {
    UIUtility::SetActive(selectedSprite, isSelected);
}
