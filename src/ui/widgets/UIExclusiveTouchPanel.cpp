/*
 * Limits touches in two independent ways. Touches of the field go through a validator that
 * compares the point with the allowed areas. Touches of the interface are limited by disabling hit
 * boxes: changes raise a flag, OnFrame applies it, and the former states are kept until the limit
 * ends.
 */
#include "UIExclusiveTouchPanel.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Panel.h"
#include "engine/Scene.h"
#include "engine/WidgetBounds.h"

using Norwend::Zoz::InputControl;

COMPONENT(UIExclusiveTouchPanel);

static void DropRemoved(ListMember& widgets) {
    // Dead entries must not count, because an empty list has a meaning of its own to both callers.
    std::erase_if(widgets.refs, [](const AnyRef& ref) { return !IsAlive(ref.life); });
}

void UIExclusiveTouchPanel::OnShown() {
    InputControl::makeInstance();
    Follow(InputControl::GetInstance()->Validator, &UIExclusiveTouchPanel::Validate);
}

void UIExclusiveTouchPanel::OnHidden() {
    RestoreWidgetColliders();  // whatever ends the guide, the player can touch everything again
    // The states have just been put back, so the next showing has to restrict anew.
    needResetCollider_ = true;
}

// ---- Touches of the field

void UIExclusiveTouchPanel::Validate(InputControl::EventType eventType, Vector2 touchPos, bool& passes) {
    // A refusal by another validator stands; this one can only add its own.
    passes = passes && EnableTouch(eventType, touchPos);
}

bool UIExclusiveTouchPanel::EnableTouch(InputControl::EventType, Vector2 touchPos) {
    if (!restrictInputControl_)
        return true;
    auto& areas = enableTouchesAreasForScreenInput;
    DropRemoved(areas);
    const SceneObject& from = origin ? *origin : GetObject();
    // The point and the bounds are both measured from the same object, or they couldn't be
    // compared.
    const Vector2 point = Vector2(Interface::FromScreen(from, touchPos));
    for (const Widget& area : areas) {
        const Bounds bounds = WidgetBounds(from, area.GetObject(), true, false);
        // The edges belong to the area: a centre of 100 with an extent of 50 takes 50 to 150.
        if (std::abs(point.x - bounds.center.x) <= bounds.extents.x &&
            std::abs(point.y - bounds.center.y) <= bounds.extents.y)
            return true;
    }
    // With no area left there is no limit, and the touch passes.
    return areas.size() == 0;
}

// ---- Touches of the interface

void UIExclusiveTouchPanel::SetRestrictUI(bool restricts) {
    restrictUI_ = restricts;
    if (restricts)
        needResetCollider_ = true;
    else
        RestoreWidgetColliders();
}

void UIExclusiveTouchPanel::AddEnableWidget(Widget& widget) {
    enableTouchWidgets_.refs.push_back({&widget, &widget, widget.GetLife()});
    needResetCollider_ = true;
}

void UIExclusiveTouchPanel::ClearEnableWidget() {
    enableTouchWidgets_.refs.clear();
    needResetCollider_ = false;
    RestoreWidgetColliders();
}

void UIExclusiveTouchPanel::OnFrame() {
    if (!needResetCollider_ || !restrictUI_)
        return;
    DropRemoved(enableTouchWidgets_);
    // The flag stays up, so the limit waits for a first widget instead of disabling everything.
    if (enableTouchWidgets_.size() == 0)
        return;
    RestrictWidgetColliders();
    needResetCollider_ = false;
}

void UIExclusiveTouchPanel::RestrictWidgetColliders() {
    std::vector<const SceneObject*> allowed;
    for (const Widget& widget : enableTouchWidgets_)
        allowed.push_back(&widget.GetObject());
    auto& known = collidersOriginalState_;
    for (auto* collider : GetScene().FindAll<HitBox>()) {
        if (!collider->GetObject().FindAbove<Panel>())
            continue;
        // Only the first sighting is recorded. On a second pass the box may already be disabled
        // from here, and that would be taken for its original state.
        if (std::none_of(known.begin(), known.end(), [&](const auto& state) { return state.collider == collider; }))
            known.push_back({collider, collider->IsEnabled()});
        // Only a box on the widget's own object matches, not one on a child.
        collider->SetEnabled(Contains(allowed, &collider->GetObject()));
    }
}

void UIExclusiveTouchPanel::RestoreWidgetColliders() {
    // The list is emptied in the same step, so the next limit records fresh states.
    for (const auto& state : std::exchange(collidersOriginalState_, {}))
        if (state.collider)
            state.collider->SetEnabled(state.isEnabled);
}
