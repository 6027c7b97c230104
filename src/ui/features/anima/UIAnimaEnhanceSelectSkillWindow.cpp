/*
 * Offers the skills of a group and hands the chosen code to the callback. Setup turns the group's
 * rows into choices and leaves out those that make no sense for this character, the cells draw
 * each choice with its remaining count, and OnClickConfirm reads the selection back. A used-up
 * choice stays visible but can't be selected.
 */
#include "UIAnimaEnhanceSelectSkillWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/AnimaEnhanceSkillGroupData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/enum_effecttype.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAnimaEnhanceSelectSkillCell);
COMPONENT(UIAnimaEnhanceSkillList);
COMPONENT(UIAnimaEnhanceSelectSkillWindow);

using namespace Norwend::Zoz;
using Norwend::Models::AnimaEnhanceModel;
using Effect = Norwend::Network::mission_protocol::enum_effecttype;

// Can use choice.skill directly because Setup leaves out rows without a skill.
void UIAnimaEnhanceSelectSkillCell::Draw(const Row& row) {
    const auto& choice = row.Data;
    skillIcon->Set(choice.skill->icon);
    skillNameLabel->text = AnimaEnhanceModel::GetAnimaEnhanceSkillName(choice.character.get(), choice.skill);
    // The test keeps the unsigned subtraction from wrapping: 1 selected of 3 leaves 2, while 3
    // selected of 2 leaves 0 and not a huge number.
    const std::uint32_t left = choice.IsFree() ? choice.maxCount - choice.selectedCount : 0;
    selectableCountLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), left, choice.maxCount);
    UIUtility::SetActive(usedUp, !choice.IsFree());
    // Only of a passive skill there is more to tell.
    UIUtility::SetActive(detailButtonObj,
                         choice.IsFree() && choice.skill->effectType == Effect::sp_passive_skill_levelup);
}
void UIAnimaEnhanceSelectSkillCell::OnClickDetail() {
    const auto& choice = ShownRow()->Data;
    AnimaEnhanceModel::OpenLookSkillUpgradeDiffWindow(*choice.character, *choice.skill);
}

void UIAnimaEnhanceSelectSkillWindow::OpenFor(const Model::Character& character, std::uint32_t skillGroupId,
                                              std::uint32_t currentSkill, const OnConfirm& onConfirmCallBack) {
    // All arguments are captured by value, so the window doesn't depend on the caller's variables.
    WindowManager::CreateAndOpen<UIAnimaEnhanceSelectSkillWindow>([=](UIAnimaEnhanceSelectSkillWindow& window) {
        window.onConfirmCallBack_ = onConfirmCallBack;
        window.Setup(character, skillGroupId, currentSkill);
    });
}

// A skill can't be made better that the character hasn't.
void UIAnimaEnhanceSelectSkillWindow::Setup(const Model::Character& character, std::uint32_t skillGroupId,
                                            std::uint32_t currentSkill) {
    const auto owned = static_cast<double>(character->CharacterPassiveSkills().size());
    std::vector<AnimaEnhanceSkillChoice> choices;
    for (const auto& row : AnimaEnhanceTableHelper::GetAnimaEnhanceSkillDataList(skillGroupId)) {
        const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(row.passiveSkillCode);
        // For a level-up skill effectValue acts as a place, counted from 1, among the character's
        // skills. With 2 skills owned, value 2 passes because 1 < 2, and value 3 is dropped
        // because 2 < 2 fails. Other kinds of skill skip this test.
        if (skill && skill->code != currentSkill &&
            (skill->effectType != Effect::sp_passive_skill_levelup || skill->effectValue - 1 < owned))
            choices.push_back(
                {character, skill, Model::SumSkillSelectedCount(skill->code, *character), row.selectableMaxCount});
    }
    // Set before the list is filled, so that the rule holds from the first row on.
    skillList->CanSelect = {this, [](const AnimaEnhanceSkillChoice& choice) { return choice.IsFree(); }};
    skillList->Setup(choices, 1);
}

void UIAnimaEnhanceSelectSkillWindow::OnClickConfirm() {
    // Without a selection the window stays open and only a message appears. Otherwise the first
    // selected item counts.
    const auto chosen = skillList->SelectingItems();
    if (chosen.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_ANIMAENHANCE_ERROR_NOT_SELECT_SKILL"));
    // Closes first, so that this window is out of the way when the receiver of the code acts.
    Close();
    CallOnce(onConfirmCallBack_, chosen.front().skill->code);
}
