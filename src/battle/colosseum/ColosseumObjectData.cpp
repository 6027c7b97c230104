/*
 * Fills a battle object from the records of its character and answers which side it is on and what
 * time it is. The server's record and the team slot must be stored before Setup runs, which copies
 * from them once. Side and time are asked of ColosseumManager at every call and aren't kept here.
 */
#include "ColosseumObjectData.h"

#include "battle/colosseum/ColosseumManager.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/GimmickData.h"

COMPONENT(ColosseumObjectData);

using namespace Norwend::Zoz;

void ColosseumObjectData::Initialize() {
    BaseInitialize();
    IsGravityNeglect = true;
}

void ColosseumObjectData::Setup() {
    const auto& row = OrEmpty(CharacterData);
    const auto& info = ColosseumCharacterData;
    // The name in the server's record goes first; the table's name fills in when that one is
    // empty.
    Name = info.name.empty() ? row.name.Str() : info.name;
    Level = info.level.level;
    ObjectType = ::ObjectType::Player;
    MoveSpeed = row.moveSpeed;
    Gender = static_cast<std::uint32_t>(row.gender);
    SetPerson(row.personData, row.radiusPhysique, 1);
    CardSlotId = ColosseumTeamSlotData.slot_id;
    // A negative cost becomes 0; the bare cast would turn -1 into 4294967295.
    ElixirCost = static_cast<std::uint32_t>(std::max(ColosseumTeamSlotData.cost, 0));
    MaxHp = static_cast<std::int32_t>(info.hp);
    SetNowHp(MaxHp);
    IsGravityNeglect = true;
    SetLayer();
    SetConfirm(false);
}

void ColosseumObjectData::SetConfirm(bool confirmed) {
    IsConfirm = confirmed;
    constexpr float kFadeSpeed = 2;
    // Without a colour controller only the flag changes.
    if (ColorCtrl)
        ColorCtrl->SetAlpha(confirmed ? 1 : GameSettings::Get<float>("COLOSSEUM_STANDBY_ALPHA", 0, "0"), kFadeSpeed);
}

void ColosseumObjectData::SetLayer() {
    NorwendObjectData::SetLayer((IsNorwend() ? LayerUtility::Friend : LayerUtility::MyCharacter).Layer());
}

Ptr<const NorwendData::PersonTableData> ColosseumObjectData::PersonData() const {
    if (NorwendPerson)
        return NorwendPerson;
    // Reached without a person of his own: the character's comes next, then the gimmick's.
    return CharacterData ? CharacterData->personData : OrEmpty(Gimmick).personData;
}
bool ColosseumObjectData::IsEnemy() const {
    return !ColosseumManager::IsNearSide(TeamId);
}
Norwend::GameTime ColosseumObjectData::NowTime() const {
    return ColosseumManager::Now();
}
