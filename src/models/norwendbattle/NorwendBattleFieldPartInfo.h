#pragma once
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattlePartSlotPos.h"
#include "models/norwendbattle/NorwendBattleExtendData.h"
#include "protocol/Forward.h"

namespace Norwend::Models {

// A part on a Norwend that fights.
class NorwendBattleFieldPartInfo : public Tracked {
public:
    std::uint64_t ItemCode = 0;
    Ptr<const NorwendData::NorwendPartsData> PartsData;
    Ptr<const NorwendData::NorwendBattlePartsData> CBPartsData;
    NorwendBattleNorwendPartsSlot CurrentSlot = NorwendBattleNorwendPartsSlot::None_Max;
    NorwendBattlePartSlotPos CurrentSlotPos = NorwendBattlePartSlotPos::FREE;
    std::string BoneName;
    Vector3 CurrentSlotPositionOffset, CurrentSlotRotation;  // angles in degrees

    void Setup(const Network::mission_protocol::norwendbattle_norwend_parts_struct& part);
    void Setup(NorwendBattleNorwendPartsSlot slotId, std::uint64_t partCode);  // at its usual place
    bool IsPutByHand() const {                                                 // and not on a mount
        return CurrentSlotPos == NorwendBattlePartSlotPos::FREE && CurrentSlotPositionOffset != Vector3();
    }
    void Clear();  // the code stays

private:
    bool SetItem(std::uint64_t code);  // false, and all cleared, for none
    void SetSlot(NorwendBattleNorwendPartsSlot slot);
};

}  // namespace Norwend::Models
