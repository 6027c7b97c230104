#pragma once

// While the player leaves the battle's camera alone, it slowly comes nearer.
class AttachBattleCameraActor {
public:
    float ActorZoomOffset = 0;  // metres nearer than usual
    void InitializeActor() { ActorZoomOffset = backFrom_ = zoomTimer_ = 0; }
    void StopActorZoom();  // something moves: quickly back
    void UpdateActor(float deltaTime);
    bool IsActorZoom() const { return zoomState_ != ZoomState::Idle; }

private:
    enum class ZoomState { Idle, Zoom, Back } zoomState_ = ZoomState::Idle;
    float zoomTimer_ = 0, backFrom_ = 0;
};
