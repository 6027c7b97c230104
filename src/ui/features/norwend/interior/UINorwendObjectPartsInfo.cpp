#include "UINorwendObjectPartsInfo.h"

#include <algorithm>

#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/WidgetBounds.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendObjectPartsInfo);

void UINorwendObjectPartsInfo::UpdateCharacter() {
    const bool isSeen = TargetObject && TargetObject->IsActiveInHierarchy() && TargetCamera;
    UIUtility::SetActive(displayRoot, isSeen);
    const auto* root = isSeen ? InterfaceRoot::Above(GetObject()) : nullptr;
    if (!root)
        return;
    const Vector3 part = TargetCamera->WorldToViewportPoint(TargetObject->Position() + Vector3(0, UIHeight, 0));
    const Vector2 screen = root->Size();
    float x = (part.x - 0.5f) * screen.x + uiOffsetX;
    const Bounds bounds = WidgetBounds(GetObject(), GetObject());
    if (const float free = (screen.x - bounds.Size().x) / 2; !IsEmpty(bounds) && free > 0 && part.x > 0 && part.x < 1)
        x = Maths::Clamp(x, -free, free);  // whoever is seen is heard in full
    GetObject().SetLocalPosition({x, std::min((part.y - 0.5f) * screen.y + uiOffsetY, screen.y / 2 - clampOffsetY), 0});
}
