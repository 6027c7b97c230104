/*
 * Maps the buttons to small handlers that end in Turn or Nudge. Opposite directions use the same
 * amount with the sign changed, so altering rotateDegree or kNudge keeps them symmetric.
 */
#pragma once
#include "UINorwendPartsController.h"

class HoldPressButton;
class UIItemDataIcon;

// The buttons that turn and nudge the part that is being placed.
class UINorwendPartsEdit : public NorwendBehaviour {
public:
    using CONTROLLER_MODE = UINorwendPartsController::CONTROLLER_MODE;
    // Has to run before the buttons have an effect. It puts the controller into X_ROTATE, whatever
    // its mode was before.
    void Set(UINorwendPartsController& controller);
    // Swaps the visible area and leaves currentControlMode alone, so Turn goes on using the
    // controller's own mode.
    void ChangeView(CONTROLLER_MODE mode);

private:
    void OnWake() override;
    void OnClickModeChange();
    void SetMode(CONTROLLER_MODE mode);
    void Turn(float degrees);
    // At the default of 5, left turns by +5 degrees and right by -5.
    void OnClickLeft() { Turn(rotateDegree); }
    void OnClickRight() { Turn(-rotateDegree); }
    void Nudge(Vector3 way);
    void OnClickUpMove() { Nudge({0, kNudge, 0}); }
    void OnClickDownMove() { Nudge({0, -kNudge, 0}); }
    void OnClickLeftMove() { Nudge({-kNudge, 0, 0}); }
    void OnClickRightMove() { Nudge({kNudge, 0, 0}); }
    // The step for one click; the four handlers use it along X or Y and leave Z at 0.
    static constexpr float kNudge = 0.1f;

    Bound<SceneObject> XRotateArea{"XRotateArea"}, YRotateArea{"YRotateArea"}, ZRotateArea{"ZRotateArea"};
    Bound<UIItemDataIcon> moveButtonPartIcon{"moveButtonPartIcon"};
    Bound<HoldPressButton> XRotateLeftButton{"XRotateLeftButton"}, XRotateRightButton{"XRotateRightButton"},
        YRotateLeftButton{"YRotateLeftButton"}, YRotateRightButton{"YRotateRightButton"},
        ZRotateLeftButton{"ZRotateLeftButton"}, ZRotateRightButton{"ZRotateRightButton"};
    Setting<float> rotateDegree{"rotateDegree", 5};
    Handler onClickModeChange_{"OnClickModeChange", this, &UINorwendPartsEdit::OnClickModeChange, Absent};
    Handler onClickUpMove_{"OnClickUpMove", this, &UINorwendPartsEdit::OnClickUpMove};
    Handler onClickDownMove_{"OnClickDownMove", this, &UINorwendPartsEdit::OnClickDownMove};
    Handler onClickLeftMove_{"OnClickLeftMove", this, &UINorwendPartsEdit::OnClickLeftMove};
    Handler onClickRightMove_{"OnClickRightMove", this, &UINorwendPartsEdit::OnClickRightMove};

    // Empty until Set has run, which is why the handlers test it.
    Ref<UINorwendPartsController> partsController;
};
