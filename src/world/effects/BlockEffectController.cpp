#include "BlockEffectController.h"

#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"

COMPONENT(BlockEffectController);

void BlockEffectController::OnFrame() {
    const auto* camera = CameraUtil::GetCameraControl();
    auto* animation = GetObject().Find<Animation>();
    const auto clip = animation && !m_rootClip->empty() ? animation->GetState(m_rootClip) : nullptr;
    if (!camera || !clip)
        return;
    clip->enabled = true;
    clip->speed = 0;
    clip->time = clip->Length() * camera->GetBlockEffectRate();
}
