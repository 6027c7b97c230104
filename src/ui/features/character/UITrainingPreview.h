#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/TrainingPlan.h"

class Button;
class Label;
class ProgressBar;

// For how many hours a character trains, and what it will have learned by then.
class UITrainingPreview : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Facility = Norwend::Models::TrainingPlan::Facility;

    void Setup(std::uint32_t facilitySerial, Facility facility, const Shared<Character>& character);
    const char* WhyNot() const { return plan_.WhyNot(); }
    void Send(const Callback<>& onStarted);  // once at a time; friends and guild are asked for help

private:
    void Show();
    void AddTrainingHour();
    void SubtractTrainingHour();
    Routine Train(Callback<> onStarted);

    Bound<Label> beforeLevelLabel{"beforeLevelLabel"}, afterLevelLabel{"afterLevelLabel"},
        beforeMaxLevelLabel{"beforeMaxLevelLabel"}, afterMaxLevelLabel{"afterMaxLevelLabel"}, hourLabel{"hourLabel"};
    Bound<ProgressBar> expGauge{"expGauge"};
    Bound<Button> lessButton{"lessButton", Absent}, moreButton{"moreButton", Absent};
    Handler onAdd_{"AddTrainingHour", this, &UITrainingPreview::AddTrainingHour, Absent},
        onSubtract_{"SubtractTrainingHour", this, &UITrainingPreview::SubtractTrainingHour, Absent};

    Norwend::Models::TrainingPlan plan_;
    Shared<Character> character_;
    std::uint32_t facilitySerial_ = 0;
};
