#pragma once
#include <string>

#include "direction/events/EventSceneCommandBase.h"

namespace EventScene {

class PlayBgm : public EventSceneCommandBase {
public:
    std::int32_t Id = 0;
    float Volume = 1;
    bool IsCrossFade = false;

private:
    void OnEnable() override;
};
class PauseBGM : public EventSceneCommandBase {
public:
    float FadeTime = 0;

private:
    void OnEnable() override;
};
class UnPauseBGM : public EventSceneCommandBase {
public:
    bool isFade = false;

private:
    void OnEnable() override;
};

class PlaySe : public EventSceneCommandBase {
public:
    std::int32_t Id = 0;
    float Volume = 1, Pitch = 1;
    Vector3 Point;  // at the origin it is heard from anywhere

private:
    void OnEnable() override;
};
class PlayVoice : public EventSceneCommandBase {
public:
    std::int32_t Id = 0;
    float Volume = 1;

private:
    void OnEnable() override;
};

// What groups of sounds are loud.
class ChangeAudioMixerSnapshot : public EventSceneCommandBase {
public:
    std::string snapshotName;

private:
    void OnEnable() override;
};
class ChangeBackAudioMixerSnapshot : public EventSceneCommandBase {
    void OnEnable() override;
};

}  // namespace EventScene
