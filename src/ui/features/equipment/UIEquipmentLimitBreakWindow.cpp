#include "UIEquipmentLimitBreakWindow.h"

#include <algorithm>

#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EquipmentLimitBreakRateData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/equipment/WornEquipment.h"
#include "models/guild/GrowthPrice.h"
#include "models/inventory/InventoryNews.h"
#include "protocol/enum_result_state.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/features/shop/CheckGold.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOneShotFullScreenEffectWindow.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Result = Norwend::Network::mission_protocol::enum_result_state;

COMPONENT(UIEquipmentLimitBreakMaterialCell);
COMPONENT(UIEquipmentLimitBreakConfirmWindow);
COMPONENT(UIEquipmentLimitBreakWindow);

// ---- UIEquipmentLimitBreakMaterialCell

void UIEquipmentLimitBreakMaterialCell::Setup(const Equipment& equipInfo, bool showPossessionCount,
                                              const Callback<const Equipment&>& clickAction) {
    inventoryInfo_ = equipInfo;
    clickAction_ = clickAction;
    icon->ShowPossessionCount = showPossessionCount;
    if (showPossessionCount)
        icon->SetupWithPossessionCount(OrEmpty(equipInfo->Data), equipInfo->Count);
    else
        icon->Setup(OrEmpty(equipInfo->Data));
    SetState(false, false);
}
void UIEquipmentLimitBreakMaterialCell::SetState(bool isSelected, bool isLocked) {
    UIUtility::SetActive(selectFrame, isSelected);
    UIUtility::SetActive(lockIcon, isSelected && isLocked);
    icon->ShowWarningObject(isSelected && !isLocked);
}

// ---- UIEquipmentLimitBreakConfirmWindow

void UIEquipmentLimitBreakConfirmWindow::Setup(const Equipment& material, std::uint32_t attempts,
                                               const Callback<>& onConfirm) {
    onConfirm_ = onConfirm;
    materials_.Show(continuousTable, materialIcon, std::vector(attempts, material),
                    [](UIEquipmentLimitBreakMaterialCell& cell, const Equipment& piece) {
                        cell.Setup(piece, false, {});
                        cell.icon->ShowWarningObject(true);
                    });
    const std::uint32_t precious = GameSettingsHelper::EquipmentLimitBreakCheckBoxMinimumRarity();
    isNeedCheckPreciousItem_ = static_cast<std::uint32_t>(OrEmpty(material->Data).rarity) >= precious;
    preciousItemCheckBoxLabel->text = FormatText(TextOf("DIC_EQUIP_LIMITBREAK_CHECKBOX_MESSAGE_FORMAT"), precious);
    preciousItemCheckBoxToggle->Set(false, false);
    UIUtility::SetActive(preciousItemCheckBox, isNeedCheckPreciousItem_);
    OnCheckBoxChange();
}
void UIEquipmentLimitBreakConfirmWindow::OnCheckBoxChange() {
    UIUtility::EnableButton(confirmButton, !isNeedCheckPreciousItem_ || preciousItemCheckBoxToggle->IsOn());
}
void UIEquipmentLimitBreakConfirmWindow::OnClickOk() {
    Close();
    CallOnce(onConfirm_);
}

// ---- UIEquipmentLimitBreakWindow

void UIEquipmentLimitBreakWindow::OnShown() {
    WindowBase::OnShown();
    scrollView->ResetPosition();
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIEquipmentLimitBreakWindow::OnInventoryUpdated);
}
void UIEquipmentLimitBreakWindow::OnHidden() {
    WindowBase::OnHidden();
    UIUtility::SetActive(confirmWindow, false);
    isBusy_ = false;
}
void UIEquipmentLimitBreakWindow::OnInventoryUpdated() {
    if (charaInfo_ && !isBusy_)
        Setup(charaInfo_, curEquipTab_, false);
}

void UIEquipmentLimitBreakWindow::Setup(const Shared<Character>& characterInfo, EquipmentTabType showTab,
                                        bool isResetSelectedCostEquipmentItem) {
    const auto& owned = ItemInventoryModel::Get();
    const auto now = owned.GetCharacterFromSerial(characterInfo->Serial);
    charaInfo_ = now ? now : characterInfo;
    const bool isCurrent = showTab == EquipmentTabType::Current;
    if (std::exchange(curEquipTab_, showTab) != showTab)
        triedSlot_ = 0;
    ShowTab(tabs, showTab);
    const auto& data = OrEmpty(charaInfo_->Data);
    characterIcon->Setup(data);
    characterNameLabel->text = charaInfo_->Name;

    // Beasts have a protection item of their own, and take that of heroes when they have none.
    const std::uint64_t ofBeasts = GameSettingsHelper::BeastProtectionItemCode();
    const bool isOfBeasts = charaInfo_->IsMonster && owned.HasItem(ofBeasts);
    protectionItemCode_ = isOfBeasts ? ofBeasts : GameSettingsHelper::ProtectionItemCode();
    protectionItemIcon->ShowPossessionCount = true;
    protectionItemIcon->SetupWithPossessionCount(
        ItemTableHelper::GetItemData(protectionItemCode_, true),
        static_cast<std::uint32_t>(owned.GetPossessionCount(protectionItemCode_)));
    protectionItemLabel->text = TextOf(isOfBeasts ? "DIC_EQUIP_LIMITBREAK_BEAST_PROTECTION_ITEM_DESCRIPTION"
                                                  : "DIC_EQUIP_LIMITBREAK_PROTECTION_ITEM_DESCRIPTION");
    warningMessageLabel->text = TextOf(isCurrent && isOfBeasts ? "DIC_EQUIP_LIMITBREAK_NEED_BEAST_PROTECTION_ITEM"
                                       : isCurrent             ? "DIC_EQUIP_LIMITBREAK_NEED_PROTECTION_ITEM"
                                       : isOfBeasts            ? "DIC_EQUIP_LIMITBREAK_BEAST_BASIC_WARNING_MESSAGE"
                                                               : "DIC_EQUIP_LIMITBREAK_BASIC_WARNING_MESSAGE");
    continuousSelectLabel->text = FormatText(TextOf("DIC_EQUIP_LIMITBREAK_CONTINUOUS_TEXT"),
                                             GameSettingsHelper::EquipmentLimitbreakContinuousCount());
    if (isResetSelectedCostEquipmentItem) {
        selected_ = nullptr;
        protectionItemToggle->Set(false, false);
    }
    if (!owned.HasEnoughItem(protectionItemCode_, Attempts()))
        protectionItemToggle->Set(false, false);
    protectionItemToggle->SetEnabled(owned.HasItem(protectionItemCode_));
    ShowMaterials();
    Refresh();
}

// ---- What can be spent

void UIEquipmentLimitBreakWindow::ShowMaterials() {
    for (const auto& [code, cell] : cells_)
        UIUtility::DeleteObject(cell);
    cells_.clear();
    const std::uint64_t chosen = selected_ ? selected_->ItemCode : 0;
    selected_ = nullptr;
    const auto& worn = charaInfo_->EquipmentIds;
    auto materials = EquipmentLimitBreakModel::GetCharacterEquipmentList(OrEmpty(charaInfo_->Data));
    std::stable_sort(materials.begin(), materials.end(), [](const auto& one, const auto& other) {
        const auto rank = [](const auto& piece) {
            const auto& data = OrEmpty(piece->Data);
            return std::tuple(data.equipSlot != 0, data.rarity, data.conversionEquipmentId);
        };
        return rank(one) < rank(other);
    });
    for (const auto& material : materials) {
        const bool isMain = OrEmpty(material->Data).equipSlot == 0;
        const bool isShown = curEquipTab_ == EquipmentTabType::Current
                                 ? Contains(worn, material->ItemCode)
                                 : isMain == (curEquipTab_ == EquipmentTabType::Main);
        if (!isShown)
            continue;
        auto& cell = *UIUtility::Instantiate(equipMaterialTable, equipMaterialIcon);
        cell.GetObject().SetActive(true);
        cell.Setup(material, curEquipTab_ != EquipmentTabType::Current, {this, &UIEquipmentLimitBreakWindow::Select});
        cells_.emplace_back(material->ItemCode, cell);
        if (material->ItemCode == chosen)
            selected_ = material;
    }
    equipMaterialTable->Reposition();
}
void UIEquipmentLimitBreakWindow::Select(const Equipment& material) {
    if (isBusy_ || OrEmpty(material->Data).rarity < 1)
        return;
    selected_ = material;
    Refresh();
}

// ---- What it brings and costs

std::uint32_t UIEquipmentLimitBreakWindow::Attempts() const {
    return isContinuousToggle->IsOn()
               ? static_cast<std::uint32_t>(GameSettingsHelper::EquipmentLimitbreakContinuousCount())
               : 1;
}
std::uint32_t UIEquipmentLimitBreakWindow::SlotShown() const {
    if (selected_)
        return OrEmpty(selected_->Data).equipSlot;
    return curEquipTab_ == EquipmentTabType::Current ? triedSlot_ : static_cast<std::uint32_t>(curEquipTab_);
}
std::uint32_t UIEquipmentLimitBreakWindow::Level() const {
    const std::uint32_t slot = SlotShown();
    return slot < charaInfo_->Equipments.size() ? charaInfo_->Equipments[slot].limitbreakcount : 0;
}
// Each level's row stands at its place; how far it goes is told by the rows, which begin with 0 or 1.
const NorwendData::EquipmentLimitBreakRateData* UIEquipmentLimitBreakWindow::Step() const {
    const auto& steps = Tables().EquipmentLimitBreakRate;
    std::uint32_t limit = 0;
    for (const auto& step : steps)
        limit = std::max(limit, step.limitBreakCount);
    return Level() < std::min<std::size_t>(limit, steps.size()) ? &steps[Level()] : nullptr;
}

bool UIEquipmentLimitBreakWindow::CanStart() const {
    if (!selected_ || !Step() || isBusy_)
        return false;
    const bool isWorn = curEquipTab_ == EquipmentTabType::Current;
    if (protectionItemToggle->IsOn())
        return ItemInventoryModel::Get().HasEnoughItem(protectionItemCode_, Attempts()) &&
               (isWorn || selected_->Count > 0);
    return !isWorn && selected_->Count >= Attempts();
}

void UIEquipmentLimitBreakWindow::Refresh() {
    if (!charaInfo_)
        return;
    const auto* step = Step();
    const bool isMain = SlotShown() == 0;
    UIUtility::SetActive(nonMaxLevelVisibleObjectsRoot, step != nullptr);
    UIUtility::SetActive(maxLevelVisibleObjectsRoot, step == nullptr);
    limitBreakLevelTitleLabel->text =
        TextOf(isMain ? "DIC_EQUIP_LIMITBREAK_DETAIL_LEVEL_MAIN_EQUIP" : "DIC_EQUIP_LIMITBREAK_DETAIL_LEVEL_SUB_EQUIP");
    awakeningLevelTitleLabel->text = TextOf(isMain ? "DIC_EQUIP_LIMITBREAK_DETAIL_AWAKENING_LEVEL_MAIN_EQUIP"
                                                   : "DIC_EQUIP_LIMITBREAK_DETAIL_AWAKENING_LEVEL_SUB_EQUIP");
    pervLevelLabel->text = std::to_string(Level());
    nextLevelLabel->text = std::to_string(Level() + 1);
    ShowAwakening();

    const GrowthPrice price(step ? static_cast<std::uint64_t>(step->goldCost) : 0,
                            NorwendData::CampaignType::EquipmentLimitBreak,
                            OrEmpty(charaInfo_->Data).baseCharacterCode);
    needGold_ = price.gold;
    campaignCode_ = price.CampaignCode();
    campaignBand->SetUp(step ? price.campaign : nullptr);

    for (const auto& [code, cell] : cells_)
        cell->SetState(selected_ && code == selected_->ItemCode, protectionItemToggle->IsOn());
    UIUtility::SetActive(chanceToSuccessRoot, selected_ && step);
    const auto rarity = selected_ ? static_cast<std::size_t>(OrEmpty(selected_->Data).rarity) : 0;
    if (step && rarity)
        chanceToSuccessLabel->text = FormatText(TextOf("DIC_CMN_PERCENT_FORMAT1"), step->rate.Get(rarity - 1));

    const std::uint64_t total = needGold_ * Attempts();
    const bool isGoldEnough = ItemInventoryModel::Get().HasEnoughGold(total);
    goldLabel->text = AmountText(total);
    goldLabel->color = isGoldEnough ? goldEnoughColor : goldlessColor;
    startLimitBreakButtonLabel->text =
        TextOf(isGoldEnough || !CanStart() ? "DIC_EQUIP_LIMITBREAK_START_BUTTON" : "DIC_CMN_GOLD");
    const bool isUnprotected = curEquipTab_ == EquipmentTabType::Current && !protectionItemToggle->IsOn();
    WhyGrey::EnableButton(startLimitBreakButton, CanStart(),
                          isBusy_ || !Step() ? nullptr
                          : !selected_       ? "DIC_WHY_CHOOSE_PIECE"
                          : !isUnprotected   ? "DIC_WHY_LACKING"
                          : ItemInventoryModel::Get().HasItem(protectionItemCode_)
                              ? "DIC_WHY_TICK_PROTECTION"
                              : "DIC_EQUIP_LIMITBREAK_NEED_PROTECTION_ITEM");
}

void UIEquipmentLimitBreakWindow::ShowAwakening() {
    const auto piece = WornEquipment(charaInfo_->Serial, SlotShown());
    const std::string fraction = TextOf("DIC_CMN_FRACTION_FORMAT2");
    const std::uint32_t now = piece ? piece->CurrentAwakeningValue() : 0, most = piece ? piece->MaxAwakeningValue() : 0;
    curAwakeningLevelLabel->text = FormatText(fraction, now, most);
    nextAwakeningLevelLabel->text = FormatText(fraction, now, most + 1);
}

void UIEquipmentLimitBreakWindow::OnChangeTab() {
    const auto tab = ChosenTab<EquipmentTabType>(tabs);
    if (!tab || !charaInfo_)
        return;
    if (!isSelectedKeepToggle->IsOn())
        selected_ = nullptr;
    Setup(charaInfo_, *tab, false);
    scrollView->ResetPosition();
}

// ---- Trying it

void UIEquipmentLimitBreakWindow::OnClickLimitBreakStart() {
    if (!CheckGold(needGold_ * Attempts()))
        return;
    const Callback<> start(this, [this, attempts = Attempts()] {
        if (CanStart())
            Start(LimitBreak(attempts));
    });
    if (protectionItemToggle->IsOn())
        return start();
    confirmWindow->Open();
    confirmWindow->Setup(selected_, Attempts(), start);
}

// Until it succeeds, so many times at most. What an attempt has taken is told after its answer.
Routine UIEquipmentLimitBreakWindow::LimitBreak(std::uint32_t attempts) {
    const auto& owned = ItemInventoryModel::Get();
    const std::uint64_t material = selected_->ItemCode,
                        protection = protectionItemToggle->IsOn() ? protectionItemCode_ : 0;
    const std::uint32_t before = owned.EquipmentCountOf(material);
    std::uint32_t result = Result::error_equipmentlimitbreak_fail, failed = 0;
    bool isAnswered = true;
    triedSlot_ = SlotShown();
    isBusy_ = true;
    waiting_.Begin();
    while (result == Result::error_equipmentlimitbreak_fail && failed < attempts) {
        const auto answer = EquipmentLimitBreakModel::RequestEquipmentLimitBreak(charaInfo_->Serial, triedSlot_,
                                                                                 material, protection, campaignCode_);
        const InventoryNews news(answer);
        co_await answer;
        isAnswered = answer.HasCome();
        result = isAnswered ? std::get<0>(*answer.Heard()) : 0;
        if (!isAnswered)
            answer.Worked();  // the player reads so
        failed += result == Result::error_equipmentlimitbreak_fail;
        if (isAnswered && (result == 0 || result == Result::error_equipmentlimitbreak_fail))
            co_await news;
    }
    waiting_.End();
    isBusy_ = false;
    if (isAnswered)
        ShowResult(result, attempts, failed, owned.EquipmentCountOf(material) < before);
    else
        OnResultRead();
}

// What the player can do something about; null for anything else.
static const char* KeyOfRefusal(std::uint32_t result) {
    switch (result) {
        case Result::error_equipmentlimitbreak_no_character:
            return "DIC_EQUIP_LIMITBREAK_ERROR_NOT_ENOUGH_CHARACTER";
        case Result::error_equipmentlimitbreak_less_item:
            return "DIC_EQUIP_LIMITBREAK_ERROR_NOT_ENOUGH_ITEM";
        case Result::error_equipmentlimitbreak_limitover:
            return "DIC_EQUIP_LIMITBREAK_ERROR_IS_MAX_LIMITBREAK_LEVEL";
        case Result::error_equipmentlimitbreak_invalid_item:
            return "DIC_EQUIP_LIMITBREAK_ERROR_NOT_EXIST_ITEM";
        default:
            return nullptr;
    }
}

void UIEquipmentLimitBreakWindow::ShowResult(std::uint32_t result, std::uint32_t attempts, std::uint32_t failed,
                                             bool isLost) {
    const Callback<> next(this, &UIEquipmentLimitBreakWindow::OnResultRead);
    const bool isSuccess = result == 0;
    if (!isSuccess && result != Result::error_equipmentlimitbreak_fail) {
        if (const char* const key = KeyOfRefusal(result))
            return CommonDialogManager::Open_Ok(TextOf(key), next);
        // Earlier attempts of a run may have taken something, which the player sees here.
        const Callback<> close(this, &UIEquipmentLimitBreakWindow::OnClickClose);
        return CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_EQUIP_LIMITBREAK_ERROR_ANOTHER_FORMAT"), result),
                                            attempts > 1 ? next : close);
    }
    UIOneShotFullScreenEffectWindow::Play(
        isSuccess ? Norwend::EffectID::ItemSynthesisSuccessEffect : Norwend::EffectID::ItemSynthesisFailedEffect,
        false);
    const std::string key = std::string("DIC_EQUIP_LIMITBREAK_RESULT_") + (isSuccess ? "SUCCESSED" : "FAILED") +
                            (attempts > 1 ? "_CONTINUOUS" : "") + (isLost ? "_LOST_MATERIAL" : "_SAVE_MATERIAL");
    CommonDialogManager::Open_Ok(FormatText(TextOf(key), failed), next);
}
void UIEquipmentLimitBreakWindow::OnResultRead() {
    Setup(charaInfo_, curEquipTab_, !isSelectedKeepToggle->IsOn());
}
