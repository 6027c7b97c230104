#pragma once
#include "engine/Tween.h"
#include "field/managers/NotificationChild.h"
#include "models/guide/BeginnerMissionProgressModel.h"

class Animation;
class Label;

// How far the player has come with his first steps: shown for each that he has just done, among the other notices.
class UIBeginnerMissionNotification : public Norwend::Zoz::NotificationChild {
public:
    void Setup();

private:
    using Data = Norwend::Models::BeginnerMissionProgressModel::Data;
    void OnShown() override;
    void OnHidden() override { Stop(); }
    void Stop();
    void BreakOff();
    Routine PlayNotification();
    void UpdateRemainingRateLabel(std::uint32_t rate);
    void SetProgressBarInfo(const Data& mission);
    void ShowLastWord(bool isLast);
    // The animation calls them.
    void PlayPogressBarTweenWidth();
    void UpdateCurrentRemainingRate();
    void NoteAsTold();

    Bound<SceneObject> Steps{"Steps", Absent};  // takes room among the notices only while it is seen
    Bound<Label> remainingRateLabel{"remainingRateLabel"};
    Bound<Label> lastWordLabel{"lastWordLabel", Absent};  // below the last one: which there were
    Bound<TweenWidth> pogressBartweenWidth{"pogressBartweenWidth", Absent};
    Setting<int> progressBarMaxWidth{"progressBarMaxWidth", 596};
    Bound<Animation> updateProgressRateAnimation{"updateProgressRateAnimation", Absent};
    using Me = UIBeginnerMissionNotification;
    Handler playProgressBarTweenWidth_{"PlayPogressBarTweenWidth", this, &Me::PlayPogressBarTweenWidth, Absent};
    Handler updateCurrentRemainingRate_{"UpdateCurrentRemainingRate", this, &Me::UpdateCurrentRemainingRate, Absent};
    Handler noteAsTold_{"NoteAsTold", this, &Me::NoteAsTold, Absent};

    RoutineHandle notificationRoutine_;
    std::uint32_t remainingProgressRate_ = 100;
    bool isTold_ = false;
};
