#include "UIEquipmentSynthesisWindow.h"

#include <algorithm>
#include <cmath>

#include "EquipmentSynthesisCells.h"
#include "SynthesisQuestions.h"
#include "UIEquipmentSynthesisResultDialog.h"
#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/Enums.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/shop/GoldPrice.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIEquipmentSynthesisWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Effect = Norwend::Network::mission_protocol::enum_stackeditem_effect_type;

void UIEquipmentSynthesisWindow::OnWake() {
    for (auto* cell : {successResultCell.Get(), failedResultCell.Get()})
        cell->OnUpdateResultCellNotify = {this, &Me::UpdateSynthesisButtonState};
    UIUtility::SetToggleValue(exceptHammerToggle,
                              Config::GetGameConfig().IsExceptHammerFromEquipSynthesisRecommend.value(), false);
}
void UIEquipmentSynthesisWindow::OnShown() {
    if (NetworkManager::ExistReceiver())
        Follow(NetworkManager::GetInstance()->GetReceiver().A2C_response_recycle_equipment,
               &Me::OnResponseRecycleEquipment);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnUpdateInventory);
}
// The questions end with the window.
void UIEquipmentSynthesisWindow::Closed() {
    UIUtility::SetActive(confirmWindow, false);
    UIUtility::SetActive(confirmLossWindow, false);
    ItemSynthesisWindowBase::Closed();
}

void UIEquipmentSynthesisWindow::ClearAll() {
    groupId_ = 0;
    groupRarity_ = 0;
    productCount_ = 1;
    materials_.clear();
    UIUtility::SetToggleValue(specialCurrencyToggle, false, false);
    successResultCell->Clear();
    failedResultCell->Clear();
    ShowProductCount();
}
void UIEquipmentSynthesisWindow::OnClickClose() {
    synthesisModel().EndInventorySynthesisMode();
    synthesisModel().IsFirstMaterialCellSelecting = false;
    ClearAll();
    Close();
}

// ---- Materials

const NorwendData::StackedItemConvertData& UIEquipmentSynthesisWindow::Recipe() const {
    return OrEmpty(StackedItemConvertTableHelper::GetStackedItemConvertData(groupId_));
}
bool UIEquipmentSynthesisWindow::IsMonsterEquipment() const {
    const auto& pieces = ItemTableHelper::GetItemByGroupId(groupId_);
    return !pieces.empty() && CharacterTableHelper::IsMonster(pieces.front()->equipBaseCharacterCode);
}
int UIEquipmentSynthesisWindow::Need() const {
    return static_cast<int>(Recipe().requiredNumber) * productCount_;
}
int UIEquipmentSynthesisWindow::Total() const {
    int total = 0;
    for (const auto& material : materials_)
        total += material.count;
    return total;
}
std::size_t UIEquipmentSynthesisWindow::Places() const {
    constexpr std::size_t kLeast = 3;
    return std::max({kLeast, std::size_t{Recipe().requiredNumber}, materials_.size() + (Missing() > 0)});
}

// Before the first one is there, a single place is open.
void UIEquipmentSynthesisWindow::ShowMaterials() {
    isShowingMaterials_ = true;
    const std::size_t places = Places();
    while (cells_.size() < places) {
        auto& cell = *UIUtility::Instantiate(materialsCellTable, synthesisMaterialCellTemplate);
        cell.OnTouchIcon = {this, &Me::OnTouchMaterial};
        cell.OnUpdateUseCountNotify = {this, &Me::OnMaterialCounts};
        cell.RoomForMore = {this, [this, &cell] { return std::max(Missing() + cell.UseCount(), 0); }};
        cells_.emplace_back(cell);
    }
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        UIUtility::SetActive(cells_[i], i < places);
        cells_[i]->SetEditable(!materials_.empty() || i == 0);
        if (i < materials_.size())
            cells_[i]->SetupWithUseCount(materials_[i].item, materials_[i].count);
        else
            cells_[i]->Clear();
    }
    isShowingMaterials_ = false;
    currentCountLabel->text = std::to_string(Total());
    currentCountLabel->color = Missing() > 0 ? unEnoughCurrentCountColor : enoughCurrentCountColor;
    maxCountFormatLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), Need());
    WidgetExtensions::SetColorState(*recommendButton,
                                    materials_.empty() ? Button::State::Disabled : Button::State::Normal, true);
    UIUtility::SetActive(exceptHammerToggle, !IsMonsterEquipment());
    UpdateSynthesisButtonState();
}

void UIEquipmentSynthesisWindow::OnTouchMaterial(UIItemSynthesisMaterialCell& cell) {
    const auto place =
        std::find_if(cells_.begin(), cells_.end(), [&](const auto& shown) { return shown.Get() == &cell; });
    if (place == cells_.end() || !(*place)->IsEditable())
        return;
    if (cell.IsEmpty())
        return OnClickAddMaterial();
    materials_.erase(materials_.begin() + (place - cells_.begin()));
    if (materials_.empty())
        ClearAll();
    else
        ShowMaterials();
}
void UIEquipmentSynthesisWindow::OnMaterialCounts() {
    if (isShowingMaterials_)
        return;
    for (std::size_t i = 0; i < materials_.size(); ++i)
        materials_[i].count = cells_[i]->UseCount();
    ShowMaterials();
}

void UIEquipmentSynthesisWindow::OnClickAddMaterial() {
    OpenInventory(InventoryTabType::Equipment, {this, &Me::OnInventory});
}
void UIEquipmentSynthesisWindow::OnInventory(UIInventoryWindowBase& inventory) {
    auto& model = synthesisModel();
    SynthesisModel::Codes codes;
    for (const auto& material : materials_)
        codes.push_back(material.item.Code);
    if (!codes.empty())
        return model.StartInventorySynthesisMode(inventory, groupId_, codes);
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
    const bool isThere = std::any_of(materials_.begin(), materials_.end(),
                                     [&](const Material& material) { return material.item.Code == materialItem.Code; });
    if (!isThere) {
        const int owned = ItemInventoryModel::Get().GetPossessionCount(materialItem.Code);
        materials_.push_back({materialItem, std::clamp(Missing(), 0, std::min(owned, 1))});
        productCount_ = std::min(productCount_, ProductLimit());
    }
    ShowProductCount();
}

void UIEquipmentSynthesisWindow::OnUpdateInventory(Ptr<const ItemInventoryInfo>) {
    std::erase_if(materials_, [](const Material& material) {
        return ItemInventoryModel::Get().GetPossessionCount(material.item.Code) == 0;
    });
    for (auto& material : materials_)
        material.count =
            std::clamp(material.count + Missing(), 0, ItemInventoryModel::Get().GetPossessionCount(material.item.Code));
    ShowProductCount();
}

// ---- How many are made

int UIEquipmentSynthesisWindow::MaxProductCount() {
    return static_cast<int>(
        std::max(GameSettings::Get<std::uint32_t>("EQUIPMENT_SYNTHESIS_MAX_PRODUCT_COUNT", 0, "10"), 1u));
}
// The best pieces are made one by one.
int UIEquipmentSynthesisWindow::ProductLimit() const {
    return groupRarity_ > (IsMonsterEquipment() ? 5 : 4) ? 1 : MaxProductCount();
}
void UIEquipmentSynthesisWindow::SetProductCount(int count) {
    const int before = std::exchange(productCount_, std::clamp(count, 1, ProductLimit()));
    if (before != productCount_)
        Recommend();
    ShowProductCount();
}
void UIEquipmentSynthesisWindow::ShowProductCount() {
    productCountInput->SetValue(std::to_string(productCount_), false);
    productCountSlider->SetValue(static_cast<float>(productCount_) / static_cast<float>(MaxProductCount()), false);
    ShowSpecialCurrency();
    ShowResults();
    ShowMaterials();
}
void UIEquipmentSynthesisWindow::OnSliderValueChange() {
    SetProductCount(
        static_cast<int>(std::nearbyint(productCountSlider->Value() * static_cast<float>(MaxProductCount()))));
}
void UIEquipmentSynthesisWindow::OnDirectSetProductCount() {
    SetProductCount(
        static_cast<int>(std::min(ParseNumber<std::uint32_t>(productCountInput->Value()).value_or(0), 1000u)));
}

// ---- What makes a result more likely: the group's own catalyst, or else the usual one

std::uint64_t UIEquipmentSynthesisWindow::SpecialCurrency() const {
    const auto usual = GameSettingsHelper::GetEquipmentSynthesisSpecialCurrencyArray();
    const std::uint64_t own = Recipe().catalystId;
    if (own && ItemInventoryModel::Get().HasItem(own))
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
    specialCurrencyPossessionLabel->text = std::to_string(owned);
    const auto usual = GameSettingsHelper::GetEquipmentSynthesisSpecialCurrencyArray();
    const std::uint64_t chance = !usual.empty() && usual.front() == code ? 100 : item->effectParam;
    const char* format = !isUsed     ? "DIC_EQUIPMENT_SYNTHESIS_WINDOW_SPECIAL_CURRENCY_WARNING_NOT_USE_FORMAT"
                         : !isUsable ? "DIC_EQUIPMENT_SYNTHESIS_WINDOW_SPECIAL_CURRENCY_WARNING_NOT_ENOUGH_FORMAT"
                         : isForced  ? "DIC_EQUIPMENT_SYNTHESIS_WINDOW_SPECIAL_CURRENCY_WARNING_FORMAT"
                                     : "DIC_EQUIPMENT_SYNTHESIS_WINDOW_SPECIAL_CURRENCY_WARNING_FORMAT_2";
    specialCurrencyWarningMessage->text = FormatText(TextOf(format), item->name, chance);
    UIUtility::SetToggleValue(specialCurrencyToggle, isUsable && (isForced || specialCurrencyToggle->IsOn()), false);
}

// One that doesn't help, or is needed, can't be switched.
void UIEquipmentSynthesisWindow::OnChangeUseSpecialCurrency() {
    ShowSpecialCurrency();
    ShowResults();
}

// ---- What may come out

void UIEquipmentSynthesisWindow::ShowResults() {
    constexpr std::int32_t kBest = 6;
    if (!groupId_)
        return;
    const auto& recipe = Recipe();
    const bool isMonster = IsMonsterEquipment();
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
void UIEquipmentSynthesisWindow::UpdateSynthesisButtonState() {
    const auto& recipe = Recipe();
    const bool isCatalystMissing =
        IsUseSpecialCurrency() && recipe.shouldUseCatalyst && !ItemInventoryModel::Get().HasItem(SpecialCurrency());
    const bool isPossible = Need() > 0 && Missing() == 0 && successResultCell->IsReady() &&
                            failedResultCell->IsReady() && !isCatalystMissing &&
                            (successResultCell->Expected().Probability || failedResultCell->Expected().Probability);
    price->Show(std::uint64_t{recipe.price} * static_cast<std::uint64_t>(productCount_), isPossible);
}

// ---- Making it

void UIEquipmentSynthesisWindow::OnClickSynthesis() {
    if (!price->Pay())
        return;
    const Item& wished = successResultCell->ItemData();
    const bool isLoss = wished && std::any_of(materials_.begin(), materials_.end(), [&](const Material& material) {
                            return material.item.Code == wished.Code;
                        });
    if (isLoss)
        confirmLossWindow->Setup(wished, {this, &Me::SynthesisRequest});
    else
        SynthesisRequest();
}
void UIEquipmentSynthesisWindow::SynthesisRequest() {
    std::vector<UICommonSynthesisConfirmWindow::Material> used;
    for (const auto& material : materials_)
        used.push_back({material.item, static_cast<std::uint32_t>(material.count)});
    confirmWindow->Setup(used, {this, &Me::SendRequest});
}
void UIEquipmentSynthesisWindow::SendRequest() {
    SynthesisModel::Items used;
    for (const auto& material : materials_)
        used.push_back({material.item.Code, static_cast<std::uint32_t>(material.count)});
    const auto currency = specialCurrencyToggle->IsOn() ? std::optional(SpecialCurrency()) : std::nullopt;
    synthesisModel().SendRequestEquipSynthesis(groupId_, successResultCell->ItemData().Code,
                                               failedResultCell->ItemData().Code, used, currency);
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
