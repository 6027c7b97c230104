#pragma once
#include "battle/norwend/NorwendBattleInputController.h"
#include "ui/widgets/KeyInfo.h"

class NorwendBattleKeyInfo : public KeyInfo<NorwendBattleActionType> {};

// Where the player chooses the keys of battles between Norwends. The next one that he presses counts; Backspace takes
// the old one away.
class NorwendBattleActionKeyBind : public NorwendBehaviour {
public:
    using Action = NorwendBattleActionType;
    static bool CanCloseKeyBind() { return NorwendBattleInputController::GetInstance().IsAllValid(); }

private:
    void OnShown() override;
    void OnHidden() override;
    void OnLateFrame() override;
    void WaitFor(Action action);
    void UpdateLabels();
    void TellOfLostKey(KeyCode key) const;
    void OnClick_Cancel() { WaitFor(Action::None); }
    void OnClick_ClearKeyBind();

    BoundList<NorwendBattleKeyInfo> keys{"keys", 21};
    Bound<SceneObject> inputMessageObject{"inputMessageObject"};
    Handler onCancel_{"OnClick_Cancel", this, &NorwendBattleActionKeyBind::OnClick_Cancel, Absent},
        onClear_{"OnClick_ClearKeyBind", this, &NorwendBattleActionKeyBind::OnClick_ClearKeyBind, Absent};
    Action selectedActionType = Action::None;
};
