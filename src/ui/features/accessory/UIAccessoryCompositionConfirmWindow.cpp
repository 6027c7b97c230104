/*
 * Asks which abilities survive when one accessory is merged into another, and then asks once more
 * for consent. Setup makes a touchable cell for each ability of both accessories and an empty
 * place for each ability of the base. The chosen item sets through KeepLimit how many may be kept;
 * touching a cell changes kept_ and the places together. OnClickSubmit opens the warning dialog,
 * and its OK closes both windows and hands the item's id and kept_ to the caller.
 */
#include "UIAccessoryCompositionConfirmWindow.h"

#include <algorithm>

#include "UIAccessoryCommonInfo.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIItemSelectWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryCompositionConfirmWindow);
COMPONENT(UIAccessoryCompositionWarningConfirmDialog);

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;

void UIAccessoryCompositionConfirmWindow::Setup(const Model& model, const OnSubmit& onSubmit) {
    base_ = model.BaseAccessory;
    material_ = model.MaterialAccessory;
    onSubmit_ = onSubmit;
    Open();
    UIAccessoryCommonInfo::ShowIcon(*icon, *base_);
    goldLabel->text = AmountText(model.CostGold());
    // The window may be set up again, so the cells and choices of the last time go first.
    UIUtility::DeleteObjects(sources_);
    UIUtility::DeleteObjects(results_);
    kept_.clear();
    // The new accessory has as many places as the base has abilities, whatever the material
    // brings.
    for (std::size_t i = 0; i < base_->Abilities.size(); ++i) {
        auto& result = *UIUtility::Instantiate(resultAbilityGrid, abilityListCellTemplate);
        result.SetupAbilityEmpty();
        results_.emplace_back(result);
    }
    AddAbilities(*base_);
    AddAbilities(*material_);
    // Comes after the cells and base_, because it deselects the former and counts the abilities of
    // the latter for its text.
    SetUseItem(nullptr);
    scrollView->ResetPosition();
}

void UIAccessoryCompositionConfirmWindow::AddAbilities(const Norwend::Models::AccessoryInventoryInfo& accessory) {
    for (std::uint32_t i = 0; i < accessory.Abilities.size(); ++i) {
        auto& source = *UIUtility::Instantiate(selectedAbilityGrid, abilityListCellTemplate);
        source.Setup(accessory.Abilities[i]);
        // Serial and index together name the ability, since both accessories count from 0.
        source.SetupKeepSelectable(accessory.Serial, i, {this, &Me::OnChangeAbilityKeepState});
        sources_.emplace_back(source);
    }
}

// ---- What is kept

std::size_t UIAccessoryCompositionConfirmWindow::KeepLimit() const {
    // Never below 0 nor above the number of places. With three abilities on the base, an
    // effectParam of 2 allows 2, one of 5 allows 3 and a negative one 0. Without an item nothing
    // can be kept.
    return useItem_ ? std::min<std::size_t>(static_cast<std::size_t>(std::max<std::int64_t>(
                                                static_cast<std::int64_t>(useItem_->effectParam), 0)),
                                            base_->Abilities.size())
                    : 0;
}

void UIAccessoryCompositionConfirmWindow::SetUseItem(Item item) {
    // Another item may allow fewer, so the choice starts over. Each release runs through
    // OnChangeAbilityKeepState, which empties kept_ and the places.
    for (const auto& source : sources_)
        source->Deselect();
    useItem_ = item;
    UIUtility::SetActive(useItemIcon, item != nullptr);
    UIUtility::SetActive(removeItemButton, item != nullptr);
    if (item)
        useItemIcon->Setup(*item);
    useItemNameLabel->text = item ? item->name.Str() : TextOf("DIC_ACCESSORIES_SELECT_ITEM_LABEL");
    // KeepLimit reads useItem_, so this has to follow its assignment.
    descriptionLabel->text = item ? FormatText(TextOf("DIC_ACCESSORIES_KEEP_LABEL"), KeepLimit())
                                  : FormatText(TextOf("DIC_ACCESSORIES_REPLACE_LABEL"), base_->Abilities.size());
}

void UIAccessoryCompositionConfirmWindow::OnClickUseKeepItemButton() {
    std::vector<NorwendData::INorwendItemData> items;
    // Offers the items that the inventory names for the rarity of the base, leaving out those
    // without data.
    for (const auto& owned : ItemInventoryModel::Get().UseingAccessoryProtectionItems(base_->Rarity()))
        if (owned->Data)
            items.emplace_back(*owned->Data);
    WindowManager::CreateAndOpen<UIItemSelectWindow>({this, [=, this](UIItemSelectWindow& window) {
                                                          window.Setup(
                                                              items, TextOf("DIC_ACCESSORIES_PROTECT_CAUTION_MESSAGE"));
                                                          window.OnSelectItemNotify.Add(this, &Me::OnProtectionItem);
                                                      }});
}
void UIAccessoryCompositionConfirmWindow::OnProtectionItem(const NorwendData::INorwendItemData& item) {
    // Another kind of item leaves the present choice alone.
    if (const auto chosen = item.As<NorwendData::StackItem>())
        SetUseItem(chosen);
}

// What is kept fills the next place of the new accessory.
bool UIAccessoryCompositionConfirmWindow::OnChangeAbilityKeepState(bool isKept, std::uint32_t serial,
                                                                   const Ability& ability, std::uint32_t index) {
    // The refusal keeps the cell unselected. A release isn't held to the limit.
    if (isKept && kept_.size() >= KeepLimit())
        return false;
    // Keeping looks for the first empty place, whose model is null; releasing looks for the place
    // that holds this ability. With three places, keeping A and B fills the first two. Releasing A
    // empties the first, and C then goes there, while kept_ holds B before C.
    const Ability before = isKept ? nullptr : ability;
    const auto place = std::find_if(results_.begin(), results_.end(),
                                    [&](const auto& result) { return result->AbilityModel == before; });
    if (isKept)
        kept_.push_back({serial, index});
    else
        std::erase_if(kept_, [=](const auto& entry) {
            return entry.keep_inventryslotid == serial && entry.keep_abilityindex == index;
        });
    if (place != results_.end())
        isKept ? (*place)->Setup(ability) : (*place)->SetupAbilityEmpty();
    return true;
}

// ---- The answer

void UIAccessoryCompositionConfirmWindow::OnClickSubmit() {
    // The limit must be used up: with 2 allowed and 1 kept the error appears. Without an item 0 of
    // 0 passes. It can be reached, as it doesn't exceed the abilities of the base.
    if (kept_.size() < KeepLimit())
        return CommonDialogManager::Open_Ok(TextOf("DIC_ACCESSORIES_KEEP_COUNT_ERROR"));
    const Callback<> submit(this, [this] {
        // Taken out before closing, so that the window no longer holds it.
        const auto onSubmit = std::exchange(onSubmit_, {});
        Close();
        // An id of 0 tells the caller that no item is used.
        onSubmit(useItem_ ? useItem_->id : 0, kept_);
    });
    // The dialog gets its own copies of what it shows and calls.
    WindowManager::CreateAndOpen<UIAccessoryCompositionWarningConfirmDialog>(
        [material = material_, item = useItem_, submit](UIAccessoryCompositionWarningConfirmDialog& dialog) {
            dialog.Setup(material, item, submit);
        });
}

// ---- The last question

void UIAccessoryCompositionWarningConfirmDialog::Setup(const Accessory& material,
                                                       Ptr<const NorwendData::StackItem> item,
                                                       const Callback<>& onSubmit) {
    constexpr std::int32_t kRare = 3;
    onSubmit_ = onSubmit;
    UIAccessoryCommonInfo::ShowIcon(*accessoryIcon, *material);
    UIUtility::SetActive(protectionLiquidIcon, item != nullptr);
    if (item)
        protectionLiquidIcon->Setup(*item);
    // Either one is enough: a material of rarity 2 with an item of rarity 3 brings the warning.
    // Without an item the material alone decides.
    const bool isRare = material->Rarity() >= kRare || (item && static_cast<std::int32_t>(item->rarity) >= kRare);
    UIUtility::SetActive(warningConfirmRoot, isRare);
    UIUtility::SetActive(normalConfirmRoot, !isRare);
    UIUtility::SetActive(checkBox, isRare);
    // Consent has to be given anew each time the dialog is set up.
    UIUtility::SetToggleValue(checkBox, false, false);
    // Sets the button for the start. It has to come last, since IsConfirmed reads the warning root
    // and the check box set above.
    OnConfirmToggle();
}
bool UIAccessoryCompositionWarningConfirmDialog::IsConfirmed() const {
    // The plain question needs no tick; with the warning shown the box must be ticked.
    return !warningConfirmRoot->IsActive() || checkBox->IsOn();
}
void UIAccessoryCompositionWarningConfirmDialog::OnConfirmToggle() {
    WidgetExtensions::SetColorState(*okButton, IsConfirmed() ? Button::State::Normal : Button::State::Disabled, true);
}
void UIAccessoryCompositionWarningConfirmDialog::OnClickOkButton() {
    // Asked again here, so that the answer doesn't depend on the look of the button.
    if (!IsConfirmed())
        return;
    const auto onSubmit = std::exchange(onSubmit_, {});
    Close();
    onSubmit();
}
