#pragma once
#include "UINorwendBattleEquipLoadCharacter.h"
#include "engine/Callback.h"
#include "masterdata/NorwendBattlePartSlotPos.h"

class UIButtonController;

// Where a free part of the Norwend sits: on one of its mounts, or wherever the player taps, turned as he likes.
class UINorwendBattlePartEdit : public NorwendBehaviour {
public:
    Callback<Vector3> onRepositionViewPart;  // a place in the world
    Callback<Vector3> onRerotateViewPart;    // degrees, seen from what carries it

    void Open(UINorwendBattleEquipLoadCharacter& norwend, Vector3 rotation);  // that the part has
    void Close();

private:
    using SlotPos = UINorwendBattleEquipLoadCharacter::SlotPos;

    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void ActiveManualEditorMode(bool open);
    void ShowDefaultSlotPosPoint(bool open);
    void MarkMounts();
    void OnScreenTapped(SceneObject* ui, Vector2 position);

    void OnClickManualEdit();
    void StepTo(int step);
    void OnClickNextDefaultPoint() { StepTo(1); }
    void OnClickPrevDefaultPoint() { StepTo(-1); }
    void Turn(Vector3 way);
    void OnClickViewRotationXUp() { Turn({1, 0, 0}); }
    void OnClickViewRotationXDown() { Turn({-1, 0, 0}); }
    void OnClickViewRotationYRight() { Turn({0, 1, 0}); }
    void OnClickViewRotationYLeft() { Turn({0, -1, 0}); }
    void OnClickViewRotationZRight() { Turn({0, 0, 1}); }
    void OnClickViewRotationZLeft() { Turn({0, 0, -1}); }

    Bound<SceneObject> manualEditModeTapArea{"manualEditModeTapArea"};
    Bound<SceneObject> hiddenUpright{"hiddenUpright", Absent};  // else both together cover what is placed there
    Bound<UIButtonController> manualEditButtonController{"manualEditButtonController"};
    Bound<SceneObject> defaultTouchPointBtnRootObj{"defaultTouchPointBtnRootObj"};  // the buttons for the mounts
    Bound<SceneObject> defaultTouchPoint{"defaultTouchPoint"};                      // marks a mount; copied for each
    Setting<float> defaultTouchPointScale{"defaultTouchPointScale", 0.25f};
    Setting<float> viewPartRotationSpeed{"viewPartRotationSpeed", 0.5f};
    Setting<float> viewPartRoationRange{"viewPartRoationRange", 15};  // degrees
    using Me = UINorwendBattlePartEdit;
    Handler onManual_{"OnClickManualEdit", this, &Me::OnClickManualEdit},
        onNext_{"OnClickNextDefaultPoint", this, &Me::OnClickNextDefaultPoint},
        onPrev_{"OnClickPrevDefaultPoint", this, &Me::OnClickPrevDefaultPoint},
        onXUp_{"OnClickViewRotationXUp", this, &Me::OnClickViewRotationXUp},
        onXDown_{"OnClickViewRotationXDown", this, &Me::OnClickViewRotationXDown},
        onYRight_{"OnClickViewRotationYRight", this, &Me::OnClickViewRotationYRight},
        onYLeft_{"OnClickViewRotationYLeft", this, &Me::OnClickViewRotationYLeft},
        onZRight_{"OnClickViewRotationZRight", this, &Me::OnClickViewRotationZRight},
        onZLeft_{"OnClickViewRotationZLeft", this, &Me::OnClickViewRotationZLeft};

    Ref<UINorwendBattleEquipLoadCharacter> norwend_;
    std::map<SlotPos, Ref<SceneObject>> defaultTouchPointDict;
    bool showDefaultTouchPoint = false;
    SlotPos currentTouchPointSlotPos = SlotPos::X_B_Weapon_U_R;
    bool isManualPartEditModeOn = false;
    bool hasHidden_ = false;
    Vector3 targetViewPartRotation, currentViewPartRotation;
    float viewPartRotationTimeStep = 0;  // how much of the way is gone in a frame
};
