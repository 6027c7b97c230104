#include "UINorwendObjectPartsInfo.h"

#include <algorithm>

#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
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
    GetObject().SetLocalPosition({(part.x - 0.5f) * screen.x + uiOffsetX,
                                  std::min((part.y - 0.5f) * screen.y + uiOffsetY, screen.y / 2 - clampOffsetY), 0});
}
