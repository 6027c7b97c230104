#pragma once
#include "core/NorwendBehaviour.h"
#include "core/constants/SEControllerPlayStep.h"
#include "core/constants/SoundManagerSoundKind.h"

class AudioSource;

namespace Norwend::Zoz {

// One effect. When it is over its object is hidden, and serves the next effect of the same id.
class SEController : public NorwendBehaviour {
public:
    using PlayStep = SEControllerPlayStep;  // OneShot, Loop, CustomerLoop, FadeOut, Editor, None
    using SoundKind = SoundManagerSoundKind;
    static constexpr int DeleteRequestTime = 30;  // seconds that it is kept after each start

    Ref<AudioSource> Source;
    bool IsZodoToHide = false;    // a loop ends at once when what it follows is gone or hidden, else it fades
    Ref<SceneObject> zodoObject;  // what a loop follows
    SoundKind Kind{};
    PlayStep Step = PlayStep::None;

    void SetSource(Ref<AudioSource> source);
    void OneShot(float volume, float pitch, Vector3 position, SoundKind kind);
    void Loop(Ref<SceneObject> obj, float volume, float pitch, SoundKind kind);
    void CustomerLoop(float volume, float pitch, SoundKind kind);  // until its owner fades it out
    void FadeOut(float fadeSpeed);                                 // parts a second
    bool IsLoopOf(const SceneObject& object) const { return Step == PlayStep::Loop && zodoObject == &object; }
    float GetBaseVolume() const;
    float GetVolume() const { return GetBaseVolume(); }
    void VolumeUpdate();
    int GetPriority() const;
    float SqrDistance(Vector3 targetWorldPosition) const;
    void UpdateDeleteTime(int hours = 0, int minutes = 0, int seconds = DeleteRequestTime);
    double DeleteTime = 0;  // from then on it may go, by the scene's clock of real time

private:
    void OnFrame() override;
    void OnHidden() override;
    void Begin(PlayStep step, float volume, float pitch, SoundKind kind);
    void Hide();

    float SourceVolume = 1, RequestVolume = 1;
    float fadeOutTime = 0, fadeOutStartVolume = 0, fadeOutSpeed = 0;
};

}  // namespace Norwend::Zoz
