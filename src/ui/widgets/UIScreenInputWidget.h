#pragma once
#include "engine/Event.h"
#include "engine/Widget.h"

// A part of the screen that can be touched and shows nothing. Components beside it hear of the touches too.
class UIScreenInputWidget : public Widget {
public:
    Event<UIScreenInputWidget&> OnWidgetClick;
    Event<Vector2> OnWidgetDrag;  // in pixels of the screen
    Event<> OnWidgetDragEnd;
    void ClearAllCallback();

    static UIScreenInputWidget& AddWidget(SceneObject& parent);  // above everything beside it
    Vector3 worldBottom() const;                                 // the middle of it, in the world

private:
    void OnDefaultBuild() override { GetObject().Require<HitBox>(); }
    void OnClick() override { OnWidgetClick.Raise(*this); }
    void OnDrag(Vector2 delta) override { OnWidgetDrag.Raise(delta); }
    void OnDragEnd() override { OnWidgetDragEnd.Raise(); }
};
