#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class UINotificationBadgeController;

namespace Norwend::Models {
class UserFlagCategory;
}

// What the player has at hand in the field: the autopilot, the end of a walk, the camera, the stick under his finger,
// and small buttons that open windows.
class FieldMenuControls : public NorwendBehaviour {
public:
    void OnClickAutoMoveOff();
    void UpdateMovePadStatus();
    void ChangeAutoMoveCameraColor();
    void UpdateTutorialSkipBtn();
    void ShowFirstSteps();

private:
    void OnShown() override;
    void OnHidden() override;
    void SetAutopilotIndicatorStatus();
    void SetAutopilotMode(bool battle, bool material);
    void OnAutoMoveStart();
    void OnAutoMoveStop() { ShowAutoMove(false); }
    void ShowAutoMove(bool isWalking);
    void UpdateChatBadge();
    void OnUpdateTutorialFlags(Norwend::Models::UserFlagCategory& flags);
    void OnInputDirectMove(bool released, Vector2 origin, Vector2 direction, float power);

    void OnClickAutopilotModeBattleSwitch();
    void OnClickAutopilotModeMaterialSwitch();
    void OnClickAutopilotOff();
    void OnClickOpenAutopilotOption();
    void OnClickAutoUIDelete();
    void OnClickAutoMoveCamera();
    void OnClickCameraPositionRefresh();
    void OnClickEmotion();
    void OnClickChat();
    void OnClickFieldParty();
    void OnClickEventAchieved();
    void OnClickBeginnerMission();
    void OnClickGetRareItemInformation();
    void ShowAutoSearch();
    void OnClickAutoSearchStart();
    void OnClickAutoSearchResult();
    void ShowAutoSearchResult();
    void OnClickWarHistory();
    void OnClickEnelgySaving();
    void OnClickTutorialSkipBtn();
    void ShowEventAchieved();

    Bound<SceneObject> AutopilotIndicator{"AutopilotIndicator"},
        AutopilotModeBattleOnObject{"AutopilotModeBattleOnObject"},
        AutopilotModeMaterialOnObject{"AutopilotModeMaterialOnObject"};
    Bound<Label> AutopilotIndicatorLabel{"AutopilotIndicatorLabel"}, autopilotWaitingLabel{"autopilotWaitingLabel"};
    Bound<SceneObject> autoMoveStopButton{"autoMoveStopButton"}, autoUIDeleteButton{"autoUIDeleteButton"};
    Bound<SceneObject> autoMoveCameraButtonOn{"autoMoveCameraButtonOn"},
        autoMoveCameraButtonOff{"autoMoveCameraButtonOff"};
    Bound<SceneObject> transDirectMovePadRoot{"transDirectMovePadRoot"}, transDirectMovePad{"transDirectMovePad"};
    Bound<SceneObject> tutorialSkipBtnObject{"tutorialSkipBtnObject"}, getRareItemInformation{"getRareItemInformation"},
        beginnerMissionButtonObj{"beginnerMissionButtonObj"}, eventAchievedObject{"eventAchievedObject"},
        warHistoryRootObject{"warHistoryRootObject"}, AutoSearchModeStartObject{"AutoSearchModeStartObject"},
        autoSearchResultButton{"autoSearchResultButton"};
    Bound<UINotificationBadgeController> chatNotificationControler{"chatNotificationControler"},
        eventAchievedBadge{"eventAchievedBadge"};
    using Me = FieldMenuControls;
    Handler onBattle_{"OnClickAutopilotModeBattleSwitch", this, &Me::OnClickAutopilotModeBattleSwitch},
        onMaterial_{"OnClickAutopilotModeMaterialSwitch", this, &Me::OnClickAutopilotModeMaterialSwitch},
        onAutopilotOff_{"OnClickAutopilotOff", this, &Me::OnClickAutopilotOff},
        onAutopilotOption_{"OnClickOpenAutopilotOption", this, &Me::OnClickOpenAutopilotOption},
        onAutoMoveOff_{"OnClickAutoMoveOff", this, &Me::OnClickAutoMoveOff},
        onPhoto_{"OnClickAutoUIDelete", this, &Me::OnClickAutoUIDelete},
        onCamera_{"OnClickAutoMoveCamera", this, &Me::OnClickAutoMoveCamera},
        onCameraReset_{"OnClickCameraPositionRefresh", this, &Me::OnClickCameraPositionRefresh},
        onEmotion_{"OnClickEmotion", this, &Me::OnClickEmotion}, onChat_{"OnClickChat", this, &Me::OnClickChat},
        onParty_{"OnClickFieldParty", this, &Me::OnClickFieldParty},
        onEvent_{"OnClickEventAchieved", this, &Me::OnClickEventAchieved},
        onBeginner_{"OnClickBeginnerMission", this, &Me::OnClickBeginnerMission},
        onRareItem_{"OnClickGetRareItemInformation", this, &Me::OnClickGetRareItemInformation},
        onSearch_{"OnClickAutoSearchStart", this, &Me::OnClickAutoSearchStart},
        onSearchResult_{"OnClickAutoSearchResult", this, &Me::OnClickAutoSearchResult},
        onWarHistory_{"OnClickWarHistory", this, &Me::OnClickWarHistory},
        onEnergy_{"OnClickEnelgySaving", this, &Me::OnClickEnelgySaving},
        onSkip_{"OnClickTutorialSkipBtn", this, &Me::OnClickTutorialSkipBtn};
};
