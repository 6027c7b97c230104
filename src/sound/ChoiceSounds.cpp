/*
 * Starts both effects in one call, the closing window's first.
 */
#include "ChoiceSounds.h"

#include "SoundManager.h"

void PlayChoiceSounds() {
    for (const int sound : {Sound::SEID::WindowClose, Sound::SEID::Decided})
        Norwend::Zoz::SoundManager::OneShotSE(sound);
}
