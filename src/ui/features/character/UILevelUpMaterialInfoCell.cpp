/*
 * Keeps the count for one kind of item and shows it on a slider, in a number field and through the
 * two step buttons. The player's input is brought into range first and then goes through
 * ChangeCount, which stores it, redraws and tells the owner. The owner may answer with
 * SetLimitCount or UpdateIsNoMoreChooseStatus; these refresh the buttons without reporting again,
 * so the exchange ends there.
 */
#include "UILevelUpMaterialInfoCell.h"

#include <cmath>

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/ParseText.h"
#include "engine/Slider.h"
#include "masterdata/StackItem.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILevelUpMaterialInfoCell);

void UILevelUpMaterialInfoCell::SetUp(const Item& itemInfo, bool isMaxLevel, int defaultCount) {
    GetObject().SetActive(true);
    itemInfo_ = itemInfo;
    maxCount_ = itemInfo->Count;
    isOverChoose_ = isMaxLevel;
    itemIcon->Setup(ItemData());
    materialName->text = ItemData().name.Str();
    allCountLabel->text = "/" + AmountText(maxCount_);
    UIUtility::SetActive(chooser, maxCount_ > 0);
    ChangeCount(defaultCount);
}

// With 8 in stock, a limit of 5 gives 5, while 12 or -1 gives 8.
int UILevelUpMaterialInfoCell::LimitCount() const {
    const int most = static_cast<int>(maxCount_);
    return limitCount_ >= 0 && limitCount_ < most ? limitCount_ : most;
}

// Takes the count unchecked, so callers must bring it into range. It is stored before the owner is
// told, because the owner reads CurrCount in return.
void UILevelUpMaterialInfoCell::ChangeCount(int count) {
    currCount_ = count;
    ShowCount();
    onUpdateMaterialCount(ItemData(), currCount_);
}
void UILevelUpMaterialInfoCell::ShowCount() {
    slider->SetValue(maxCount_ ? static_cast<float>(currCount_) / static_cast<float>(maxCount_) : 0, false);
    useCountLabel->SetValue(std::to_string(currCount_), false);
    ShowSteps();
}
void UILevelUpMaterialInfoCell::SetLimitCount(int count) {
    limitCount_ = count;
    ShowSteps();
}
void UILevelUpMaterialInfoCell::UpdateIsNoMoreChooseStatus(bool noMore) {
    isOverChoose_ = noMore;
    ShowSteps();
}
void UILevelUpMaterialInfoCell::ShowSteps() {
    UIUtility::EnableButton(lessButton, currCount_ > 0);
    UIUtility::EnableButton(moreButton, !isOverChoose_ && currCount_ < LimitCount());
}

void UILevelUpMaterialInfoCell::UpdateMaxCount(std::uint32_t goldSum, std::uint32_t goldLimit) {
    const std::int64_t price = ItemData().salePrice;
    // goldSum includes this cell's own share, which is added back. At a price of 100 with 3
    // chosen, a sum of 500 and a limit of 1000 leave 800, so 8 fit, or 6 if there are just 6.
    // Signed 64 bits let the room go below zero before it is cut to 0.
    const std::int64_t room = std::int64_t{goldLimit} + price * currCount_ - goldSum;
    const std::int64_t most = price ? std::max<std::int64_t>(room, 0) / price : 0;
    maxCount_ = static_cast<std::uint32_t>(std::min<std::int64_t>(most, itemInfo_ ? itemInfo_->Count : 0));
    ShowCount();
}

// ---- The player's finger

void UILevelUpMaterialInfoCell::OnClickIncreaseSellCount() {
    if (!isOverChoose_ && currCount_ < LimitCount())
        ChangeCount(currCount_ + 1);
}
void UILevelUpMaterialInfoCell::OnClickDecreaseSellCount() {
    if (currCount_ > 0)
        ChangeCount(currCount_ - 1);
}
void UILevelUpMaterialInfoCell::OnChangeSliderValue() {
    // Rounds to the nearest count: 0.49 of 10 is 4.9 and gives 5, where a plain cast would give 4.
    const int count = static_cast<int>(std::nearbyint(slider->Value() * static_cast<float>(maxCount_)));
    // A refused rise is redrawn from the old count, which puts the slider back.
    if (isOverChoose_ && count > currCount_)
        return ShowCount();
    ChangeCount(std::min(count, LimitCount()));
}

// An emptied field means none.
void UILevelUpMaterialInfoCell::OnDirectInputUseCount() {
    // Clamped while still a double, since a very long number wouldn't fit an int. Negative input
    // becomes 0.
    const double number = ParseNumber<double>(useCountLabel->Value()).value_or(0), most = LimitCount();
    const int count = static_cast<int>(std::clamp(number, 0.0, most));
    ChangeCount(isOverChoose_ ? std::min(count, currCount_) : count);
}
