#pragma once
#include "models/equipment/EquipmentInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// The board of a weapon, with its runes.
class UIEquipmentBoard : public PlainWindow {
public:
    void Set(const Shared<Norwend::Models::EquipmentInventoryInfo>& equipment);
};
