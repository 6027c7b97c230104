#pragma once
#include "core/NorwendBehaviour.h"
#include "core/input/InputControl.h"

class HitBox;
class Panel;

// Lets the player touch only what a guide points at, while it is shown: certain places of the field, certain widgets.
class UIExclusiveTouchPanel : public NorwendBehaviour {
public:
    Bound<Panel> panel{"panel", Absent};
    Bound<SceneObject> origin{"origin", Absent};  // from which places are measured; else this object
    BoundList<Widget> enableTouchesAreasForScreenInput{"enableTouchesAreasForScreenInput", 0};

    bool RestrictInputControl() const { return restrictInputControl_; }
    void SetRestrictInputControl(bool restricts) { restrictInputControl_ = restricts; }
    bool RestrictUI() const { return restrictUI_; }
    void SetRestrictUI(bool restricts);  // from the next frame on; the end of it is at once
    void AddEnableWidget(Widget& widget);
    void ClearEnableWidget();
    bool EnableTouch(Norwend::Zoz::InputControl::EventType eventType, Vector2 touchPos);

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void Validate(Norwend::Zoz::InputControl::EventType eventType, Vector2 touchPos, bool& passes);
    void RestrictWidgetColliders();
    void RestoreWidgetColliders();

    struct OriginalState {
        Ref<HitBox> collider;
        bool isEnabled;
    };

    Setting<bool> restrictInputControl_{"_restrictInputControl"}, restrictUI_{"_restrictUI"};
    BoundList<Widget> enableTouchWidgets_{"enableTouchWidgets", 0};
    std::vector<OriginalState> collidersOriginalState_;
    bool needResetCollider_ = true;
};
