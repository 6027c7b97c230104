#include "UIInventoryItemInfo.h"

#include <cmath>

#include "SaleQuestions.h"
#include "UIInventoryCellBase.h"
#include "core/NetworkManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/StringParseHelper.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;

COMPONENT(UIInventoryItemInfo);

void UIInventoryItemInfo::SetUp(const ItemInfo& item, bool /*isUsable*/, std::uint32_t count) {
    const auto parameter = UIInventoryCellBase::ParameterOf(item);
    itemInventoryInfo_ = item;
    itemData_ = parameter.Data;
    isSelling_ = false;
    if (!itemData_)
        return Close();
    const bool isSingle = item->Serial != 0;
    maxCount_ = count;
    itemNameLabel->text = itemData_.Name.Str();
    itemDescriptionLabel->text = itemData_.Description.Str();
    itemCountLabel->text = std::to_string(isSingle ? ItemInventoryModel::Get().GetPossessionCount(item->ItemCode)
                                                   : static_cast<int>(count));
    itemIcon->ShowLevel = parameter.Level.has_value();
    itemIcon->SetupWithLevel(itemData_, static_cast<int>(parameter.Level.value_or(0)));

    // As many as there is room for their gold.
    const std::int64_t price = itemData_.SalePrice;
    const auto all = static_cast<std::uint64_t>(std::max<std::int64_t>(price, 0) * maxCount_);
    const std::uint64_t lost = SaleQuestions::LostGold(all);
    Choose(lost ? static_cast<std::int64_t>(all - lost) / price : maxCount_);
}

std::uint64_t UIInventoryItemInfo::Price() const {
    return static_cast<std::uint64_t>(std::max<std::int64_t>(itemData_.SalePrice, 0) * currCount_);
}
void UIInventoryItemInfo::Choose(std::int64_t count) {
    currCount_ = std::clamp<std::int64_t>(count, 0, maxCount_);
    sellCountLabel->SetValue(std::to_string(currCount_), false);
    slider->SetValue(maxCount_ ? static_cast<float>(currCount_) / static_cast<float>(maxCount_) : 0, false);
    const bool isTooMuch = SaleQuestions::LostGold(Price()) != 0;
    sellPriceLabel->text = FormatText("{0:#,0}", Price());
    UIUtility::SetLabelColor(sellPriceLabel, isTooMuch ? maxColor : normalColor);
    UIUtility::SetActive(overLimitCautionLabel, isTooMuch && currCount_);
    UIUtility::EnableButton(sellItemButton, currCount_ > 0);
}
void UIInventoryItemInfo::OnDirectSetSellCount() {
    Choose(ParseNumber<std::int32_t>(sellCountLabel->Value()).value_or(0));
}
void UIInventoryItemInfo::OnChangeSliderValue() {
    Choose(static_cast<std::int64_t>(std::nearbyint(slider->Value() * static_cast<float>(maxCount_))));
}

// ---- Selling

void UIInventoryItemInfo::OnClickSell() {
    if (!NetworkManager::ExistSender() || currCount_ <= 0 || isSelling_)
        return;
    SaleQuestions::Confirm(*itemInventoryInfo_, itemData_.Rarity, Price(),
                           {this, [this] {
                                if (std::exchange(isSelling_, NetworkManager::ExistSender()))
                                    return;
                                ItemInventoryModel::Get().SendSellItem(*itemInventoryInfo_,
                                                                       static_cast<std::uint32_t>(currCount_));
                            }});
}
void UIInventoryItemInfo::OnShown() {
    auto& sold = ItemInventoryModel::Get().OnRecvSellItem;
    sold.Remove(this, &UIInventoryItemInfo::OnReceiveSellItem);
    sold.Add(this, &UIInventoryItemInfo::OnReceiveSellItem);
}
void UIInventoryItemInfo::OnReceiveSellItem(std::uint32_t) {
    if (std::exchange(isSelling_, false))
        Close();
}
