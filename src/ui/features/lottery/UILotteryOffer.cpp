/*
 * Lets the player buy draws: it shows a button for each lottery, and counts, points and wishes for
 * one of them, the face. UILotteryOffer::SetUp picks the face and fills everything. Taps on a draw
 * button run through its callback to onDraw, taps on the shop button to onPointShop. ShowPoints
 * runs again with inventory updates, so it must also cope with having no face.
 */
#include "UILotteryOffer.h"

#include <algorithm>

#include "UILotteryWishes.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/DataUtility.h"
#include "masterdata/LotteryData.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UILotteryOpenButtonSetting);
COMPONENT(UILotteryOffer);

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;

// ---- One button

void UILotteryOpenButtonSetting::SetUp(const Info& info) {
    info_ = info;
    // Data must not be null here; UILotteryOffer::SetUp drops such infos before it makes buttons.
    const NorwendData::LotteryData& lottery = *info.Data;
    priceLabel->text = AmountText(lottery.priceCount);
    priceIcon->Set(ItemTableHelper::GetItemData(lottery.priceCode).Icon);
    countLabel->text = UILotteryOffer::TextOfDraws(lottery);
    WhyGrey::EnableButton(button, info.CanBuy(), "DIC_WHY_NO_DRAWS");
    UIUtility::SetActive(paymentRoot, DataUtility::IsPaymentStone(lottery.priceCode));
}
void UILotteryOpenButtonSetting::OnTapOpenButton() {
    if (info_)
        tapOpenButtonCallback(*info_);
}

// ---- All of them

void UILotteryOffer::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UILotteryOffer::ShowPoints);
}
void UILotteryOffer::SetUp(const std::vector<Info>& infos) {
    std::vector<Info> known;
    std::copy_if(infos.begin(), infos.end(), std::back_inserter(known), [](const Info& info) { return info.Data; });
    // Taken before the sort, so the face follows the caller's order and the buttons follow the
    // codes: 30, 10, 20 give the face 30 and the buttons 10, 20, 30.
    face_ = known.empty() ? std::optional<Info>() : known.front();
    std::stable_sort(known.begin(), known.end(), [](const Info& a, const Info& b) { return a.code < b.code; });
    openButtonList_.Show(lotteryOpenGrid, openButton, known, [this](UILotteryOpenButtonSetting& one, const Info& info) {
        one.SetUp(info);
        one.tapOpenButtonCallback = {this, [this](const Info& chosen) { onDraw(chosen); }};
    });
    ShowCounts();
    ShowPoints();
    wishes->Show(face_ ? face_->Data : nullptr);
}
Button* UILotteryOffer::FirstButton() const {
    // face_ is set exactly when SetUp had something to make buttons from, so index 0 exists. That
    // button has the lowest code and need not belong to the face.
    return face_ ? openButtonList_[0].GetUIButton() : nullptr;
}

void UILotteryOffer::ShowCounts() {
    const bool isCounted = face_ && face_->RemainingCount > 0 && face_->IsShowRemainingCount();
    const bool hasSteps = face_ && face_->IsShowStepCount();
    UIUtility::SetActive(remainingCountLabel, isCounted);
    UIUtility::SetActive(stepUpCountLabel, hasSteps);
    if (isCounted)
        remainingCountLabel->text = FormatText(TextOf("DIC_LOTTERY_CAN_OPEN_REMAINING_COUNT"), face_->RemainingCount);
    if (hasSteps)
        UIUtility::SetLabelText(stepUpCountLabel, FormatText(TextOf("DIC_LOTTERY_STEP_UP_COUNT_FORMAT"),
                                                             StepOfNextDraw(*face_, face_->RemainingCount),
                                                             LotteryTableHelper::GetTotalStepCount(face_->code)));
}
std::uint32_t UILotteryOffer::StepOfNextDraw(const Info& info, int remainingCount) {
    // Draws of the earlier steps, plus those made in this one, plus the next: 3 before and 2 here
    // give 3 + 2 + 1 = 6. remainingCount is passed in, so a caller can ask about a state other
    // than info.RemainingCount.
    return LotteryTableHelper::GetTotalPrevStepCount(info.Data->prevStepLotteryCode) +
           info.GetDrawnCount(remainingCount) + 1;
}
std::string UILotteryOffer::TextOfDraws(const NorwendData::LotteryData& lottery) {
    // One purchase can hold several entries, which are added up: draws of 10 and 1 are told as 11.
    std::uint64_t count = 0;
    for (const auto& draw : lottery.lotteryDrawList)
        count += draw.count;
    return std::to_string(count) + TextOf("DIC_GUILD_TIMES") + TextOf("DIC_LOTTERY_OPEN");
}

// ---- Points, which buy something in a shop of their own

void UILotteryOffer::ShowPoints() {
    const auto* lottery = face_ ? face_->Data.Get() : nullptr;
    UIUtility::SetActive(stoneKindsLabel, lottery && DataUtility::IsPaymentStone(lottery->priceCode));
    stoneKindsLabel->text = ItemInventoryModel::Get().GetStoneClassificationText();
    // Without a shop code, or when no line-up is found for it, the points and the shop button are
    // both hidden and nothing below runs.
    const auto lineUp = lottery && lottery->shopCode
                            ? ShopTableHelper::GetShopTabLineUpData(lottery->shopCode, lottery->shopTabCategory)
                            : nullptr;
    UIUtility::SetActive(lotteryPointRoot, static_cast<bool>(lineUp));
    UIUtility::SetActive(lotteryShopButtonRoot, static_cast<bool>(lineUp));
    if (!lineUp)
        return;
    // The points are whatever item this tab takes as its price.
    const std::uint64_t code = lineUp->tabPriceItemCode;
    const auto icon = ItemTableHelper::GetItemData(code).Icon;
    UIUtility::SetLabelText(lotteryPointLabel, AmountText(ItemInventoryModel::Get().GetPossessionCount(code)));
    if (lotteryPointIcon)
        lotteryPointIcon->Set(icon);
    lotteryShopButtonIcon->Set(icon);
}
void UILotteryOffer::OnTapPointShopButton() {
    if (face_)
        onPointShop(*face_);
}
