#pragma once
#include "core/NorwendBehaviour.h"

// Sends the autopilot to a place of the map: the next tap on it chooses where.
class MapAutopilot : public NorwendBehaviour {
public:
    void Setup();  // the map has opened
    bool IsAutopilotTargetting() const { return isTargeting_; }
    void SetAutopilotAreaTargetingMode(bool state);
    void Activate(Vector3 place);

private:
    void OnClickAutopilotBattle() { SetAutopilotAreaTargetingMode(true); }
    void OnClickAutopilotAbort();
    void OnClickOptionMenu();

    Bound<SceneObject> autopilotContainer{"autopilotContainer"}, autopilotButton{"autopilotButton"},
        autopilotAbortButton{"autopilotAbortButton"}, autopilotAreaTargetingLabel{"autopilotAreaTargetingLabel"},
        walkHint{"walkHint", Absent};  // what a tap does otherwise
    Handler onBattle_{"OnClickAutopilotBattle", this, &MapAutopilot::OnClickAutopilotBattle, Absent},
        onAbort_{"OnClickAutopilotAbort", this, &MapAutopilot::OnClickAutopilotAbort, Absent},
        onOptions_{"OnClickOptionMenu", this, &MapAutopilot::OnClickOptionMenu, Absent};
    bool isTargeting_ = false;
    bool comesBack_ = false;  // from the options, and chooses the place then
};
