#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

void EffectRootController::CreateOneShotUIEffect(int id, bool loop, float triggerInvocationTime, int triggerNumber,
                                                 float playSpeed, const EffectLoadNotification& notify) {
    const auto windows = WindowManager::GetInstance();
    const auto place = [=](const Ref<EffectController>& effect) {
        if (effect && windows) {
            constexpr float kPixelsOfAMetre = 1000;
            auto& object = effect->GetObject();
            object.SetParent(windows->GetObject());
            object.SetLocalPose({{0, 0, 1}, Quaternion::Euler(0, 180, 0), Vector3::One() * kPixelsOfAMetre});
        }
        notify.ResultController(effect);
    };
    if (!windows)
        return notify.ResultController(nullptr);
    CreateEffectToController({.id = id,
                              .loop = loop,
                              .triggerInvocationTime = triggerInvocationTime,
                              .triggerNumber = triggerNumber,
                              .playSpeed = playSpeed,
                              .position = Vector3()},
                             {this, place});
}
