/*
 * Steps a sprite through a list of numbered pictures. Play shows the first, and OnFrame counts
 * workTime_ down and moves on when it runs out.
 */
#include "SpriteFrameAnimation.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"

COMPONENT(SpriteFrameAnimation);

void SpriteFrameAnimation::OnFirstFrame() {
    if (isStartPlay)
        Play();
    else
        sprite->SetEnabled(false);
}
void SpriteFrameAnimation::Play() {
    sprite->SetEnabled(true);
    isPlaying_ = true;
    workTime_ = frameTime;
    Show(0);
}
void SpriteFrameAnimation::Stop(bool hide) {
    if (hide)
        sprite->SetEnabled(false);
    else
        isPlaying_ = false;
}
void SpriteFrameAnimation::Show(std::size_t index) {
    // An empty list ends here, and the sprite keeps its name.
    if (index >= playList->size())
        return;
    const int number = playList.Get()[index];
    sprite->spriteName = FormatText("anim{0}_{1:d2}", number / 100, number % 100);
    playIndex_ = index;
}
void SpriteFrameAnimation::OnFrame() {
    if (!isPlaying_)
        return;
    // At most one picture a frame: a delta of 0.25 with a frameTime of 0.1 still moves on by one,
    // and the rest is dropped.
    workTime_ -= Time::Delta();
    if (workTime_ > 0)
        return;
    if (playIndex_ + 1 < playList->size())
        Show(playIndex_ + 1);
    else if (isLoop)
        Show(0);
    else
        isPlaying_ = false;
    workTime_ = frameTime;
}
