/*
 * Turns the movement of the frame counter into calls of a clip's methods, and manages the clips of
 * a track. Bind has to come first, as Follow does nothing without a target. Track keeps its clips
 * as components of its own object.
 */
#include "ClipData.h"

#include <algorithm>

#include "direction/cutscenes/CutscenePlayer.h"
#include "engine/ComponentType.h"
#include "engine/Log.h"

COMPONENT(ClipData);
COMPONENT(Track);

// One that fails is left out from then on, and the others go on.
template <class F>
void ClipData::Try(F call) {
    if (hasFailed_)
        return;
    try {
        call();
    } catch (...) {
        hasFailed_ = true;
        Log::Caught(std::string(Type().name) + " of " + GetObject().name);
    }
}

void ClipData::Bind(SceneObject& sceneObject) {
    // First, so that OnLeave still meets the old target and what OnAwake found there.
    Leave();
    target_ = sceneObject;
    player_ = GetObject().FindAbove<CutscenePlayer>();
    Try([this] { OnAwake(); });
}

void ClipData::Leave(float frame) {
    // Before the call, so the clip counts as left even if OnLeave throws.
    isRunning_ = false;
    if (target_)
        Try([=, this] { OnLeave(frame); });
}
void ClipData::Leave() {
    if (isRunning_)
        Leave(lastFrame_);
}

void ClipData::Follow(float currentFrame, float previousFrame) {
    if (!target_ || hasFailed_)
        return;
    const auto begin = static_cast<float>(BeginFrame), end = static_cast<float>(EndFrame);
    const float frame = lastFrame_ = currentFrame - begin;
    if (isRunning_) {
        if (currentFrame < begin || currentFrame > end)
            return Leave(frame);
        return Try([=, this] { OnUpdate(frame); });
    }
    // A jump over the whole clip counts too. From 5 to 30, a clip of 10 to 20 is entered with
    // frame 20, and the next Follow outside it leaves it. Back from 30 to 5 it is entered with -5.
    const bool isCrossed = currentFrame > previousFrame ? currentFrame >= begin && previousFrame <= end
                                                        : previousFrame >= begin && currentFrame <= end;
    if (currentFrame == previousFrame || !isCrossed)
        return;
    isRunning_ = true;
    // In one Try, so a failed OnEnter skips OnUpdate.
    Try([=, this] {
        OnEnter(frame);
        OnUpdate(frame);
    });
}

bool Track::IsFor(CutsceneData::eGender gender) const {
    using enum CutsceneData::eTrackGenderType;
    // Only a track for the other gender is turned away.
    return TargetGenderType != (gender == CutsceneData::eGender::Male ? Female : Male);
}

ClipData& Track::CreateClip(const ComponentType& kind, int frame) {
    constexpr int kUsual = 60;
    auto& clip = dynamic_cast<ClipData&>(GetObject().Add(kind));
    clip.BeginFrame = frame;
    clip.EndFrame = frame + (clip.IsFixed() ? 1 : kUsual);
    return clip;
}
ClipData& Track::CreateClip(const ClipData& source, int frame) {
    auto& clip = dynamic_cast<ClipData&>(Copy(source, GetObject()));
    clip.BeginFrame = frame;
    // Keeps the length: 30 to 90, copied to 100, ends at 160.
    clip.EndFrame = frame + source.EndFrame - source.BeginFrame;
    return clip;
}
void Track::MoveClip(ClipData& clip, Track& destination) {
    if (&clip.GetObject() != &GetObject() || &destination == this)
        return;
    Copy(clip, destination.GetObject());
    RemoveClip(clip);
}
void Track::RemoveClip(ClipData& clip) {
    clip.Leave();
    // Clips() skips it from here on, even if the component is still on its object.
    clip.isRemoved_ = true;
    clip.Destroy();
}

std::vector<ClipData*> Track::Clips() const {
    std::vector<ClipData*> clips;
    for (auto* component : GetObject().Components())
        if (auto* clip = dynamic_cast<ClipData*>(component); clip && !clip->isRemoved_)
            clips.push_back(clip);
    // Stable, so clips with the same begin keep the order of their components.
    std::stable_sort(clips.begin(), clips.end(),
                     [](const ClipData* a, const ClipData* b) { return a->BeginFrame < b->BeginFrame; });
    return clips;
}
