/*
 * Shows the abilities of an accessory in cells and lets a cell be chosen where abilities can be
 * kept. The list fills its fixed cells from the models. A cell becomes selectable once
 * SetupKeepSelectable has given it a callback; from then on a click asks that callback, and the
 * cell changes its look if it agrees.
 */
#include "UIAccessoryAbilityList.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/AccessoryAbilityData.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::TextOf;

COMPONENT(UIAccessoryAbilityListCell);
COMPONENT(UIAccessoryAbilityList);

// The number of cells is fixed. With four cells, two models fill the first two and hide the
// others; of six models the last two aren't shown.
void UIAccessoryAbilityList::Setup(const Norwend::Models::AccessoryInventoryAbilityModel::List& models) {
    for (std::size_t i = 0; i < abilityCells.size(); ++i) {
        UIUtility::SetActive(abilityCells[i], i < models.size());
        if (i < models.size())
            abilityCells[i].Setup(models[i]);
    }
}

// The model must not be null; SetupAbilityEmpty is there for an ability that isn't known.
void UIAccessoryAbilityListCell::Setup(const Ability& model) {
    AbilityModel = model;
    // Stands in when the master data has no entry, so that the texts below can still be made.
    const auto& data = Norwend::Zoz::OrEmpty(model->Data());
    nameLabel->text = FormatText(TextOf(model->IsEmphasisAbility() ? "DIC_ACCESSORIES_ABILITY_NAME_FORMAT_EMPHASIS"
                                                                   : "DIC_ACCESSORIES_ABILITY_NAME_FORMAT_DEFAULT"),
                                 data.name);
    // The number is formatted first, and the model then adds its suffix to the finished text.
    valueLabel->text = model->AddSuffixValueLabel(
        FormatText(TextOf(model->IsEmphasisValue() ? "DIC_ACCESSORIES_ABILITY_VALUE_FORMAT_EMPHASIS"
                                                   : "DIC_ACCESSORIES_ABILITY_VALUE_FORMAT_DEFAULT"),
                   model->EffectValue));
    UIUtility::SetLabelText(descriptionLabel, data.description);
    UIUtility::SetActive(lockingSymbolRoot, !model->IsUnlocked());
    UIUtility::SetLabelText(unlockLevel,
                            FormatText(TextOf("DIC_ACCESSORIES_ABILITY_UNLOCK_LEVEL_FORMAT"), model->UnlockLevel()));
    UIUtility::SetActive(overLimitSymbol, model->IsOverLimit());
}
void UIAccessoryAbilityListCell::SetupAbilityEmpty() {
    AbilityModel = nullptr;
    nameLabel->text = TextOf("DIC_ACCESSORIES_ABILITY_SECRET_NAME");
    valueLabel->text = TextOf("DIC_ACCESSORIES_ABILITY_SECRET_VALUE");
    UIUtility::SetLabelText(descriptionLabel, "");
    UIUtility::SetActive(lockingSymbolRoot, false);
    UIUtility::SetActive(overLimitSymbol, false);
}

// ---- Keeping it

void UIAccessoryAbilityListCell::SetupKeepSelectable(std::uint32_t itemSerial, std::uint32_t abilityIndex,
                                                     const OnChangeKeepState& onChange) {
    // Just remembers what the callback needs to tell this ability from others; the selection
    // itself stays as it is.
    itemSerial_ = itemSerial;
    abilityIndex_ = abilityIndex;
    onChangeKeepState_ = onChange;
}
void UIAccessoryAbilityListCell::SetSelectState(bool isSelected) {
    // Asked before anything changes: on a refusal isSelected_ and the frame stay as they were. A
    // cell without a callback ignores clicks here.
    if (!onChangeKeepState_ || !onChangeKeepState_(isSelected, itemSerial_, AbilityModel, abilityIndex_))
        return;
    isSelected_ = isSelected;
    UIUtility::SetActive(selectFrame, isSelected);
}
void UIAccessoryAbilityListCell::Deselect() {
    // Without this check the callback would hear of the release of an ability that was never kept.
    if (isSelected_)
        SetSelectState(false);
}
void UIAccessoryAbilityListCell::OnClickButton() {
    SetSelectState(!isSelected_);
}
