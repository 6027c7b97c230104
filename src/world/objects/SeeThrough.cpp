#include "SeeThrough.h"

#include "characters/parts/CharacterMaterialColorController.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "world/objects/NorwendObjectData.h"

std::optional<float> SeeThrough::HidesPlayerAt(const NorwendObjectData& object, float breadth, float length) {
    constexpr int kSteps = 16;
    constexpr float kChest = 1;
    const auto* eye = Camera::Main();
    const auto rig = CameraUtil::FindCameraComponent();
    if (!eye || !rig)
        return std::nullopt;
    const float height = object.Height / 2;
    const Bounds body{{0, height, 0}, {breadth, height, length}};
    const SceneObject& stands = object.GetObject();
    const auto seen = [&](Vector3 place) { return stands.Rotation().Inverse() * (place - stands.Position()); };
    const Vector3 from = seen(eye->GetObject().Position());
    const Vector3 to = seen(rig->GetCameraTargetPosition() + Vector3(0, kChest, 0));
    for (int i = 0; i <= kSteps; ++i)
        if (const Vector3 place = Lerp(from, to, static_cast<float>(i) / kSteps); body.Contains(place))
            return Distance(from, place);
    return std::nullopt;
}

void SeeThrough::Fade(const NorwendObjectData& object, float alpha) {
    constexpr float kSpeed = 6;
    if (object.ColorCtrl)
        object.ColorCtrl->SetAlpha(alpha, kSpeed);
}
