/*
 * Prepares a character for scripted scenes from one of three table rows: player character, Norwend
 * or field NPC. Each Initialize method stores its row and then calls Begin, which sets name, speed
 * and actions and reaches the person row through PersonData. SetMoveStyle later switches between
 * running and walking.
 */
#include "EventCharacterData.h"

#include "characters/actions/ActionIds.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/PersonTableData.h"

COMPONENT(EventCharacterData);

void EventCharacterData::Begin(const std::string& name, float speed, float radius) {
    Initialize();
    Name = name;
    MoveSpeed = speed;
    IdleActionID = ACTION_ID::F_IDLE;
    MoveActionID = ACTION_ID::F_RUN;
    RotationActionID = ACTION_ID::F_WALK;
    IsGravityNeglect = true;  // its ways are drawn by hand
    // Finds the row through the pointers, so callers must set theirs before Begin; otherwise sizes
    // and voice code would be skipped.
    if (const auto person = PersonData()) {
        SetSizes(*person, radius, 1);
        UseFineAction = person->useFineAction;
        RealTimeVoiceCode = person->series;
    }
}

void EventCharacterData::InitializePlayer(const NorwendData::CharacterData& row) {
    character_ = &row;
    Begin(std::string(row.name), row.fieldMoveSpeed, row.radiusPhysique);
    Gender = static_cast<std::uint32_t>(row.gender);
}

void EventCharacterData::InitializeNorwend(const NorwendData::NorwendTableData& row, std::uint32_t norwendLevel) {
    norwend_ = &row;
    const auto level = Norwend::Zoz::DatabaseAsset::GetInstance().GetNorwendLevelData(norwendLevel);
    // An unknown level gives speed 0.
    Begin("", level ? level->fieldMoveSpeed : 0, row.radiusPhysique);
    // Has to follow Begin, which may have switched it on from the person row.
    UseFineAction = false;
}

void EventCharacterData::InitializeNpc(const NorwendData::FieldNpcData& row) {
    npc_ = &row;
    Begin(std::string(row.name), row.moveSpeed, row.bodyRadius);
}

Ptr<const NorwendData::PersonTableData> EventCharacterData::PersonData() const {
    // The first pointer set wins, in the order character, Norwend, NPC.
    return character_ ? character_->personData : norwend_ ? norwend_->personData : npc_ ? npc_->personData : nullptr;
}

void EventCharacterData::SetMoveStyle(bool run) {
    MoveActionID = run ? ACTION_ID::F_RUN : ACTION_ID::F_WALK;
    // Walking switches fine action off; running brings it back for an NPC whose person row asks
    // for it.
    UseFineAction = run && npc_ && npc_->personData && npc_->personData->useFineAction;
}
