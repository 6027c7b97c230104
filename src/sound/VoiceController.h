#pragma once
#include "core/NorwendBehaviour.h"

class AudioSource;

namespace Norwend::Zoz {

// A line that is spoken, from where its speaker stands. When it is over its object is hidden.
class VoiceController : public NorwendBehaviour {
public:
    Ref<AudioSource> Source;
    int VoiceID = 0;
    Ref<SceneObject> ZodoObject;  // the speaker

    void Setup(int id);
    void SetZodoObject(Ref<SceneObject> zodoObject);
    bool Play(float volume);
    bool Stop();
    bool IsPlaying() const;
    void Delete() { DeleteThisObject(); }

private:
    Routine Follow();
};

}  // namespace Norwend::Zoz
