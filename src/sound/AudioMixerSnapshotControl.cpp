/*
 * Hands its snapshot name and change time to the SoundManager, on a direct call or when a collider
 * whose object bears the configured tag enters.
 */
#include "AudioMixerSnapshotControl.h"

#include "SoundManager.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"

COMPONENT(Norwend::Zoz::AudioMixerSnapshotControl);

namespace Norwend::Zoz {

void AudioMixerSnapshotControl::ChangeSnapshot() {
    SoundManager::ChangeMixerSnapshot(changeSnapshotName, changeTime);
}
void AudioMixerSnapshotControl::OnTriggerBegin(Collider& other) {
    if (other.GetObject().tag == onTriggerEnterGameObjTag.Get())
        ChangeSnapshot();
}

}  // namespace Norwend::Zoz
