#pragma once
#include <functional>
#include <span>

#include "characters/actions/ActionCategory.h"
#include "characters/actions/ActionData.h"
#include "core/NorwendBehaviour.h"
#include "core/constants/MOTION_ID.h"
#include "engine/Event.h"
#include "world/effects/HeldEffect.h"

class MotionController;
class NorwendObjectData;

// Plays the actions of an object, one at a time: its motion, and the effects, sounds and whatever else belongs to it
// at their times. A second one, the direct action, runs beside it without a motion.
class ActionController : public NorwendBehaviour {
public:
    enum ACTIONSTATE { PLAY, PAUSE, HITSTOP, END };
    using LOAD_TYPE = Norwend::ActionCategory::LOAD_TYPE;
    using MotionIds = std::vector<MOTION_ID>;
    using Filter = std::function<bool(const ActionData&)>;

    Event<> onActionEnd;                                      // it has stopped or pauses
    Event<const std::string&, const std::string&> onTrigger;  // kind and parameter

    // ---- Actions that the object knows. Its own file comes first: ids that are there already stay.
    void LoadActionFile(const std::string& fileName, std::optional<std::uint32_t> personCode = {});
    void AttachActionList(Shared<ActionList> list);  // null: it begins anew
    const Shared<ActionList>& GetActionList() const { return actionList_; }
    void SetVariationCode(std::uint32_t personCode);  // whose ways it has
    Shared<const ActionData> FindActionData(std::uint32_t actionID) const;
    bool ExistAction(std::uint32_t actionID) const { return static_cast<bool>(FindActionData(actionID)); }
    bool HasFace(std::uint32_t actionID) const;  // it shows on the face, too

    // ---- Motions of the model that is shown
    void AttachAnimationController(Ref<MotionController> motionCtrl);
    MotionIds GetMotionFromActionList(std::optional<LOAD_TYPE> category, const Filter& filter = {}) const;
    void LoadMotionFromActionList(std::optional<LOAD_TYPE> category, const Filter& filter = {});
    void LoadMotionFromID(std::uint32_t actionID);
    MOTION_ID MotionOf(std::uint32_t actionID) const;  // F_IDLE without such an action
    float GetMotionTime(std::uint32_t actionID) const;
    // Before there is an object: the motions of files, for those that load them ahead.
    static MotionIds GetMotionIds(std::span<const std::string> files, LOAD_TYPE loadType,
                                  std::span<const std::uint32_t> additiveActionIds = {});
    static MotionIds GetDramaMotionIds(const std::string& file, std::uint32_t actionID);

    // ---- Playing
    bool StartAction(std::uint32_t actionID);  // false, and nothing plays, without such an action
    bool StartDirectAction(std::uint32_t actionID);
    void StopAction();
    void PauseAction();
    void RestartAction();                 // after a pause
    void PlayAction();                    // all that belongs to the action once more, on a new model
    void RequestHitStop(float waitTime);  // it freezes for so long
    void ResetHitStop();
    void ForceReflectNowMotion();  // the model takes its pose
    void RemoveActionEffect();     // every one that it has begun
    void OnRecycleState() { RemoveActionEffect(); }
    void Restart();  // for the next one that the object becomes

    bool IsNowPlayingAction(std::uint32_t actionID) const { return state_ != END && playing_ == actionID; }
    bool IsNowPlayingMotion(MOTION_ID id) const;
    bool IsActionDone() const { return state_ == END; }
    bool IsNowHitStopping() const { return state_ == HITSTOP; }
    std::uint32_t PlayingActionID() const { return playing_; }
    float playingActionSpeedRate = 1;

private:
    struct Track {  // what is played, and how far it has come
        Shared<const ActionData> action{};
        float elapsed = 0;
        std::vector<float> times{};  // of each element
        std::vector<bool> hasPlayed{};
    };
    struct ActionEffect {
        HeldEffect effect;
        std::uint32_t id;
        DrawEffectData::EffectPlayType playType;
        float triggerInvocationTime;  // from then on it outlives its action
        Shared<const ActionData> linkedAction;
    };

    void OnWake() override;
    void OnFrame() override;
    void OnRemoved() override { RemoveActionEffect(); }
    void Begin(Track& track, const Shared<const ActionData>& action);
    void StepAction(float seconds);
    void Play(Track& track, bool all = false);
    void ExecFirstDirectAction();
    std::optional<float> TimeOf(const ActionData& action) const;
    float GetPlayActionSpeedRate() const;
    SceneObject& Model() const;  // that the elements belong to

    void PlayData(const DrawEffectData& data);
    void PlayData(const SeData& data);
    void PlayData(const EventData& data);
    void PlayData(const TriggerData& data);
    void PlayData(const ActionCameraEffectData& data);
    void PlayData(const ActionRealTimeTalkData& data);
    void PlayData(const ActionCharacterFaceData& data);
    void PlayData(const ActionMaterialColorData& data);
    void PrepareCamera(const ActionCameraEffectData& data, float& time) const;
    bool IsEffectAllowed() const;
    std::uint32_t EffectOf(const DrawEffectData& data) const;
    void ClearActionEffect(std::optional<DrawEffectData::EffectPlayType> playType = {});  // none: all but the slots
    void PauseActionEffect(bool isPause);
    void StepEffects(float seconds, bool hasNewRate);
    void ClearMaterialColorInAction();
    void RemoveFaces();

    Ref<NorwendObjectData> objectData_;
    Ref<MotionController> motionCtrl_;
    Shared<ActionList> actionList_;
    int variation_ = 0;
    ACTIONSTATE state_ = END;
    std::uint32_t playing_ = 0;
    Track main_, direct_;
    std::optional<float> actionTime_;  // when the action is over; none: never
    std::vector<ActionEffect> effects_;
    std::vector<std::int32_t> colors_;  // that end with the action
    float hitstopTime_ = 0;
    bool isHitStopRequested_ = false, hasExecutedFirst_ = false;
};
