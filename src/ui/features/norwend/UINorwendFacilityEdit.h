#pragma once
#include "engine/Ptr.h"
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct PersonTableData;
}
namespace Norwend::Models {
class ItemInventoryInfo;
}

// The floors of the player's Norwend, where facilities are used and moved.
class UINorwendFacilityEdit : public PlainWindow {
public:
    static Ptr<const NorwendData::PersonTableData> GetFacilityDuvarPersonData();  // who helps there; null: nobody
    void ClearSelectedFacilityObject();
    void ChangeFloorToFacilityExist(std::uint32_t serial);  // the floor on which it stands is shown
    // The first facility of a type on the shown floor.
    bool HasFacilityObject(std::uint32_t effectType) const;
    void SelectFacilityObject(std::uint32_t effectType);
    void CheckIsBeastDeleted(const std::vector<std::uint32_t>& serials);             // the player has parted with these
    void OnSelectedItemFromOutSide(const Norwend::Models::ItemInventoryInfo& item);  // a facility, to be placed
    bool IsOpendOnceRequested = false;  // what it asks for once in each game menu
};
