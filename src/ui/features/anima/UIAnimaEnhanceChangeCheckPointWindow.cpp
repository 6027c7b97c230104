/*
 * Lets the player swap the skill of a checkpoint and shows what that costs. OpenFor creates the
 * window and hands the data to Setup, which shows the current skill and starts without a
 * replacement. The selection window reports its choice to SetChangeSkill. That and every inventory
 * update end in UpdateCanChangeState, which alone decides on the button and the warning.
 */
#include "UIAnimaEnhanceChangeCheckPointWindow.h"

#include "UIAnimaEnhanceSelectSkillWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAnimaEnhanceChangeCheckPointWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIAnimaEnhanceChangeCheckPointWindow::OpenFor(const Model::Character& character,
                                                   const Model::Checkpoint& checkpoint,
                                                   const Callback<std::uint32_t>& requestChangeCheckPointSkill) {
    // Captures the checkpoint as a pointer, so the row isn't copied and must still exist when the
    // window is set up. The character and the callback are copied into the lambda.
    WindowManager::CreateAndOpen<Me>([=, checkpoint = Ptr(&checkpoint)](Me& window) {
        window.requestChangeCheckPointSkill_ = requestChangeCheckPointSkill;
        window.Setup(character, *checkpoint);
    });
}

// No inventory entry counts as 0 owned.
static std::uint32_t OwnedCostItems() {
    const auto owned = AnimaEnhanceModel::GetChangeCheckPointEffectItemInventoryInfo();
    return owned ? owned->Count : 0;
}

void UIAnimaEnhanceChangeCheckPointWindow::Setup(const Model::Character& character,
                                                 const Model::Checkpoint& checkpoint) {
    character_ = character;
    skillGroupId_ = checkpoint.skillGroupId;
    // Becomes 0 when the checkpoint isn't among the opened ones. The icon below then comes from an
    // empty row if no skill is found.
    currentSkill_ = Model::FindOpened(*character, checkpoint.checkpointCode).value_or(0);
    const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(currentSkill_);
    currentSkillIcon->Set(OrEmpty(skill).icon);
    currentSkillLabel->text = Model::GetAnimaEnhanceSkillName(character.get(), skill);
    if (const auto item = Model::GetChangeCheckPointEffectItemData()) {
        costItemIcon->SetupWithPossessionCount(*item, OwnedCostItems());
        costItemLabel->text = FormatText(TextOf("DIC_ANIMAENHANCE_CHANGE_COST_DESCRIPTION"), item->name);
    }
    // Shows the prompt in place of a skill and, through UpdateCanChangeState, sets the button and
    // the warning from the start.
    SetChangeSkill(0);
}

void UIAnimaEnhanceChangeCheckPointWindow::SetChangeSkill(std::uint32_t skillCode) {
    changeSkill_ = skillCode;
    const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(skillCode);
    UIUtility::SetActive(changeSkillIcon, static_cast<bool>(skill));
    if (skill)
        changeSkillIcon->Set(skill->icon);
    // Without a skill the label serves as the invitation to select one.
    changeSkillLabel->text = skill ? Model::GetAnimaEnhanceSkillName(character_.get(), skill)
                                   : TextOf("DIC_ANIMAENHANCE_CHANGE_SELECT_SKILL_BUTTON");
    UpdateCanChangeState();
}

void UIAnimaEnhanceChangeCheckPointWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::UpdateCanChangeState);
}
// Needs a chosen skill and at least one cost item. If both are missing, the warning names the
// skill first; the lack of items is shown only once a skill is chosen.
void UIAnimaEnhanceChangeCheckPointWindow::UpdateCanChangeState() {
    const bool isPossible = changeSkill_ && OwnedCostItems();
    warningLabel->text = isPossible ? ""
                                    : TextOf(changeSkill_ ? "DIC_ANIMAENHANCE_CHANGE_LACK_COST_LABEL"
                                                          : "DIC_ANIMAENHANCE_CHANGE_ERROR_SKILL_NOT_SELECTED");
    UIUtility::EnableButton(changeButton, isPossible);
}

// The current skill goes along with the group, and the choice comes back through SetChangeSkill.
void UIAnimaEnhanceChangeCheckPointWindow::OnClickSelect() {
    UIAnimaEnhanceSelectSkillWindow::OpenFor(character_, skillGroupId_, currentSkill_, {this, &Me::SetChangeSkill});
}
