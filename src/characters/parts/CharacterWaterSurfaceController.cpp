/*
 * Looks for the water surface at an object's place, splashes when one is first found and lets
 * looping ripples follow the object on it. In each frame OnFrame moves the ground info along with
 * the object, UpdateWaterSufaseInfo renews surface_ from it at intervals, and UpdateEffect starts,
 * moves or ends the ripples by what surface_ says. The order counts, since both later steps read
 * the attribute row of the ground that was just followed.
 */
#include "CharacterWaterSurfaceController.h"

#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "masterdata/MapGroundAttributeInfo.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/NorwendObjectData.h"
#include "world/objects/Places.h"

COMPONENT(CharacterWaterSurfaceController);

using Norwend::Zoz::LayerUtility::Water;

void CharacterWaterSurfaceController::OnShown() {
    objectData_ = GetObject().Find<NorwendObjectData>();
}
void CharacterWaterSurfaceController::OnHidden() {
    ripples_.End();
    surface_.reset();
}

void CharacterWaterSurfaceController::OnFrame() {
    if (!objectData_ || !objectData_->IsEnable)
        return;
    auto& ground = objectData_->GroundInfo;
    ground.Follow(GetObject().Position(), objectData_->Height);
    const bool isWaterArea = ground.IsWaterArea();
    // Stepping into or out of a water area lets the next look happen in this very frame, not after
    // the rest of the interval.
    if (std::exchange(isWaterArea_, isWaterArea) != isWaterArea)
        waterSurfaceRayTime_ = 0;
    UpdateWaterSufaseInfo();
    UpdateEffect();
}

// Only there where the map says that there is some: most of it is dry.
void CharacterWaterSurfaceController::UpdateWaterSufaseInfo() {
    constexpr float kBelow = 1;
    const auto& ground = objectData_->GroundInfo;
    const auto row = ground.Exists() ? ground.groundAttributeTableInfo() : nullptr;
    if (!row || (!row->waterSurfaceEffect && !row->splashdownEffect)) {
        surface_.reset();
        return;
    }
    // Between two looks surface_ keeps its last value.
    waterSurfaceRayTime_ -= Time::Delta();
    if (waterSurfaceRayTime_ > 0)
        return;
    waterSurfaceRayTime_ = row->waterSurfaceUpdateTime;
    const float height = objectData_->Height;
    const auto water = Places::Below(ground.point(), height, height + kBelow, Water.Mask());
    // Has to come before surface_ is set: only the change from no surface to one splashes, not
    // each later look.
    if (water && !surface_)
        Splash(static_cast<int>(row->splashdownEffect), water->point);
    surface_ = water ? std::optional(water->point) : std::nullopt;
}

void CharacterWaterSurfaceController::Splash(int effect, Vector3 place) const {
    if (effect && objectData_->EffectRoot)
        objectData_->EffectRoot->CreateEffectToController({.id = effect, .position = place}, {});
}

void CharacterWaterSurfaceController::UpdateEffect() {
    constexpr float cEffectUpdateLerpSpeed = 0.2f;  // of the way, each frame
    if (!surface_)
        return ripples_.End();
    const Vector3 here = GetObject().Position();
    // Only the height comes from the last look; x and z are of this frame, so the ripples keep up
    // between looks.
    const Vector3 place{here.x, surface_->y, here.z};
    if (auto* effect = ripples_.Get()) {
        auto& object = effect->GetObject();
        // A fifth of what is left in each frame: after three frames about half of the way remains
        // (0.8 * 0.8 * 0.8 = 0.51).
        object.SetPosition(Lerp(object.Position(), place, cEffectUpdateLerpSpeed));
        object.SetRotation(Slerp(object.Rotation(), GetObject().Rotation(), cEffectUpdateLerpSpeed));
        return;
    }
    const auto row = objectData_->GroundInfo.groundAttributeTableInfo();
    if (ripples_ || !row || !row->waterSurfaceEffect)
        return;
    // The scale is copied when the effect starts; a later change of FxScale doesn't reach ripples
    // that already play.
    const auto size = [scale = objectData_->FxScale](EffectController& effect) {
        effect.GetObject().SetLocalScale(Vector3::One() * scale);
    };
    ripples_.Play({.id = static_cast<int>(row->waterSurfaceEffect), .loop = true, .position = place}, {this, size});
}
