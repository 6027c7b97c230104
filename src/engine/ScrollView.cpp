#include "ScrollView.h"

#include <algorithm>

#include "Box.h"
#include "ComponentType.h"
#include "DefaultLook.h"
#include "Interface.h"
#include "Panel.h"
#include "Spring.h"
#include "Time.h"
#include "WidgetBounds.h"

// ---- ScrollView

// Null when none moves it.
static SpringPanel* RunningSpring(const SceneObject& object) {
    auto* spring = object.Find<SpringPanel>();
    return spring && spring->IsEnabled() ? spring : nullptr;
}

void ScrollView::OnDefaultBuild() {
    DefaultLook::AddScrollView(GetObject());
}

Panel& ScrollView::GetPanel() const {
    return GetObject().Get<Panel>();
}

Bounds ScrollView::ContentBounds() const {
    const Bounds bounds = WidgetBounds(GetObject(), GetObject());
    return IsEmpty(bounds) ? Bounds{} : bounds;
}

void ScrollView::MoveRelative(Vector3 offset) {
    auto& object = GetObject();
    auto& panel = GetPanel();
    object.SetLocalPosition(object.LocalPosition() + offset);
    panel.clipOffset = panel.clipOffset - Vector2(offset);
}

void ScrollView::ResetPosition() {
    const Vector2 start = FractionOf(contentPivot);
    currentMomentum = {};
    SetDragAmount(start.x, start.y, true);
}

static Vector2 MiddleOf(const Rect& rect) {
    return {rect.x + rect.width / 2, rect.y + rect.height / 2};
}

// Where the middle of the view lies when the content is scrolled to its start and to its end. Content that fits rests
// where the content pivot says.
ScrollView::Range ScrollView::MiddleRange() const {
    const Bounds content = ContentBounds();
    const Vector2 view = GetPanel().ViewSize(), rest = FractionOf(contentPivot);
    const Vector3 low = content.Min(), high = content.Max();
    Range range{{low.x + view.x / 2, high.y - view.y / 2}, {high.x - view.x / 2, low.y + view.y / 2}};
    if (content.Size().x <= view.x)
        range.start.x = range.end.x = Maths::Lerp(range.start.x, range.end.x, rest.x);
    if (content.Size().y <= view.y)
        range.start.y = range.end.y = Maths::Lerp(range.start.y, range.end.y, rest.y);
    for (const auto* list : GetObject().Children()) {  // each page may lie in the middle, however little is on it
        if (!list->Find<CenterOnChild>())
            continue;
        for (const auto* page : list->Children()) {
            if (!page->IsActive())
                continue;
            const Vector3 place = GetObject().ToLocal(page->Position());
            range.start = {std::min(range.start.x, place.x), std::max(range.start.y, place.y)};
            range.end = {std::max(range.end.x, place.x), std::min(range.end.y, place.y)};
        }
    }
    return range;
}

// How far the content has to move to fill the view again.
Vector2 ScrollView::Overrun() const {
    const auto [start, end] = MiddleRange();
    const Vector2 middle = MiddleOf(GetPanel().ClipRegion());
    return Allowed(middle - Vector2{Maths::Clamp(middle.x, start.x, end.x), Maths::Clamp(middle.y, end.y, start.y)});
}

void ScrollView::SetDragAmount(float x, float y, bool updateScrollBars) {
    Box::Refresh(GetObject());
    DisableSpring();
    if (ContentBounds().extents == Vector3{}) {
        if (updateScrollBars)
            UpdateScrollBars();  // which may still show how long the last content was
        return;
    }
    const auto [start, end] = MiddleRange();
    const Vector2 wanted{Maths::Lerp(start.x, end.x, x), Maths::Lerp(start.y, end.y, y)};
    MoveRelative(Allowed(MiddleOf(GetPanel().ClipRegion()) - wanted));
    if (updateScrollBars)
        UpdateScrollBars();
}

Vector2 ScrollView::DragAmount() const {
    const auto [start, end] = MiddleRange();
    const Vector2 middle = MiddleOf(GetPanel().ClipRegion());
    return {Maths::InverseLerp(start.x, end.x, middle.x), Maths::InverseLerp(start.y, end.y, middle.y)};
}

void ScrollView::UpdateScrollBars() {
    if (!horizontalScrollBar && !verticalScrollBar)
        return;
    const Vector2 amount = DragAmount();
    const Vector3 content = ContentBounds().Size();
    const Vector2 view = GetPanel().ViewSize();
    updatingBars_ = true;
    const auto update = [](ScrollBar* bar, float value, float viewLength, float contentLength) {
        if (!bar)
            return;
        bar->SetBarSize(contentLength > viewLength ? viewLength / contentLength : 1);
        bar->SetValue(value);
    };
    update(horizontalScrollBar.Get(), amount.x, view.x, content.x);
    update(verticalScrollBar.Get(), amount.y, view.y, content.y);
    updatingBars_ = false;
}

void ScrollView::OnScrollBar() {
    if (updatingBars_)
        return;
    const Vector2 amount = DragAmount();
    SetDragAmount(horizontalScrollBar ? horizontalScrollBar->Value() : amount.x,
                  verticalScrollBar ? verticalScrollBar->Value() : amount.y, false);
}

Vector2 ScrollView::Allowed(Vector2 move) const {
    return {CanMoveHorizontally() ? move.x : 0, CanMoveVertically() ? move.y : 0};
}

bool ScrollView::RestrictWithinBounds(bool instant) {
    return RestrictWithinBounds(instant, CanMoveHorizontally(), CanMoveVertically());
}

bool ScrollView::RestrictWithinBounds(bool instant, bool horizontal, bool vertical) {
    const Vector2 overrun = Overrun();
    const Vector3 move{horizontal ? overrun.x : 0, vertical ? overrun.y : 0};
    if (move.Length() < 0.1f)
        return false;
    if (!instant && dragEffect == DragEffect::MomentumAndSpring)
        SpringPanel::Begin(GetObject(), GetObject().LocalPosition() + move, 13);
    else
        MoveRelative(move);
    currentMomentum = {};
    return true;
}

void ScrollView::KeepInView() {
    if (!IsShown())
        return;  // its content has no size before it is shown again
    if (fresh_ || dragging_)
        return;  // it goes to its start, or comes back when the finger is lifted
    if (ContentBounds().extents == Vector3{}) {
        fresh_ = true;  // what comes next begins at its start
        MoveRelative(GetPanel().clipOffset.Get());
    } else if (restrictWithinPanel) {
        RestrictWithinBounds(!RunningSpring(GetObject()));
    }
    UpdateScrollBars();
}

void ScrollView::DisableSpring() {
    if (auto* spring = GetObject().Find<SpringPanel>())
        spring->SetEnabled(false);
}

// ---- Fingers and wheel

bool ScrollView::ShouldMove() const {
    if (!disableDragIfFits)
        return true;
    const Vector3 content = ContentBounds().Size();
    const Vector2 view = GetPanel().ViewSize();
    return (CanMoveHorizontally() && content.x > view.x) || (CanMoveVertically() && content.y > view.y);
}

void ScrollView::Press(bool down) {
    if (!IsShown())
        return;
    pressed_ = down;
    auto* spring = RunningSpring(GetObject());
    if (spring)
        spring->isHeld = down;
    if (down) {
        currentMomentum = {};
        scroll = 0;
        return;
    }
    if (restrictWithinPanel && !spring)
        RestrictWithinBounds(dragEffect == DragEffect::None);
    if (std::exchange(dragging_, false))
        onDragFinished.Raise();
}

void ScrollView::Drag(Vector2 screenPixels) {
    if (!IsShown() || !ShouldMove())
        return;
    if (!std::exchange(dragging_, true)) {
        DisableSpring();
        onDragStarted.Raise();
    }
    const auto* root = InterfaceRoot::Above(GetObject());
    Vector2 move = Allowed(screenPixels * (root ? root->PixelSize() : 1));
    if (restrictWithinPanel && dragEffect == DragEffect::MomentumAndSpring) {  // past its end it follows half as far
        const Vector2 overrun = Overrun();
        move = {overrun.x != 0 ? move.x / 2 : move.x, overrun.y != 0 ? move.y / 2 : move.y};
    }
    MoveRelative(move);
    if (dragEffect != DragEffect::None && Time::UnscaledDelta() > 0)
        currentMomentum = Lerp(currentMomentum, move / Time::UnscaledDelta(), 0.67f);
    moving_ = true;
    if (restrictWithinPanel && dragEffect != DragEffect::MomentumAndSpring)
        RestrictWithinBounds(true);
    UpdateScrollBars();
}

void ScrollView::Scroll(float amount) {
    if (!IsShown() || wheelFactor == 0 || !ShouldMove())
        return;
    DisableSpring();
    scroll += amount * wheelFactor;
}

void ScrollView::OnFirstFrame() {
    for (auto* bar : {horizontalScrollBar.Get(), verticalScrollBar.Get()})
        if (bar)
            bar->onChange.Add(this, &ScrollView::OnScrollBar);
    UpdateScrollBars();
}

void ScrollView::OnLateFrame() {
    constexpr float kWheelStep = 600, kFriction = 5, kRest = 20, kSlowest = 10;
    const float seconds = Time::UnscaledDelta();
    if (fresh_ && ContentBounds().extents != Vector3{}) {
        fresh_ = false;
        if (GetPanel().clipOffset == Vector2{} && !RunningSpring(GetObject()))
            ResetPosition();  // nobody has scrolled it yet, and its first content has been laid out by now
    }
    if (scroll != 0) {
        const float step = scroll * std::min(1.0f, seconds * 10);
        scroll = std::abs(scroll - step) < 0.001f ? 0 : scroll - step;
        MoveRelative(CanMoveVertically() ? Vector2{0, -step * kWheelStep} : Vector2{-step * kWheelStep, 0});
        if (restrictWithinPanel)
            RestrictWithinBounds(true);
        UpdateScrollBars();
    }
    if (pressed_) {
        if (!std::exchange(moving_, false))  // a finger that rests holds it still
            currentMomentum = currentMomentum * std::exp(-kRest * seconds);
        return;
    }
    if (currentMomentum.Length() > kSlowest) {
        moving_ = true;
        MoveRelative(currentMomentum * seconds);
        currentMomentum = currentMomentum * std::exp(-kFriction * seconds);
        if (restrictWithinPanel)
            RestrictWithinBounds(dragEffect != DragEffect::MomentumAndSpring);
        UpdateScrollBars();
        return;
    }
    currentMomentum = {};
    if (RunningSpring(GetObject())) {
        moving_ = true;
        UpdateScrollBars();
    } else if (std::exchange(moving_, false)) {
        UpdateScrollBars();
    }
}

void ScrollView::OnHidden() {
    if (auto* spring = GetObject().Find<SpringPanel>())
        spring->isHeld = false;
    pressed_ = dragging_ = moving_ = false;
}

// ---- DragForwarder

ScrollView* DragForwarder::Target() const {
    return scrollView ? scrollView.Get() : GetObject().FindAbove<ScrollView>();
}

void DragForwarder::OnPress(bool down) {
    if (!IsShown() && !pressed_)
        return;
    pressed_ = down;
    if (auto* target = Target())
        target->Press(down);
}

void DragForwarder::OnDrag(Vector2 delta) {
    if (auto* target = IsShown() ? Target() : nullptr)
        target->Drag(delta);
}

void DragForwarder::OnScroll(float delta) {
    if (auto* target = IsShown() ? Target() : nullptr)
        target->Scroll(delta);
}

void DragForwarder::OnHidden() {
    if (pressed_)
        OnPress(false);
}

// ---- CenterOnChild

ScrollView* CenterOnChild::View() const {
    return GetObject().FindAbove<ScrollView>();
}

Vector3 CenterOnChild::ViewCenter(const ScrollView& view) const {
    return view.GetObject().ToWorld(MiddleOf(view.GetPanel().ClipRegion()));
}

void CenterOnChild::OnShown() {
    if (auto* view = View())
        Follow(view->onDragFinished, &CenterOnChild::OnDragFinished);
}

void CenterOnChild::OnFirstFrame() {
    if (!centered_)
        Recenter();
}

void CenterOnChild::CenterOn(SceneObject* child) {
    centered_ = child;
    if (auto* view = View(); view && child) {
        const SceneObject& object = view->GetObject();
        Vector3 move = object.ToLocal(ViewCenter(*view)) - object.ToLocal(child->Position());
        if (!view->CanMoveHorizontally())
            move.x = 0;
        if (!view->CanMoveVertically())
            move.y = 0;
        move.z = 0;
        view->currentMomentum = {};
        SpringPanel::Begin(view->GetObject(), object.LocalPosition() + move, springStrength).onFinished = onFinished;
    }
    onCenter.Raise(child);
}

void CenterOnChild::Recenter() {
    auto* view = View();
    if (!view)
        return;
    const Vector3 middle = ViewCenter(*view);
    SceneObject* nearest = nullptr;
    for (auto* child : GetObject().Children())
        if (child->IsActive() &&
            (!nearest || Distance(child->Position(), middle) < Distance(nearest->Position(), middle)))
            nearest = child;
    if (nearest)
        CenterOn(nearest);
}

void CenterOnChild::OnDragFinished() {
    auto* view = View();
    SceneObject* from = centered_.Get();
    if (!view || !from || nextPageThreshold <= 0) {
        Recenter();
        return;
    }
    const Vector3 moved = view->GetObject().ToLocal(from->Position()) - view->GetObject().ToLocal(ViewCenter(*view));
    const float distance = view->CanMoveHorizontally() ? -moved.x : moved.y;
    std::vector<SceneObject*> pages;
    for (auto* child : GetObject().Children())
        if (child->IsActive())
            pages.push_back(child);
    const auto at = std::find(pages.begin(), pages.end(), from);
    if (at == pages.end() || std::abs(distance) < nextPageThreshold)
        Recenter();
    else if (distance > 0)
        CenterOn(at + 1 == pages.end() ? from : at[1]);
    else
        CenterOn(at == pages.begin() ? from : at[-1]);
}

COMPONENT(ScrollView);
COMPONENT(DragForwarder);
COMPONENT(CenterOnChild);
