#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class Widget;

// An edge of the screen that glows when the player is hit from there.
class UINorwendBattleDamageDirectionNotify : public NorwendBehaviour {
public:
    void AddPower(float damageRate);  // the share of his health that he has lost

private:
    void OnFrame() override;
    Bound<Widget> targetSprite{"targetSprite"};
    Setting<float> maxAlpha{"maxAlpha", 150};  // of 255
    float currentAlpha_ = 0, delayLeft_ = 0;
};

// Warns the player: where he is hit from, and that he stands in a dangerous place.
class UINorwendBattleDamageNotifyWindow : public WindowBase {
public:
    void OnGoIntoDangerZone();  // or out of it
    void OnGoIntoSkillZone(bool into);

private:
    void OnShown() override;
    void OnSelfDamageRecive(Vector3 from, std::uint32_t damage);
    void OnSelfCharaDead();
    void ShowZone();

    Bound<SceneObject> dangerZoneSprite{"dangerZoneSprite"};
    Bound<Label> dangerZoneLabel{"dangerZoneLabel"};
    Bound<UINorwendBattleDamageDirectionNotify> directionNotifyForward{"directionNotifyForward"},
        directionNotifyBehind{"directionNotifyBehind"}, directionNotifyLeft{"directionNotifyLeft"},
        directionNotifyRight{"directionNotifyRight"};
    bool inSkillZone_ = false;
};
