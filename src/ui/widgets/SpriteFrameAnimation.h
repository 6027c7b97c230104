/*
 * Holds the list, the pace and the play state of a sprite animation that starts by itself or
 * through Play.
 */
#pragma once
#include "core/NorwendBehaviour.h"

class Sprite;

// Plays numbered sprites: 1203 is "anim12_03".
class SpriteFrameAnimation : public NorwendBehaviour {
public:
    Bound<Sprite> sprite{"sprite"};
    Setting<std::vector<int>> playList{"playList"};
    Setting<float> frameTime{"frameTime", 0.1f};
    Setting<bool> isLoop{"isLoop", true}, isStartPlay{"isStartPlay", true};

    void Play();
    void Stop(bool hide);  // hidden, it runs on unseen
    bool IsPlaying() const { return isPlaying_; }

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void Show(std::size_t index);
    // Time left for the current picture.
    float workTime_ = 0;
    // Position in playList, not the picture's number.
    std::size_t playIndex_ = 0;
    bool isPlaying_ = false;
};
