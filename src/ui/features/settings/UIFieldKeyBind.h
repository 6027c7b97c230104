#pragma once
#include "core/WindowIndex.h"
#include "core/input/FieldActionType.h"
#include "engine/KeyCode.h"
#include "ui/widgets/KeyInfo.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;

class UIFieldKeyInfo : public KeyInfo<Norwend::Zoz::FieldActionType> {};

// Where the player chooses the keys of the field. What he changes holds at once, and for good once he has decided.
class UIFieldKeyBind : public WindowBase {
public:
    bool IsWaitInputKey() const { return selectedActionType != FieldActionType::None; }
    std::string GetFieldActionText(FieldActionType type) const;
    std::vector<FieldActionType> UsingKeyCodes() const override;  // all: nobody else acts on what is pressed here

protected:
    bool HighPriority() const override { return true; }

private:
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnLateFrame() override;

    void OpenKeyBingDialog(FieldActionType type);
    void WaitFor(FieldActionType type);
    void Bind(KeyCode key);
    std::string TextOfDuplicates(const std::vector<FieldActionType>& actions) const;
    void TellOfDuplicates(const std::vector<FieldActionType>& actions) const;
    void GiveUp();  // what he has changed
    void UpdateLabels();
    void OnClick_Reset();
    void OnClick_Initialize();
    void OnClick_Decision();
    void OnClickClose();

    BoundList<UIFieldKeyInfo> uiKeyInfos{"uiKeyInfos", 23};
    Bound<Button> usualButton{"usualButton"}, undoButton{"undoButton"};
    Handler onReset_{"OnClick_Reset", this, &UIFieldKeyBind::OnClick_Reset},
        onInitialize_{"OnClick_Initialize", this, &UIFieldKeyBind::OnClick_Initialize},
        onDecision_{"OnClick_Decision", this, &UIFieldKeyBind::OnClick_Decision};
    BackHandler onClickClose_{"OnClickClose", this, &UIFieldKeyBind::OnClickClose};
    WhileShown screen_{this, {WindowIndex::OptionMenuWindow}};

    FieldActionType selectedActionType = FieldActionType::None;  // waits for its key
};
