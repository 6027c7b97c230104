#include "UILotteryFollowUp.h"

#include "UILotteryOffer.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/LotteryData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILotteryFollowUp);

using namespace Norwend::Zoz;

void UILotteryFollowUp::Hide() {
    next_.reset();
    for (auto* part : {returnButton.Get(), closeButton.Get(), onceMoreButton.Get(), openNextButton.Get()})
        UIUtility::SetActive(part, false);
    UIUtility::SetActive(remainingCountLabel, false);
    UIUtility::SetActive(stepUpCountLabel, false);
}
bool UILotteryFollowUp::CanReturn() const {
    return returnButton->IsActiveInHierarchy() || closeButton->IsActiveInHierarchy();
}

void UILotteryFollowUp::Show(const std::optional<Info>& drawn, bool isLast) {
    Hide();
    const bool leadsToLottery = drawn && !isLast;
    UIUtility::SetActive(returnButton, leadsToLottery);
    UIUtility::SetActive(closeButton, !leadsToLottery);
    if (!drawn || !drawn->Data)
        return;
    const int remaining = drawn->RemainingCount - 1;
    if (remaining > 0 && drawn->IsShowRemainingCount()) {
        UIUtility::SetActive(remainingCountLabel, true);
        remainingCountLabel->text = FormatText(TextOf("DIC_LOTTERY_CAN_OPEN_REMAINING_COUNT"), remaining);
    }
    const std::uint32_t next = UILotteryOffer::StepOfNextDraw(*drawn, remaining),
                        total = LotteryTableHelper::GetTotalStepCount(drawn->code);
    if (drawn->IsShowStepCount() && next <= total) {
        UIUtility::SetActive(stepUpCountLabel, true);
        stepUpCountLabel->text = FormatText(TextOf("DIC_LOTTERY_STEP_UP_COUNT_FORMAT"), next, total);
        if (remaining > 0)
            next_.emplace(drawn->Data, remaining);
        else if (const auto step = LotteryTableHelper::GetNextStepUpGacha(drawn->code))
            next_.emplace(step);
    }
    if (next_) {
        nextCountLabel->text = UILotteryOffer::TextOfDraws(*next_->Data);
        nextPriceLabel->text = AmountText(next_->Data->priceCount);
        nextPriceIcon->Set(ItemTableHelper::GetItemData(next_->Data->priceCode).Icon);
    }
    UIUtility::SetActive(openNextButton, next_ && !isLast);
    UIUtility::SetActive(onceMoreButton, !drawn->HasLimit && !isLast);
}
