#include "UIPurchaseConfirmDialog.h"

#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"

COMPONENT(UIPurchaseConfirmDialog);

using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::ItemTableHelper;

void UIPurchaseConfirmDialog::SetUp(Ptr<const Item> shopData, std::uint32_t buyCount) {
    shopData_ = shopData;
    ShowWithPossession(ItemTableHelper::GetItemData(shopData->itemCode));
    title->text = shopData->name.Str();
    maxCount_ = shopData->sellLimit ? static_cast<int>(shopData->sellLimit - std::min(buyCount, shopData->sellLimit))
                                    : limitlessCount.Get();
    SetCount(1);
}

void UIPurchaseConfirmDialog::SetCount(int count) {
    currCount_ = std::clamp(count, 0, maxCount_);
    slider->SetValue(maxCount_ ? static_cast<float>(currCount_) / static_cast<float>(maxCount_) : 0, false);
    useCountLabel->text = std::to_string(currCount_);
    if (!shopData_)
        return;
    const std::uint64_t price = std::uint64_t{shopData_->priceCount} * static_cast<std::uint64_t>(currCount_);
    const auto currency = ItemTableHelper::GetItemData(shopData_->priceCode);
    labelPrice->text = FormatText("{0:#,0} {1}", price, currency.Name);
}
void UIPurchaseConfirmDialog::OnChangeSlider() {
    SetCount(static_cast<int>(std::nearbyint(slider->Value() * static_cast<float>(maxCount_))));
}

void UIPurchaseConfirmDialog::OnClickConfirm() {
    if (currCount_ > 0)
        CallOnce(confirmCallback, currCount_);
    Close();
}
