#pragma once
#include "battle/party/BattleObjectData.h"
#include "protocol/colosseum_characterinformation_struct.h"
#include "protocol/colosseum_use_team_struct.h"

// Somebody or something on the map of a battle of cards. Until he is confirmed, his player sees him faintly.
class ColosseumObjectData : public BattleObjectData {
public:
    void BaseInitialize() { NorwendObjectData::Initialize(); }
    void Initialize() override;
    void Setup();  // of a character, once its records are there
    void SetConfirm(bool confirmed);
    void SetLayer();

    Norwend::Network::mission_protocol::colosseum_characterinformation_struct ColosseumCharacterData;
    Norwend::Network::mission_protocol::colosseum_use_team_struct ColosseumTeamSlotData;
    Ptr<const NorwendData::CharacterData> CharacterData;
    Ptr<const NorwendData::GimmickData> Gimmick;
    std::uint32_t ElixirCost = 0, CardSlotId = 0;
    std::int32_t HandSlotNumber = 0;  // that the card was played from
    bool IsConfirm = false;

    Ptr<const NorwendData::CharacterData> charaData() const override { return CharacterData; }
    Ptr<const NorwendData::GimmickData> GimmickData() const override { return Gimmick; }
    Ptr<const NorwendData::PersonTableData> PersonData() const override;
};
