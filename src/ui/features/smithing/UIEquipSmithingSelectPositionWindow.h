#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/features/equipment/UIEquipCell.h"
#include "ui/windows/WindowBase.h"

// A piece that a character wears, and what a smith could make in its place.
class UIEquipSmithingSelectPositionCell : public UIEquipCell {
public:
    void SetupPosition(const Character& character, std::uint8_t slot);

private:
    void OnClickOpenProvidableEquipmentsList();
    Handler onClickProvidable_{"OnClickOpenProvidableEquipmentsList", this,
                               &UIEquipSmithingSelectPositionCell::OnClickOpenProvidableEquipmentsList, Absent};
};

// All of them.
class UIEquipSmithingSelectPositionWindow : public WindowBase {
public:
    void Setup(const Shared<Norwend::Models::CharacterInventoryInfo>& character);

private:
    void OnClickClose();
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    BoundList<UIEquipSmithingSelectPositionCell> positions{"positions", 2};
    BackHandler onClickClose_{"OnClickClose", this, &UIEquipSmithingSelectPositionWindow::OnClickClose};
};
