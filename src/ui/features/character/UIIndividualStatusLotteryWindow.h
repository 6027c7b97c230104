#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Rows.h"
#include "protocol/individual_value_struct.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollPageController;
class UIRequirementItemCell;

// Spends an item to draw new individual values for a beast. There is a page for each item that it may use.
class UIIndividualStatusLotteryWindow : public WindowBase {
public:
    Bound<ScrollPageController> pages{"pages"};
    Template<UIRequirementItemCell> materialCell{"materialCell"};
    Bound<Button> trainingButton{"trainingButton"};
    Bound<SceneObject> doesNotExistObjects{"doesNotExistObjects"}, doesExistObjects{"doesExistObjects"};

    void Setup(std::uint32_t characterSerial);

private:
    void OnWake() override;
    void OnShown() override;
    void OnDragStarted();
    void OnInventoryUpdated();
    void OnPage(int index);
    void UpdateTrainingButton();
    std::uint64_t ChosenItem() const;  // 0: there is none

    void OnClickTraining();
    void Send();
    void OnSkipChanged(bool isSkipped);
    Routine Draw(std::uint64_t item);
    void OnClickClose() { Close(); }
    Handler onClickTraining_{"OnClickTraining", this, &UIIndividualStatusLotteryWindow::OnClickTraining, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIIndividualStatusLotteryWindow::OnClickClose};

    std::uint32_t serial_ = 0;
    std::vector<std::uint64_t> items_;
    std::vector<Ref<UIRequirementItemCell>> cells_;
    std::size_t currentIndex_ = 0;
    RoutineHandle drawing_;  // until what was drawn has been seen
};

// The values of a beast beside those that were drawn: it keeps its own unless the player applies the new ones.
class UIIndividualStatusResultWindow : public WindowBase {
public:
    using IndividualValue = Norwend::Network::mission_protocol::individual_value_struct;
    struct StatField {
        Bound<Label> currentParameterLabel{"currentParameterLabel"}, currentBonusLabel{"currentBonusLabel"},
            proposedParameterLabel{"proposedParameterLabel"}, proposedBonusLabel{"proposedBonusLabel"};
        Bound<SceneObject> currentParameterMaxWidget{"currentParameterMaxWidget", Absent},
            proposedParameterMaxWidget{"proposedParameterMaxWidget", Absent};
    };
    GroupList<StatField, 5> stats{"stats"};  // HP, attack, magic attack, defense, magic defense

    void Setup(std::uint32_t serial, std::uint32_t evolutionCount, const IndividualValue& proposal);

private:
    void OnClickApply() { Start(Keep()); }
    Routine Keep();
    void OnClickClose() { Close(); }
    Handler onClickApply_{"OnClickApply", this, &UIIndividualStatusResultWindow::OnClickApply, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIIndividualStatusResultWindow::OnClickClose};

    WhileShown screen_{this, {WindowIndex::IndividualStatusLottery}};
    std::uint32_t serial_ = 0;
};
