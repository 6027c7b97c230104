/*
 * Declares the window of ability totals and the cell for one of them. Callers go through the
 * static Create, which opens the window and runs the private Setup on it.
 */
#pragma once
#include "models/accessory/AccessoryInventoryAbilityModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

// Names are enough here; the source file includes what it needs to use them.
class Label;
class ScrollView;

// What all accessories of a character give together of one effect, beside the most that counts.
class UIAccessoryAbilityLimitListCell : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::AccessoryAbilityTotalEffectModel& total);

private:
    // Not marked Absent: Setup writes to both labels without a check.
    Bound<Label> nameLabel{"nameLabel"}, ratioLabel{"ratioLabel"};
    Bound<SceneObject> overLimitSymbol{"overLimitSymbol"};
};

class UIAccessoryAbilityLimitConfirmationWindow : public WindowBase {
public:
    using Totals = std::vector<Norwend::Models::AccessoryAbilityTotalEffectModel>;
    static void Create(const Totals& totalEffectModels);

private:
    void Setup(const Totals& totalEffectModels);
    void OnCloseButtonClicked() { Close(); }
    Bound<SceneObject> table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    // The pattern from which cells_ makes its rows under table.
    Template<UIAccessoryAbilityLimitListCell> cellTemplate{"cellTemplate"};
    BackHandler onClose_{"OnCloseButtonClicked", this,
                         &UIAccessoryAbilityLimitConfirmationWindow::OnCloseButtonClicked};
    CellList<UIAccessoryAbilityLimitListCell> cells_;
};
