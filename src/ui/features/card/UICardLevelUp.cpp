#include "UICardLevelUp.h"

#include <map>

#include "UICardLevelUpResultDialog.h"
#include "UICardListCell.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Cards.h"
#include "models/PendingAnswer.h"
#include "protocol/Enums.h"
#include "ui/features/character/UILevelUpMaterialInfoCell.h"
#include "ui/features/shop/UISellGoldItemWindow.h"
#include "ui/widgets/CostGoldView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UICardLevelUp);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

void UICardLevelUp::SetUp(const Card& card) {
    const bool isSame = card && card_ && card->Serial == card_->Serial && card->Exp == exp_;
    card_ = card && card->Data ? card : nullptr;
    UIUtility::SetActive(notHaveCard, !card_);
    UIUtility::SetActive(levelUpArea, card_ != nullptr);
    if (!card_)
        return;
    exp_ = card_->Exp;
    cardCell->SetUp(card_);
    beforeLevelLabel->text = std::to_string(card_->Level());
    maxLevelLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), card_->MaxLevel());
    const bool isAtMaximum = card_->Level() >= card_->MaxLevel();
    UIUtility::SetActive(confirmButton, !isAtMaximum);
    UIUtility::SetActive(disabledButton, isAtMaximum);
    UIUtility::EnableButton(disabledButton, false);
    ShowMaterials(isSame);
}

void UICardLevelUp::OnShown() {
    Model::Get().OnUpdateStackItemInventoryInfo.Add(this, &UICardLevelUp::OnUpdateStackItems);
}
void UICardLevelUp::OnHidden() {
    Model::Get().OnUpdateStackItemInventoryInfo.Remove(this, &UICardLevelUp::OnUpdateStackItems);
    UIUtility::SetActive(screenFilter, false);
    card_ = nullptr;
    isAsking_ = false;
}

// ---- The items

static std::uint32_t ExpOf(const NorwendData::StackItem& item) {
    return static_cast<std::uint32_t>(item.effectParam);
}

// The best ones first.
void UICardLevelUp::ShowMaterials(bool keepsChoice) {
    if (!card_)
        return;
    auto items = Model::Get().GetStackItemInventoryInfoListByEffectType(enum_stackeditem_effect_type::card_exp);
    std::stable_sort(items.begin(), items.end(),
                     [](const auto& a, const auto& b) { return ExpOf(*a->Data) > ExpOf(*b->Data); });
    std::map<std::uint64_t, int> chosen;
    for (const auto& cell : materialInfoCellList_)
        if (keepsChoice && cell->GetObject().IsActive())
            chosen[cell->ItemCode()] = cell->CurrCount();
    isSettingUp_ = true;
    while (materialInfoCellList_.size() < items.size()) {
        auto& cell = *UIUtility::Instantiate(materialInfoCellListTable, materialInfoCell);
        cell.onUpdateMaterialCount = {this,
                                      [this](const NorwendData::StackItem&, int) { UpdateChoosedMaterialCount(); }};
        materialInfoCellList_.emplace_back(cell);
    }
    const bool isAtMaximum = card_->Level() >= card_->MaxLevel();
    for (std::size_t i = 0; i < materialInfoCellList_.size(); ++i) {
        auto& cell = *materialInfoCellList_[i];
        if (i < items.size())
            cell.SetUp(items[i], isAtMaximum, std::min(chosen[items[i]->ItemCode], static_cast<int>(items[i]->Count)));
        else
            cell.ResetCount();
        UIUtility::SetActive(cell, i < items.size());
    }
    isSettingUp_ = false;
    UpdateChoosedMaterialCount();
    UIUtility::SetActive(guideTextLabel, !items.empty());
    UIUtility::SetActive(noticeLabel, items.empty());
    materialInfoCellListTable->repositionNow = true;
    if (!keepsChoice)
        materialsListScroll->ResetPosition();
}

// How many more can be of use.
static int CountUpTo(std::uint64_t missingExp, std::uint32_t expOfOne) {
    return expOfOne ? static_cast<int>(std::min<std::uint64_t>((missingExp + expOfOne - 1) / expOfOne, 1'000'000)) : 0;
}

void UICardLevelUp::UpdateChoosedMaterialCount() {
    if (isSettingUp_ || !card_)
        return;
    choosedCount_ = 0;
    std::uint64_t sum = 0;
    for (const auto& cell : materialInfoCellList_) {
        choosedCount_ += cell->CurrCount();
        sum += static_cast<std::uint64_t>(cell->CurrCount()) * ExpOf(cell->ItemData());
    }
    const std::uint64_t room = CardTableHelper::CanGetExp(card_->Data->cardLevelCode, card_->Exp, card_->MaxLevel());
    const std::uint64_t gained = std::min(sum, room);
    for (const auto& cell : materialInfoCellList_)
        cell->SetLimitCount(cell->CurrCount() + CountUpTo(room - gained, ExpOf(cell->ItemData())));
    UpdateCardExp(static_cast<std::uint32_t>(gained));
    UpdateGoldLabel();
}

void UICardLevelUp::UpdateCardExp(std::uint32_t addedExp) {
    const std::uint32_t code = card_->Data->cardLevelCode, total = card_->Exp + addedExp, maxLevel = card_->MaxLevel();
    const std::uint32_t level = CardTableHelper::GetCardLevel(code, total, maxLevel);
    afterLevelLabel->text = std::to_string(level);
    UIUtility::SetActive(expBackGauge, level > card_->Level() + 1);
    expGauge->SetValue(level >= maxLevel ? 1 : CardTableHelper::GetNextLevelUpExpGauge(code, total, maxLevel));
}

std::uint64_t UICardLevelUp::RequiredGold() const {
    return std::uint64_t{GameSettingsHelper::CardExpItemCostGold()} * static_cast<std::uint64_t>(choosedCount_);
}
void UICardLevelUp::UpdateGoldLabel() {
    const bool isPayable = Model::Get().HasEnoughGold(RequiredGold());
    goldLabel->label->text = FormatText("{0:#,0}", RequiredGold());
    goldLabel->UpdateLabelColor(!isPayable || !choosedCount_);
    confirmButtonLabel->text =
        TextOf(choosedCount_ && !isPayable ? "DIC_CMN_GOLD" : "DIC_CHARACTER_MENU_BUTTON_CONFIRM");
    UIUtility::EnableButton(confirmButton, choosedCount_ > 0 && !isAsking_);
}

// ---- Levelling up

void UICardLevelUp::OnClickConfirm() {
    if (!card_ || !choosedCount_ || isAsking_)
        return;
    if (const std::uint64_t gold = Model::Get().GetGoldCount(); gold < RequiredGold())
        return UISellGoldItemWindow::OpenSellGoldItemWindow(RequiredGold() - gold);
    if (NetworkManager::ExistSender())
        Start(LevelUp());
}

// The items go once, however often the player taps. The model gives the card its experience, also when nobody looks.
Routine UICardLevelUp::LevelUp() {
    const CardInventoryInfo before = *card_;
    std::vector<stack_item_struct> items;
    for (const auto& cell : materialInfoCellList_)
        if (cell->CurrCount() > 0)
            items.push_back({cell->ItemCode(), static_cast<std::uint32_t>(cell->CurrCount())});
    const auto answer = PendingAnswer::Next(&DispatcherClient::A2C_response_card_exp);
    isAsking_ = true;
    UpdateGoldLabel();
    Model::Get().RequestUseCardExpItem(before.Serial, items);
    co_await answer;
    isAsking_ = false;
    UpdateGoldLabel();
    if (!answer)
        co_return;
    const auto& [result, usedItems, record] = *answer;
    if (result) {
        CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_COMMUNICATION"));
        co_return;
    }
    const CardInventoryInfo after(record);
    SetUp(Model::Get().GetCardInfo(after.Serial));
    if (before.Level() < after.Level())
        co_await Celebrate(after.Level() >= after.MaxLevel());
    UICardLevelUpResultDialog::Create(before, after);
    Model::Get().RequestItemInventory(1u << enum_inventory_type::card);
}

Routine UICardLevelUp::Celebrate(bool isLevelMax) {
    auto* target = levelUpEffectTarget();
    if (!target)
        co_return;
    UIUtility::SetActive(screenFilter, true);
    target->PlayEffect(Norwend::EffectID::CardLevelUp);
    const float seconds = isLevelMax ? waitSecondInListViewLevelMax : waitSecondInListView;
    co_await Seconds(seconds);
    UIUtility::SetActive(screenFilter, false);
}
