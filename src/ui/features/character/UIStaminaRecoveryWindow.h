#pragma once
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIRecoveryItemSelectCell.h"
#include "ui/windows/WindowBase.h"

class ProgressBar;
class Table;
class UIItemDataIcon;

// Gives a character its stamina back, for items or stones. It stays open, and shows how the stamina rises.
class UIStaminaRecoveryWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Setup(const Shared<Character>& characterInfo);

private:
    using Model = Norwend::Models::ItemInventoryModel;
    using Items = Model::List<Norwend::Models::StackItemInventoryInfo>;
    using Characters = Model::List<Character>;

    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void UpdateProgressBar();
    void ShowBars(float value);
    void ShowRows();
    void UpdateStackItemCount();
    void OnUpdateCharacterInventoryInfo(const Model::Characters& all, const Characters& changed);
    Routine Recover();
    void OnClickClose() { Close(); }

    Template<UIRecoveryItemSelectCell> recoveryItemSelectCell{"recoveryItemSelectCell"};
    Bound<Table> recoveryItemsTable{"recoveryItemsTable"};
    Bound<ProgressBar> staminaBar{"staminaBar", Absent}, staminaBarAnim{"staminaBarAnim", Absent};
    Bound<SceneObject> moreThanFull{"moreThanFull", Absent};  // over the bar
    Bound<Label> staminaValueLabel{"staminaValueLabel", Absent}, staminaValueMaxLabel{"staminaValueMaxLabel", Absent},
        staminaRecoveryTime{"staminaRecoveryTime", Absent}, staminaRecoveryCountLabel{"staminaRecoveryCountLabel"};
    Setting<float> recoveryPerformanceSpeed{"recoveryPerformanceSpeed", 0.02f};  // of the bar, in each frame
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Setting<Color> staminaValueOverflowColor{"staminaValueOverflowColor",
                                             {0, 0, 1, 1}};  // more than the character needs
    BackHandler onClickClose_{"OnClickClose", this, &UIStaminaRecoveryWindow::OnClickClose};

    Color staminaValueColor = Color::White();
    std::vector<Ref<UIRecoveryItemSelectCell>> recoverySelectCells;
    std::uint32_t targetSerial = 0;
    Norwend::Models::CharacterStamina charaStamina;
    std::optional<std::uint32_t> lastUpdateStaminaValue;
    float timeleft = 0;         // until the next look at the clock
    bool isRecovering = false;  // the bar moves
};
