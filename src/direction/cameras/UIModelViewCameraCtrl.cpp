/*
 * Brings the post effect camera to a greater depth while at least one of these components is
 * shown. All of them share one count and one remembered depth.
 */
#include "UIModelViewCameraCtrl.h"

#include "PostEffectCamera.h"
#include "engine/ComponentType.h"

using Norwend::Zoz::UIModelViewCameraCtrl;

COMPONENT(UIModelViewCameraCtrl);

namespace {

struct ActiveViews {
    int count = 0;
    Ref<PostEffectCamera> camera;
    float depthBefore = 0;
};
ActiveViews& Active() {
    static auto& views = Instances::Slot<ActiveViews>();
    return views;
}

}  // namespace

void UIModelViewCameraCtrl::OnShown() {
    constexpr float kOverModelViews = 3;
    auto& views = Active();
    // Only the first one stores the depth; a later one would store the raised depth as the old
    // one.
    if (views.count++ > 0)
        return;
    views.camera = PostEffectCamera::GetInstance();
    if (views.camera) {
        views.depthBefore = views.camera->Depth();
        views.camera->SetDepth(kOverModelViews);
    }
}

void UIModelViewCameraCtrl::OnHidden() {
    auto& views = Active();
    // The last one to go puts the old depth back, if the camera is still there.
    if (--views.count == 0 && views.camera)
        views.camera->SetDepth(views.depthBefore);
}
