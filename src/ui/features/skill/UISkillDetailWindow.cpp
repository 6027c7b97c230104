/*
 * Shows one active or passive skill in detail and lets the user step to its other levels and
 * forms. Every way of setting it up runs Begin first, which resets the owner, the container and
 * the optional widgets, and then passes the skill to UpdateActiveSkillInfo or
 * UpdatePassiveSkillInfo. Those two set one of skillData_ and passiveSkillData_ and clear the
 * other, which later tells the buttons what kind is on display. A change of level or form goes
 * through the same two methods, so it redraws the level, the grid and the buttons.
 */
#include "UISkillDetailWindow.h"

#include <set>

#include "UISkillIconCell.h"
#include "UISkillParameterCell.h"
#include "core/constants/SEID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UISkillDetailWindow);

void UISkillDetailWindow::OnWake() {
    if (adjustLevelUpButton)
        adjustLevelUpButton->SetActionHoldPress(this, &UISkillDetailWindow::OnLevelUp);
    if (adjustLevelDownButton)
        adjustLevelDownButton->SetActionHoldPress(this, &UISkillDetailWindow::OnLevelDown);
}

// Resets what all set-ups share, so nothing of a skill shown earlier stays visible. It has to run
// before the skill is drawn, because drawing reads the container, the owner and the level stored
// here.
void UISkillDetailWindow::Begin(std::uint32_t characterSerial, Shared<const Character> info, bool isLibrary,
                                const Container& container, bool canAdjust) {
    currentCharacterSerial_ = characterSerial;
    currentCharacterInfo_ = info;
    isLibrary_ = isLibrary;
    skillContainer_ = container;
    const auto* owner = Owner();
    skillOwnerCharacterLevel_ = owner ? owner->Level : 1;
    UIUtility::SetActive(adjustLevelWidget, canAdjust);
    // The form buttons take their codes from the container, so without one they stay hidden even
    // where levels can be adjusted.
    UIUtility::SetActive(equipmentSkillSelectWidget, canAdjust && container);
    // SetUpPassiveSkill shows it again for a counter skill.
    UIUtility::SetActive(counterSkillRoot, false);
    const bool isLocked = container && container->comesWithRarity;
    UIUtility::SetActive(comesWithLabel, isLocked);
    if (isLocked)
        UIUtility::SetLabelText(comesWithLabel, WhenItComes(*container));
}
std::string UISkillDetailWindow::WhenItComes(const SkillContainer& locked) {
    return FormatText(TextOf("DIC_SKILL_COMES_WITH_RARITY"), locked.comesWithRarity);
}

// Character info that was passed in wins over the serial. The result can be null, and the pointer
// isn't the caller's to keep: in the first case it lives only as long as the shared info.
const UISkillDetailWindow::Character* UISkillDetailWindow::Owner() const {
    return currentCharacterInfo_ ? currentCharacterInfo_.get() : OwnedCharacter(currentCharacterSerial_);
}

// ---- Active skills

void UISkillDetailWindow::SetUpSkill(Skill selectedSkillData, std::uint32_t characterSerial,
                                     Shared<const Character> info, const Container& skillContainer) {
    Begin(characterSerial, info, false, skillContainer, false);
    // With a serial of 0 the base class gets no owner even if info is given; the character's skill
    // row still comes from info.
    UISkillDetailWindowBase::SetUpSkill(selectedSkillData, characterSerial ? Owner() : nullptr,
                                        info ? OrEmpty(info->Data).skill : nullptr);
    UpdateActiveSkillInfo(selectedSkillData);
    if (skillContainer)
        skillIconCell->SetEnhancedIcon(*skillContainer);
}
void UISkillDetailWindow::SetUpSkillLibrary(Skill selectedSkillData, std::uint32_t characterSerial,
                                            Shared<const Character> info, const Container& skillContainer) {
    Begin(characterSerial, info, true, skillContainer, true);
    UISkillDetailWindowBase::SetUpSkill(selectedSkillData, characterSerial ? Owner() : nullptr,
                                        info ? OrEmpty(info->Data).skill : nullptr);
    UpdateActiveSkillInfo(selectedSkillData);
}
// Passes neither info nor container, so levels can be adjusted but the form buttons stay hidden.
void UISkillDetailWindow::SetUpEquipmentSkill(Skill selectedSkillData, std::uint32_t characterSerial) {
    SetUpSkillLibrary(selectedSkillData, characterSerial, {}, {});
}
void UISkillDetailWindow::SetUpSummonedSkill(Skill selectedSkillData, std::uint32_t skillOwnerCharacterLevel,
                                             CharacterSkill skill) {
    Begin(0, {}, false, {}, false);
    // Has to stand between the two calls: Begin would overwrite the level, and
    // UpdateActiveSkillInfo already computes the parameters with it.
    skillOwnerCharacterLevel_ = skillOwnerCharacterLevel;
    SetUpSummonCharacterSkill(selectedSkillData, skill);
    UpdateActiveSkillInfo(selectedSkillData);
}

// The skill must not be null. It is stored before SetSkillSelectedState runs, which compares its
// code with each form.
void UISkillDetailWindow::UpdateActiveSkillInfo(Skill skill) {
    skillData_ = skill;
    passiveSkillData_ = nullptr;
    UpdateSkillInfoDisplay(*skill);
    ShowLevel(static_cast<std::uint32_t>(skill->level),
              static_cast<std::uint32_t>(SkillTableHelper::GetSkillMaxLevel(*skill)));
    DrawGrid(CreateSkillParameterList(*skill, Owner(), skillOwnerCharacterLevel_));
    SetSkillSelectedState();
}

// ---- Passive skills

// An evolution that leads back ends there.
static std::uint32_t MaximumLevelOf(UISkillDetailWindow::PassiveSkill skill) {
    // Follows evolutionCode until there is no row or a code comes up a second time, and returns
    // the level of the last new skill. For 1, 2, 3 and back to 2, inserting the second 2 fails and
    // the level of 3 is returned; without the set the loop would never end. The first skill must
    // not be null.
    std::set<std::uint32_t> known;
    for (auto next = skill; next && known.insert(next->code).second;
         next = PassiveSkillTableHelper::GetPassiveSkillData(skill->evolutionCode))
        skill = next;
    return skill->skillLevel;
}

void UISkillDetailWindow::SetUpPassiveSkill(PassiveSkill selectedSkillData, std::uint32_t characterSerial,
                                            Shared<const Character> info, bool isLibrary, const Container& container) {
    const bool isAncient = container && container->ancientSkill;
    // An ancient skill is shown without levels: it can't be adjusted even in the library, its
    // level is hidden and its grid stays empty.
    Begin(characterSerial, info, isLibrary, container, isLibrary && !isAncient);
    // Begin may just have shown these buttons, but forms are handled only for active skills.
    UIUtility::SetActive(equipmentSkillSelectWidget, false);
    UIUtility::SetActive(skillLevelRoot, !isAncient);
    UpdatePassiveSkillInfo(selectedSkillData);
    if (container)
        skillIconCell->SetEnhancedIcon(*container);
    // The passive row carries the code of the counter attack in its value, and a tap on the icon
    // looks up the attack by that same code.
    if (counterSkillIconCell && PassiveSkillTableHelper::IsCounterSkill(selectedSkillData->effectType)) {
        counterSkillIconCell->SetUp(
            {.code = PassiveSkillTableHelper::CodeInValue(*selectedSkillData), .activeSkill = true});
        UIUtility::SetActive(counterSkillRoot, true);
    }
    ResetViewPostion();
}

void UISkillDetailWindow::UpdatePassiveSkillInfo(PassiveSkill skill) {
    skillData_ = nullptr;
    passiveSkillData_ = skill;
    const bool isAncient = skillContainer_ && skillContainer_->ancientSkill;
    UpdatePassiveSkillInfoDisplay(*skill, isAncient);
    ShowLevel(PassiveSkillTableHelper::GetSkillLevel(*skill), MaximumLevelOf(skill));
    const auto parameters = CreateSkillParameterList(*skill);
    // An empty list is drawn rather than none, so that lines of a skill shown before don't stay in
    // the grid.
    DrawGrid(isAncient ? SkillParameterList() : parameters);
}

// The counter attack is a skill of its own.
void UISkillDetailWindow::OnTapCounterSkillIcon() {
    // Null while an active skill is on display or when the code has no row; the tap then does
    // nothing.
    const auto attack = passiveSkillData_
                            ? SkillTableHelper::GetSkillData(PassiveSkillTableHelper::CodeInValue(*passiveSkillData_))
                            : nullptr;
    if (!attack)
        return;
    WindowManager::CreateAndOpen<UISkillDetailWindow>(
        WindowIndex::SkillDetailWindow, {},
        [attack, serial = currentCharacterSerial_, info = currentCharacterInfo_,
         isLibrary = isLibrary_](UISkillDetailWindow& window) {
            // The new window keeps the mode of this one. In the library, info takes the place of
            // the serial, so the base class gets no owner, while Owner() still finds the character
            // through info.
            if (isLibrary)
                window.SetUpSkillLibrary(attack, info ? 0 : serial, info, {});
            else
                window.SetUpSkill(attack, serial, info, {});
        });
}

// ---- What it shows of both

void UISkillDetailWindow::ShowLevel(std::uint32_t level, std::uint32_t maximum) {
    skillLevelLabel->text = FormatText(TextOf("DIC_PARAM_LEVEL_FORMAT"), level);
    skillMaxLevelLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), maximum);
    // At level 1 of 5 only the button for up is enabled, at 5 of 5 only the one for down.
    if (adjustLevelUpButton)
        UIUtility::EnableButton(adjustLevelUpButton->UiButton(), level < maximum);
    if (adjustLevelDownButton)
        UIUtility::EnableButton(adjustLevelDownButton->UiButton(), level > 1);
}

void UISkillDetailWindow::DrawGrid(const SkillParameterList& parameters) {
    skillParameterCellList_.Show(skillParameterGrid, skillParameterCell, parameters,
                                 [](UISkillParameterCell& cell, const auto& parameter) { cell.SetUp(*parameter); });
}

// ---- Other levels and forms

template <class Find>
static auto AtOtherLevel(std::uint64_t code, int change, Find find) {
    // Levels are reached by adding to the code. The change is widened with its sign first, so that
    // -1 wraps correctly in unsigned arithmetic: 1003 becomes 1002.
    const std::uint64_t other = code + static_cast<std::uint64_t>(std::int64_t{change});
    const auto skill = find(other);
    // A neighbouring code may belong to a different skill, so the row counts only if
    // IsAdvanceSkill accepts the pair. Otherwise the result is null and AdjustLevel leaves the
    // display as it is.
    return SkillCode::IsAdvanceSkill(code, other) ? skill : nullptr;
}

void UISkillDetailWindow::AdjustLevel(int change) {
    if (skillData_) {
        if (const auto skill = AtOtherLevel(skillData_->code, change, &SkillTableHelper::GetSkillData))
            UpdateActiveSkillInfo(skill);
    } else if (passiveSkillData_) {
        if (const auto skill =
                AtOtherLevel(passiveSkillData_->code, change, &PassiveSkillTableHelper::GetPassiveSkillData))
            UpdatePassiveSkillInfo(skill);
    }
}

// Matches the order of the buttons: 0 is the base code, 1 that of rank 5, and any other index
// gives rank 6. A fourth button would need its own case here.
static std::uint64_t FormOf(const SkillContainer& container, std::size_t form) {
    return form == 0 ? container.code : form == 1 ? container.codeRank5 : container.codeRank6;
}

void UISkillDetailWindow::SetSkillSelectedState() {
    if (!skillContainer_)
        return;
    for (std::size_t i = 0; i < skillDetailButtons.size(); ++i) {
        const std::uint64_t form = FormOf(*skillContainer_, i);
        const bool isShown = SkillCode::IsAdvanceSkill(form, skillData_->code);
        // The form on display can't be chosen again, nor can one that has no row.
        UIUtility::EnableButton(skillDetailButtons.Get(i), !isShown && SkillTableHelper::GetSkillData(form));
        UIUtility::SetActive(skillDetailSelected.Get(i), isShown);
    }
}

void UISkillDetailWindow::ShowForm(std::size_t form) {
    if (!skillContainer_ || !skillData_)
        return;
    PlaySE(Sound::SEID::Decided);
    const std::uint64_t code = SkillCode::overrideSkillCode(skillData_->code, FormOf(*skillContainer_, form));
    // If the combined code has no row, the current form stays on display.
    if (const auto skill = SkillTableHelper::GetSkillData(code))
        UpdateActiveSkillInfo(skill);
}
