/*
 * Tests whether the object's box lies on the line from the camera to the figures that must stay in
 * view, and sets the object's alpha to match. Without a colour controller, main camera or camera
 * rig it leaves the object alone.
 */
#include "SeeThrough.h"

#include <algorithm>

#include "characters/parts/CharacterMaterialColorController.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "world/objects/NorwendObjectData.h"

void LetPlayerBeSeen(const NorwendObjectData& object, float breadth, float length, bool isLarge,
                     const std::vector<Vector3>& others) {
    constexpr float kFaded = 0.3f, kFadeSpeed = 6, kChest = 1, kClose = 7, kBeside = 4;
    const auto* eye = Camera::Main();
    const auto rig = CameraUtil::FindCameraComponent();
    if (!object.ColorCtrl || !eye || !rig)
        return;
    const float height = object.Height / 2;
    // Measured in the object's own frame, so the box needs no turning: with Height 4 it reaches
    // from 0 to 4.
    const Bounds body{{0, height, 0}, {breadth, height, length}};
    const SceneObject& stands = object.GetObject();
    const auto seen = [&](Vector3 place) { return stands.Rotation().Inverse() * (place - stands.Position()); };
    const Vector3 from = seen(eye->GetObject().Position());
    const auto hides = [&](Vector3 place) {
        constexpr int kSteps = 16;
        const Vector3 to = seen(place);
        // Both ends are tested, 17 points in all; on a line of 8 units they lie 0.5 apart.
        for (int i = 0; i <= kSteps; ++i)
            if (body.Contains(Lerp(from, to, static_cast<float>(i) / kSteps)))
                return true;
        return false;
    };
    const auto hidesOne = [&](Vector3 feet) { return hides(feet + Vector3(0, kChest, 0)); };
    const Rect picture = eye->Pixels();
    const auto covers = [&](float x, float y, float distance) {
        const Vector2 pixel{picture.x + picture.width * x, picture.y + picture.height * y};
        return hides(eye->ScreenPointToRay(pixel).At(distance));
    };
    const bool fillsPicture =
        isLarge && (covers(0.1f, 0.25f, kBeside) || covers(0.9f, 0.25f, kBeside) || covers(0.5f, 0.15f, kClose));
    const bool hidesSomebody = hidesOne(rig->GetCameraTargetPosition()) || std::ranges::any_of(others, hidesOne);
    // Nothing hidden gives 1; otherwise a large object goes to 0 and another one to 0.3.
    object.ColorCtrl->SetAlpha(!hidesSomebody && !fillsPicture ? 1 : isLarge ? 0 : kFaded, kFadeSpeed);
}
