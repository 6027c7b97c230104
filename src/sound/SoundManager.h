#pragma once
#include <string>

#include "engine/Maths.h"

namespace Norwend::Zoz {

class SoundManager {
public:
    static constexpr int SEID(int baseId, int templateValue = 0) { return templateValue + baseId * 10; }
    static void OneShotSE(int id, Vector3 position, const std::string& owner, float volume = 1, float pitch = 1);
    static void PlayBGM(int id, float fadeSeconds);
    static void ChangeMixerSnapshot(const std::string& name, float changeSeconds);
    static void ClearCache();  // of everything that isn't being heard
    static void ClearSeCache();
    static void Mute();  // everything, until Unmute
    static void Unmute();
    static void SetMuteAtTemporary(bool muted);  // music and effects
    static void WakeUpBGM();                     // music that was let go because nothing could be heard
};

}  // namespace Norwend::Zoz
