#include "AttachBattleCameraActor.h"

#include <algorithm>

#include "core/EasingFunction.h"

void AttachBattleCameraActor::StopActorZoom() {
    if (zoomState_ == ZoomState::Back)
        return;
    if (zoomState_ == ZoomState::Zoom) {
        zoomState_ = ZoomState::Back;
        backFrom_ = ActorZoomOffset;
    }
    zoomTimer_ = 0;
}

void AttachBattleCameraActor::UpdateActor(float deltaTime) {
    constexpr float kIdle = 3.5f, kDuration = 3, kReverseDuration = 0.25f, kFarthest = 3;
    zoomTimer_ += deltaTime;
    switch (zoomState_) {
        case ZoomState::Idle:
            if (zoomTimer_ < kIdle)
                return;
            zoomState_ = ZoomState::Zoom;
            zoomTimer_ = 0;
            return;
        case ZoomState::Zoom:
            ActorZoomOffset =
                Norwend::Zoz::EasingFunction::OutCubic(std::min(zoomTimer_, kDuration), kDuration, kFarthest, 0);
            return;
        case ZoomState::Back:
            ActorZoomOffset = std::max(backFrom_ * (1 - zoomTimer_ / kReverseDuration), 0.0f);
            if (ActorZoomOffset > 0)
                return;
            zoomState_ = ZoomState::Idle;
            zoomTimer_ = 0;
            return;
    }
}
