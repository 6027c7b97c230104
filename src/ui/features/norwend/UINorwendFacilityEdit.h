#pragma once
#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
class ItemInventoryInfo;
}

// The floors of the player's Norwend, where facilities are used and moved.
class UINorwendFacilityEdit : public PlainWindow {
public:
    void ClearSelectedFacilityObject();
    // The first facility of a type on the shown floor.
    bool HasFacilityObject(std::uint32_t effectType) const;
    void SelectFacilityObject(std::uint32_t effectType);
    void CheckIsBeastDeleted(const std::vector<std::uint32_t>& serials);             // the player has parted with these
    void OnSelectedItemFromOutSide(const Norwend::Models::ItemInventoryInfo& item);  // a facility, to be placed
    bool IsOpendOnceRequested = false;  // what it asks for once in each game menu
};
