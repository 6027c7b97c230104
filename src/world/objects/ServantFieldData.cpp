/*
 * Sets up a servant from its master and its own character record, and leaves the walking to the
 * ServantMoveController found on the same object. A later change of avatar passes through the same
 * SetCharacter as the first setup, so looks and scale stay in step, and then has the model built
 * again.
 */
#include "ServantFieldData.h"

#include "characters/actions/ActionIds.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "world/objects/SeeThrough.h"
#include "world/objects/ServantMoveController.h"

COMPONENT(Norwend::Zoz::ServantFieldData);

namespace Norwend::Zoz {

void ServantFieldData::Initialize(const CharacterInformation& info, FieldObjectData& master) {
    Initialize();
    SetCharacter(info);
    IsEnable = true;
    ObjectID = master.ObjectID;
    TrackingTarget = master;
    SetBaseInfo(master.BaseInfo());
    SetActions(ACTION_ID::F_IDLE, ACTION_ID::F_RUN);
    MoveCtrl = GetObject().Find<ServantMoveController>();
}

// It is as large as its model.
void ServantFieldData::SetCharacter(const CharacterInformation& info) {
    Info = info;
    // The first avatar number is the gender; an empty avatar counts as 0.
    const auto gender = static_cast<NorwendData::GENDER>(info.avatar.empty() ? 0 : info.avatar[0]);
    const auto row = CharacterTableHelper::GetCharacterData(info.code, gender);
    const float scale = row && row->personData ? row->personData->modelScale : 1;
    SetCharaData(info.code, info.avatar, scale, 0);
    ModelScale = scale;
}

void ServantFieldData::OnUpdateAvatar(const CharacterInformation& characterInfo, std::uint64_t /*useItemCode*/) {
    // The new record goes in first, since the model is remade from this object.
    SetCharacter(characterInfo);
    FieldServantCharacter::RemakePlayerCharacter(*this);
}

void ServantFieldData::OnFrame() {
    LetPlayerBeSeen(*this, BodyRadius, BodyRadius);
}

}  // namespace Norwend::Zoz
