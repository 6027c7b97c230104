/*
 * Fills a field object from a server record and from the NPC table row that the record's code
 * names. Size, name and speed come from that row, while position data and state come from the
 * record.
 */
#include "BlockInhabitantData.h"

#include "characters/actions/ActionIds.h"
#include "engine/ComponentType.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Maps.h"
#include "models/inventory/ItemInventoryModel.h"

COMPONENT(Norwend::Zoz::BlockInhabitantData);

namespace Norwend::Zoz {

void BlockInhabitantData::Initialize(const Record& info) {
    // Stored first, because BaseInfo() returns a part of this copy.
    Info = info;
    Initialize(BaseInfo());
    TeamId = 2;
    NpcData = FieldNpcTableHelper::GetFieldNpcData(BaseInfo().code);
    // Done before the row is checked, so an unknown NPC still has its idle motion and can walk.
    SetActions(info.idlemotionid, ACTION_ID::F_WALK);
    if (!NpcData)
        return;
    Name = NpcData->name.Str();
    MoveSpeed = NpcData->moveSpeed;
    IsGravityNeglect = NpcData->gravityNeglect;
    if (const auto& person = NpcData->personData) {
        // Who stands for a character of the player's is as tall as that one is now.
        const auto owned = person->ShouldCheckForInventory()
                               ? Models::ItemInventoryModel::Get().GetCharacterFromSeries(person->series)
                               : nullptr;
        // A costume of 0 means none: the player doesn't own the character, or the row doesn't ask
        // for the inventory. SetPerson then gets no costume row.
        const std::uint64_t costume = owned ? CostumeOf(owned->Avatars) : 0;
        SetPerson(*person, NpcData->bodyRadius, BaseInfo().scale.x, costume ? GetCostumePerson(costume) : nullptr);
    }
    // Comes after the sizes, since it multiplies by SvModelScale.
    DistantModelFxScale = NpcData->distantModelScale * SvModelScale;
}

std::uint64_t BlockInhabitantData::NpcCode() const {
    return NpcData ? NpcData->code : 0;
}
Ptr<const NorwendData::PersonTableData> BlockInhabitantData::PersonData() const {
    return NpcData ? NpcData->personData : nullptr;
}

}  // namespace Norwend::Zoz
