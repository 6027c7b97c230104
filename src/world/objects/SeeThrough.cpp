#include "SeeThrough.h"

#include "characters/parts/CharacterMaterialColorController.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "world/objects/NorwendObjectData.h"

void LetPlayerBeSeen(const NorwendObjectData& object, float breadth, float length, float close) {
    constexpr float kFaded = 0.3f, kFadeSpeed = 6, kChest = 1;
    constexpr int kSteps = 16;
    const auto* eye = Camera::Main();
    const auto rig = CameraUtil::FindCameraComponent();
    if (!object.ColorCtrl || !eye || !rig)
        return;
    const float height = object.Height / 2;
    const Bounds body{{0, height, 0}, {breadth, height, length}};
    const SceneObject& stands = object.GetObject();
    const auto seen = [&](Vector3 place) { return stands.Rotation().Inverse() * (place - stands.Position()); };
    const Vector3 from = seen(eye->GetObject().Position());
    const Vector3 to = seen(rig->GetCameraTargetPosition() + Vector3(0, kChest, 0));
    float alpha = 1;
    for (int i = 0; i <= kSteps && alpha == 1; ++i)
        if (const Vector3 place = Lerp(from, to, static_cast<float>(i) / kSteps); body.Contains(place))
            alpha = Distance(from, place) < close ? 0 : kFaded;
    object.ColorCtrl->SetAlpha(alpha, kFadeSpeed);
}
