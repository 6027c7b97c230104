#pragma once
#include "NorwendBattleHUDPart.h"
#include "battle/norwend/characters/NorwendBattleObjectStates.h"
#include "engine/Physics.h"
#include "world/effects/HeldEffect.h"

class UINorwendBattleHUDSkillButton;

// Where the weapons of the player's Norwend would hit: straight ahead, through the scope, in a lob, or from above. What
// comes down has a mark on the ground.
class NorwendBattleHUDAim : public NorwendBattleHUDPart {
public:
    using SkillButton = UINorwendBattleHUDSkillButton;
    using Shot = Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill;

    enum class Result { Aimed, TooFar, NotFiredHere };  // the display doesn't fire each kind of bullet
    Result AimShot(const SkillButton& button, bool isAutoFire, Shot& shot);

    static Vector3 MuzzleOf(const SkillButton& button);
    static Ray SightRay(const SceneObject& sight);                     // through the sight, from the camera
    static bool IsExistAimObstacle(Vector3 start, Vector3 aimTarget);  // the ground or a wall lies between them
    bool IsEnemyBeforeMuzzle(const SkillButton& button) const;
    Vector3 GetStraightTargetPos(float size) const;
    // A flight in steps, until it meets something; else where it is after a while.
    static Vector3 GetParabolaBulletTargetPos(float bulletSpeed, float gravity, float bulletSize, Vector3 startPos,
                                              Vector3 direction);

private:
    void OnHidden() override { dropPointEffect_.End(); }
    void OnFrame() override;
    Ray Sight() const;
    float SelectedRange() const;
    Vector3 GetSniperBulletTargetPos(float size) const;
    Vector3 GetTopAttackBulletTargetPos(const SkillButton& button) const;
    Result AimLob(const SkillButton& button, bool isAutoFire, Shot& shot);

    Vector3 WorkOutLob(const SkillButton& button);
    void UpdateDropPoint(const SkillButton& button);
    void ShowDropPoint(bool show);

    Vector3 currentCameraFirePos_, currentCameraAimFarPoint_;    // a lob begins at the one, towards the other
    Vector3 currentAimHitPositionTemp_, currentAimHitPosition_;  // where it comes down; what is shown follows that
    float nextAimSightUpdateTimeLeft_ = 0;
    HeldEffect dropPointEffect_;
};
