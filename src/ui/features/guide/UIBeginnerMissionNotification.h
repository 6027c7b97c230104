#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Tween.h"
#include "models/guide/BeginnerMissionProgressModel.h"

class Animation;
class Label;

// How far the player has come with his first steps: shown for each that he has just done.
class UIBeginnerMissionNotification : public NorwendBehaviour {
public:
    void Setup();

private:
    using Data = Norwend::Models::BeginnerMissionProgressModel::Data;
    void OnShown() override;
    void OnHidden() override { notificationRoutine_.Stop(); }
    Routine PlayNotification();
    void UpdateRemainingRateLabel(std::uint32_t rate);
    void SetProgressBarInfo(const Data& mission);
    // The animation calls them.
    void PlayPogressBarTweenWidth();
    void UpdateCurrentRemainingRate() { UpdateRemainingRateLabel(remainingProgressRate_); }

    Bound<Label> remainingRateLabel{"remainingRateLabel"};
    Bound<TweenWidth> pogressBartweenWidth{"pogressBartweenWidth", Absent};
    Setting<int> progressBarMaxWidth{"progressBarMaxWidth", 596};
    Bound<Animation> updateProgressRateAnimation{"updateProgressRateAnimation", Absent};
    using Me = UIBeginnerMissionNotification;
    Handler playProgressBarTweenWidth_{"PlayPogressBarTweenWidth", this, &Me::PlayPogressBarTweenWidth, Absent};
    Handler updateCurrentRemainingRate_{"UpdateCurrentRemainingRate", this, &Me::UpdateCurrentRemainingRate, Absent};

    RoutineHandle notificationRoutine_;
    std::uint32_t remainingProgressRate_ = 100;
};
