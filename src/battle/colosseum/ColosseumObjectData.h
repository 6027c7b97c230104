#pragma once
#include "protocol/colosseum_characterinformation_struct.h"
#include "protocol/colosseum_use_team_struct.h"
#include "world/objects/BattleObjectData.h"

class NorwendPartsBattleData;
class UIColosseumCharacterName;
class UIColosseumCharacterTimer;

// Somebody or something on the map of a battle of cards: also each card, whose character nobody sees. Until he is
// confirmed, his player sees him faintly.
class ColosseumObjectData : public BattleObjectData {
public:
    using BattleObjectData::Initialize, BattleObjectData::SetNormalSkill, BattleObjectData::SetPerson;
    void BaseInitialize() { NorwendObjectData::Initialize(); }
    void Initialize() override;
    void Setup();  // of a character, once its records are there
    void SetConfirm(bool confirmed);
    void SetLayer();

    Norwend::Network::mission_protocol::colosseum_characterinformation_struct ColosseumCharacterData;
    Norwend::Network::mission_protocol::colosseum_use_team_struct ColosseumTeamSlotData;
    Ptr<const NorwendData::CharacterData> CharacterData;
    Ptr<const NorwendData::GimmickData> Gimmick;
    Ptr<const NorwendData::PersonTableData> NorwendPerson;      // of a Norwend alone
    std::vector<Ref<NorwendPartsBattleData>> NorwendPartsData;  // what is mounted on it
    std::uint32_t ElixirCost = 0, CardSlotId = 0;
    std::int32_t HandSlotNumber = 0;  // that the card was played from
    bool IsConfirm = false;
    Vector3 OldPosition;  // on the ground, where his player has put him

    // What is shown over him.
    Ref<UIColosseumCharacterName> NameObject;
    Ref<UIColosseumCharacterTimer> CharacterTimer;

    Ptr<const NorwendData::CharacterData> charaData() const override { return CharacterData; }
    Ptr<const NorwendData::GimmickData> GimmickData() const override { return Gimmick; }
    Ptr<const NorwendData::PersonTableData> PersonData() const override;
    Norwend::GameTime NowTime() const override;
    bool IsPlayer() const override { return ObjectType == ::ObjectType::Player; }
    bool IsSelf() const override { return IsPlayer() && !IsEnemy(); }
    bool IsEnemy() const override;  // of the far side
};
