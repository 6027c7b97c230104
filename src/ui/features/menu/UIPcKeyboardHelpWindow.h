#pragma once
#include "core/input/FieldActionType.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollPageController;

// The key that does something in the field, as the player has chosen it.
class UIKeyOfAction : public NorwendBehaviour {
private:
    void OnShown() override;
    Setting<Norwend::Zoz::FieldActionType> action{"action"};
    Bound<Label> keyLabel{"keyLabel"};
};

// What the keyboard is for in the field, page by page.
class UIPcKeyboardHelpWindow : public WindowBase {
public:
    static void Show();
    void Open() override;
    void Close() override;
    void SetUp();
    std::vector<FieldActionType> UsingKeyCodes() const override {
        return {FieldActionType::Help, FieldActionType::ExpandMap, FieldActionType::Chat1, FieldActionType::Chat2};
    }

protected:
    bool HighPriority() const override { return true; }

private:
    void OnFrame() override;
    void OnClickClose() { Close(); }

    BoundList<SceneObject> pages{"pages", 3};
    Bound<ScrollPageController> pageController{"pageController"};
    BackHandler onClickClose_{"OnClickClose", this, &UIPcKeyboardHelpWindow::OnClickClose};
    WhileShown screen_{this, {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements}};
};
