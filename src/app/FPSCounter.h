#pragma once
#include <limits>
#include <string>

#include "engine/SceneObject.h"

// Counts the frames of every half second.
class FPSCounter : public Component {
public:
    static bool Active() { return isActive_; }
    static void SetActive(bool active);  // a fresh count, or none
    static void BeginSample();
    static void EndSample() { DeleteInstance(); }
    static Ref<FPSCounter> GetInstance() { return instance_; }
    static std::string CMD_ToggleFpsDraw();  // for the developers' console

    float CurrentFps = 0;
    float MaxFps = std::numeric_limits<float>::lowest(), MinFps = std::numeric_limits<float>::max();
    float AverageFps() const;  // of all half seconds that are over

private:
    static constexpr float kInterval = 0.5f;

    static void DeleteInstance();
    void OnWake() override { instance_ = this; }
    void OnFrame() override;
    void OnRemoved() override;

    // Sums of the rates of single frames. The counts of frames begin at one.
    float accumulated_ = 0, totalAccumulated_ = 0;
    int frames_ = 1, totalFrames_ = 1;
    float timeLeft_ = kInterval;
    static inline bool isActive_ = false;
    static inline Ref<FPSCounter> instance_;
};
