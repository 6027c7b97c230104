#include "UIAccessoryFilterWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Accessories.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryFilter);
COMPONENT(UIAccessoryFilterWindow);
COMPONENT(UIAccessoryDetailFilterCell);
COMPONENT(UIAccessoryDetailFilterWindow);

using namespace Norwend::Zoz;

// ---- The panel

void UIAccessoryFilter::Setup(const IFilter& filter) {
    const auto& accessory = dynamic_cast<const Model::AccessoryFilter&>(filter);
    markFilter_ = accessory.MarkFilter;
    equipmentFilter_ = accessory.EquipmentFilter;
    EffectTypeFilter = accessory.EffectTypeFilter;
    RarityFilter = accessory.RarityFilter;
    parameterFilter_ = accessory.ParameterFilter;
    numbers_ = accessory.ParameterNumFilters;
    RefreshButtonAll();
    Refresh(markButtons, markFilter_);
    RefreshAbilityParameterButton();
    RefreshEquipmentList();
    RefreshEffectTypeButton();
}
UIAccessoryFilter::Model::AccessoryFilter UIAccessoryFilter::Chosen() const {
    Model::AccessoryFilter filter;
    filter.MarkFilter = markFilter_;
    filter.EquipmentFilter = equipmentFilter_;
    filter.EffectTypeFilter = EffectTypeFilter;
    filter.RarityFilter = RarityFilter;
    filter.ParameterFilter = parameterFilter_;
    filter.ParameterNumFilters = numbers_;
    return filter;
}

void UIAccessoryFilter::OnClickMarkIcon() {
    Choose(markButtons, markFilter_, AllUpTo(7));
}

// ---- How much abilities give

void UIAccessoryFilter::OnClickAbilityParameterIcon() {
    Choose(parameterButtons, parameterFilter_, AllUpTo(2));
    RefreshAbilityParameterButton();
}
// A range counts only while its kind is looked for.
void UIAccessoryFilter::RefreshAbilityParameterButton() {
    const auto all = Model::AccessoryFilter().ParameterNumFilters;
    Refresh(parameterButtons, parameterFilter_);
    for (std::size_t i = 0; i < inputParameters.size(); ++i) {
        const bool isUsed = parameterFilter_ >> (i / 2) & 1;
        if (!isUsed)
            numbers_[i] = all[i];
        inputParameters[i].SetValue(FormatText("{0:0.##}", numbers_[i]), false);
        if (auto* box = inputParameters[i].GetObject().Find<HitBox>())
            box->SetEnabled(isUsed);
        if (auto* ground = inputParameters[i].GetObject().Find<Sprite>())
            ground->color = isUsed ? Color::White() : Color{0.75f, 0.75f, 0.75f, 1};
    }
}
void UIAccessoryFilter::OnChangeParameter() {
    for (std::size_t i = 0; i < inputParameters.size(); ++i)
        if (const auto number = ParseNumber<float>(inputParameters[i].Value()))
            numbers_[i] = *number;
    RefreshAbilityParameterButton();  // what isn't a number gives way to the one that counts
}

// ---- Who wears them

void UIAccessoryFilter::RefreshEquipmentList() {
    equipmentPopupList->items =
        std::vector{TextOf("DIC_ACCESSORIES_FILTER_EQUIP_ALL"), TextOf("DIC_ACCESSORIES_FILTER_EQUIP_HAVE"),
                    TextOf("DIC_ACCESSORIES_FILTER_EQUIP_HOUSE")};
    equipmentPopupList->SetValue(
        equipmentFilter_.empty() ? TextOf("DIC_ACCESSORIES_FILTER_EQUIP_ALL") : equipmentFilter_, false);
}
void UIAccessoryFilter::OnChangeEquipmentFilter() {
    equipmentFilter_ = equipmentPopupList->SelectedIndex() > 0 ? equipmentPopupList->Value() : "";
}

// ---- What they do

void UIAccessoryFilter::RefreshEffectTypeButton() {
    for (std::size_t i = 0; i < effectTypeButtons.size(); ++i)
        UIUtility::SetActive(effectTypeButtons.Get(i), (i == 0) == EffectTypeFilter.empty());
}
void UIAccessoryFilter::OnClickAbilityDetail() {
    WindowManager::CreateAndOpen<UIAccessoryDetailFilterWindow>(
        {this, [this](UIAccessoryDetailFilterWindow& window) { window.Setup(*this); }});
}

// ---- Its window

void UIAccessoryFilterWindow::Create(const Callback<>& onSettingCompleted) {
    WindowManager::CreateAndOpen<UIAccessoryFilterWindow>(
        [=](UIAccessoryFilterWindow& window) { window.Setup(onSettingCompleted); });
}
void UIAccessoryFilterWindow::Setup(const Callback<>& onSettingCompleted) {
    onSettingCompleted_ = onSettingCompleted;
    filter->Setup(Norwend::Models::InventoryFilterModel::Get().Accessory);
}
void UIAccessoryFilterWindow::OnOKButtonClicked() {
    filter->Save();
    CallOnce(onSettingCompleted_);
    Close();
}
void UIAccessoryFilterWindow::OnCloseButtonClicked() {
    if (filter->Equal(Norwend::Models::InventoryFilterModel::Get().Accessory))
        return Close();
    CommonDialogManager::Open_YesNo(TextOf("DIC_CHARACTER_FILTER_IS_SAVE"), {this, &Me::OnOKButtonClicked},
                                    {this, &Me::Close});
}

// ---- Effects

void UIAccessoryDetailFilterCell::Setup(std::uint32_t effectType, bool isChecked) {
    value_ = effectType;
    nameLabel->text = AccessoryAbilityTableHelper::GetAbilityName(effectType);
    SetChecked(isChecked);
}
bool UIAccessoryDetailFilterCell::IsChecked() const {
    return toggle->IsOn();
}
void UIAccessoryDetailFilterCell::SetChecked(bool isChecked) {
    toggle->Set(isChecked, false);
}

void UIAccessoryDetailFilterWindow::Setup(UIAccessoryFilter& filterWindow) {
    filterWindow_ = filterWindow;
    const auto& chosen = filterWindow.EffectTypeFilter;
    cells_.Show(table, cellTemplate, AccessoryAbilityTableHelper::GetAvailableEffectTypes(),
                [&](UIAccessoryDetailFilterCell& cell, std::uint32_t type) {
                    cell.Setup(type, Contains(chosen, static_cast<std::int32_t>(type)));
                });
}
void UIAccessoryDetailFilterWindow::OnClickReset() {
    for (const auto& cell : cells_)
        cell->SetChecked(false);
}
void UIAccessoryDetailFilterWindow::OnClickConfirm() {
    if (filterWindow_) {
        auto& chosen = filterWindow_->EffectTypeFilter;
        chosen.clear();
        for (const auto& cell : cells_)
            if (cell->IsChecked())
                chosen.push_back(static_cast<std::int32_t>(cell->Value()));
        filterWindow_->RefreshEffectTypeButton();
    }
    Close();
}
