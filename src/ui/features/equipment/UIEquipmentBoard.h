#pragma once
#include "models/equipment/EquipmentInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// The board of a weapon, with its runes.
class UIEquipmentBoard : public PlainWindow {
public:
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;
    static void OpenFor(const Equipment& equipment);  // from the character that wears it
    void Set(const Equipment& equipment);
};
