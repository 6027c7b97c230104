#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Routine.h"

class Sprite;
class Tween;
class TweenWidth;
class Widget;

// One of the banners that take turns beside the field. It slides in and out, not as far while the list there is closed.
class UIBannerCell : public NorwendBehaviour {
public:
    Setting<float> ViewTime{"ViewTime", 5};  // seconds until the next one's turn
    bool IsMoving = false;

    void PlayStart();
    void PlayEnd();  // then it is out of sight
    void Show();     // at once
    void Hide();
    void SetBannerState(bool isOpen, bool isImmediate);  // once it stands still
    void SetColor(const Color& color);
    Sprite* GetBgSprite() const { return bgSprite.Get(); }

private:
    void OnWake() override;
    void OnShown() override;
    void Slide(const BoundList<Tween>& tweens);
    void OnMoveEnd();
    Routine ChangeState(bool isOpen, bool isImmediate);
    void ApplyState(bool isOpen, bool isImmediate);

    BoundList<Tween> StartTweens{"StartTweens", 0}, EndTweens{"EndTweens", 0};  // with a slide each
    BoundList<Widget> widgetHideList{"widgetHideList", 0};                      // only for the open list
    Bound<Widget> bannerWidget{"bannerWidget"};
    Bound<Sprite> bgSprite{"bgSprite", Absent};
    Bound<TweenWidth> openTween{"openTween", Absent};  // back, when the list closes
    Setting<float> openedMoveX{"openedMoveX", 425}, closedMoveX{"closedMoveX", 75};
    RoutineHandle change_;
    bool isOpen_ = true, isLeaving_ = false;
    bool isWantedOpen_ = true;  // as soon as it can be
};
