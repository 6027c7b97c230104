#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/DateTime.h"
#include "masterdata/Forward.h"

class Button;
class Label;
namespace NorwendData {
struct BattleTableData;
}

// The way out of a battle, as far as it allows one.
class UIActionEscape : public NorwendBehaviour {
    enum class EscapeType { CanEscape, TimeEscape, NeverEscape };
    void OnFirstFrame() override;
    void OnWake() override;
    void OnFrame() override;
    void DontEscape(std::uint32_t escapeFlag);
    void OnStartBoss(const NorwendData::BattleTableData& battle);
    void Allow();
    void OnClickEscape();

    Bound<Button> escapeButton{"escapeButton"};
    EscapeType escapeType_ = EscapeType::CanEscape;
    DateTime startTime_;
    Handler onClickEscape_{"OnClickEscape", this, &UIActionEscape::OnClickEscape};
};

// Whether the player's people use their skills by themselves: yes, no, or as soon as they can.
class UIActionAutoSkillButton : public NorwendBehaviour {
    void OnShown() override;
    void SwitchAiMode(std::uint32_t mode);
    void SetButtonMode();
    Routine Explain(std::uint32_t mode);
    void OnClickSkillOn();
    void OnClickSkillOff();
    void OnClickSkillHaste();

    Setting<bool> checkIsGetNorwend{"checkIsGetNorwend"};  // who has no Norwend yet doesn't see it
    Bound<SceneObject> enabledButton{"enabledButton"}, disabledButton{"disabledButton"}, hasteButton{"hasteButton"};
    Bound<SceneObject> explanation{"explanation"};  // of what was chosen last
    Bound<Label> explanationLabel{"explanationLabel"};
    RoutineHandle explaining_;
    Handler onClickSkillOn_{"OnClickSkillOn", this, &UIActionAutoSkillButton::OnClickSkillOn};
    Handler onClickSkillOff_{"OnClickSkillOff", this, &UIActionAutoSkillButton::OnClickSkillOff};
    Handler onClickSkillHaste_{"OnClickSkillHaste", this, &UIActionAutoSkillButton::OnClickSkillHaste};
};

// Whether the view looks for what is interesting.
class UIActionAutoCamera : public NorwendBehaviour {
    void OnShown() override { ChangeEnable(); }
    void ChangeEnable();
    void OnClickAutoCamera();
    Bound<SceneObject> btnEnable{"btnEnable"}, btnDisable{"btnDisable"};
    Handler onClickAutoCamera_{"OnClickAutoCamera", this, &UIActionAutoCamera::OnClickAutoCamera};
};

// Chooses everybody for the next order, or nobody.
class UIActionAllTargetlButton : public NorwendBehaviour {
    void OnFrame() override;
    void OnClickAllSelect();
    void OnClickAllCancel();
    Bound<SceneObject> enabledButton{"enabledButton"}, disabledButton{"disabledButton"};
    Handler onClickAllSelect_{"OnClickAllSelect", this, &UIActionAllTargetlButton::OnClickAllSelect};
    Handler onClickAllCancel_{"OnClickAllCancel", this, &UIActionAllTargetlButton::OnClickAllCancel};
};
