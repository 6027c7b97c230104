/*
 * Lets the player pick a higher level for a skill, shows what changes and what it costs, and
 * raises it level by level. SetUp stores the skill and calls Refresh, which loads the ways to pay
 * and ends in SetTarget. Typing, inventory changes and finished runs come back to SetTarget too,
 * so the details, the materials and the button are renewed together, while swiping to another way
 * to pay renews just the gold and the button. DoUpgrade sends one request after another, and
 * meanwhile isUpgrading_ holds off taps, page changes and refreshes.
 */
#include "UISkillUpgradeWindow.h"

#include <algorithm>

#include "LentSkill.h"
#include "UIRequirementItemCell.h"
#include "UISkillChangedParameterCell.h"
#include "UISkillIconCell.h"
#include "UISkillSummonsDetailWindow.h"
#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/guild/GrowthPrice.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_result_state.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowView.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/features/shop/UISellGoldItemWindow.h"
#include "ui/widgets/InputHelper.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOneShotFullScreenEffectWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using namespace Norwend::Models;
using Norwend::Network::mission_protocol::enum_result_state;

COMPONENT(UISkillUpgradeWindow);

// ---- The window's life

void UISkillUpgradeWindow::OnWake() {
    nextLevelInput->onCount.Add(this, &UISkillUpgradeWindow::OnDirectInputSubmitUpgradeSkillLevel);
    // Leaving the field counts as submitting it, so a typed level isn't lost without a
    // confirmation.
    nextLevelInputHelper->onDeselected = {this, &UISkillUpgradeWindow::OnDirectInputSubmitUpgradeSkillLevel};
    skillRequirementPages->OnUpdateSelectEffect.Add(this, &UISkillUpgradeWindow::OnPage);
}
void UISkillUpgradeWindow::OnShown() {
    UISkillDetailWindowBase::OnShown();
    // DoUpgrade closes the window with the flag still set when a campaign is over, so a new
    // showing has to start by clearing it.
    SetUpgrading(false);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UISkillUpgradeWindow::OnInventoryUpdated);
}
// Other materials and gold. A level that is just being typed counts, and stays as it is written.
void UISkillUpgradeWindow::OnInventoryUpdated() {
    // During a run the renewal is left to DoUpgrade, which calls Refresh at its end.
    if (!skill_ || isUpgrading_)
        return;
    // SetTarget writes the clamped level into the field, so the text is put back afterwards. With
    // a maximum of 10, a typed 15 makes target_ 10 while the field still reads 15.
    const std::string typed = nextLevelInput->Value();
    OnDirectInputSubmitUpgradeSkillLevel();
    nextLevelInput->SetValue(typed, false);
}
void UISkillUpgradeWindow::OnClickClose() {
    if (!isUpgrading_)
        Close();
}

void UISkillUpgradeWindow::SetUpSkill(Skill selectedSkillData, std::uint32_t characterSerial,
                                      const Container& skillContainer) {
    SetUp({selectedSkillData, nullptr}, characterSerial, skillContainer);
}
void UISkillUpgradeWindow::SetUpPassiveSkill(PassiveSkill selectedSkillData, std::uint32_t characterSerial,
                                             const Container& skillContainer) {
    SetUp({nullptr, selectedSkillData}, characterSerial, skillContainer);
}
void UISkillUpgradeWindow::SetUp(const AnySkill& skill, std::uint32_t characterSerial,
                                 const Container& skillContainer) {
    skill_ = skill;
    currentCharacterSerial_ = characterSerial;
    skillContainer_ = skillContainer;
    currentEvolutionCostIndex_ = 0;
    // Zero is below any next level, so SetTarget lifts it to the current level plus one.
    target_ = 0;
    if (skill_)
        Refresh();
    ResetViewPostion();
}

void UISkillUpgradeWindow::Refresh() {
    const auto* character = OwnedCharacter(currentCharacterSerial_);
    if (campaignBand)
        campaignBand->ActivateAndSetUp(NorwendData::CampaignType::Skill,
                                       character ? OrEmpty(character->Data).baseCharacterCode : 0);
    // Loaded before SetTarget, which builds the material pages and sums up the gold from this
    // list.
    evolutionCostInfoList_ = EvolutionCostInfo::Of(skill_);
    ShowSkill();
    SetTarget(target_);
}

// As the character has it: enhanced, where it is.
AnySkill UISkillUpgradeWindow::Enhanced(std::uint32_t level) const {
    const auto times = skillContainer_ ? static_cast<std::uint32_t>(skillContainer_->animaEnhancedTimes) : 0;
    // The steps wanted come on top of the enhancements already there: from level 5 to 7 with 2
    // enhancements it asks for 7 - 5 + 2 = 4. For the current level only the enhancements remain.
    return skill_.Enhanced(level - SkillLevel() + times);
}

void UISkillUpgradeWindow::ShowSkill() {
    const AnySkill shown = Enhanced(SkillLevel());
    if (shown.active)
        UISkillDetailWindowBase::SetUpSkill(shown.active, OwnedCharacter(currentCharacterSerial_), nullptr);
    else if (shown.passive)
        UpdatePassiveSkillInfoDisplay(*shown.passive, false);
    if (skillContainer_)
        skillIconCell->SetEnhancedIcon(*skillContainer_);
    nowLevelValue->text = std::to_string(SkillLevel());
    const int times = skillContainer_ ? skillContainer_->animaEnhancedTimes : 0;
    const std::string plus = times > 0 ? FormatText(TextOf("DIC_CMN_FORMAT_ADDITION"), times) : "";
    UIUtility::SetLabelText(nowLevelPlusLabel, plus);
    UIUtility::SetLabelText(nextLevelPlusLabel, plus);
}

// ---- The level that the player wants

void UISkillUpgradeWindow::OnDirectInputSubmitUpgradeSkillLevel() {
    // Text that isn't a number becomes 0, which SetTarget turns into the next level.
    if (skill_)
        SetTarget(ParseNumber<std::int32_t>(nextLevelInput->Value()).value_or(0));
}

void UISkillUpgradeWindow::SetTarget(std::int64_t level) {
    // At level 4 of 10 the range is 5 to 10, so 25 becomes 10, and 0 or -3 becomes 5. At level 10
    // `least` is 11, and `most` is raised to 11 as well, since std::clamp needs a range that isn't
    // reversed.
    const std::uint32_t least = SkillLevel() + 1, most = std::max(least, skill_.MaxLevel());
    target_ = static_cast<std::uint32_t>(std::clamp<std::int64_t>(level, least, most));
    nextLevelInput->SetValue(std::to_string(target_), false);
    UIUtility::EnableButton(nextLevelIncrementButton, target_ < most);
    UIUtility::EnableButton(nextLevelDecrementButton, target_ > least);
    ShowTarget();
    CreateNecessaryMaterialCells();
    SetupUpgradeStateAndGold();
}

// What the skill will be: a description, or line by line whatever changes.
void UISkillUpgradeWindow::ShowTarget() {
    UIUtility::DeleteObjects(parameterCells_);
    const bool isAtMaximum = skill_.IsAtMaximum();
    // At the maximum `next` stays empty, so neither the description nor the grid is drawn.
    const AnySkill next = isAtMaximum ? AnySkill() : Enhanced(target_);
    // A passive skill that brings a counter attack goes line by line like an active one, since
    // that attack has parameters to compare.
    const bool isDescribed = next.passive && !next.CounterAttack();
    UIUtility::SetActive(nextSkillDetailInfo, isDescribed);
    if (isDescribed)
        nextSkillDescriptionLabel->text = DescriptionOf(*next.passive);
    else if (next)
        DrawParameterGrid();
}

void UISkillUpgradeWindow::DrawParameterGrid() {
    const AnySkill now = Enhanced(SkillLevel()), next = Enhanced(target_);
    // For a passive, the lines are those of its counter attack; if either level has none, there is
    // nothing to compare.
    const Skill nowShown = now.active ? now.active : now.CounterAttack().active,
                nextShown = next.active ? next.active : next.CounterAttack().active;
    if (!nowShown || !nextShown)
        return;
    const auto* character = OwnedCharacter(currentCharacterSerial_);
    const std::uint32_t level = character ? character->Level : 1;
    const auto lines = CreateSkillParameterList(*nowShown, character, level),
               nextLines = CreateSkillParameterList(*nextShown, character, level);
    std::vector<std::size_t> changed;
    // Lines are compared by their position in the two lists, and what the longer list has beyond
    // the shorter is left out.
    for (std::size_t i = 0; i < std::min(lines.size(), nextLines.size()); ++i)
        if (UISkillChangedParameterCell::IsChanged(*lines[i], *nextLines[i]))
            changed.push_back(i);
    std::stable_sort(changed.begin(), changed.end(),
                     [&](std::size_t a, std::size_t b) { return lines[a]->ChangedOrder < lines[b]->ChangedOrder; });
    for (const std::size_t i : changed) {
        Callback<> onTap;
        const auto summons = std::dynamic_pointer_cast<const SkillParameterSummonsDetail>(lines[i]),
                   nextSummons = std::dynamic_pointer_cast<const SkillParameterSummonsDetail>(nextLines[i]);
        if (summons && nextSummons && summons->DetailCode) {
            // Copied into the callback along with the two lines: the tap comes later, when
            // `character` may have been replaced.
            const auto equipment =
                character ? character->EquipmentInventoryInfos() : UISkillSummonsDetailWindow::Equipment();
            onTap = {this, [summons, nextSummons, equipment] {
                         WindowManager::CreateAndOpen<UISkillSummonsDetailWindow>(
                             [summons, nextSummons, equipment](UISkillSummonsDetailWindow& window) {
                                 window.SetCharacter(summons->SummonsDataList, nextSummons->SummonsDataList, equipment,
                                                     summons->Level, summons->Rarity, nextSummons->Rarity);
                             });
                     }};
        }
        auto& cell = *UIUtility::Instantiate(skillParameterGrid, skillParameterCell);
        cell.SetUp(*lines[i], *nextLines[i], onTap);
        cell.GetObject().SetActive(true);
        parameterCells_.emplace_back(cell);
    }
}

// ---- What it costs

const EvolutionCostInfo* UISkillUpgradeWindow::CurrentCosts() const {
    // No way to pay, as with an empty list, gives nullptr, and the callers check for it.
    return currentEvolutionCostIndex_ < evolutionCostInfoList_.size()
               ? &evolutionCostInfoList_[currentEvolutionCostIndex_]
               : nullptr;
}

void UISkillUpgradeWindow::CreateNecessaryMaterialCells() {
    UIUtility::DeleteObjects(skillRequirementCells_);
    auto& pagesRoot = skillRequirementPages->centerSnap->GetObject();
    std::vector<SceneObject*> pages;
    for (const auto& group : evolutionCostInfoList_) {
        // One page for each way to pay, with the sum of the materials from the current level to
        // target_. Gold has a row of its own and is skipped.
        auto& page = skillRequirementPage.Copy(pagesRoot);
        page.SetActive(true);
        for (const auto& cost : group.GetEvolutionCostItems(SkillLevel(), target_)) {
            if (DataUtility::IsGold(cost.itemCode))
                continue;
            auto& cell = *UIUtility::Instantiate(page, skillRequirementItemCell);
            cell.itemIcon->ShowRarity = false;
            cell.Setup(ItemTableHelper::GetItemData(cost.itemCode, true), cost.count,
                       static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(cost.itemCode)), true);
            cell.GetObject().SetActive(true);
        }
        pages.push_back(&page);
        skillRequirementCells_.emplace_back(page);
    }
    // Read before Initialize: a page reported during that call would go through OnPage and change
    // currentEvolutionCostIndex_.
    const auto chosen = static_cast<int>(currentEvolutionCostIndex_);
    skillRequirementPages->Initialize(pages);
    skillRequirementPages->ScrollToIndex(chosen);
}

void UISkillUpgradeWindow::OnPage(int index) {
    // A swipe during a run would change the way to pay between two requests, as RaiseOnce asks
    // CurrentCosts each time.
    if (isUpgrading_ || currentEvolutionCostIndex_ == static_cast<std::size_t>(index))
        return;
    currentEvolutionCostIndex_ = static_cast<std::size_t>(index);
    SetupUpgradeStateAndGold();
}

// Each level is paid for by itself, so that the fractions of each price are cut.
void UISkillUpgradeWindow::AddUpGold(const EvolutionCostInfo& costs) {
    const auto* character = OwnedCharacter(currentCharacterSerial_);
    const std::uint64_t base = character ? OrEmpty(character->Data).baseCharacterCode : 0;
    // From level 3 to 5 this prices 3 to 4 and 4 to 5 apart: if each came to 13.5 gold, the sum
    // would be 26, not 27. It only adds, so the caller sets requiredGold_ to 0 first.
    for (std::uint32_t level = SkillLevel(); level < target_; ++level)
        for (const auto& cost : costs.GetEvolutionCostItems(level, level + 1))
            if (DataUtility::IsGold(cost.itemCode)) {
                const GrowthPrice price(cost.count, NorwendData::CampaignType::Skill, base);
                requiredGold_ += price.gold;
                // The last gold price decides the code that goes out with the requests.
                campaignCode_ = price.CampaignCode();
            }
}

void UISkillUpgradeWindow::SetupUpgradeStateAndGold() {
    const auto& owned = ItemInventoryModel::Get();
    const auto* costs = CurrentCosts();
    const bool isAtMaximum = skill_.IsAtMaximum();
    UIUtility::SetActive(choiceNote, evolutionCostInfoList_.size() > 1);
    UIUtility::SetLabelText(choiceNote, FormatText(TextOf("DIC_CMN_WAY_TO_PAY"), currentEvolutionCostIndex_ + 1,
                                                   evolutionCostInfoList_.size()));
    // With an unlock level of 5, level 4 may rise and level 5 may not. Without a value the limit
    // is 0, which no level is below.
    isUnlocked_ = SkillLevel() < NorwendFacilityInstallModel::Get().UnlockSkillLevel().value_or(0);
    UIUtility::SetActive(nextLevelRoot, !isAtMaximum);
    UIUtility::SetActive(goldRow, !isAtMaximum);
    requiredGold_ = 0;
    campaignCode_ = 0;
    bool isMaterialShort = false;
    if (costs && !isAtMaximum) {
        for (const auto& cost : costs->GetEvolutionCostItems(SkillLevel(), target_))
            isMaterialShort |= !DataUtility::IsGold(cost.itemCode) &&
                               static_cast<std::uint64_t>(owned.GetPossessionCount(cost.itemCode)) < cost.count;
        AddUpGold(*costs);
    }
    const bool isGoldShort = !owned.HasEnoughGold(requiredGold_);
    const bool isPossible = costs && !isAtMaximum && isUnlocked_ && !isMaterialShort;
    // Never both true: they share the same conditions and part over gold alone.
    isUpgrade_ = isPossible && !isGoldShort;
    couldUpgradeWithGold_ = isPossible && isGoldShort;
    requiredGoldLabel->text = AmountText(requiredGold_);
    requiredGoldLabel->color = isGoldShort ? Color{1, 0, 0, 1} : goldLabelDefaultColor.Get();
    UpdateUpgradeButton();
}

// It always answers: a touch tells what is missing.
void UISkillUpgradeWindow::UpdateUpgradeButton() {
    // Coloured as enabled when only gold is missing too, as a tap then opens UISellGoldItemWindow.
    WidgetExtensions::SetColorRecursive(*upgradeConfirmButton, isUpgrade_ || couldUpgradeWithGold_,
                                        upgradeConfirmButtonEnableColor, upgradeConfirmButtonDisableColor);
    upgradeConfirmButtonLabel->text = TextOf(couldUpgradeWithGold_ ? "DIC_CMN_GOLD" : "DIC_SKILL_BUTTON_SKILL_UPGRADE");
}

// ---- Raising it

void UISkillUpgradeWindow::TapUpgradeButton() {
    if (isUpgrading_ || !skill_)
        return;
    if (isUpgrade_) {
        PlaySE(Sound::SEID::Decided);
        CommonDialogManager::Open_YesNo(TextOf("DIC_SKILL_UPGRADE_DIALOG_CONFIRM"),
                                        {this, &UISkillUpgradeWindow::OnConfirmed});
    } else if (skill_.IsAtMaximum()) {
        CommonDialogManager::Open_Ok(TextOf("DIC_SKILL_UPGRADE_CANT_CONFIRM_MSG_1"));
    } else if (!isUnlocked_) {
        CommonDialogManager::Open_Ok(TextOf("DIC_SKILL_UPGRADE_CANT_CONFIRM_MSG_0"));
    } else if (couldUpgradeWithGold_) {
        // The gold that is lacking: 1000 needed and 300 owned ask for 700. The std::min keeps the
        // unsigned difference at 0 should the owned amount exceed the need.
        UISellGoldItemWindow::OpenSellGoldItemWindow(
            requiredGold_ - std::min<std::uint64_t>(requiredGold_, ItemInventoryModel::Get().GetGoldCount()));
    } else {
        // What is left is a lack of materials, or no way to pay at all.
        CommonDialogManager::Open_Ok(TextOf("DIC_SKILL_UPGRADE_CANT_CONFIRM_MSG_2"));
    }
}
void UISkillUpgradeWindow::OnConfirmed() {
    // Asked again, since the inventory may have changed under the open dialog and made isUpgrade_
    // false.
    if (isUpgrade_ && !isUpgrading_)
        Start(DoUpgrade());
}
void UISkillUpgradeWindow::SetUpgrading(bool isUpgrading) {
    isUpgrading_ = isUpgrading;
    UIUtility::SetActive(screenFilter, isUpgrading);
}

// A request for each level, each after the last one's answer. What it has come to is shown at the end.
Routine UISkillUpgradeWindow::DoUpgrade() {
    SetUpgrading(true);
    // Fixed before the loop, because RaiseOnce moves skill_ on and SkillLevel() grows with it.
    // From 4 to a target_ of 7, `wanted` is 3.
    const std::uint32_t from = SkillLevel(), wanted = target_ - from;
    std::uint32_t raised = 0;
    result_ = enum_result_state::success;
    bool isCampaignOver = false;
    while (raised < wanted && !skill_.IsAtMaximum()) {
        // Asked before each request, so that a run stops between two levels once the campaign's
        // time is up.
        isCampaignOver = campaignBand && campaignBand->IsTimeLimitOver();
        if (isCampaignOver)
            break;
        co_await RaiseOnce();
        if (result_ != enum_result_state::success)
            break;
        ++raised;
    }
    if (isCampaignOver) {
        CommonDialogManager::Open_Ok(wanted < 2 ? TextOf("DIC_ERROR_CAMPAIGN_TIME_LIMIT_OVER")
                                                : FormatText(TextOf("DIC_SKILL_UPGRADE_CONTINUITY_ERROR_MSG_1"), wanted,
                                                             raised, from + raised, from));
        Close();
        co_return;
    }
    // A run that broke off halfway counts as a failure as well; Refresh below then shows the level
    // that was reached.
    if (result_ != enum_result_state::success)
        TellFailure(raised, wanted, from);
    else
        co_await StartResultEffect();
    SetUpgrading(false);
    target_ = 0;
    Refresh();
    if (result_ == enum_result_state::success && skill_.IsAtMaximum())
        Close();
}

Routine UISkillUpgradeWindow::RaiseOnce() {
    const auto* character = OwnedCharacter(currentCharacterSerial_);
    const auto* costs = CurrentCosts();
    // Failure is the starting point, so that leaving early, or an answer for which Heard gives
    // nothing, isn't taken for success.
    result_ = enum_result_state::error_injustice_param;
    if (!character || !costs)
        co_return;
    const std::uint32_t serial = currentCharacterSerial_, campaign = campaignCode_,
                        cost = skill_.EvolutionCostCodes().Get(costs->GroupIndex);
    // Requests name the character's own skill, while the window may hold the code that equipment
    // turns it into. So the code is converted here, and the new one is converted back after the
    // answer.
    const std::uint64_t own =
        LentSkill::ConvertEquipSkillToRealSkill(*character, skill_.Code(), skill_.active != nullptr);
    std::uint64_t after = 0;
    // Both answers hold the result first and the new code fourth, though they come from different
    // requests, hence one generic lambda.
    const auto take = [&](const auto& answer) {
        if (const auto* told = answer.Heard()) {
            result_ = std::get<0>(*told);
            after = std::get<3>(*told);
        }
    };
    if (skill_.active) {
        const auto answer = InventoryRequests::RaiseSkill(serial, own, cost, campaign);
        co_await answer;
        take(answer);
    } else {
        const auto answer =
            InventoryRequests::RaisePassiveSkill(serial, static_cast<std::uint32_t>(own), cost, campaign);
        co_await answer;
        take(answer);
    }
    if (result_ != enum_result_state::success)
        co_return;
    character = OwnedCharacter(serial);  // it may have been replaced meanwhile
    if (character)
        after = LentSkill::ConvertRealSkillToEquipSkill(*character, after, skill_.active != nullptr);
    // skill_ stays as it is if the new code leads to no row.
    if (const AnySkill next = skill_.At(after))
        skill_ = next;
}

void UISkillUpgradeWindow::TellFailure(std::uint32_t raised, std::uint32_t wanted, std::uint32_t from) {
    const bool isShort = result_ == enum_result_state::error_less_item || result_ == enum_result_state::error_less_cost;
    if (raised > 0)
        CommonDialogManager::Open_Ok(FormatText(
            TextOf(isShort ? "DIC_SKILL_UPGRADE_CONTINUITY_ERROR_MSG_3" : "DIC_SKILL_UPGRADE_CONTINUITY_ERROR_MSG_2"),
            wanted, raised, from + raised, from));
    else
        CommonDialogManager::Open_Ok(
            TextOf(isShort ? "DIC_SKILL_UPGRADE_CANT_CONFIRM_MSG_2" : "DIC_SKILL_UPGRADE_CANT_CONFIRM_MSG_3"));
}

Routine UISkillUpgradeWindow::StartResultEffect() {
    const int effect =
        skill_.IsAtMaximum() ? Norwend::EffectID::LevelMaxSkillEffect : Norwend::EffectID::LevelUpSkillEffect;
    // The effect is waited for, so the battle power notice and Favorite() come after it.
    co_await UIOneShotFullScreenEffectWindow::PlayAndWait(effect, false);
    BattlePowerNotificationModel::Get().NotifyCharacter(currentCharacterSerial_);
    if (const auto window = WindowManager::GetWindow<CharacterWindow>())
        window->view->Favorite();
}
