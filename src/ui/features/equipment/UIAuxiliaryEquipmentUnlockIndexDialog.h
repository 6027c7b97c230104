/*
 * Declares a window that lets the player choose among several unlock models and reports the choice
 * through a callback. Setup takes the number of places, the models and the callback, and models_,
 * currentPatternIndex_ and onSelectUnlock_ keep the state between clicks. The unlock click and the
 * closing click reach their methods through the two handlers.
 */
#pragma once
#include "models/equipment/AuxiliaryEquipmentModel.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollPageController;
class UIRequirementItemCell;

// Asks in which way the player pays for more places behind a piece: there is a page for each.
class UIAuxiliaryEquipmentUnlockIndexDialog : public WindowBase {
public:
    using Model = Norwend::Models::AuxiliaryEquipmentUnlockIndexModel;
    Bound<Label> descriptionLabel{"descriptionLabel"}, goldAmountLabel{"goldAmountLabel"};
    Bound<Label> choiceNote{"choiceNote"};  // which of several ways is seen
    Bound<Button> unlockButton{"unlockButton"};
    Bound<Label> unlockButtonLabel{"unlockButtonLabel"};
    Bound<ScrollPageController> pages{"pages"};
    Template<SceneObject> patternCell{"patternCell"};
    Template<UIRequirementItemCell> costItemTemplate{"costItemTemplate"};
    Setting<Color> goldLabelDefaultColor{"goldLabelDefaultColor"};

    void Setup(std::uint32_t unlockIndexCount, const std::vector<Model>& models,
               const Callback<const Model&>& onSelectUnlock);

private:
    void OnWake() override;
    void OnShown() override;
    void OnUpdateInventory();
    void OnPage(int index);
    void UpdateCostDisplay();
    void UpdateUnlockState();
    void OnClickUnlock();
    // Closes without touching onSelectUnlock_, so leaving this way chooses nothing.
    void OnClickClose() { Close(); }
    Handler onClickUnlock_{"OnClickUnlock", this, &UIAuxiliaryEquipmentUnlockIndexDialog::OnClickUnlock, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIAuxiliaryEquipmentUnlockIndexDialog::OnClickClose};

    std::vector<Model> models_;
    std::vector<Ref<SceneObject>> patternCells_;
    // Starts at 0, which is a valid place in models_ only when that list isn't empty.
    std::size_t currentPatternIndex_ = 0;
    Callback<const Model&> onSelectUnlock_;
};
