#pragma once
#include "core/NorwendBehaviour.h"
#include "core/constants/SoundManagerSoundKind.h"

namespace Norwend::Zoz {

// Plays an effect a while after its object appears: once, or for as long as that is there.
class SEGenerator : public NorwendBehaviour {
public:
    Setting<int> m_id{"m_id"}, m_templateValue{"m_templateValue"};
    Setting<float> m_volume{"m_volume", 1}, m_pitch{"m_pitch", 1};
    Setting<float> m_delayTime{"m_delayTime"};  // below 0 it never plays
    Setting<bool> m_isLoop{"m_isLoop"};
    Setting<bool> enableListener{"enableListener", true};  // isn't heard from far away
    Setting<SoundManagerSoundKind> soundKind{"soundKind"};

    void Play();

private:
    void OnShown() override;
    void OnFrame() override;
    float workTime = -1;
};

}  // namespace Norwend::Zoz
