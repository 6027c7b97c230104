/*
 * Lets the player pick a number of items between zero and a ceiling, and keeps the answer for
 * whoever opened it. Setup works out the ceiling, and each change of the count goes through
 * OnChange, which stores it and lets the use button work from one upward. Both buttons end in
 * Answer, which sets Confirmed before it closes.
 */
#include "UIContinuousUseWindow.h"

#include <cmath>

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/StackItem.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIContinuousUseWindow);

void UIContinuousUseWindow::Setup(const Shared<Item>& info, std::uint32_t useCountLimit, int remainingValue) {
    Confirmed = false;
    if (!info || !info->Data)
        return Close();
    constexpr std::uint32_t kMost = std::numeric_limits<int>::max();
    TotalCount = static_cast<int>(std::min(info->Count, kMost));
    MaxCount = static_cast<int>(std::min({info->Count, useCountLimit, kMost}));
    Choose(0);
    if (remainingValue > 0)
        UpdateRemainingValue(*info, remainingValue);
    itemName->text = info->Data->name.Str();
    description->text = info->Data->description.Str();
    itemCount->text = AmountText(TotalCount);
    icon->ShowLevel = false;
    icon->Setup(*info->Data);
}

void UIContinuousUseWindow::UpdateRemainingValue(const Item& info, int remainingValue) {
    const double each = info.Data->effectParam;
    if (each <= 0)
        return;
    // Wanting 250 at 100 each gives ceil(2.5) = 3, so a MaxCount of 10 drops to 3. The comparison
    // stays in double, so a result too large for an int is never cast.
    const double needed = std::ceil(std::max(remainingValue, 0) / each);
    if (needed < MaxCount) {
        MaxCount = static_cast<int>(needed);
        Choose(UseCount);
    }
}

void UIContinuousUseWindow::Choose(int count) {
    OnChange(std::clamp(count, 0, MaxCount));
    useCount->Setup(0, MaxCount, UseCount);
    useCount->OnChange = {this, &UIContinuousUseWindow::OnChange};
}
void UIContinuousUseWindow::OnChange(int count) {
    UseCount = count;
    UIUtility::EnableButton(useButton, count > 0);
}

void UIContinuousUseWindow::Answer(bool isConfirmed) {
    Confirmed = isConfirmed;
    Close();
}
