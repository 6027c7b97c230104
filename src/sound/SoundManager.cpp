#include "SoundManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void SoundManager::OneShotSE(int /*id*/, Vector3 /*position*/, const std::string& /*owner*/, float /*volume*/,
                             float /*pitch*/) {
    NOT_BUILT("SoundManager::OneShotSE");
}
void SoundManager::PlayBGM(int /*id*/, float /*fadeSeconds*/) {
    NOT_BUILT("SoundManager::PlayBGM");
}
void SoundManager::ChangeMixerSnapshot(const std::string& /*name*/, float /*changeSeconds*/) {
    NOT_BUILT("SoundManager::ChangeMixerSnapshot");
}
void SoundManager::ClearCache() {
    NOT_BUILT("SoundManager::ClearCache");
}
void SoundManager::ClearSeCache() {
    NOT_BUILT("SoundManager::ClearSeCache");
}
void SoundManager::Mute() {
    NOT_BUILT("SoundManager::Mute");
}
void SoundManager::Unmute() {
    NOT_BUILT("SoundManager::Unmute");
}
void SoundManager::SetMuteAtTemporary(bool /*muted*/) {
    NOT_BUILT("SoundManager::SetMuteAtTemporary");
}
void SoundManager::WakeUpBGM() {
    NOT_BUILT("SoundManager::WakeUpBGM");
}

}  // namespace Norwend::Zoz
