#include "WanderingModel.h"

#include "characters/actions/ActionIds.h"
#include "characters/parts/CharaMaterialControl.h"
#include "engine/Collider.h"
#include "engine/Random.h"
#include "engine/Time.h"

void WanderingModel::OnLoadModel(UIModelView& view, SceneObject& model) {
    PlacedModel::OnLoadModel(view, model);
    auto& body = model.Add<CapsuleCollider>();
    body.center = {0, 1, 0};
    body.height = 2;
    for (auto* colors : model.FindAllBelow<CharaMaterialControl>(true))
        colors->charaMaterialControlType = CharaMaterialControlType::UI_NorwendFacility;
    Rest();
}

void WanderingModel::Act(std::uint32_t action) {
    RequestAction(NpcActionId ? NpcActionId : action);
}
void WanderingModel::Rest() {
    restTime_ = Random::Range(1.0f, 5.0f);
    Act(ACTION_ID::F_IDLE);
}
// His way always leads past his place, never far from it.
void WanderingModel::Walk() {
    const auto aside = [] { return Random::Range(0.5f, 1.2f) * (Random::Inclusive(0, 1) ? 1.0f : -1.0f); };
    const float x = aside(), z = aside();
    moveTarget_ = {x, 0, z};
    restTime_ = 0;
    Act(ACTION_ID::F_WALK);
}

void WanderingModel::OnUpdate() {
    constexpr float kSpeed = 0.75f, kReached = 0.1f;
    if (!Model || !IsNpcMove)
        return;
    if (restTime_ > 0) {
        restTime_ -= Time::Delta();
        if (restTime_ <= 0)
            Walk();
        return;
    }
    const Vector3 place = Model->LocalPosition(), way = moveTarget_ - place;
    if (way.Length() < kReached)
        return Rest();
    Model->SetLocalRotation(Quaternion::Look(way, Vector3::Up()));
    Model->SetLocalPosition(MoveTowards(place, moveTarget_, kSpeed * Time::Delta()));
}
