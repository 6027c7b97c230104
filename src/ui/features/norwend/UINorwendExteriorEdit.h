#pragma once
#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
class ItemInventoryInfo;
}

// The outside of the player's Norwend: its body, its parts and how it is painted.
class UINorwendExteriorEdit : public PlainWindow {
public:
    using ItemInventoryInfo = Norwend::Models::ItemInventoryInfo;
    void AddNorwendBody(const ItemInventoryInfo& item);
    void ChangeNorwendCover(const ItemInventoryInfo& item);
    void AddNorwendParts(const ItemInventoryInfo& item);
};
