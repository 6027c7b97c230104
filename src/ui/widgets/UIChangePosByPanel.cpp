/*
 * Moves its object sideways by half of what the panel's width has changed.
 */
#include "UIChangePosByPanel.h"

#include "engine/ComponentType.h"
#include "engine/Panel.h"

COMPONENT(UIChangePosByPanel);

void UIChangePosByPanel::OnFrame() {
    if (!BasePanel || BasePanel->ViewSize().x == BaseSizePosX)
        return;
    const float width = BasePanel->ViewSize().x;
    GetObject().SetLocalPosition(GetObject().LocalPosition() + Vector3{(width - BaseSizePosX) / 2, 0, 0});
    // The new width becomes the base, so that no change is added twice: 1000 to 1200 moves it by
    // 100 once.
    BaseSizePosX = width;
}
