#pragma once
#include "NorwendBattleHUDPart.h"

class Label;
class ProgressBar;
class UINorwendBattleConquestAreaInfo;

// How the battle stands: the scores of the teams, who holds how much of the field, and the area that the player is in.
// Who watches chooses here whom and how.
class NorwendBattleHUDScore : public NorwendBattleHUDPart {
public:
    void Setup();                             // the battle is known
    void TellLesson(const std::string& aim);  // what somebody who explains wants next; empty: nothing
    void OnTapScore();

private:
    void OnShown() override;
    void TellAim();
    void ShowAim();
    void UpdateTeamScore();
    void UpdateBattleSituationBar();
    void OnSelfNorwendJoinConquestArea(bool join, std::uint32_t areaId);
    void OnChangeCameraMode(NorwendBattleCameraMode mode);
    void OnClickSwitchVisitorCameraMode();
    void OnClickFollowNextTarget();
    void OnClickFollowPrevTarget();

    Bound<SceneObject> allyTeamScoreObjRoot{"allyTeamScoreObjRoot"}, enemyTeamScoreObjRoot{"enemyTeamScoreObjRoot"},
        aimPlate{"aimPlate"};
    Bound<Label> selfTeamScoreLabel{"selfTeamScoreLabel"}, enemyTeamScoreLabel{"enemyTeamScoreLabel"},
        currentCameraModeLabel{"currentCameraModeLabel"}, aimLabel{"aimLabel"};
    Bound<ProgressBar> battleSituationBar{"battleSituationBar"};
    Bound<UINorwendBattleConquestAreaInfo> currentUIConquestInfo{"currentUIConquestInfo"};
    BoundList<SceneObject> changeVititTargetObjects{"changeVititTargetObjects", 2};
    BoundList<SceneObject> visitorShowObjects{"visitorShowObjects", 1}, visitorHideObjects{"visitorHideObjects", 1};
    Handler onTapScore_{"OnTapScore", this, &NorwendBattleHUDScore::OnTapScore, Absent},
        onClickSwitchVisitorCameraMode_{"OnClickSwitchVisitorCameraMode", this,
                                        &NorwendBattleHUDScore::OnClickSwitchVisitorCameraMode, Absent},
        onClickFollowNextTarget_{"OnClickFollowNextTarget", this, &NorwendBattleHUDScore::OnClickFollowNextTarget,
                                 Absent},
        onClickFollowPrevTarget_{"OnClickFollowPrevTarget", this, &NorwendBattleHUDScore::OnClickFollowPrevTarget,
                                 Absent};
    Following area_;  // that is shown
    std::uint32_t shownArea_ = 0;
    std::string lesson_;
};
