#pragma once
#include "SkillContainer.h"
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class UILongTapComponent;
class UISkillIconCell;

// A skill's picture: a tap leads to its details, a long one tells its name.
class UISkillIconButton : public NorwendBehaviour {
public:
    Bound<UISkillIconCell> skillIcon{"skillIcon"};
    Bound<UILongTapComponent> longTap{"longTap"};
    Callback<const SkillContainer&> onSkillIconSelected;
    Callback<const SkillContainer&> onLongTap;  // it is held
    Callback<> onReleased;

    void SetUp(const SkillContainer& skill, bool locked);

private:
    void OnWake() override;
    void OnPressed(bool isPressed);
    void OnLongTapped() { onLongTap(skill_); }
    void OnSelectSkill() { onSkillIconSelected(skill_); }
    Handler onSelectSkill_{"OnSelectSkill", this, &UISkillIconButton::OnSelectSkill};
    SkillContainer skill_;
};
