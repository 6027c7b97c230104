#include "MirrorReflection.h"

#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Rendering.h"

COMPONENT(MirrorReflection);

void MirrorReflection::Begin() {
    constexpr int kFirst = -1000;
    eye_ = GetObject().AddChild("Reflection").Add<Camera>();
    eye_->depth = kFirst;
    eye_->layers = 0;
    eye_->onBeforeDrawing.Add(this, &MirrorReflection::Follow);
}

void MirrorReflection::OnHidden() {
    if (eye_)
        eye_->GetObject().Destroy();
    eye_ = nullptr;
}

// Seen from behind, it shows nothing.
void MirrorReflection::OnLateFrame() {
    if (!Call_StartRef)
        return;
    if (!eye_)
        Begin();
    const auto* main = Camera::Main();
    const bool isSeen = main && Dot(main->GetObject().Position() - GetObject().Position(), GetObject().Up()) > 0;
    eye_->layers = isSeen ? layers.Get() : 0;
    const Vector2 screen = Display::Size();
    const int height = renderTextureSize;
    const int width = static_cast<int>(static_cast<float>(height) * screen.x / std::max(screen.y, 1.0f));
    if (eye_->target && eye_->target->Width() == width && eye_->target->Height() == height)
        return;
    eye_->target = Shared<RenderTarget>::Make(std::max(width, 1), std::max(height, 1));
    if (const auto material = GetObject().Require<MeshRenderer>().GetMaterial())
        material->Set("_ReflectionTex", Shared<Texture>(eye_->target));
}

// As late as can be: the main camera may have moved in the same frame.
void MirrorReflection::Follow(Camera& eye) {
    const auto* main = Camera::Main();
    if (!main)
        return;
    const Pose pose = main->GetObject().WorldPose();
    eye.GetObject().SetPosition(pose.position);
    eye.GetObject().SetRotation(pose.rotation);
    eye.fieldOfView = main->fieldOfView;
    eye.nearPlane = main->nearPlane;
    eye.farPlane = main->farPlane;
    eye.lensShift = main->lensShift;
    const Vector3 normal = GetObject().Up();
    eye.mirror = Camera::Mirror{normal, Dot(normal, GetObject().Position()) + clipPlaneOffset};
}
