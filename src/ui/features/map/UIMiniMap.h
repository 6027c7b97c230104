#pragma once
#include "core/NorwendBehaviour.h"

class Panel;
class Sprite;
class UIFieldMap;

// The surroundings of the player's character in a corner of the display, which turn with the camera. A tap on them
// opens the whole map; beside them are the shortest ways to a warp, the autopilot and a view from behind.
class UIMiniMap : public NorwendBehaviour {
public:
    Bound<SceneObject> frameButton{"frameButton"};
    Bound<UIFieldMap> fieldMap{"fieldMap"};
    static void LookAhead();  // from behind the player

private:
    void OnWake() override;
    void OnShown() override;
    void OnFrame() override;
    void SetDispalyArea(float radiusWorld);
    void UpdateShortcutButtons();
    void OnClickFrame();
    void OnClickWarp();
    void OnClickAutopilot();
    void OnClickCameraReset() { LookAhead(); }

    Bound<Panel> mapClippingPanel{"mapClippingPanel"};
    Bound<SceneObject> mapPivot{"mapPivot"}, northMarkerPivot{"northMarkerPivot"},
        northMarkerSprite{"northMarkerSprite"};
    Bound<SceneObject> warpButtonObject{"warpButtonObject"}, autopilotRootObject{"autopilotRootObject"};
    Bound<Sprite> autopilotSprite{"autopilotSprite"};
    Setting<std::string> autopilotBattleAndMaterialSpriteName{"autopilotBattleAndMaterialSpriteName"},
        autopilotMaterialOnlySpriteName{"autopilotMaterialOnlySpriteName"},
        autopilotBattleOnlySpriteName{"autopilotBattleOnlySpriteName"},
        autopilotOffSpriteName{"autopilotOffSpriteName"};
    Vector2 size_;  // of its view, which depends on the screen
    Handler onFrame_{"OnClickFrame", this, &UIMiniMap::OnClickFrame},
        onWarp_{"OnClickWarp", this, &UIMiniMap::OnClickWarp},
        onAutopilot_{"OnClickAutopilot", this, &UIMiniMap::OnClickAutopilot},
        onCameraReset_{"OnClickCameraReset", this, &UIMiniMap::OnClickCameraReset};
};
