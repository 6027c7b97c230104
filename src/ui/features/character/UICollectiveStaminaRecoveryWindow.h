#pragma once
#include "models/formation/BattleFormation.h"
#include "protocol/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Table;
class UIItemDataIcon;

// One way to give a whole team its stamina back: what there is of it, and how much the team needs.
class UICollectiveStaminaRecoveryCell : public NorwendBehaviour {
public:
    using Team = Norwend::Models::BattleFormationTeam;
    void Setup(std::uint64_t itemCode, std::uint32_t cost, const Team& formation);  // `cost`: for each character
    void Refresh(const Team& formation);

private:
    bool IsStone() const;
    void Recover();
    void OnClickConsumtionButton();

    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> possessionCountLabel{"possessionCountLabel"}, consumptionCountLabel{"consumptionCountLabel"};
    Bound<Button> useItemButton{"useItemButton"};
    Bound<Label> buttonLabel{"buttonLabel"};
    Handler onClick_{"OnClickConsumtionButton", this, &UICollectiveStaminaRecoveryCell::OnClickConsumtionButton,
                     Absent};

    std::uint64_t itemCode_ = 0;
    std::uint32_t cost_ = 0, possessionCount = 0, consumptionCount = 0;
    std::vector<std::uint32_t> serials_;  // of those who need it and may still recover
};

// Gives all characters of a team their stamina back.
class UICollectiveStaminaRecoveryWindow : public WindowBase {
public:
    using Team = Norwend::Models::BattleFormationTeam;
    void Setup(const Team& formation);
    void Refresh(const Team& formationTeam);

private:
    void OnShown() override;
    void OnInventoryUpdated() { Refresh(selectedActiveFormation); }
    void OnClickClose() { Close(); }

    Template<UICollectiveStaminaRecoveryCell> cellPrefab{"cellPrefab"};
    Bound<Table> table{"table"};
    BackHandler onClickClose_{"OnClickClose", this, &UICollectiveStaminaRecoveryWindow::OnClickClose};
    CellList<UICollectiveStaminaRecoveryCell> cells_;
    Team selectedActiveFormation;
};

// Asks before potions are drunk.
class UICollectiveStaminaRecoveryConfirmWindow : public WindowBase {
public:
    void Setup(const NorwendData::INorwendItemData& item, std::uint32_t possessionCount, std::uint32_t consumptionCount,
               const Callback<>& onConfirmAction);

private:
    void OnClickConfirm();
    void OnClickClose() { Close(); }
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> itemNameLabel{"itemNameLabel"}, possessionCountLabel{"possessionCountLabel"},
        consumptionCountLabel{"consumptionCountLabel"};
    Handler onConfirm_{"OnClickConfirm", this, &UICollectiveStaminaRecoveryConfirmWindow::OnClickConfirm};
    BackHandler onClickClose_{"OnClickClose", this, &UICollectiveStaminaRecoveryConfirmWindow::OnClickClose};
    Callback<> OnClickConfirmAction;
};
