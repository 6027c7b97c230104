#include "UIEquipmentSynthesisWindow.h"

#include <algorithm>

#include "EquipmentSynthesisCells.h"
#include "SynthesisQuestions.h"
#include "UIEquipmentSynthesisResultDialog.h"
#include "core/WindowIndex.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/StackedItemConvertData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/shop/GoldPrice.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIEquipmentSynthesisWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Effect = Norwend::Network::mission_protocol::enum_stackeditem_effect_type;

void UIEquipmentSynthesisWindow::OnWake() {
    GroupSynthesisWindow::OnWake();
    UIUtility::SetToggleValue(exceptHammerToggle,
                              Config::GetGameConfig().IsExceptHammerFromEquipSynthesisRecommend.value(), false);
}
void UIEquipmentSynthesisWindow::Closed() {
    UIUtility::SetActive(confirmLossWindow, false);
    GroupSynthesisWindow::Closed();
}

void UIEquipmentSynthesisWindow::ClearAll() {
    groupRarity_ = 0;
    UIUtility::SetToggleValue(specialCurrencyToggle, false, false);
    GroupSynthesisWindow::ClearAll();
}
void UIEquipmentSynthesisWindow::OnClickClose() {
    synthesisModel().EndInventorySynthesisMode();
    synthesisModel().IsFirstMaterialCellSelecting = false;
    ClearAll();
    Close();
}

// ---- The recipe

const NorwendData::StackedItemConvertData& UIEquipmentSynthesisWindow::Recipe() const {
    return OrEmpty(StackedItemConvertTableHelper::GetStackedItemConvertData(groupId_));
}
bool UIEquipmentSynthesisWindow::IsMonsterEquipment() const {
    const auto& pieces = ItemTableHelper::GetItemByGroupId(groupId_);
    return !pieces.empty() && CharacterTableHelper::IsMonster(pieces.front()->equipBaseCharacterCode);
}
int UIEquipmentSynthesisWindow::RequiredNumber() const {
    return static_cast<int>(Recipe().requiredNumber);
}
std::uint64_t UIEquipmentSynthesisWindow::Price() const {
    return Recipe().price;
}
bool UIEquipmentSynthesisWindow::IsPossible() const {
    return !IsUseSpecialCurrency() || !Recipe().shouldUseCatalyst ||
           ItemInventoryModel::Get().HasItem(SpecialCurrency());
}
// The best pieces are made one by one.
int UIEquipmentSynthesisWindow::ProductLimit() const {
    return groupRarity_ > (IsMonsterEquipment() ? 5 : 4) ? 1 : MaxProductCount();
}
std::size_t UIEquipmentSynthesisWindow::Places() const {
    return std::max(
        {GroupSynthesisWindow::Places(), std::size_t{Recipe().requiredNumber}, materials_.size() + (Missing() > 0)});
}

void UIEquipmentSynthesisWindow::OnClickAddMaterial() {
    OpenInventory(InventoryTabType::Equipment, {this, &Me::OnInventory});
}
void UIEquipmentSynthesisWindow::OnInventory(UIInventoryWindowBase& inventory) {
    auto& model = synthesisModel();
    if (!materials_.empty())
        return model.StartInventorySynthesisMode(inventory, groupId_, Codes());
    inventory.ShowOnlySpecifiedTab(SynthesisModel::GetSynthesisEquipmentInventoryTabs());
    model.ItemSynthesisItemCodes.clear();
    model.EquipmentsRarityGroupId = ItemTableHelper::GetEquipmentsGroupID();
    model.SetInventorySynthesisMode(false);
    model.IsFirstMaterialCellSelecting = true;
    inventory.ToggleTab(InventoryTabType::Equipment, true);
}

// The first one decides what can be made, and how many at once. What is wished for stays while they are of one group.
void UIEquipmentSynthesisWindow::AddMaterialCell(const Item& materialItem) {
    synthesisModel().CurrentItemSynthesisWindow = WindowIndex::EquipmentSynthesisWindow;
    synthesisModel().IsFirstMaterialCellSelecting = false;
    const std::uint64_t group = StackedItemConvertTableHelper::GetGroupId(materialItem);
    if (group != groupId_) {
        materials_.clear();
        successResultCell->Clear();
        failedResultCell->Clear();
        groupId_ = group;
        groupRarity_ = materialItem.Rarity;
    }
    if (!Find(materialItem.Code)) {
        const int owned = ItemInventoryModel::Get().GetPossessionCount(materialItem.Code);
        materials_.push_back({materialItem, std::clamp(Missing(), 0, std::min(owned, 1))});
        productCount_ = std::min(productCount_, ProductLimit());
    }
    ShowProductCount();
}

// ---- What makes a result more likely: the group's own catalyst, or else the usual one where that will do

std::uint64_t UIEquipmentSynthesisWindow::SpecialCurrency() const {
    const auto usual = GameSettingsHelper::GetEquipmentSynthesisSpecialCurrencyArray();
    const std::uint64_t own = Recipe().catalystId;
    if (own && (Recipe().shouldUseCatalyst || ItemInventoryModel::Get().HasItem(own)))
        return own;
    return usual.empty() ? own : usual.front();
}
bool UIEquipmentSynthesisWindow::IsUseSpecialCurrency() const {
    return !materials_.empty() && StackedItemConvertTableHelper::IsUseCatalystItem(groupId_);
}

void UIEquipmentSynthesisWindow::ShowSpecialCurrency() {
    const std::uint64_t code = SpecialCurrency();
    const auto item = ItemTableHelper::GetStackItem(code);
    UIUtility::SetActive(specialCurrencyHideObjectRoot, item && (materials_.empty() || Recipe().price));
    if (!item)
        return;
    const int owned = ItemInventoryModel::Get().GetPossessionCount(code);
    const bool isUsed = IsUseSpecialCurrency(), isUsable = isUsed && owned > 0, isForced = Recipe().shouldUseCatalyst;
    specialCurrencyIcon->Setup(*item);
    specialCurrencyNameLabel->text = item->name.Str();
    specialCurrencyPossessionLabel->text = AmountText(owned);
    const auto usual = GameSettingsHelper::GetEquipmentSynthesisSpecialCurrencyArray();
    const std::uint64_t chance = !usual.empty() && usual.front() == code ? 100 : item->effectParam;
    const char* format = !isUsed     ? "DIC_EQUIPMENT_SYNTHESIS_WINDOW_SPECIAL_CURRENCY_WARNING_NOT_USE_FORMAT"
                         : !isUsable ? "DIC_EQUIPMENT_SYNTHESIS_WINDOW_SPECIAL_CURRENCY_WARNING_NOT_ENOUGH_FORMAT"
                         : isForced  ? "DIC_EQUIPMENT_SYNTHESIS_WINDOW_SPECIAL_CURRENCY_WARNING_FORMAT"
                                     : "DIC_EQUIPMENT_SYNTHESIS_WINDOW_SPECIAL_CURRENCY_WARNING_FORMAT_2";
    specialCurrencyWarningMessage->text = FormatText(TextOf(format), item->name, chance);
    UIUtility::SetToggleValue(specialCurrencyToggle, isUsable && (isForced || specialCurrencyToggle->IsOn()), false);
    UIUtility::SetActive(specialCurrencyToggle, isUsable);
}

// One that is needed can't be switched.
void UIEquipmentSynthesisWindow::OnChangeUseSpecialCurrency() {
    ShowResults();
}

// ---- What may come out

void UIEquipmentSynthesisWindow::ShowResults() {
    constexpr std::int32_t kBest = 6;
    const bool isMonster = IsMonsterEquipment();
    UIUtility::SetActive(exceptHammerToggle, !isMonster);
    ShowSpecialCurrency();
    if (!groupId_)
        return;
    const auto& recipe = Recipe();
    std::uint32_t better = recipe.greatSuccessRate, same = recipe.successRate;
    const auto currency = ItemTableHelper::GetStackItem(SpecialCurrency());
    if (currency && isMonster && IsUseSpecialCurrency() && specialCurrencyToggle->IsOn()) {
        if (currency->effectType == Effect::recycle_equipment)
            better = 100;
        else if (currency->effectType == Effect::recycle_equipment_beast)
            better = static_cast<std::uint32_t>(std::min<std::uint64_t>(currency->effectParam, 100));
        if (currency->effectType == Effect::recycle_equipment ||
            currency->effectType == Effect::recycle_equipment_beast)
            same = 100 - better;
    }
    successResultCell->Show(
        {recipe.outGroupId, std::min(groupRarity_ + 1, kBest), better, recipe.greatSuccessResultRandomFlag});
    const bool isSameGroup = isMonster || !StackedItemConvertTableHelper::IsUseCatalystItem(groupId_);
    failedResultCell->Show({isSameGroup ? groupId_ : recipe.outGroupId, groupRarity_ + !isSameGroup, same,
                            recipe.successResultRandomFlag});
    UpdateSynthesisButtonState();
}
// ---- Making it

void UIEquipmentSynthesisWindow::OnClickSynthesis() {
    if (!price->Pay())
        return;
    const Item& wished = successResultCell->ItemData();
    if (wished && Find(wished.Code))
        confirmLossWindow->Setup(wished, {this, &Me::SynthesisRequest});
    else
        SynthesisRequest();
}
void UIEquipmentSynthesisWindow::SynthesisRequest() {
    Confirm({this, &Me::SendRequest});
}
void UIEquipmentSynthesisWindow::SendRequest() {
    Start(Make());
}
Routine UIEquipmentSynthesisWindow::Make() {
    SynthesisModel::Items used;
    for (const auto& material : materials_)
        used.push_back({material.item.Code, static_cast<std::uint32_t>(material.count)});
    const auto currency = specialCurrencyToggle->IsOn() ? std::optional(SpecialCurrency()) : std::nullopt;
    const auto answer = SynthesisModel::SendRequestEquipSynthesis(groupId_, successResultCell->ItemData().Code,
                                                                  failedResultCell->ItemData().Code, used, currency);
    co_await answer;
    if (answer.Worked())
        OnResponseRecycleEquipment(std::get<0>(*answer));
}

void UIEquipmentSynthesisWindow::OnResponseRecycleEquipment(const Results& results) {
    constexpr std::int32_t kBest = 6;
    const UIEquipmentSynthesisResultDialog::Outcome outcome(results);
    if (!outcome.HasProducts(true)) {
        CommonDialogManager::Open_Ok(TextOf("DIC_ITEM_MERGE_RESULT_DIALOG_FAILED_MESSAGE"));
        return ClearAll();
    }
    const bool hasBest = std::any_of(outcome.Products.begin(), outcome.Products.end(), [&](const auto& product) {
        return ItemTableHelper::GetItemData(product.itemcode, true).Rarity == kBest;
    });
    if (hasBest && outcome.Result == 0)
        ClearAll();
    UIEquipmentSynthesisResultDialog::Show(outcome);
}
