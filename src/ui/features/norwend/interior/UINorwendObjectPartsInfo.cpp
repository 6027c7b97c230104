#include "UINorwendObjectPartsInfo.h"

#include <algorithm>
#include <cmath>

#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/WidgetBounds.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendObjectPartsInfo);

std::optional<Vector2> UINorwendObjectPartsInfo::PlaceOver(float height, Vector2 aside) const {
    const auto* root = TargetObject && TargetCamera ? InterfaceRoot::Above(GetObject()) : nullptr;
    if (!root)
        return std::nullopt;
    const Vector3 part =
        TargetCamera->WorldToViewportPoint(TargetObject->Position() + Vector3(aside.x, height, aside.y));
    return Vector2{(part.x - 0.5f) * root->Size().x, (part.y - 0.5f) * root->Size().y};
}
void UINorwendObjectPartsInfo::UpdateCharacter() {
    const bool isSeen = TargetObject && TargetObject->IsActiveInHierarchy() && TargetCamera;
    UIUtility::SetActive(displayRoot, isSeen);
    const auto place = isSeen ? PlaceOver(UIHeight) : std::nullopt;
    if (!place)
        return;
    const Vector2 screen = InterfaceRoot::Above(GetObject())->Size();
    float x = place->x + uiOffsetX;
    const Bounds bounds = WidgetBounds(GetObject(), GetObject());
    if (const float free = (screen.x - bounds.Size().x) / 2;
        !IsEmpty(bounds) && free > 0 && std::abs(place->x) < screen.x / 2)
        x = Maths::Clamp(x, -free, free);  // whoever is seen is heard in full
    GetObject().SetLocalPosition({x, std::min(place->y + uiOffsetY, screen.y / 2 - clampOffsetY), 0});
}
void UINorwendObjectPartsInfo::GiveWay(SceneObject& part, const Component& mark, HangingMarks::Rank rank) const {
    constexpr float kGap = 6;  // around it
    const Bounds seen = WidgetBounds(part, part);
    if (!part.IsActiveInHierarchy() || IsEmpty(seen))
        return;
    const Vector3 from = seen.Min(), size = seen.Max() - from, home = part.LocalPosition();
    const Vector2 at(GetObject().LocalPosition() + home);
    const Rect room{from.x - kGap, from.y - kGap, size.x + 2 * kGap, size.y + 2 * kGap};
    const Vector2 place = HangingMarks::Place(mark, rank, at, room);
    part.SetLocalPosition(home + Vector3(place - at));
}
