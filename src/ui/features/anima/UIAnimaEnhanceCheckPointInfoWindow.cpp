/*
 * Shows which skill an opened checkpoint holds, how often the character has that skill selected
 * and how often it may be, and leads on to the window that changes it. OpenFor fills the new
 * window's fields before SetUI reads them, and the same three values are handed on when the player
 * asks for a change.
 */
#include "UIAnimaEnhanceCheckPointInfoWindow.h"

#include "UIAnimaEnhanceChangeCheckPointWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/AnimaEnhanceSkillGroupData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAnimaEnhanceCheckPointInfoWindow);

using namespace Norwend::Zoz;

void UIAnimaEnhanceCheckPointInfoWindow::OpenFor(const Model::Character& character, const Model::Checkpoint& checkpoint,
                                                 const Callback<std::uint32_t>& requestChangeCheckPointSkill) {
    using Window = UIAnimaEnhanceCheckPointInfoWindow;
    // The checkpoint is captured by address and not copied, so the row has to outlive the window.
    WindowManager::CreateAndOpen<Window>([=, checkpoint = Ptr(&checkpoint)](Window& window) {
        window.character_ = character;
        window.checkpoint_ = checkpoint;
        window.requestChangeCheckPointSkill_ = requestChangeCheckPointSkill;
        window.SetUI();
    });
}

void UIAnimaEnhanceCheckPointInfoWindow::SetUI() {
    // A checkpoint without an opened skill gives 0, and the lookups below then work with that
    // code.
    const std::uint32_t code = Model::FindOpened(*character_, checkpoint_->checkpointCode).value_or(0);
    const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(code);
    icon->Set(OrEmpty(skill).icon);
    descriptionLabel->text = Model::GetAnimaEnhanceSkillName(character_.get(), skill);
    std::uint32_t limit = 0;
    // The first matching row with a maximum above 0 decides: with maxima 0, 3 and 5 for this code
    // the limit is 3. Without a match the label reads "/ 0".
    for (const auto& row : AnimaEnhanceTableHelper::GetAnimaEnhanceSkillDataList(checkpoint_->skillGroupId))
        if (row.passiveSkillCode == code && !limit)
            limit = row.selectableMaxCount;
    openedLabel->text = std::to_string(Model::SumSkillSelectedCount(code, *character_));
    limitLabel->text = "/ " + std::to_string(limit);
}

void UIAnimaEnhanceCheckPointInfoWindow::OnClickChange() {
    UIAnimaEnhanceChangeCheckPointWindow::OpenFor(character_, *checkpoint_, requestChangeCheckPointSkill_);
}
