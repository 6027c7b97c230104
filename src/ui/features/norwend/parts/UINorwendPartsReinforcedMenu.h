/*
 * Declares the menu for the current work of one facility. Set takes a snapshot of that work, each
 * frame moves the countdown on, and the end is reported through onComplete, which the owner
 * supplies.
 */
#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "core/RemainingTimeControl.h"
#include "engine/Callback.h"

class Button;
class FacilityObjectData;
class Label;
class UIEvolutionRemainingTime;

// What can be done with a facility while it is built up, or works at something: stop that, or pay for its end.
class UINorwendPartsReinforcedMenu : public NorwendBehaviour {
public:
    // Called when the time has run out and also when smithing is cancelled, so it does not prove
    // that the work was finished.
    Callback<> onComplete;  // while it is shown

    void Set(const FacilityObjectData& facility);

private:
    // In the order in which WorkOf asks for them; it returns the first that applies.
    enum class Work { BuildUp, Smithing, Training, Conversion };
    struct Period {
        // Both in milliseconds.
        std::uint64_t StartedAt = 0, ExpiredAt = 0;
    };
    // Empty when nothing goes on. Static, as it needs only the facility and the shared models.
    static std::optional<std::pair<Work, Period>> WorkOf(const FacilityObjectData& facility);

    void OnWake() override;
    void OnFrame() override { remainingTimeCtrl.Update(); }
    void OnRemainingTime(double seconds);
    void OnClickStop();
    void Stop();
    void OnClickImmediatelyComplete();

    Bound<UIEvolutionRemainingTime> remainingTime{"remainingTime"};
    Bound<Label> immediatelyCompleteStackItemCountLabel{"immediatelyCompleteStackItemCountLabel"};
    Bound<Button> immediatelyCompleteButton{"immediatelyCompleteButton"}, stopButtonObject{"stopButtonObject"};
    using Me = UINorwendPartsReinforcedMenu;
    Handler onStop_{"OnClickStop", this, &Me::OnClickStop, Absent},
        onComplete_{"OnClickImmediatelyComplete", this, &Me::OnClickImmediatelyComplete, Absent};

    Norwend::Zoz::RemainingTimeControl remainingTimeCtrl;
    // Means nothing until Set has found work, BuildUp being just the starting value.
    Work work_ = Work::BuildUp;
    std::uint32_t Serial = 0;
    std::uint64_t ItemCode = 0;
};
