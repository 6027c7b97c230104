/*
 * Lets a character change between standing idle and motions picked at random. Initialize and each
 * later showing start the loading and the chosen mode side by side; both share playMotions_, so
 * the loop just idles until the loading has filled it.
 */
#include "LibraryDetailRandomMotionChanger.h"

#include "characters/actions/MotionController.h"
#include "engine/ComponentType.h"
#include "engine/Random.h"
#include "masterdata/GameSettingsHelper.h"

COMPONENT(LibraryDetailRandomMotionChanger);

using Norwend::Zoz::GameSettingsHelper;
using Norwend::Zoz::MotionIds;

void LibraryDetailRandomMotionChanger::Initialize(MotionController& motion, bool isPlayMotionMode) {
    motion_ = motion;
    isPlayMotionMode_ = isPlayMotionMode;
    OnShown();
}
// Its window may have been away for a moment, which ends whatever it was doing.
void LibraryDetailRandomMotionChanger::OnShown() {
    // It may be shown before Initialize has given it a model.
    if (!motion_)
        return;
    Start(LoadMotions());
    SwitchRandomMotionRoutine(isPlayMotionMode_);
}

Routine LibraryDetailRandomMotionChanger::LoadMotions() {
    const MotionIds ids{MOTION_ID::F_IDLE2,         MOTION_ID::F_ADVENT,      MOTION_ID::F_EMOTION_HAPPY,
                        MOTION_ID::F_EMOTION_ANGRY, MOTION_ID::F_EMOTION_SAD, MOTION_ID::B_IDLE,
                        MOTION_ID::B_VICTORY_ST};
    co_await motion_->LoadMotions(ids);
    // Each showing loads again, and without this the motions would be listed twice.
    playMotions_.clear();
    for (const MOTION_ID id : ids)
        if (motion_ && motion_->IsExistMotionClip(id))
            playMotions_.push_back(id);
}

void LibraryDetailRandomMotionChanger::SwitchRandomMotionRoutine(bool isPlayMotionMode) {
    isPlayMotionMode_ = isPlayMotionMode;
    // An earlier loop must end first, or two of them would play over each other.
    random_.Stop();
    if (isPlayMotionMode)
        random_ = Start(RandomMotion());
    else
        PlayIdleMotion();
}

void LibraryDetailRandomMotionChanger::PlayIdleMotion() {
    // An idle motion that is running already isn't thrown back to its beginning.
    if (motion_ && !motion_->IsNowPlayingMotion(MOTION_ID::F_IDLE))
        motion_->InstantPlayMotion(MOTION_ID::F_IDLE);
}

Routine LibraryDetailRandomMotionChanger::RandomMotion() {
    const float pause = GameSettingsHelper::LibraryDetailIdleMotionWaitTime();
    const float afterwards = GameSettingsHelper::LibraryDetailRandomMotionFinishedWaitTime();
    PlayIdleMotion();
    co_await Seconds(GameSettingsHelper::LibraryDetailRandomMotionFirstWaitTime());
    for (;;) {
        if (motion_ && !playMotions_.empty()) {
            // Relies on Range leaving out its upper end: with 7 motions the index goes from 0 to
            // 6.
            const auto index = Random::Range(0, static_cast<int>(playMotions_.size()));
            const MOTION_ID motion = playMotions_[static_cast<std::size_t>(index)];
            motion_->InstantPlayMotion(motion);
            co_await Seconds(motion_->GetMotionTime(motion) + afterwards);
            PlayIdleMotion();
        }
        // Also waits when there is nothing to play; without this the loop would then spin and
        // never give the frame back.
        co_await Seconds(pause);
    }
}
