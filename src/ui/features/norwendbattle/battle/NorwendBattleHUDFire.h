#pragma once
#include <array>

#include "NorwendBattleHUDPart.h"
#include "UINorwendBattleHUDSkillButton.h"

class Sprite;
class UIObjectShakeController;

// The weapons of the player's Norwend. He chooses one of them and fires it, or lets the fire button, or the display
// itself, fire all of them in turn.
class NorwendBattleHUDFire : public NorwendBattleHUDPart {
public:
    using SkillButton = UINorwendBattleHUDSkillButton;

    void InitializeFireSystem();  // the player's Norwend is there
    SkillButton* SelectedSkillButton() const { return selectedSkillButton_.Get(); }
    std::array<Ref<SkillButton>, 3> AttackButtons() const;  // by their slots
    SkillButton& ActionSkillButton() const { return *actionSkillButton; }
    SceneObject& FireButton() const { return *fireButtonRootObj; }
    bool IsSkillButton(const SceneObject& touched) const;
    void OnOptionUpdate();

    // ---- What the battle asks
    void ReloadMagazineAttackSkills(float percentage);
    bool IsConsumedBullet() const;
    void ResetAllSkills();
    void SetSniperBulletTargetCache();  // the aim has changed
    void OnPressingFire(bool isHeld);   // each frame: the fire button

    void OnClickSkill(SkillButton& button);
    void OnClickActionButton(SkillButton& button);
    void OnClickPartActionMode();
    void RequestFireSelectingSkill();
    void SetCenterSightAimtarget(bool inSight);
    SceneObject& Sight() const { return *aimSightRootWidget; }

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnChangeCameraMode(NorwendBattleCameraMode mode);

    // ---- Whose turn it is
    bool CanFire() const;
    std::uint32_t SlotInTurn() const;
    void ResetAutoFireSlotId();
    void Fire(bool isAutoFire, bool isBaseOnAutoAim);
    void FireSkillAuto(bool isBaseOnAutoAim, bool isPressing);
    void UpdateFullAutoFire();
    bool IsEnemyInSight() const;
    void OnClickFireButton();

    // ---- One shot
    void RequestFireSkillbutton(SkillButton& button, bool isAutoFire);
    void ShowShot(const SkillButton& button, Vector3 from, Vector3 direction);

    // ---- The sight
    void ShakeTargetCenter(float rate);
    void UpdateCenterSightScale();
    void ShowHitMarker();

    Bound<SkillButton> primarySkillButton{"primarySkillButton"}, secondarySkillButton{"secondarySkillButton"},
        tertiarySkillButton{"tertiarySkillButton"}, actionSkillButton{"actionSkillButton"};
    Bound<SceneObject> fireButtonRootObj{"fireButtonRootObj"}, partActionModeBtnSprite{"partActionModeBtnSprite"},
        aimSightRootWidget{"aimSightRootWidget"}, centerTargetSightHitMarker{"centerTargetSightHitMarker"};
    Bound<UIObjectShakeController> centerTargetSightShakeController{"centerTargetSightShakeController"},
        scopeShakeController{"scopeShakeController"};
    Bound<Sprite> centerTargetSightSprite{"centerTargetSightSprite"};
    Handler onClickFireButton_{"OnClickFireButton", this, &NorwendBattleHUDFire::OnClickFireButton, Absent},
        onClickPartActionMode_{"OnClickPartActionMode", this, &NorwendBattleHUDFire::OnClickPartActionMode, Absent};

    Ref<SkillButton> selectedSkillButton_;  // null: the Norwend is unarmed
    std::uint32_t currentAutoFireSlotId_ = 0, adsFireSlotId_ = 0;
    float currentAutoFireChangeTime_ = 0.5f;  // until the next shot in turn; it goes on below 0
    bool isPressed_ = false;                  // the fire button, but not yet for long enough
    bool isTapedFireButton_ = false;          // it fires by itself
    bool noneFireButtonMode_ = false, fullAutoFireMode_ = false;
    float centerScaleValue_ = 1, hitMarkerTimeLeft_ = 0;
};
