/*
 * Declares the option window: its bound controls, the handlers of its buttons and the steps
 * between them. A caller uses OpenAt, or creates the window and calls SetUp himself. Clicks on
 * tabs go to RequestChangeTag, clicks that lead elsewhere go to LeaveFor. Beside the controls the
 * window remembers the open tab and the action that starts the HUD edit, while unsaved changes
 * stay in the controls themselves.
 */
#pragma once
#include <functional>

#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIOptionSettingSlider;
class UIOptionSettingToggleGroup;

// How the player wants to see and drive in battles between Norwends, and how much help he wants. It counts once he has
// agreed to save it.
class NorwendBattleOptionMenu : public WindowBase {
public:
    // The values serve as indexes into tabRoots, so their order and number have to match the three
    // panels and tabs.
    enum class OptionPanelTag { General, PCKeyBind, Assistant };
    static void OpenAt(OptionPanelTag tag);  // from outside of a battle
    void SetUp(bool showHudEditButton, const Callback<>& startHudEditAction);
    // Without force a request for the current tag does nothing; with it the panels are shown
    // again. Either way incomplete key bindings can hold the player on PCKeyBind.
    void RequestChangeTag(OptionPanelTag tag, bool force);

private:
    void OnShown() override;
    void OnHidden() override;
    // Defined in the .cpp, so only code there can use it. It is const although its visitors may
    // write to controls and config, which they get by reference.
    template <class F>
    void ForEachOption(F visit) const;
    void ShowSettings();
    bool IsChangesValueAny() const;
    void SaveSettings();
    void LeaveFor(const std::function<void()>& next);
    void ShowAssistant();

    // False means that the player has already been told why he can't leave the open tab.
    bool CanLeaveTab() const;
    void OnClickTab();
    void OnClickAssistantButton();
    void OnClickStartHudEdit();
    void OnClickRequestSucide();
    void OnClickDebugOptionMenu();
    void OnClickClose();

    BoundList<SceneObject> tabRoots{"tabRoots", 3};  // by OptionPanelTag, as the tabs
    Bound<SceneObject> customizeHudRoot{"customizeHudRoot"}, sucideButtonObj{"sucideButtonObj"},
        developerRoot{"developerRoot", Absent};
    BoundList<class Toggle> tabs{"tabs", 3};
    Bound<Label> battleKeyLabel{"battleKeyLabel"}, assistantDescriptionLabel{"assistantDescriptionLabel"};
    // ShowAssistant reads these texts back for its list, so they have to be filled before it runs.
    BoundList<Label> assistantNameLabels{"assistantNameLabels", 3};
    Bound<UIOptionSettingSlider> normalCameraHorizontalSensitivitySlider{"normalCameraHorizontalSensitivitySlider"},
        normalCameraVerticalSensitivitySlider{"normalCameraVerticalSensitivitySlider"},
        sniperCameraHorizontalSensitivitySlider{"sniperCameraHorizontalSensitivitySlider"},
        sniperCameraVerticalSensitivitySlider{"sniperCameraVerticalSensitivitySlider"};
    using Toggles = Bound<UIOptionSettingToggleGroup>;
    Toggles cameraHorizontalReverseToggle{"cameraHorizontalReverseToggle"},
        cameraVerticalReverseToggle{"cameraVerticalReverseToggle"}, realTimeTipsToggle{"realTimeTipsToggle"},
        alternateJoystickToggle{"alternateJoystickToggle"}, decorationDisplayToggle{"decorationDisplayToggle"},
        assistantSetToggle{"assistantSetToggle"}, noneFireButtonToggle{"noneFireButtonToggle"},
        allowChangeTargetInReticleToggle{"allowChangeTargetInReticleToggle"},
        fullAutoFireModeToggle{"fullAutoFireModeToggle"}, autoAimAtBattleStartToggle{"autoAimAtBattleStartToggle"};
    Handler onClickTab_{"OnClickTab", this, &NorwendBattleOptionMenu::OnClickTab, Absent},
        onClickAssistantButton_{"OnClickAssistantButton", this, &NorwendBattleOptionMenu::OnClickAssistantButton,
                                Absent},
        onClickStartHudEdit_{"OnClickStartHudEdit", this, &NorwendBattleOptionMenu::OnClickStartHudEdit},
        onClickRequestSuicide_{"OnClickRequestSucide", this, &NorwendBattleOptionMenu::OnClickRequestSucide},
        onClickDebug_{"OnClickDebugOptionMenu", this, &NorwendBattleOptionMenu::OnClickDebugOptionMenu, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &NorwendBattleOptionMenu::OnClickClose};
    WhileShown screen_{this, {WindowIndex::NorwendBattleCountDownWindow}};  // which would lie over them
    OptionPanelTag currentTag_ = OptionPanelTag::General;
    Callback<> onStartHudEdit_;
};
