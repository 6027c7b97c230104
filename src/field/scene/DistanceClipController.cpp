/*
 * Switches the renderers of listed objects off when they are too far from the main camera.
 * Positions are read once at the start, and after that each frame checks the next few objects in
 * the list, going round and round. A switch of cameras checks the whole list at once, and newly
 * applied graphics settings first show everything, so that nothing stays hidden if clipping is now
 * off.
 */
#include "DistanceClipController.h"

#include <algorithm>

#include "app/GraphicsConfig.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/events/EventSceneManager.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"

COMPONENT(Norwend::Zoz::DistanceClipObject);
COMPONENT(Norwend::Zoz::DistanceClipController);

namespace Norwend::Zoz {

void DistanceClipObject::Initialize() {
    position_ = GetObject().Position();
}
bool DistanceClipObject::SetShown(bool isShown) {
    // The renderers below are looked up only if the state really changes.
    if (std::exchange(isShown_, isShown) == isShown)
        return false;
    for (auto* renderer : GetObject().FindAllBelow<MeshRenderer>(true))
        if (&renderer->GetObject() == &GetObject())
            renderer->SetEnabled(isShown);
    return true;
}

void DistanceClipController::OnFirstFrame() {
    for (std::size_t i = 0; i < TargetObjects.size(); ++i)
        if (auto* object = TargetObjects.Get(i))
            object->Initialize();
    Refresh();
}
void DistanceClipController::OnFrame() {
    UpdateDistanceClip(static_cast<std::size_t>(std::max(OneFrameStepCount.Get(), 0)));
}
void DistanceClipController::OnShown() {
    if (const auto config = GraphicsConfig::Instance())
        Follow(config->OnApply, &DistanceClipController::ShowAll);
    Follow(CameraUtil::OnSwitchCamera, &DistanceClipController::Refresh);
}
void DistanceClipController::Refresh() {
    next_ = 0;
    UpdateDistanceClip(TargetObjects.size());
}
void DistanceClipController::ShowAll() {
    for (std::size_t i = 0; i < TargetObjects.size(); ++i)
        if (auto* object = TargetObjects.Get(i))
            object->SetShown(true);
}

void DistanceClipController::UpdateDistanceClip(std::size_t stepCount) {
    constexpr float kDistanceTable[] = {0.75f, 1};  // by the player's choice, of the squared distance
    const auto config = GraphicsConfig::Instance();
    // Without a config the level lies past the table, so the check below returns, and config is
    // never null after it.
    const auto level = config ? static_cast<std::size_t>(config->DistanceClip) : std::size(kDistanceTable);
    const auto* camera = Camera::Main();  // stories have cameras of their own
    if (level >= std::size(kDistanceTable) || !camera)
        return;
    const Vector3 eye = camera->GetObject().Position();
    const std::size_t count = TargetObjects.size();
    bool hasChanged = false;
    for (std::size_t i = 0; i < std::min(count, stepCount); ++i) {
        // With 250 objects and 100 steps a round takes three frames. An empty list never gets as
        // far as the modulo.
        auto* object = TargetObjects.Get(next_++ % count);
        // Squares save the root: a distance of 150 at 0.75 gives 16875, so the object goes at
        // about 130.
        if (object)
            hasChanged |= object->SetShown((object->Position() - eye).SquaredLength() <
                                           kDistanceTable[level] * object->ClipDistance * object->ClipDistance);
    }
    if (hasChanged && config->SimpleMenuBackground && EventSceneManager::IsEvent())
        CameraUtil::RebootBlur();
}

}  // namespace Norwend::Zoz
