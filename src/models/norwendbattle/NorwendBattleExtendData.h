#pragma once
#include "engine/Maths.h"
#include "engine/Ref.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"

// What the player's Norwend can be built of in the battle between Norwends: an owned thing with its rows of both
// worlds.

namespace Norwend::Models {

using NorwendData::NorwendBattleNorwendPartsSlot;
using NorwendData::NorwendBattlePartSlotPos;

// Slots 0 to 14 exist; None_Max is none.
inline constexpr std::uint32_t kNorwendBattleSlotCount =
    static_cast<std::uint32_t>(NorwendBattleNorwendPartsSlot::None_Max);

// Where a part sits, seen from the bone that carries it: an offset, and angles in degrees.
struct NorwendBattlePartTransform {
    Vector3 offset, rotation;
};

struct NorwendBattlePartExtendData {
    Ptr<const NorwendData::NorwendPartsData> NorwendPartData;
    Ptr<const NorwendData::NorwendBattlePartsData> NorwendBattlePartData;
    Ptr<const NorwendData::NorwendBattleSkillData> NorwendBattleSkillData;  // of weapons only

    bool IsRoleAndSlotAvailable(NorwendData::NorwendBattleRole role, NorwendBattleNorwendPartsSlot slot) const;
    // As the tables say for this slot; all zero where they say nothing.
    static NorwendBattlePartTransform GetSlotTransform(Ptr<const NorwendData::NorwendBattlePartsData> part,
                                                       NorwendBattleNorwendPartsSlot slot);
};
struct NorwendBattleBodyExtendData {
    Ptr<const NorwendData::NorwendTableData> NorwendTableData;
    Ptr<const NorwendData::NorwendBattleBodyData> NorwendBattleBodyData;
};
struct NorwendBattleCoverExtendData {
    Ptr<const NorwendData::NorwendCoverData> NorwendTableData;
    Ptr<const NorwendData::NorwendBattleCoverData> NorwendBattleCoverData;
};
struct NorwendBattleBaseExtendInfo {
    Ptr<const NorwendData::NorwendBattleRoleData> RoleData;
};

template <class S, class D>
struct NorwendBattleExtendInventoryInfo {
    S Serial;
    D ExtendData;
};
using NorwendBattlePartExtendInventoryInfo =
    NorwendBattleExtendInventoryInfo<std::uint32_t, NorwendBattlePartExtendData>;
using NorwendBattleBodyExtendInventoryInfo =
    NorwendBattleExtendInventoryInfo<std::uint32_t, NorwendBattleBodyExtendData>;
using NorwendBattleCoverExtendInventoryInfo =  // covers are owned by code
    NorwendBattleExtendInventoryInfo<std::uint64_t, NorwendBattleCoverExtendData>;

}  // namespace Norwend::Models
