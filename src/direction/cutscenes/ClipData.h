#pragma once
#include "direction/cutscenes/CutsceneData.h"
#include "engine/SceneObject.h"

class CutscenePlayer;

// Something that happens from one frame of a cutscene to another, both included. 60 frames are a second.
class ClipData : public Component {
public:
    Setting<int> BeginFrame{"BeginFrame"}, EndFrame{"EndFrame", 60};

    void Bind(SceneObject& sceneObject);  // what it acts on: the model of its actor, as a rule
    void Follow(float currentFrame, float previousFrame);
    void Enter(float currentFrame) { OnEnter(currentFrame - static_cast<float>(BeginFrame)); }  // whatever has been
    void Leave();  // when its cutscene ends or its model is replaced
    bool IsRunning() const { return isRunning_; }
    virtual std::string PreloadPath() const { return {}; }  // of the file that it needs
    virtual bool IsFixed() const { return false; }          // all of it happens when it begins

protected:
    // Frames are counted from its begin. They may lie below 0 or past its end, when it is left or jumped over.
    virtual void OnAwake() {}
    virtual void OnEnter(float /*frame*/) {}
    virtual void OnUpdate(float /*frame*/) {}
    virtual void OnLeave(float /*frame*/) {}

    SceneObject& Target() const { return *target_; }
    CutscenePlayer& Player() const { return *player_; }
    float Length() const { return static_cast<float>(EndFrame - BeginFrame); }
    float Progress(float frame) const { return Length() > 0 ? Maths::Clamp01(frame / Length()) : 1; }

private:
    template <class F>
    void Try(F call);
    void Leave(float frame);

    Ref<SceneObject> target_;
    Ref<CutscenePlayer> player_;
    float lastFrame_ = 0;
    friend class Track;
    bool isRunning_ = false, hasFailed_ = false, isRemoved_ = false;
};

// A row of clips of one actor.
class Track : public Component {
public:
    Setting<CutsceneData::eTrackGenderType> TargetGenderType{"TargetGenderType"};  // of the avatar that plays it
    bool IsFor(CutsceneData::eGender gender) const;
    std::vector<ClipData*> Clips() const;  // in the order in which they begin

    // ---- For authors. The actor has to hear of it.
    ClipData& CreateClip(const ComponentType& kind, int frame);  // a second long, or as short as what happens at once
    ClipData& CreateClip(const ClipData& source, int frame);     // the same again
    void RemoveClip(ClipData& clip);
    void MoveClip(ClipData& clip, Track& destination);
};
