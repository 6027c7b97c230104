/*
 * Declares an object that takes its identity from one table row, with a separate initializer for a
 * character, a Norwend and a field NPC. Each kind of row has its own pointer here, and charaData()
 * answers from the character row alone.
 */
#pragma once
#include "masterdata/Forward.h"
#include "world/objects/NorwendObjectData.h"

namespace NorwendData {
struct FieldNpcData;
struct NorwendTableData;
}  // namespace NorwendData

// Somebody whom a scene has put into the world, out of the tables alone.
class EventCharacterData : public NorwendObjectData {
public:
    void InitializePlayer(const NorwendData::CharacterData& row);
    void InitializeNorwend(const NorwendData::NorwendTableData& row, std::uint32_t norwendLevel);
    void InitializeNpc(const NorwendData::FieldNpcData& row);

    Ptr<const NorwendData::CharacterData> charaData() const override { return character_; }
    Ptr<const NorwendData::PersonTableData> PersonData() const override;
    // True whichever of the three rows it was made from, so this can't tell a character from a
    // Norwend or an NPC.
    bool IsPlayer() const override { return true; }
    void SetMoveStyle(bool run) override;
    void SetMoveGravityNeglect(bool isGravityNeglect) { IsGravityNeglect = isGravityNeglect; }

private:
    void Begin(const std::string& name, float speed, float radius);
    Ptr<const NorwendData::CharacterData> character_;
    Ptr<const NorwendData::NorwendTableData> norwend_;
    Ptr<const NorwendData::FieldNpcData> npc_;
};
