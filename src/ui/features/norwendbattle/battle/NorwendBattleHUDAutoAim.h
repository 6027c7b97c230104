#pragma once
#include "NorwendBattleHUDPart.h"

class NorwendBattleFieldCharacterController;
class Sprite;
class UINorwendBattleFieldMenuObjArrow;
class UINorwendBattleHUDSkillButton;

// Helps the player to keep somebody in sight: it chooses an enemy, or takes the one on whom the sight rests, tells
// which weapons could hit him, and points to him and to whatever threatens the player.
class NorwendBattleHUDAutoAim : public NorwendBattleHUDPart {
public:
    enum class AutoAimState { AutoAimOff, Untargeting, Targeting };
    using Controller = NorwendBattleFieldCharacterController;

    void InitializeAutoAimSystem();  // the player's Norwend is there
    void OnOptionUpdate();
    AutoAimState State() const { return autoAimState_; }
    Ref<NorwendBattleBattleData> Target() const;  // null without a living one
    bool IsLookingAtTarget() const { return lookingAtSameTargetTimePast_ > 0; }
    void SetAutoAimOn();
    void SetAutoAimOff();
    void OnClickAutoAimOnOff();
    void OnClickAutoAimNextTarget();

    // Of a threat, lent until its IsActive is cleared.
    UINorwendBattleFieldMenuObjArrow& GetWarningArrow();

    void OnSelfAutoAimHUDEditStart() { nextTargetButtonObj->SetActive(true); }
    void OnSelfAutoAimHUDEditEnd() { nextTargetButtonObj->SetActive(autoAimState_ != AutoAimState::AutoAimOff); }

private:
    using BattleData = NorwendBattleBattleData;
    // Where a point is seen, but never further from the sight than the edge of an ellipse around it.
    struct Place {
        Vector2 viewport;
        bool isInside, isBehind;
    };
    Place CaculateAimCrossSightCircle(Vector3 point) const;

    void OnHidden() override;
    void OnFrame() override;
    void SetState(AutoAimState state);
    void Release();
    void SetAutoAimTarget(Controller& target);
    void SetNextAimTarget();
    Ref<BattleData> GetNextTargetCharacter() const;

    void UpdateLookingAt();
    void UpdateAutoAimTargetInReticle();
    void AnalyseSkillButtonCanFireAuto();
    void UpdateSkilButtonAutoAimState(UINorwendBattleHUDSkillButton& button, Vector3 hitPos, Vector3 targetPos,
                                      const Place& place);
    void UpdateTarget();
    void UpdateAutoAimTargetingAimSpr();
    void UpdateWarningArrow();
    void ShowTargetMarks(bool show);
    void PointAt(UINorwendBattleFieldMenuObjArrow& arrow, const Place& place, bool isSeen);

    Bound<SceneObject> autoAimOnObj{"autoAimOnObj"}, nextTargetButtonObj{"nextTargetButtonObj"},
        autoAimLockedObj{"autoAimLockedObj"}, objWarningArrowRoot{"objWarningArrowRoot"};
    Bound<Sprite> autoAimTargetingAimSpr{"autoAimTargetingAimSpr"}, lookingAtTargtSpr{"lookingAtTargtSpr"};
    Bound<UINorwendBattleFieldMenuObjArrow> autoAimTargetArrow{"autoAimTargetArrow"};
    Template<UINorwendBattleFieldMenuObjArrow> objWarningArrowTemplate{"objWarningArrowTemplate"};
    Handler onClickAutoAimOnOff_{"OnClickAutoAimOnOff", this, &NorwendBattleHUDAutoAim::OnClickAutoAimOnOff, Absent},
        onClickAutoAimNextTarget_{"OnClickAutoAimNextTarget", this, &NorwendBattleHUDAutoAim::OnClickAutoAimNextTarget,
                                  Absent};

    AutoAimState autoAimState_ = AutoAimState::AutoAimOff;
    Ref<Controller> target_;
    float autoAimTargetingAimTimeLeft_ = 0;  // a frame closes in on a new target, and stays for a moment
    float targetSearchAngleTimeLeft_ = 0;
    float targetSearchDistance_ = 80;
    Ref<Controller> lookingAt_;  // on whom the sight rests, and for how long
    Vector3 lookingAtPoint_;
    float lookingAtSameTargetTimePast_ = 0;
    bool allowChangeTargetReticle_ = true;
    std::vector<Ref<UINorwendBattleFieldMenuObjArrow>> warningArrows_;
};
