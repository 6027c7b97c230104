/*
 * Decides where a part may be mounted in the battle and how it sits there. Both answers rest on
 * the part's slot transform rows: a row for a slot permits the slot and also gives the offset and
 * rotation.
 */
#include "NorwendBattleExtendData.h"

#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattlePartsSlotTransformData.h"
#include "models/norwendbattle/NorwendBattleModel.h"

namespace Norwend::Models {

// Null when the part has no row for the slot; with several, the first one counts. The result
// points into the part's own list.
static const NorwendData::NorwendBattlePartsSlotTransformData* FindTransform(
    const NorwendData::NorwendBattlePartsData& part, NorwendBattleNorwendPartsSlot slot) {
    for (const auto& transform : part.slotTransformDataList)
        if (transform.slotId == slot)
            return &transform;
    return nullptr;
}

bool NorwendBattlePartExtendData::IsRoleAndSlotAvailable(NorwendData::NorwendBattleRole role,
                                                         NorwendBattleNorwendPartsSlot slot) const {
    if (!NorwendBattlePartData || !NorwendBattlePartData->roleList.Contains(role))
        return false;
    // There are two ways to fit: an accessory goes on any free slot without a transform row, while
    // other categories need a row for that very slot, even a free one.
    return (NorwendBattleModel::IsFreeSlot(slot) &&
            NorwendBattleModel::IsFreeSlotCategory(NorwendBattlePartData->partsCategory)) ||
           FindTransform(*NorwendBattlePartData, slot);
}

static Vector3 ToVector(const NorwendData::List<float>& values) {
    return {values.Get(0), values.Get(1), values.Get(2)};
}
NorwendBattlePartTransform NorwendBattlePartExtendData::GetSlotTransform(
    Ptr<const NorwendData::NorwendBattlePartsData> part, NorwendBattleNorwendPartsSlot slot) {
    const auto* transform = part ? FindTransform(*part, slot) : nullptr;
    if (!transform)
        return {};
    return {ToVector(transform->positionOffset), ToVector(transform->rotation)};
}

}  // namespace Norwend::Models
