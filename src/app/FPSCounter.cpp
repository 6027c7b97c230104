/*
 * Measures the frame rate through a component on a persistent object of its own, which BeginSample
 * makes afresh and DeleteInstance destroys. OnFrame sums the rates of single frames, and when half
 * a second of clock time is used up it renews the current, highest and lowest value.
 */
#include "FPSCounter.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Scene.h"

COMPONENT(FPSCounter);

void FPSCounter::SetActive(bool active) {
    if (std::exchange(isActive_, active) == active)
        return;
    active ? BeginSample() : DeleteInstance();
}

void FPSCounter::BeginSample() {
    DeleteInstance();
    auto& object = currentScene->Root().AddChild("_fps");
    object.SetPersistent();
    object.Add<FPSCounter>();
}

void FPSCounter::DeleteInstance() {
    if (instance_)
        instance_->GetObject().Destroy();
    instance_ = nullptr;
}

std::string FPSCounter::CMD_ToggleFpsDraw() {
    isActive_ = !isActive_;
    return isActive_ ? "FPS Counter:True" : "FPS Counter:False";
}

float FPSCounter::AverageFps() const {
    return totalAccumulated_ > 0 ? totalAccumulated_ / static_cast<float>(totalFrames_) : 0;
}

void FPSCounter::OnFrame() {
    const Clock& clock = GetScene().GetClock();
    if (clock.delta <= 0)
        return;  // time stands still
    timeLeft_ -= clock.delta;
    // The clock's scale is taken out again: at half speed a delta of 0.01 gives 0.5 / 0.01 = 50.
    accumulated_ += clock.scale / clock.delta;
    ++frames_;
    if (timeLeft_ > 0)
        return;
    CurrentFps = accumulated_ / static_cast<float>(frames_);
    MaxFps = std::max(MaxFps, CurrentFps);
    MinFps = std::min(MinFps, CurrentFps);
    totalAccumulated_ += std::exchange(accumulated_, 0.0f);
    totalFrames_ += std::exchange(frames_, 0);
    timeLeft_ = kInterval;
}

void FPSCounter::OnRemoved() {
    // A counter removed after its successor has woken must leave the pointer to that successor
    // alone.
    if (instance_ == this)
        instance_ = nullptr;
}
