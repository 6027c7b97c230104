#include "GivesWay.h"

#include "core/LayerUtility.h"
#include "engine/ComponentType.h"
#include "engine/MeshPieces.h"
#include "engine/Physics.h"
#include "engine/Rendering.h"
#include "engine/SceneObject.h"
#include "engine/Time.h"

COMPONENT(GivesWay);

void GivesWay::Before(SceneObject& wagon, Vector3 middle, float radius) {
    for (const auto& touched : Physics::OverlapSphere(middle, radius, Norwend::Zoz::LayerUtility::MapCollision))
        if (auto* one = touched->GetObject().Find<GivesWay>())
            one->Yield(wagon);
}

void GivesWay::Yield(SceneObject& wagon) {
    if (height_ == 1) {
        scale_ = GetObject().LocalScale();
        SetApart(true);
    }
    wagon_ = wagon;
    GetObject().Get<Collider>().SetEnabled(false);
}

void GivesWay::OnFrame() {
    constexpr float kFlat = 0.12f, kFalls = 5, kRises = 1.5f, kAway = 5;
    auto& collider = GetObject().Get<Collider>();
    if (collider.IsEnabled() && height_ == 1)
        return;
    if (!wagon_ || Distance(wagon_->Position(), GetObject().Position()) > kAway) {
        wagon_ = nullptr;
        collider.SetEnabled(true);
    }
    height_ = Maths::MoveTowards(height_, wagon_ ? kFlat : 1, (wagon_ ? kFalls : kRises) * Time::Delta());
    GetObject().SetLocalScale(Scale(scale_, {1, height_, 1}));
    if (height_ == 1)
        SetApart(false);
}
void GivesWay::SetApart(bool isApart) {
    auto* renderer = GetObject().Find<MeshRenderer>();
    if (auto* joined = renderer ? GetObject().FindAbove<JoinedMeshes>() : nullptr)
        joined->SetApart(*renderer, isApart);
}
