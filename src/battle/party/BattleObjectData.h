#pragma once
#include "engine/Ptr.h"
#include "world/objects/NorwendObjectData.h"

namespace NorwendData {
struct CharacterData;
}

// An object that takes part in a party battle.
class BattleObjectData : public NorwendObjectData {
public:
    std::uint32_t PlayerID = 0;  // whose it is; 0 for monsters and things
    std::uint32_t TeamId = 0;

    bool IsSelf() const;  // the player's own
    bool IsEnemy() const;
    virtual Ptr<const NorwendData::CharacterData> charaData() const { return nullptr; }
};

// A player's character, or what it has summoned.
class PlayerBattleData : public BattleObjectData {
public:
    Ptr<const NorwendData::CharacterData> CharacterData;
    Ptr<const NorwendData::CharacterData> charaData() const override { return CharacterData; }
};
