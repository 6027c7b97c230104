#pragma once
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "core/NorwendBehaviour.h"
#include "direction/events/EventSceneCommandBase.h"
#include "engine/Event.h"
#include "models/OrderedMap.h"

class CameraControl;
class EventCharacterData;
class EventSceneCommandReader;
class HeldEffect;

namespace EventScene {
class EventSkip;
class TalkCharacter;
}  // namespace EventScene

// One scene of the story that is being played: a script of commands with times, and all that these have brought. Its
// owner steps it. A scene that a command plays has the one around it as its parent.
class EventSceneSystem : public NorwendBehaviour {
public:
    static EventSceneSystem& Create();
    Routine SceneStart(std::uint64_t eventCode, Ref<EventSceneSystem> parentEvent);
    void ReadCoomands(std::uint64_t code, const EventSceneCommandReader& reader);
    void OnUpdate();
    void End();  // at once: whatever it has changed is as before
    bool IsPlaying() const { return PlayingEventCode || IsLoadingSceneFile; }

    Ref<EventSceneSystem> ParentEvent;
    std::optional<std::uint64_t> PlayingEventCode;
    bool IsLoadingSceneFile = false;
    float CommandTime = 0;                 // seconds; it stands still while a command wants that
    std::optional<float> SkipCommandTime;  // where to go at the end of the frame
    std::vector<std::unique_ptr<EventScene::EventSceneCommandBase>> CommandList;

    // ---- Who plays, by the numbers of the script
    Ref<EventCharacterData> GetCharaData(std::uint32_t objectId) const { return CharacterList.Get(objectId); }
    void AddCharacterList(std::uint32_t objectId, EventCharacterData& data);  // the first one of a number counts
    void DestoryCharacter(std::uint32_t objectId);
    void SetActiveAllCharacter(bool isActive);
    OrderedMap<std::uint32_t, Ref<EventCharacterData>> CharacterList;

    // ---- Effects, from the command that makes one to that which moves it
    void EnqueueEffect(int id, std::shared_ptr<HeldEffect> effect) {
        CachedEffectList[id].push_back(std::move(effect));
    }
    std::shared_ptr<HeldEffect> DequeueEffect(int id);  // the oldest one; null without any

    // ---- Its commands, and those of the scenes around it
    std::vector<EventScene::EventSceneCommandBase*> FindCommands(std::string_view command) const;
    bool IsCommandRunnigInParent(std::string_view command) const;
    bool IsExistCommandInParent(std::string_view command) const;
    bool IsPlayedAround(std::uint64_t eventCode) const;  // by this one or a scene around it
    EventSceneSystem& Outermost();

    Routine InitializeCommand();  // its own part of the preparations and of the clean-up
    Routine FinalizeCommand();
    void OnSkipFromUI(const EventScene::EventSkip& command);  // the player has confirmed it

    // What scripts leave to another command to give back; the end of the scene does it in its place.
    bool IsLoadingShown = false, IsMusicPaused = false;
    // Of the mixer. The outermost scene remembers which one there was before any of them has changed it.
    class SnapshotChange {
    public:
        explicit SnapshotChange(EventSceneSystem& scene);
        ~SnapshotChange();

    private:
        EventSceneSystem& scene_;
    };

    // ---- What the menu shows
    Event<EventScene::TalkCharacter&> OnStartTalkCommand, OnEndTalkCommand;
    Event<EventScene::EventSkip&> OnStartSkipCommand, OnEndSkipCommand;
    Event<> OnStartDisplayProgressBar, OnEndDisplayProgressBar, OnStartDisplayRaceRanking, OnEndDisplayRaceRanking,
        OnStartDisplayRaceResult, OnEndDisplayRaceResult;
    Event<bool> OnStartDisplayRaceResultEffect;  // won
    Event<> OnEndDisplayRaceResultEffect;
    Event<int> OnStartChangePlayerRanking;
    Event<int, const std::vector<std::uint64_t>&> OnStartSetUpRaceRanking, OnStartSetUpRaceResultRanking;

private:
    void OnRemoved() override { End(); }
    void ReturnCamera();
    void SettleWhatIsLeft();

    float seenTime_ = 0;  // of the picture that the player sees
    std::optional<std::string> snapshotBefore_;
    std::string snapshot_;  // that the scenes have chosen last
    Ref<SceneObject> CharacterRootObject;
    std::map<int, std::deque<std::shared_ptr<HeldEffect>>> CachedEffectList;
    std::shared_ptr<CameraControl> PreCameraControl;  // that moved the camera before the scene
    Vector3 PrePos, PreAngles;
    float PreFov = 0;
};
