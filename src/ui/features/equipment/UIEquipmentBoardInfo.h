#pragma once
#include "models/equipment/EquipmentInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIEquipCell;
class UIItemCountList;

// A piece of equipment beside the runes of its board: those that it could still take, or those of them that the player
// has.
class UIEquipmentBoardInfo : public WindowBase {
public:
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;
    void Setup(const Equipment& equipInfo);

private:
    void SetMaterialCell();
    void OnClickItemButton();
    void OnClickClose() { Close(); }

    Bound<UIEquipCell> equipCell{"equipCell"};
    Bound<UIItemCountList> materialCells{"materialCells"};
    Bound<Label> levelLabel{"levelLabel"}, itemButtonTitleLabel{"itemButtonTitleLabel"};
    Handler onClickItemButton_{"OnClickItemButton", this, &UIEquipmentBoardInfo::OnClickItemButton, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIEquipmentBoardInfo::OnClickClose};
    Equipment equipInfo_;
    bool showOwnedItem_ = false;
};
