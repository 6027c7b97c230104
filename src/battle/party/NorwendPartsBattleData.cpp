#include "NorwendPartsBattleData.h"

#include "characters/actions/ActionIds.h"
#include "characters/parts/CharaMaterialControl.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendPartsData.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/battle_norwend_part_struct.h"
#include "world/objects/NorwendPartsController.h"

COMPONENT(NorwendPartsBattleData);

struct NorwendPartsBattleData::Shooter {
    NorwendData::CharacterData::Skill skill;
    NorwendData::CharacterData row;
};
NorwendPartsBattleData::~NorwendPartsBattleData() = default;

void NorwendPartsBattleData::Initialize(const Norwend::Network::mission_protocol::battle_norwend_part_struct& info,
                                        Ptr<const NorwendData::NorwendPartsData> row) {
    const auto& base = info.baseinformation;
    const auto& grid = info.equip.grid;
    NorwendObjectData::Initialize();
    ObjectType = ::ObjectType::NorwendParts;
    ObjectID = base.battleobjectid;
    PlayerID = base.ownerid;
    TeamId = base.teamid;
    Serial = info.equip.serial;
    BoneName = grid.bone;
    Position = {grid.position.x, grid.position.y, grid.position.z};
    direction = {grid.direction.x, grid.direction.y, grid.direction.z, grid.direction.w};
    NorwendPartsData = row;
    IdleActionID = ACTION_ID::B_IDLE;
    PositionCtrl = GetObject().Find<NorwendPartsController>();
    MaterialCtrl = GetObject().Find<CharaMaterialControl>();

    const std::uint64_t skill = OrEmpty(row).extensionSkill1;
    if (skill == 0)
        return;
    SetNormalSkill(skill);
    if (!GetSkillID(0))
        return;
    shooter_ = std::make_unique<Shooter>();
    shooter_->skill.defaultSkillCode = skill;
    shooter_->row.skill = &shooter_->skill;
}
void NorwendPartsBattleData::Initialize(const Norwend::Models::NorwendPartsInventoryInfo& info) {
    Serial = info.Serial;
    NorwendPartsData = info.Data;
}

Ptr<const NorwendData::CharacterData> NorwendPartsBattleData::charaData() const {
    return shooter_ ? &shooter_->row : nullptr;
}
