/*
 * Turns touches on a skill's picture into callbacks carrying the skill last given to SetUp, while
 * the end of a press raises onReleased without one.
 */
#include "UISkillIconButton.h"

#include "UISkillIconCell.h"
#include "engine/ComponentType.h"
#include "ui/widgets/UILongTapComponent.h"

COMPONENT(UISkillIconButton);

void UISkillIconButton::OnWake() {
    longTap->Pressed.Add(this, &UISkillIconButton::OnPressed);
    longTap->LongTapped.Add(this, &UISkillIconButton::OnLongTapped);
}
void UISkillIconButton::OnPressed(bool isPressed) {
    if (!isPressed)
        onReleased();
}

void UISkillIconButton::SetUp(const SkillContainer& skill, bool locked) {
    skill_ = skill;
    skillIcon->SetUp(skill, locked);
}
