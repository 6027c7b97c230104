#include "MapCameraFade.h"

#include <algorithm>

#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(MapCamFadeBegin);
COMPONENT(MapCamFadeCall);
COMPONENT(MapCamFadeAnimation);

void MapCamFadeBegin::OnFirstFrame() {
    const auto camera = CameraUtil::FindCameraComponent();
    if (!camera || camera->GetObject().FindBelow<MapCamFadeCall>())
        return;
    auto& view = camera->GetObject().AddChild("View");
    view.Add<RigidBody>();
    auto& capsule = view.Add<CapsuleCollider>();
    capsule.isTrigger = true;
    capsule.radius = 0.3f;
    capsule.direction = CapsuleCollider::Axis::Z;
    view.Add<MapCamFadeCall>();
}

void MapCamFadeCall::OnFrame() {
    constexpr float kRoom = 1;  // about whom it looks at
    const auto camera = CameraUtil::FindCameraComponent();
    const float reach = camera ? Distance(camera->GetCameraTargetPosition(), GetObject().Position()) - kRoom : 0;
    auto& capsule = GetObject().Get<CapsuleCollider>();
    capsule.height = std::max(reach, 1.0f);
    capsule.center = {0, 0, capsule.height / 2};
}
void MapCamFadeCall::OnTriggerBegin(Collider& other) {
    if (auto* fading = other.GetObject().Find<MapCamFadeAnimation>()) {
        fading->FadeOut();
        faded_.emplace_back(fading);
    }
}
void MapCamFadeCall::OnTriggerEnd(Collider& other) {
    if (auto* fading = other.GetObject().Find<MapCamFadeAnimation>()) {
        fading->FadeIn();
        std::erase(faded_, fading);
    }
}
void MapCamFadeCall::OnHidden() {  // it hears of no end any more
    for (const auto& fading : std::exchange(faded_, {}))
        if (fading)
            fading->FadeIn();
}

void MapCamFadeAnimation::FadeOut() {
    wanted_ = alpha;
}
void MapCamFadeAnimation::FadeIn() {
    wanted_ = 1;
}
void MapCamFadeAnimation::OnFrame() {
    constexpr float kSpeed = 4;
    if (shown_ == wanted_)
        return;
    shown_ = Maths::MoveTowards(shown_, wanted_, kSpeed * Time::Delta());
    auto* renderer = GetObject().Find<Renderer>();
    const auto material = renderer ? renderer->GetMaterial() : nullptr;
    if (!material)
        return;
    material->shader = shown_ < 1 ? "Quorve/Norwend/Map/TransparentVertexColorFade" : "Quorve/Norwend/Map/VertexColor";
    material->Set("_Color", Color{1, 1, 1, shown_});
}
