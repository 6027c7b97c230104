/*
 * Scales its object by its distance from the main camera: at 4.25 metres, midway between 2.5 and
 * 6, it has half its size.
 */
#include "SmallNearby.h"

#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/SceneObject.h"

COMPONENT(SmallNearby);

void SmallNearby::OnWake() {
    scale_ = GetObject().LocalScale();
}

void SmallNearby::OnLateFrame() {
    const auto* camera = Camera::Main();
    if (!camera)
        return;
    const float away = Distance(camera->GetObject().Position(), GetObject().Position());
    GetObject().SetLocalScale(scale_ * Maths::Clamp((away - gone) / (whole - gone), 0, 1));
}
