#pragma once
#include <optional>

#include "core/Instances.h"
#include "core/constants/NorwendSceneManagerGameSceneType.h"
#include "engine/Event.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class UIKVBLoading;
class UISceneLoading;

namespace NorwendData {
struct NorwendBattleGameData;
}

namespace Norwend::Zoz {

// Leads from one scene to the next: dark, a loading screen, an empty scene in which everything is let go, the next one,
// and back into the light when that has told that it is ready. Battles take place inside the field scene and use the
// same loading screen.
class NorwendSceneManager : public ComponentInstance<NorwendSceneManager> {
public:
    using GameSceneType = NorwendSceneManagerGameSceneType;
    enum class DisplayChange { NotChange, Vertical, Horizontal, AutoRotation };
    static constexpr const char* kStopOver = "IntervalScene";

    // A request during another one leads from there to the newer scene.
    static void RequestScene(const std::string& scene, GameSceneType type,
                             DisplayChange display = DisplayChange::NotChange);
    static void RequestLoadFinish();  // from the new scene
    static bool IsSceneChangeFinished() { return !isValid() || !GetInstance()->IsSceneBeingChanged(); }
    static std::optional<GameSceneType> GetNowSceneType();  // where the player is, or is going to
    static void ChangeDisplay(DisplayChange display);

    bool IsSceneBeingChanged() const { return isChanging_; }
    GameSceneType NowGameScene() const { return now_; }
    GameSceneType PrevGameScene() const { return previous_; }
    Event<> OnFinishFadeAndStopLoading, OnPlayLoading;
    Event<const std::string&> OnBeginLoad;

    // ---- The loading screen, also without a change of the scene
    void PlayLoading(std::optional<GameSceneType> type = {});
    void PlayLoadingKVB(Ptr<const NorwendData::NorwendBattleGameData> gameData);  // with the stage of that battle
    void SetKVBLoadingProgress(float rate, bool isImmediate);
    void StopLoading();
    bool IsLoading() const;
    bool HasLoadingScreen() const;                          // that one or the other
    void SetLoadingProgress(float rate, bool isImmediate);  // 0 to 1
    Routine FadeAndPlayLoading(std::optional<GameSceneType> type, bool isProgressZeroStart);
    Routine FadeAndStopLoading();

private:
    static constexpr float kFadePatience = 5;

    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
    void Record(GameSceneType type);
    Routine Change(std::string scene, DisplayChange display);
    static Routine Fade(bool (*begin)());
    void OnLoaded(const std::string& scene) { loaded_ = scene; }

    Ref<UISceneLoading> loading_;
    Ref<UIKVBLoading> kvbLoading_;
    GameSceneType now_{}, previous_{};
    std::string loaded_;
    bool isChanging_ = false, isReady_ = false;
    RoutineHandle change_;
};

}  // namespace Norwend::Zoz
