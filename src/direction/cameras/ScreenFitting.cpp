/*
 * Fits cameras, planes and materials to the size of the screen or of a render target. The resizers
 * work anew in each frame, so they follow a change of size, while the two that give a camera its
 * target do so once, in their first frame. PlaneLoader joins the two kinds: it makes a picture,
 * lets the camera draw into it and puts resizers on the plane that shows it.
 */
#include "ScreenFitting.h"

#include <algorithm>

#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"

COMPONENT(AdjustToScreenResizer);
COMPONENT(TextureScaleResizer);
COMPONENT(ViewPortRectResizer);
COMPONENT(PixelPerfectResizer);
COMPONENT(ChangeTargetTexture);
COMPONENT(PlaneLoader);

void AdjustToScreenResizer::OnFrame() {
    const Vector2 size = Display::Size();
    GetObject().SetLocalScale({size.x, size.y, 1});
}

void TextureScaleResizer::OnFrame() {
    if (!camera3D_)
        camera3D_ = CameraUtil::FindCameraFromName(cameraName);
    auto* renderer = GetObject().Find<Renderer>();
    const auto material =
        renderer && !renderer->sharedMaterials->empty() ? renderer->sharedMaterials.Get()[0] : nullptr;
    if (!camera3D_ || !material)
        return;
    // A camera with a target is measured by that target, not by the screen.
    const Vector2 screen = camera3D_->target ? Vector2{static_cast<float>(camera3D_->target->Width()),
                                                       static_cast<float>(camera3D_->target->Height())}
                                             : Display::Size();
    const float shape = screen.y > 0 ? screen.x / screen.y : 1;
    // The longer side keeps the whole texture and the shorter one a part of it: 1920 by 1080 gives
    // 1 and 0.5625.
    material->textureScales["_MainTex"] = shape > 1 ? Vector2{1, 1 / shape} : Vector2{shape, 1};
}

void ViewPortRectResizer::OnFrame() {
    const Vector2 size = Display::Size();
    const auto camera = CameraUtil::FindCameraFromName(cameraName);
    // The part begins at the lower corner and is a square in pixels: on 1920 by 1080 it is 1 wide
    // and 0.5625 high, which is 1080 of 1920 for the height over the width.
    if (camera && size.x > 0 && size.y > 0)
        camera->part = size.y < size.x ? Rect{0, 0, 1, size.y / size.x} : Rect{0, 0, size.x / size.y, 1};
}

void PixelPerfectResizer::OnLateFrame() {
    const Camera* camera = camera2D ? camera2D.Get() : Camera::Main();
    const Rect pixels = camera ? camera->Pixels() : Rect();
    if (pixels.width <= 0 || pixels.height <= 0)
        return;
    // The orthographic size is half the height that is seen. Size 5 on 1000 by 500 pixels sees 20
    // by 10 units, so with an even planeSize both scales are 0.02.
    const float height = 2 * camera->orthographicSize, width = height * pixels.width / pixels.height;
    GetObject().SetLocalScale(
        {width / pixels.width * planeSize->y / planeSize->x, height / pixels.height, GetObject().LocalScale().z});
}

void ChangeTargetTexture::OnFirstFrame() {
    const auto* object = GetScene().FindObject(cameraName);
    // The texture is read only here, so it has to be given before the first frame.
    if (auto* camera = object ? object->Find<Camera>() : nullptr)
        camera->target = targetTexture;
}

void PlaneLoader::OnFirstFrame() {
    constexpr int kSize = 1024;
    const auto* object = GetScene().FindObject(cameraName);
    auto* camera = object ? object->Find<Camera>() : nullptr;
    // Checked before the children are destroyed, so that an incomplete setup leaves them as they
    // are.
    if (!camera || !plane || shader->empty())
        return;
    const auto before = GetObject().Children();
    for (auto* child : before)
        child->Destroy();
    const auto picture = Shared<RenderTarget>::Make(kSize, kSize);
    const auto material = Shared<Material>::Make();
    material->shader = shader;
    material->Set("_MainTex", Shared<Texture>(picture));
    auto& screen = plane.Copy(GetObject());
    screen.sharedMaterials = {material};
    screen.GetObject().SetLocalPosition({});
    screen.GetObject().Require<TextureScaleResizer>();
    screen.GetObject().Require<AdjustToScreenResizer>();
    // The same picture is the plane's texture, so what the camera draws appears there without
    // copying.
    camera->target = picture;
}
