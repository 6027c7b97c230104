/*
 * Runs the panel where items are spent to raise one character's experience. SetUp stores the
 * character and his totals, then fills the list of items; a change there comes back through
 * onChoose to UpdateChoosedMaterialCount, which works out the room left, the level preview and the
 * price. A confirmed choice starts LevelUp, which sends the request, waits for the inventory to
 * catch up, runs Celebrate if the level changed and then opens the result dialog. isAsking_ spans
 * the request and that wait, and holds back both a second tap and a rebuild of the list.
 */
#include "UILevelUp.h"

#include <algorithm>

#include "CharacterWindow.h"
#include "CharacterWindowLists.h"
#include "CharacterWindowView.h"
#include "UILevelUpMaterials.h"
#include "UILevelUpResultDialog.h"
#include "core/LayerUtility.h"
#include "core/constants/EffectID.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/CompositionGoldCostRateData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Equipment.h"
#include "models/character/LevelGauge.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/guild/GrowthPrice.h"
#include "models/inventory/InventoryRequests.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/features/shop/CheckGold.h"
#include "ui/widgets/CostGoldView.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UILevelUp);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Norwend::EffectID;
using NorwendData::CampaignType;

void UILevelUp::OnWake() {
    // The link back from the list: without it a choice would reach neither the level preview nor
    // the price.
    materials->onChoose = {this, &UILevelUp::UpdateChoosedMaterialCount};
}
void UILevelUp::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UILevelUp::OnInventoryUpdated);
}
void UILevelUp::OnHidden() {
    // LevelUp and Celebrate undo these same things themselves, but the panel may be hidden while
    // they are still waiting.
    isAsking_ = false;
    FilterScreen(false);
    bodyEffect_.End();
}
void UILevelUp::OnInventoryUpdated() {
    // CanUse reads characterInfo_, so there must be one. During a request the list stays as it was
    // sent; LevelUp clears the choice afterwards.
    if (characterInfo_ && !isAsking_)
        ShowMaterials(true);
}
void UILevelUp::FilterScreen(bool on) {
    // The window hears of real changes alone, so switching off what is already off does nothing
    // and OnHidden needn't check first.
    if (std::exchange(isFiltering_, on) != on)
        if (const auto window = WindowManager::GetActiveCharacterWindow())
            window->SetScreenFilter(on);
}

void UILevelUp::SetUp(const Shared<Character>& characterInfo, bool isInParty) {
    // Both comparisons need the old values, so they come before the members are overwritten. exp_
    // is a copy, which shows growth even if the same object comes back with new experience.
    const bool isSame = characterInfo_ && characterInfo_->Serial == characterInfo->Serial,
               hasGrown = exp_ != characterInfo->Expericence;
    characterInfo_ = characterInfo;
    isInParty_ = isInParty;
    exp_ = characterInfo->Expericence;
    const auto& data = OrEmpty(characterInfo->Data);
    const auto last = CharacterExpTableHelper::GetCharacterLevelParamByLevel(data.expCode, characterInfo->MaxLevel());
    // Without a row for the highest level the total is 0, so any experience counts as the maximum
    // and the confirm button gives way to the disabled one.
    maxTotalExp_ = last ? last->totalExp : 0;
    const bool isAtMaximum = exp_ >= maxTotalExp_;
    beforeLevelLabel->text = std::to_string(characterInfo->Level);
    afterMaxLevelLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), characterInfo->MaxLevel());
    UIUtility::SetActive(confirmButton, !isAtMaximum);
    UIUtility::SetActive(disabledButton, isAtMaximum);
    UIUtility::EnableButton(disabledButton, false);
    if (campaignBand) {
        campaignBand->ActivateAndSetUp(CampaignType::LevelUp, data.baseCharacterCode);
        // Has to follow ActivateAndSetUp, so that the band is hidden at the maximum whatever that
        // call decided.
        if (isAtMaximum)
            UIUtility::SetActive(campaignBand, false);
    }
    // A choice made for the old experience may no longer fit, so it is kept just when neither the
    // character nor his experience has changed. The totals above must be set by now, because this
    // call already leads to UpdateChoosedMaterialCount.
    ShowMaterials(isSame && !hasGrown);
    if (!isSame)
        materials->ShowFromStart();
}

void UILevelUp::ResetCellsCount() {
    materials->ResetCellsCount();
}
UILevelUpMaterialInfoCell* UILevelUp::GetUILevelUpMaterialCell(int index) const {
    return materials->GetCell(index);
}

// ---- The items

bool UILevelUp::CanUse(const NorwendData::StackItem& item) const {
    // Needs characterInfo_. Plain experience items suit everybody, beast items need a monster, and
    // for special ones the orb table decides by item and character; other kinds of item never
    // reach the list.
    switch (item.effectType) {
        case enum_stackeditem_effect_type::character_exp:
            return true;
        case enum_stackeditem_effect_type::beast_exp:
            return characterInfo_->IsMonster;
        case enum_stackeditem_effect_type::special_exp:
            return CharacterOrbGroupTableHelper::CanUseOrb(item.id, characterInfo_->Data);
        default:
            return false;
    }
}

// Those for few come first, and of each kind the best ones.
void UILevelUp::ShowMaterials(bool keepsChoice) {
    UILevelUpMaterials::Items items;
    for (const auto& [code, item] : ItemInventoryModel::Get().StackItemInventoryInfoDic)
        if (item->Count && item->Data && CanUse(*item->Data))
            items.push_back(item);
    // Compares type first and strength second, both descending: (2, 500) comes before (2, 100),
    // and that before (1, 900). Equal items keep the order of the inventory. Data can be read
    // unchecked, since entries without it were left out above.
    std::stable_sort(items.begin(), items.end(), [](const auto& a, const auto& b) {
        return std::pair(a->Data->effectType, a->Data->effectParam) >
               std::pair(b->Data->effectType, b->Data->effectParam);
    });
    // Show ends by calling onChoose, so level, gauge and price are refreshed without a further
    // call here.
    materials->Show(items, exp_ >= maxTotalExp_, keepsChoice);
}

void UILevelUp::UpdateChoosedMaterialCount() {
    if (!characterInfo_)
        return;
    // The inner minimum keeps the unsigned subtraction from wrapping when the experience is
    // already past the total. With 900 of 1000 the room is 100: items worth 30 leave 70 for
    // SetRoom, items worth 250 count as 100 and leave 0.
    const std::uint64_t room = maxTotalExp_ - std::min(maxTotalExp_, exp_);
    const std::uint64_t gained = std::min(materials->ChosenExp(), room);
    // Changes limits and buttons of the cells but no counts, so it doesn't call back into this
    // method.
    materials->SetRoom(room - gained);
    UpdateCharacterExp(gained);
    UpdateGoldLabel();
}

void UILevelUp::UpdateCharacterExp(std::uint64_t addedExp) {
    const std::uint32_t code = OrEmpty(characterInfo_->Data).expCode;
    const std::uint64_t total = exp_ + addedExp;
    const auto reached = CharacterExpTableHelper::GetCharacterLevelParamByNowTotalExp(code, total);
    // At the full total, or where the table gives no row, the highest level is shown. The maximum
    // with the present level keeps the preview from falling below it.
    const std::uint32_t level = total >= maxTotalExp_ || !reached
                                    ? std::max(characterInfo_->Level, characterInfo_->MaxLevel())
                                    : reached->level;
    afterLevelLabel->text = std::to_string(level);
    UIUtility::SetActive(expBackGauge, level > characterInfo_->Level + 1);
    expGauge->SetValue(total >= maxTotalExp_ ? 1 : LevelGauge(code, total), false);
}

void UILevelUp::UpdateGoldLabel() {
    const auto& data = OrEmpty(characterInfo_->Data);
    const auto count = static_cast<std::uint64_t>(materials->ChosenCount());
    const auto rate = CompositionGoldCostRateTableHelper::GetCompositionGoldCostRateData(data.rarity);
    // The price goes by the number of items, not by their experience: 5 items at a cost of 100 put
    // 500 into GrowthPrice. A rarity without a rate puts in 0.
    requiredGold_ = GrowthPrice(rate ? rate->cost * count : 0, CampaignType::LevelUp, data.baseCharacterCode).gold;
    const bool isPayable = ItemInventoryModel::Get().HasEnoughGold(requiredGold_);
    goldLabel->label->text = AmountText(requiredGold_);
    goldLabel->UpdateLabelColor(!isPayable || !count);
    goldLabel->price->SetActive(count > 0);
    confirmButtonLabel->text = TextOf(count && !isPayable ? "DIC_CMN_GOLD" : "DIC_CHARACTER_MENU_BUTTON_CONFIRM");
    // Stays enabled when the gold is short, so that a tap gets as far as CheckGold in
    // OnClickConfirm.
    UIUtility::EnableButton(confirmButton, count && !isAsking_);
}

// ---- Levelling up

void UILevelUp::OnClickConfirm() {
    if (!characterInfo_ || !materials->ChosenCount() || isAsking_)
        return;
    // Where this returns true the tap ends here and nothing is sent; the callback sets the panel
    // up again for the same character.
    if (UICampaignBand::TellEnd(campaignBand, {this, [this] { SetUp(characterInfo_, isInParty_); }}))
        return;
    if (CheckGold(requiredGold_))
        Start(LevelUp());
}

// The items go once, however often the player taps.
Routine UILevelUp::LevelUp() {
    constexpr double kPatience = 5;  // with the change of the inventory that follows the answer
    // A copy, so that the old level and experience are still there to compare and show once the
    // inventory has changed.
    const auto before = characterInfo_->Clone();
    // Held apart from characterInfo_, which SetUp may replace during the waits below.
    const std::uint32_t serial = before->Serial;
    const auto answer = InventoryRequests::SendLevelUpRequest(materials->Chosen(), serial);
    // Set before the first wait, and UpdateGoldLabel then disables the button; OnClickConfirm
    // checks the flag as well.
    isAsking_ = true;
    UpdateGoldLabel();
    co_await answer;
    if (!answer.Worked()) {
        // After a failure the choice is left as it is, so the player can confirm it again.
        isAsking_ = false;
        UpdateGoldLabel();
        co_return;
    }
    const auto after = Shared<Character>::Make(std::get<3>(*answer));
    co_await Until(
        [&] {
            const auto own = ItemInventoryModel::Get().GetCharacterFromSerial(serial);
            // A character who is no longer in the inventory ends the wait too, as his experience
            // could never match. When the time runs out the routine goes on all the same.
            return !own || own->Expericence == after->Expericence;
        },
        kPatience);
    isAsking_ = false;
    materials->ResetCellsCount();
    if (const auto window = WindowManager::GetActiveCharacterWindow())
        window->lists->SetupCharacterLists(false);
    // Awaited, so the dialog opens after the effects. Experience that gains no level goes straight
    // to the dialog.
    if (before->Level != after->Level)
        co_await Celebrate(before, after);
    UILevelUpResultDialog::Create(before, after, isInParty_);
    BattlePowerNotificationModel::Get().NotifyCharacter(serial);
}

// Where the player looks: at the cell in the list, or at the model.
Routine UILevelUp::Celebrate(Shared<Character> before, Shared<Character> after) {
    // The limit itself still counts as little: from level 10 to 14 asks for LevelUpItem1, from 10
    // to 15 for LevelUpItem2.
    constexpr std::uint32_t kGrownMuch = 4;
    const bool isLevelMax = after->Level >= after->MaxLevel();
    const Ref<CharacterWindow> window = WindowManager::GetActiveCharacterWindow();
    // Leaves before the filter is switched on. LevelUp carries on and still shows its dialog.
    if (!window)
        co_return;
    FilterScreen(true);
    if (const auto person = OrEmpty(after->Data).personData)
        RealTimeTalkManager::Request(after->Level - before->Level > kGrownMuch ? RealTimeTalkManager::LevelUpItem2
                                                                               : RealTimeTalkManager::LevelUpItem1,
                                     person->series, false);
    constexpr double kPatience = 0.5;  // until the list has scrolled there
    co_await Until([&] { return window->GetLevelUpEffectTarget() != nullptr; }, kPatience);
    const bool isListView = window->lists->IsListView();
    // The highest level makes a difference to the time in the list view alone.
    const float seconds = !isListView  ? waitSecondInAvatarView
                          : isLevelMax ? waitSecondInListViewLevelMax
                                       : waitSecondInListView;
    // Asked for again, since the wait may have run out with no target. Then no effect plays, but
    // the pause below still takes place.
    if (auto* target = window->GetLevelUpEffectTarget(); target && isListView) {
        PlayEffectOver(isLevelMax ? EffectID::LevelMaxIconEffect : EffectID::LevelUpIconEffect, target);
    } else if (target) {
        // Held in a member so that OnHidden can end it early.
        bodyEffect_.Play(
            {.id = EffectID::LevelUpAvatarBodyEffect, .position = target->Position()},
            {this, [](EffectController& effect) { UIUtility::SetLayer(effect, LayerUtility::UiModel.Layer()); }});
        PlayEffectOver(isLevelMax ? EffectID::LevelMaxAvatarLabelEffect : EffectID::LevelUpAvatarLabelEffect,
                       window->view->AvatarPlace());
    }
    co_await Seconds(seconds);
    bodyEffect_.End();
    FilterScreen(false);
}
