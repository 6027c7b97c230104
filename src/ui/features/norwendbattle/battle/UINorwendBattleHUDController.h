#pragma once
#include "NorwendBattleHUDPart.h"

class Widget;

// A part of the display that the player may put elsewhere, and make larger or smaller.
class UINorwendBattleHUDParameter : public NorwendBehaviour {
public:
    Setting<int> configIndex{"configIndex"};  // its place among the stored ones, for good
    Setting<float> minScale{"minScale", 0.6f}, maxScale{"maxScale", 1.6f};

    Widget& TargetWidget() const { return GetObject().Get<Widget>(); }
    float Scale() const { return GetObject().LocalScale().x; }
    void UpdateTargetWidget(Vector3 position, float scale);
    void KeepOnScreen();  // its middle, also where the screen is narrower than the one that it was placed on
    void OnSaveConfig();
    void OnResetToDefault() { UpdateTargetWidget(defaultPosition_, 1); }
    void OnAbortCurrentEdit() { UpdateTargetWidget(currentPosition_, currentScale_); }

private:
    void OnWake() override;  // also of what isn't shown
    void OnFrame() override { KeepOnScreen(); }
    Vector3 defaultPosition_, currentPosition_;  // as it was drawn, and as it was stored last
    Vector3 wantedPosition_, keptPosition_;
    float currentScale_ = 1;
};

// Lets the player move the parts of the display with a finger: the one that he touches has a frame, whose corner makes
// it larger or smaller. The battle goes on meanwhile, without him.
class UINorwendBattleHUDController : public NorwendBattleHUDPart {
public:
    void ActiveEditorMode(bool active);
    bool IsEditMode() const { return editor->IsActive(); }
    void AbortAllParameterEdit();  // what wasn't saved is as before

    void BeginDrag();
    void Drag();

private:
    void OnHidden() override { AbortAllParameterEdit(); }
    std::vector<UINorwendBattleHUDParameter*> Parameters() const;
    void Select(UINorwendBattleHUDParameter* parameter);
    void PlaceFrame();
    void ShowSaved(bool isSaved);  // until the next change
    void OnClickSaveCurrentHUD();
    void OnClickResetHUD();
    void OnClickCloseEditMode();

    Bound<SceneObject> editor{"editor"}, sizeDragObject{"sizeDragObject"}, dragHint{"dragHint"}, savedHint{"savedHint"};
    Bound<Widget> editFrame{"editFrame"};
    Handler onClickSaveCurrentHUD_{"OnClickSaveCurrentHUD", this, &UINorwendBattleHUDController::OnClickSaveCurrentHUD,
                                   Absent},
        onClickResetHUD_{"OnClickResetHUD", this, &UINorwendBattleHUDController::OnClickResetHUD, Absent},
        onClickCloseEditMode_{"OnClickCloseEditMode", this, &UINorwendBattleHUDController::OnClickCloseEditMode,
                              Absent};

    Ref<UINorwendBattleHUDParameter> linked_;
    Vector2 grip_;  // where the finger holds it, from its middle
    bool isResizing_ = false, existDiff_ = false;
};

// What takes all touches while the display is edited.
class UINorwendBattleHUDTouchArea : public NorwendBattleHUDPart {
private:
    void OnPress(bool isDown) override;
    void OnDrag(Vector2 delta) override;
};
