/*
 * Lets the player pick how many limit breaks a character takes at once, shows the resulting level
 * cap, values and summed price, and sends the request. SetUp and every change of the count run
 * through SetTarget, which clamps the count and then redraws values and costs. Confirming leads
 * through checks and dialogs to the LimitBreak routine, whose success opens a result scene;
 * OnFinish then refreshes the character window. ShowCosts also stores the price, the campaign and
 * the missing materials, which the later steps read, so it has to run before them.
 */
#include "UICharacterLimitBreak.h"

#include <algorithm>

#include "CharacterWindow.h"
#include "CharacterWindowLists.h"
#include "CharacterWindowView.h"
#include "UICharacterLimitBreakResult.h"
#include "UIMaterialCell.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/AddCounted.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/LimitBreakItemData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/guild/GrowthPrice.h"
#include "models/inventory/InventoryRequests.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/inventory/UIInventoryCellBase.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/features/shop/CheckGold.h"
#include "ui/widgets/InputHelper.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICharacterLimitBreak);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_item_code_token;
using NorwendData::CampaignType;

void UICharacterLimitBreak::OnWake() {
    // Both ways of ending an entry lead to the same handler. Running it twice does no harm, since
    // it only clamps and redraws.
    countInputLabel->onCount.Add(this, &UICharacterLimitBreak::OnDirectInput);
    countInputHelper->onDeselected = {this, &UICharacterLimitBreak::OnDirectInput};
}
void UICharacterLimitBreak::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UICharacterLimitBreak::OnInventoryUpdated);
}
void UICharacterLimitBreak::OnHidden() {
    // scene_ is emptied before End runs, so nothing called from there finds the old scene in it.
    if (const auto scene = std::exchange(scene_, nullptr))
        scene->End();
    // Tells ShowResult, if its scene is created only now, that nobody waits for it any more, and
    // lifts the lock in HasNextStep.
    limitBrokenCharacterInfo_ = nullptr;
}
void UICharacterLimitBreak::OnInventoryUpdated() {
    // Only the costs are drawn anew; the count that the player has chosen stays. If the character
    // has meanwhile reached that count, HasNextStep turns false and the button goes dead.
    if (characterInfo_)
        ShowCosts();
}

std::uint32_t UICharacterLimitBreak::MaxCount() const {
    return characterInfo_ ? OrEmpty(characterInfo_->MaxLimitBreakData()).limitBreakLevel : 0;
}
// Each limit break adds one level to the cap: with a maxLevel of 60 and a count of 3 it is 63.
// Needs characterInfo_ to be set, which MaxCount doesn't.
std::uint64_t UICharacterLimitBreak::CapAt(std::uint32_t count) const {
    return static_cast<std::uint64_t>(OrEmpty(characterInfo_->Data).maxLevel) + count;
}

void UICharacterLimitBreak::SetUp(const Shared<Character>& characterInfo) {
    characterInfo_ = characterInfo;
    const auto& data = OrEmpty(characterInfo->Data);
    const bool isAtMaximum = OwnCount() >= MaxCount();
    itemIcon->Setup(data);
    limitBreakMaxCountLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), MaxCount());
    currentMaxLevelLabel->text = std::to_string(characterInfo->MaxLevel());
    // At the maximum there is no way from one cap to the next, so only nextMaxLevelLabel remains,
    // and it then shows the cap already reached.
    UIUtility::SetActive(currentMaxLevelLabel, !isAtMaximum);
    UIUtility::SetActive(levelArrowSprite, !isAtMaximum);
    if (campaignBand) {
        campaignBand->ActivateAndSetUp(CampaignType::CharacterLimitBreak, data.baseCharacterCode);
        // Comes after ActivateAndSetUp, which would otherwise have the last word on whether the
        // band is seen.
        if (isAtMaximum)
            UIUtility::SetActive(campaignBand, false);
    }
    // 0 lies below whatever SetTarget allows unless there are no steps at all, so it stands for
    // the nearest step and also draws the rest of the panel.
    SetTarget(0);
}

// At the highest level that the step leads to.
void UICharacterLimitBreak::ShowParameters(std::uint32_t level) {
    const auto info = CharacterParameterInfo::GetCharacterParameterInfo(*characterInfo_, level);
    // Without parameter info for this level the labels show the values of a default
    // CharacterParameterInfo.
    const CharacterParameterInfo values = info ? *info : CharacterParameterInfo();
    hpLabel->text = AmountText(values.Hp);
    physicalAttackLabel->text = AmountText(values.PhysicsAttack);
    physicalDefenseLabel->text = AmountText(values.PhysicsDefense);
    magicAttackLabel->text = AmountText(values.MagicAttack);
    magicDefenseLabel->text = AmountText(values.MagicDefense);
    speedLabel->text = FormatText("{0}", values.Speed);
    intelligenceLabel->text = AmountText(values.Intellect);
    statusDescriptionLabel->text =
        FormatText(TextOf("DIC_LIMITBREAK_DESCRIPTION_FORMAT"), OrEmpty(characterInfo_->Data).rarity, level);
}

// ---- The step that the player wants

// The next one at least; who has taken them all stays there.
void UICharacterLimitBreak::SetTarget(std::int64_t count) {
    if (!characterInfo_)
        return;
    // With 2 steps taken out of 5, least is 3 and most is 5, so a count of 0 becomes 3 and 9
    // becomes 5. With 5 out of 5 both are 5, and the target equals what is owned. Taking the
    // larger of owned and maximum for most keeps least from exceeding it, which std::clamp
    // requires.
    const std::uint32_t most = std::max(OwnCount(), MaxCount()), least = std::min(OwnCount() + 1, most);
    limitBreakCount_ = static_cast<std::uint32_t>(std::clamp<std::int64_t>(count, least, most));
    countInputLabel->SetValue(std::to_string(limitBreakCount_), false);
    UIUtility::EnableButton(minusButton, limitBreakCount_ > least);
    UIUtility::EnableButton(plusButton, limitBreakCount_ < most);
    nextMaxLevelLabel->text = std::to_string(CapAt(limitBreakCount_));
    ShowParameters(static_cast<std::uint32_t>(CapAt(limitBreakCount_)));
    ShowCosts();
}
void UICharacterLimitBreak::OnDirectInput() {
    // Text that yields no number falls back to the current count. SetTarget writes the field again
    // in either case, so an entry of 99 with a maximum of 5 turns into 5.
    const auto number = ParseNumber<std::uint32_t>(countInputLabel->Value());
    SetTarget(number ? std::int64_t{*number} : std::int64_t{limitBreakCount_});
}

// ---- What it costs: all steps together

void UICharacterLimitBreak::ShowCosts() {
    const auto& data = OrEmpty(characterInfo_->Data);
    std::uint64_t gold = 0;
    std::vector<NorwendData::LimitBreakItemData> items;
    // The row of a step is keyed by the count before it: going from 2 to 4 adds up rows 2 and 3.
    // When the target equals the owned count the loop doesn't run, and gold and materials stay
    // empty.
    for (std::uint32_t step = OwnCount(); step < limitBreakCount_; ++step) {
        const auto row = LimitBreakTableHelper::GetLimitBreakData(data.limitBreakTableCode, step);
        // The first row that isn't there ends the sum; what was added before it remains.
        if (!row)
            break;
        gold += LimitBreakTableHelper::GetGold(row);
        for (const auto& item :
             LimitBreakTableHelper::GetNecessaryItem(row, characterInfo_->AnimaCode(), characterInfo_->Anima2Code()))
            AddCounted(items, item, &NorwendData::LimitBreakItemData::itemCode);
    }
    // The raw sum goes in together with the campaign type and the base character. What is shown,
    // checked and sent afterwards comes from this price, not from the sum.
    const GrowthPrice price(gold, CampaignType::CharacterLimitBreak, data.baseCharacterCode);
    requiredGold_ = price.gold;
    campaignCode_ = price.CampaignCode();
    const bool isEnoughGold = ItemInventoryModel::Get().HasEnoughGold(requiredGold_);
    requiredGoldLabel->text = AmountText(requiredGold_);
    requiredGoldLabel->color = isEnoughGold ? goldEnoughColor : goldNotEnoughColor;

    // The cell callback below appends to missing_, so it must start empty, or each redraw would
    // repeat the lines. Being empty later means that there is enough of every material.
    missing_.clear();
    materials_.Show(materialTable, materialCell, items, [this](UIMaterialCell& cell, const auto& item) {
        const auto owned = static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(item.itemCode));
        const auto data = ItemTableHelper::GetItemData(item.itemCode, true);
        const bool isAnima = DataUtility::ToCodeToken(item.itemCode) == enum_item_code_token::anima;
        if (owned < item.count)
            missing_ += "\n" + UIInventoryCellBase::NameOf(data) + (isAnima ? TextOf("DIC_CMN_ANIMA_SUFFIX") : "") +
                        " " + FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), owned, item.count);
        cell.SetUpEvolutionCostCell(data, item.count, owned, false);
    });
    // Missing materials take precedence over missing gold: the label changes to the gold text only
    // if gold is the sole thing lacking. isReady ignores gold as well, so the button then keeps
    // its normal look and OnClickConfirm leaves the matter to CheckGold.
    confirmButtonLabel->text =
        TextOf(isEnoughGold || !missing_.empty() ? "DIC_CHARACTER_MENU_BUTTON_STARTLIMITBREAK" : "DIC_CMN_GOLD");
    const bool isReady = HasNextStep() && missing_.empty();
    WidgetExtensions::SetColorState(*confirmButton, isReady ? Button::State::Normal : Button::State::Disabled, true);
    UIUtility::EnableButton(confirmButton, HasNextStep(), false);  // a touch tells what is missing
}

// ---- Doing it

void UICharacterLimitBreak::OnClickConfirm() {
    if (!HasNextStep())
        return;
    // Materials are checked before gold, in line with the label on the button. missing_ starts
    // with a line break, so its list goes straight behind the message.
    if (!missing_.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_LIMITBREAK_ERROR_NOT_ENOUGH_ITEM") + missing_);
    if (!CheckGold(requiredGold_))
        return;
    CommonDialogManager::Open_OkCancel(
        FormatText(TextOf("DIC_LIMITBREAK_CONFIRM"), limitBreakCount_ - OwnCount(), OwnCount(), limitBreakCount_,
                   characterInfo_->MaxLevel(), CapAt(limitBreakCount_)),
        {this, &UICharacterLimitBreak::OnConfirmed});
}

void UICharacterLimitBreak::OnConfirmed() {
    if (UINorwendAlertDuvar::TellIfBattleWaits())
        return;
    // When this reports true the attempt ends here. Its callback sets the panel up again, which
    // computes the price afresh and puts the count back to the nearest step.
    if (UICampaignBand::TellEnd(campaignBand, {this, [this] { SetUp(characterInfo_); }}))
        return;
    // A character that could still evolve, into one that the tables really contain, needs a second
    // confirmation; others go straight on.
    const auto& evolution = OrEmpty(characterInfo_->Data).evolution;
    if (evolution && CharacterTableHelper::GetCharacterData(evolution->characterCode))
        CommonDialogManager::Open_OkCancel(TextOf("DIC_LIMITBREAK_LEAVE_EVOLUTION_CONFIRM"),
                                           {this, &UICharacterLimitBreak::SendLimitBreak});
    else
        SendLimitBreak();
}

void UICharacterLimitBreak::SendLimitBreak() {
    if (HasNextStep() && missing_.empty())  // else something has changed meanwhile
        Start(LimitBreak());
}
Routine UICharacterLimitBreak::LimitBreak() {
    // From here on HasNextStep is false, so a second confirmation can't send another request while
    // the answer is awaited.
    limitBrokenCharacterInfo_ = characterInfo_;
    // The request carries the number of steps, not the count to reach: from 2 to 5 it sends 3.
    const Answer answer = InventoryRequests::SendCharacterLimitBreakRequest(characterInfo_->Serial, campaignCode_,
                                                                            limitBreakCount_ - OwnCount());
    co_await answer;
    if (answer.Worked({}, "DIC_LIMITBREAK_FAILED")) {
        // The lock stays on after success: it is lifted by OnFinish, or by OnHidden if the panel
        // goes first. ShowResult also needs the character that it holds.
        GrowthScene::Create<UICharacterLimitBreakResult>(
            ResourceID::LimitBreakResult, this, [this](Ref<UICharacterLimitBreakResult> scene) { ShowResult(scene); });
        co_return;
    }
    // The lock has to be lifted before ShowCosts, which asks HasNextStep whether the button may be
    // used again.
    limitBrokenCharacterInfo_ = nullptr;
    ShowCosts();
}

void UICharacterLimitBreak::ShowResult(Ref<UICharacterLimitBreakResult> scene) {
    // Without a scene there is nothing to wait for, so the lists are refreshed at once.
    if (!scene)
        return OnFinish();
    if (!limitBrokenCharacterInfo_)
        return scene->End();  // the panel has gone meanwhile
    scene_ = scene;
    if (const auto window = WindowManager::GetActiveCharacterWindow())
        window->SetScreenFilter(true);
    scene->SetUp(limitBrokenCharacterInfo_, {this, &UICharacterLimitBreak::OnFinish});
}
void UICharacterLimitBreak::OnFinish() {
    scene_ = nullptr;
    limitBrokenCharacterInfo_ = nullptr;
    // The filter set in ShowResult is taken off here. If no character window is active, there are
    // neither lists nor a filter to care for.
    const auto window = WindowManager::GetActiveCharacterWindow();
    if (!window)
        return;
    window->lists->SetupCharacterLists(true);
    window->SetScreenFilter(false);
    window->view->Favorite();
}
