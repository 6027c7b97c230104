/*
 * Declares a window that shows mana and the ways to restore it. Either mana event leads to a full
 * update, while a change of stacked items redraws only the rows. The rows are kept in a list so
 * that they can be deleted when the window hides.
 */
#pragma once
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIRecoveryItemSelectCell.h"
#include "ui/windows/WindowBase.h"
#include "world/objects/NorwendMana.h"

class ProgressBar;
class Table;
class UIItemDataIcon;

// Gives the player's Norwend its mana back, for items or stones.
class UIManaRecoveryWindow : public WindowBase {
public:
    // Runs the base class's Open first and then fills the contents.
    void Open() override;

private:
    using Model = Norwend::Models::ItemInventoryModel;
    using Items = Model::List<Norwend::Models::StackItemInventoryInfo>;
    using Mana = Norwend::Zoz::NorwendMana;

    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void Initialization();
    void ShowRows();
    void UpdateMana();
    void UpdateRecoveryTime(const Mana& mana);
    void UpdateProgressBar(const Mana& mana);
    void OnNotifyUpdateSelfNorwend() { UpdateMana(); }
    void OnNotifyUpdateNorwendMana() { UpdateMana(); }
    void UpdateStackItemCount() { ShowRows(); }
    void OnClickClose() { Close(); }

    Template<UIRecoveryItemSelectCell> uiManaRecoverySelectCell{"uiManaRecoverySelectCell"};
    Bound<Table> stackItemTable{"stackItemTable"};
    Bound<UIItemDataIcon> icon{"icon"};
    // Both bars show the same value, but manaBarAnim is hidden once the mana is at its maximum.
    Bound<ProgressBar> manaBar{"manaBar", Absent}, manaBarAnim{"manaBarAnim", Absent};
    Bound<Label> manaValueLabel{"manaValueLabel"}, manaValueMaxLabel{"manaValueMaxLabel"},
        manaRecoveryTime{"manaRecoveryTime"}, manaRecoveryTimeTitle{"manaRecoveryTimeTitle"},
        manaRecoveryCountLabel{"manaRecoveryCountLabel"};
    Setting<Color> manaValueOverflowColor{"manaValueOverflowColor", {0, 0, 1, 1}};  // more than there is room for
    BackHandler onClickClose_{"OnClickClose", this, &UIManaRecoveryWindow::OnClickClose};

    // White only until OnWake stores the label's own colour here.
    Color manaValueColor = Color::White();
    std::vector<Ref<UIRecoveryItemSelectCell>> manaRecoverySelectCells;
};
