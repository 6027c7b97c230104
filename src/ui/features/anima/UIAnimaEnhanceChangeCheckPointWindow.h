/*
 * Declares a window that collects one decision and leaves carrying it out to whoever opened it.
 * OpenFor is the only public way in; it stores the callback before the private Setup fills the
 * widgets. The chosen code waits in changeSkill_ until the change button passes it on.
 */
#pragma once
#include "models/anima/AnimaEnhanceModel.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIIcon;
class UIItemDataIcon;

// Exchanges the skill of an open checkpoint for another one of its group, which takes a thing of its own.
class UIAnimaEnhanceChangeCheckPointWindow : public WindowBase {
public:
    using Model = Norwend::Models::AnimaEnhanceModel;
    static void OpenFor(const Model::Character& character, const Model::Checkpoint& checkpoint,
                        const Callback<std::uint32_t>& requestChangeCheckPointSkill);

private:
    void Setup(const Model::Character& character, const Model::Checkpoint& checkpoint);
    void OnShown() override;
    void SetChangeSkill(std::uint32_t skillCode);  // 0: none yet
    void UpdateCanChangeState();
    void OnClickSelect();
    // Only reports the code and doesn't close the window. A code of 0 is kept out by the button,
    // which UpdateCanChangeState disables until a skill is chosen.
    void OnClickChange() { requestChangeCheckPointSkill_(changeSkill_); }
    void OnClickClose() { Close(); }

    Bound<UIIcon> currentSkillIcon{"currentSkillIcon"}, changeSkillIcon{"changeSkillIcon"};
    Bound<Label> currentSkillLabel{"currentSkillLabel"}, changeSkillLabel{"changeSkillLabel"},
        costItemLabel{"costItemLabel"}, warningLabel{"warningLabel"};
    Bound<UIItemDataIcon> costItemIcon{"costItemIcon"};
    Bound<Button> changeButton{"changeButton"};
    using Me = UIAnimaEnhanceChangeCheckPointWindow;
    Handler onClickSelect_{"OnClickSelect", this, &Me::OnClickSelect},
        onClickChange_{"OnClickChange", this, &Me::OnClickChange, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    Model::Character character_;
    // In both skill fields 0 stands for no skill.
    std::uint32_t skillGroupId_ = 0, currentSkill_ = 0, changeSkill_ = 0;
    Callback<std::uint32_t> requestChangeCheckPointSkill_;
};
