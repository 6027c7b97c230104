/*
 * Plays one voice and hides its object when the sound is over. Setup has to come first, as it
 * finds the Source; Play then shows the object and starts Follow, which moves it along with the
 * speaker. SoundManager reads the end from the hidden object.
 */
#include "VoiceController.h"

#include "engine/ComponentType.h"
#include "engine/Sound.h"

COMPONENT(Norwend::Zoz::VoiceController);

namespace Norwend::Zoz {

void VoiceController::Setup(int id) {
    VoiceID = id;
    Source = GetObject().Find<AudioSource>();
    if (Source)
        Source->playOnAwake = false;  // it speaks when it is told to
}

void VoiceController::SetZodoObject(Ref<SceneObject> zodoObject) {
    ZodoObject = zodoObject;
    GetObject().SetPosition(zodoObject ? zodoObject->Position() : Vector3());
}

bool VoiceController::Play(float volume) {
    GetObject().SetActive(true);
    if (Source) {
        Source->volume = volume;
        Source->Stop();
        Source->Play();
    }
    // An earlier Follow would otherwise go on beside the new one.
    StopRoutines();
    Start(Follow());
    return true;
}
bool VoiceController::Stop() {
    if (Source)
        Source->Stop();
    GetObject().SetActive(false);
    return true;
}
bool VoiceController::IsPlaying() const {
    return Source && Source->IsPlaying();
}

Routine VoiceController::Follow() {
    // Without a Source this ends after one frame.
    do {
        co_await NextFrame();
        if (ZodoObject)
            GetObject().SetPosition(ZodoObject->Position());
    } while (IsPlaying());
    GetObject().SetActive(false);
}

}  // namespace Norwend::Zoz
