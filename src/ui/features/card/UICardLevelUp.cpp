/*
 * Lets the player spend experience items on one card. SetUp shows the card and the items; each
 * change of the choice comes back through UpdateChoosedMaterialCount, which works out the level to
 * expect and the price. OnClickConfirm starts LevelUp, which sends the request, shows the grown
 * card, celebrates a new level and opens the result. card_ is null while there is nothing to show,
 * and the methods that callbacks reach check it first.
 */
#include "UICardLevelUp.h"

#include <algorithm>

#include "UICardLevelUpResultDialog.h"
#include "UICardListCell.h"
#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/CardData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Cards.h"
#include "models/inventory/InventoryRequests.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "ui/features/character/UILevelUpMaterials.h"
#include "ui/features/shop/CheckGold.h"
#include "ui/widgets/CostGoldView.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardLevelUp);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

void UICardLevelUp::SetUp(const Card& card) {
    // Both are worked out before card_ and exp_ are overwritten. The experience is compared with
    // exp_, not with card_->Exp, since card_ may be the very object that has grown.
    const bool isSame = card && card_ && card->Serial == card_->Serial, hasGrown = card && card->Exp != exp_;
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
    // The choice stays only for the same card with the same experience; once it has grown, the
    // items chosen have been spent.
    ShowMaterials(isSame && !hasGrown);
    if (!isSame)
        materials->ShowFromStart();
}

void UICardLevelUp::OnWake() {
    materials->onChoose = {this, &UICardLevelUp::UpdateChoosedMaterialCount};
}
void UICardLevelUp::OnShown() {
    Follow(Model::Get().OnUpdateStackItemInventoryInfo, &UICardLevelUp::OnUpdateStackItems);
}
void UICardLevelUp::OnHidden() {
    UIUtility::SetActive(screenFilter, false);
    // The next SetUp then takes its card for a new one and shows the items from the start.
    card_ = nullptr;
}

// ---- The items

// The best ones first.
void UICardLevelUp::ShowMaterials(bool keepsChoice) {
    if (!card_)
        return;
    auto items = Model::Get().GetStackItemInventoryInfoListByEffectType(enum_stackeditem_effect_type::card_exp);
    // Stable, so items of equal effect keep the order in which the model gives them.
    std::stable_sort(items.begin(), items.end(),
                     [](const auto& a, const auto& b) { return a->Data->effectParam > b->Data->effectParam; });
    materials->Show(items, card_->Level() >= card_->MaxLevel(), keepsChoice);
}

void UICardLevelUp::UpdateChoosedMaterialCount() {
    if (!card_)
        return;
    // Experience beyond the maximum level is cut off. With room for 500, choosing 300 leaves a
    // room of 200; choosing 700 counts as 500 and leaves 0.
    const std::uint64_t room = CardTableHelper::CanGetExp(card_->Data->cardLevelCode, card_->Exp, card_->MaxLevel());
    const std::uint64_t gained = std::min(materials->ChosenExp(), room);
    materials->SetRoom(room - gained);
    UpdateCardExp(static_cast<std::uint32_t>(gained));
    UpdateGoldLabel();
}

void UICardLevelUp::UpdateCardExp(std::uint32_t addedExp) {
    const std::uint32_t code = card_->Data->cardLevelCode, total = card_->Exp + addedExp, maxLevel = card_->MaxLevel();
    const std::uint32_t level = CardTableHelper::GetCardLevel(code, total, maxLevel);
    afterLevelLabel->text = std::to_string(level);
    UIUtility::SetActive(expBackGauge, level > card_->Level() + 1);
    // At the maximum there is no next level to measure against, so the gauge is simply full.
    expGauge->SetValue(level >= maxLevel ? 1 : CardTableHelper::GetNextLevelUpExpGauge(code, total, maxLevel));
}

// The price goes by the number of items, not by their effect: at 100 gold each, 3 items cost 300.
// It is widened before multiplying, so that the product can't overflow 32 bits.
std::uint64_t UICardLevelUp::RequiredGold() const {
    return std::uint64_t{GameSettingsHelper::CardExpItemCostGold()} *
           static_cast<std::uint64_t>(materials->ChosenCount());
}
UILevelUpMaterialInfoCell* UICardLevelUp::GetMaterialCell(int index) const {
    return materials->GetCell(index);
}
void UICardLevelUp::UpdateGoldLabel() {
    const bool isPayable = Model::Get().HasEnoughGold(RequiredGold()), isChosen = materials->ChosenCount() > 0;
    goldLabel->label->text = AmountText(RequiredGold());
    goldLabel->UpdateLabelColor(!isPayable || !isChosen);
    goldLabel->price->SetActive(isChosen);
    confirmButtonLabel->text = TextOf(isChosen && !isPayable ? "DIC_CMN_GOLD" : "DIC_CHARACTER_MENU_BUTTON_CONFIRM");
    // Missing gold doesn't disable the button, only an empty choice does; OnClickConfirm asks
    // CheckGold.
    UIUtility::EnableButton(confirmButton, isChosen);
}

// ---- Levelling up

void UICardLevelUp::OnClickConfirm() {
    if (card_ && materials->ChosenCount() && CheckGold(RequiredGold()))
        Start(LevelUp());
}

// The model gives the card its experience, also when nobody looks.
Routine UICardLevelUp::LevelUp() {
    // A copy, because card_ may change or become null while the answer is awaited, and the result
    // needs the old values.
    const CardInventoryInfo before = *card_;
    const auto answer = InventoryRequests::RequestUseCardExpItem(before.Serial, materials->Chosen());
    co_await answer;
    if (!answer.Worked())
        co_return;
    const CardInventoryInfo after(std::get<2>(*answer));
    // The serial is the same but the experience differs, so this also clears the choice.
    SetUp(Model::Get().GetCardInfo(after.Serial));
    // The dialog waits until the celebration is over; without a new level it opens at once.
    if (before.Level() < after.Level())
        co_await Celebrate(after);
    UICardLevelUpResultDialog::Create(before, after);
    Model::Get().RequestItemInventory(1u << enum_inventory_type::card);
}

// The card is taken by value, as the routine goes on after its caller's arguments could be gone.
// Nothing is played if the target shows another card by now.
Routine UICardLevelUp::Celebrate(CardInventoryInfo card) {
    const bool isLevelMax = card.Level() >= card.MaxLevel();
    auto* target = levelUpEffectTarget();
    if (!target || target->CardSerial() != card.Serial)
        co_return;
    // OnHidden takes the filter away too, in case the panel is hidden during the wait.
    UIUtility::SetActive(screenFilter, true);
    target->PlayEffect(Norwend::EffectID::CardLevelUp);
    const float seconds = isLevelMax ? waitSecondInListViewLevelMax : waitSecondInListView;
    co_await Seconds(seconds);
    UIUtility::SetActive(screenFilter, false);
}
