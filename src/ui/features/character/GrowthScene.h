#pragma once
#include "core/assets/ResourcesManager.h"
#include "engine/Time.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/HeldEffect.h"

class ActionController;
class Animation;
class EffectController;
class UIAvatarComponent;

// A character has become more than it was, and the player sees it happen: on the whole screen, with a camera that
// moves, effects and actions, from dark to dark. What comes too late or never ends keeps nobody waiting, and however
// the scene ends, the game is there again. Its row in BuildupEffectTable tells how it looks.
class GrowthScene : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class Phase {
        Phase_Setup,
        Phase_Initialize,  // the character appears
        Phase_100,         // the camera moves
        Phase_300,
        Phase_400,
        Phase_500,  // the character is glad
        Phase_600,  // what has happened is written on the screen
        Phase_700,
        Phase_Finish
    };

    // Under the windows' root, as soon as its layout is there; null where there is none. Once nobody waits for it any
    // more, it isn't made.
    template <class T, class O, class F>
    static void Create(ResourceID id, O* owner, F onMade) {
        const auto make = [onMade](const Shared<Prefab>& layout) {
            const auto windows = WindowManager::GetInstance();
            onMade(windows && layout ? Place(layout->Make(windows->GetObject())).template Find<T>() : nullptr);
        };
        Norwend::Zoz::ResourcesManager::GetInstance().DataLoad(id, Callback<Shared<Prefab>>(owner, make));
    }
    Phase CurrentPhase() const { return currentPhase; }
    virtual void End();  // at once, without a word to whoever waits for it

protected:
    static constexpr float kPatience = 8;  // seconds, for a model, an action or a movement of the camera

    struct Staging {  // those columns of the row that are for this kind of scene
        std::string cameraAnim{}, actionFile{};
        std::int32_t actionID1 = 0, actionID2 = 0, actionID3 = 0;
    };
    virtual Staging StagingOf(const NorwendData::BuildupEffectData& row) const = 0;
    virtual void Frame(const Character& character);  // puts the model where the camera sees it
    void FrameAlike();           // all as large as each other, so that one movement of the camera fits them
    virtual Routine Play() = 0;  // from Phase_Initialize to Finish()

    // Goes dark, and plays; without a row it is over at once.
    void Begin(const Shared<Character>& character, const Callback<>& onFinish);
    void Restart(Routine routine);  // in place of what plays
    Routine Finish();

    // ---- Steps of the scenes
    void SetTimeout(float seconds) { timeout_ = Time::Now() + static_cast<double>(seconds); }
    bool IsTimeout() const { return Time::Now() >= timeout_; }
    Routine Appear(int effect);
    Routine BuildModel(Shared<Character> character);
    Routine ActFinish(std::uint32_t talk);  // its last actions, and what it says
    Routine ActAndFinish(int labelEffect);  // and then its label, until the player has read it or taps
    void PlayFinishEffect(int effect);
    void ShowLabel(int effect);
    void ShowInterfaceEffect(int effect);
    bool IsCameraMoving() const;
    void MoveCameraTo(float seconds, bool goesOn);  // of its clip
    void ReleaseCamera();                           // looks straight on again
    void KickEffect(int trigger);

    virtual void OnClickScreen(SceneObject* /*touched*/) { isTap = true; }
    void OnShown() override;
    void OnRemoved() override { CleanUp(); }
    void OnFrame() override;

    Bound<UIAvatarComponent> avatarComponent{"avatarComponent"};
    Template<Animation> cameraRootTemplate{"cameraRootTemplate"};
    Bound<SceneObject> finishLabel{"finishLabel", Absent};  // with Phase_600

    Phase currentPhase = Phase::Phase_Setup;
    bool isTap = false;  // since somebody has last reset it
    Ptr<const NorwendData::PersonTableData> personData;
    HeldEffect interfaceEffect_;

private:
    static SceneObject& Place(SceneObject& scene);
    ActionController* Actions() const;
    bool Act(std::int32_t action);  // 0: none
    SceneObject* ModelRoot() const;
    void TakeIntoView(EffectController& effect);
    void CleanUp();

    Shared<Character> character_;
    Staging staging_;
    Callback<> onFinishAction_;
    Ref<Animation> cameraAnimation_;
    HeldEffect effect_, finishEffect_;
    RoutineHandle routine_;
    double timeout_ = 0;
    bool isModelReady_ = false, isDark_ = false;
};
