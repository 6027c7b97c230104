#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class TweenAlpha;
class TweenColor;
class UIColosseumBattleMainOnline;

// The clocks of a card battle: what is left of the turn, and of the battle. The server tells both from time to time; in
// between they run by themselves.
class UIColosseumTimerControllerOnline : public NorwendBehaviour {
public:
    void Initialize(UIColosseumBattleMainOnline& battle);
    void FinalizeTimer();
    void RequestPlayTimer() { isPlayingTimer_ = true; }
    void RequestStopTimer();
    float SpawnTime() const;                // seconds that are left of the turn
    std::string NowGameTimeString() const;  // as it is shown

private:
    void OnRemoved() override { FinalizeTimer(); }
    void OnFrame() override;
    void UpdateColosseumSpawnTimer();
    void UpdateColosseumGameTimer(std::uint32_t countTime);
    void ShowTurn();
    static void KickSignal(int trigger);
    void ShowGame();
    void StartBoost();

    Bound<SceneObject> spawnTimerObject{"spawnTimerObject"};  // turns as the turn runs out
    Bound<Label> spawnTimerLabel{"spawnTimerLabel"}, gameTimerLabel{"gameTimerLabel"},
        timeupCountDownLabel{"timeupCountDownLabel"};  // the last seconds, for all to see
    Bound<TweenColor> gameTimerLabelTweenColor{"gameTimerLabelTweenColor"};
    Bound<TweenAlpha> boostTimeLabelTweenAlpha{"boostTimeLabelTweenAlpha"};
    Bound<Label> boostTimeLabel{"boostTimeLabel"}, boostRateLabel{"boostRateLabel"};
    Setting<float> countDownStartTime{"countDownStartTime", 10}, fadeoutDelayTime{"fadeoutDelayTime", 3};  // seconds

    Ref<UIColosseumBattleMainOnline> battle_;
    float turnTime_ = 0, passed_ = 0;        // seconds of a turn, and that have passed of this one
    int secondsLeft_ = 0;                    // of the turn, as last shown
    float gameTime_ = 0, lastGameTime_ = 0;  // seconds left of the battle: here, and as the server told them
    float boostTime_ = 0, boostShown_ = 0;
    bool isPlayingTimer_ = false, isBoostTime_ = false;
};
