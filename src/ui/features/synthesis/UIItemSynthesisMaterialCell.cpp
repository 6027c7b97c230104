#include "UIItemSynthesisMaterialCell.h"

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/StringParseHelper.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using Norwend::Models::OwnedNorwend;

COMPONENT(UIItemSynthesisMaterialCell);

// ---- What lies there

int UIItemSynthesisMaterialCell::CountOf(const NorwendData::INorwendItemData& data) {
    const auto& owned = ItemInventoryModel::Get();
    return data.As<NorwendData::NorwendPartsData>() ? OwnedNorwend::GetMaterialCount(data.Code)
                                                    : owned.GetPossessionCount(data.Code);
}

void UIItemSynthesisMaterialCell::Show(const NorwendData::INorwendItemData& data) {
    itemData_ = data;
    UIUtility::SetActive(baseIcon, !data);
    UIUtility::SetActive(itemIcon, static_cast<bool>(data));
    if (data) {
        itemIcon->ShowCollider = false;  // a touch empties the place
        if (const auto part = data.As<NorwendData::NorwendPartsData>())
            itemIcon->SetupWithLevel(data, part->level);
        else
            itemIcon->Setup(data);
    }
    possessionCount_ = data ? CountOf(data) : 0;
    possessionNumLabel->text = data ? AmountText(possessionCount_) : "";
}
void UIItemSynthesisMaterialCell::Setup(const NorwendData::INorwendItemData& data) {
    Show(data);
    SetUseCount(std::min(possessionCount_, std::max(RoomForMore(), 0)));
}
void UIItemSynthesisMaterialCell::SetupWithUseCount(const NorwendData::INorwendItemData& data, int useCount) {
    Show(data);
    SetUseCount(useCount);
}
void UIItemSynthesisMaterialCell::UpdatePossesionInfo() {
    Show(NorwendData::INorwendItemData(itemData_));
    SetUseCount(std::min(useCount_, possessionCount_));
}
void UIItemSynthesisMaterialCell::Clear() {
    Show({});
    SetUseCount(0);
}

// ---- How many are taken

int UIItemSynthesisMaterialCell::MaxUseCount() const {
    return std::max(std::min(possessionCount_, RoomForMore()), 0);
}
void UIItemSynthesisMaterialCell::SetUseCount(int count) {
    useNumInput->SetValue(std::to_string(count), false);
    if (std::exchange(useCount_, count) != count)
        OnUpdateUseCountNotify();
    ShowSteps();
}
void UIItemSynthesisMaterialCell::ShowSteps() {
    UIUtility::EnableButton(lessButton, useCount_ > 0);
    UIUtility::EnableButton(moreButton, moreButton && useCount_ < MaxUseCount());
}
void UIItemSynthesisMaterialCell::OnUseNumChanged() {
    SetUseCount(itemData_ ? std::clamp(ParseNumber<std::int32_t>(useNumInput->Value()).value_or(0), 0, MaxUseCount())
                          : 0);
}
