#pragma once
#include "protocol/battle_characterinformation_struct.h"
#include "world/objects/BattleObjectData.h"

// A player's character, or what it has summoned.
class PlayerBattleData : public BattleObjectData {
public:
    using Record = Norwend::Network::mission_protocol::battle_characterinformation_struct;
    using BattleObjectData::Initialize;
    void Initialize(::ObjectType type, const Record& info);

    Record PlayerInformation;
    Ptr<const NorwendData::CharacterData> CharacterData;
    std::uint32_t Serial() const { return PlayerInformation.characterinfo.serial; }
    std::vector<Ptr<const NorwendData::SkillData>> GetPlayerUseSkill() const;

    Ptr<const NorwendData::CharacterData> charaData() const override { return CharacterData; }
    bool IsSelfMob() const override;
    bool IsOperationPossible() const override { return PlayerInformation.aiselectmode != 0; }
    void OnUpdate() override;

private:
    static constexpr std::uint32_t kFirstActiveSlot = 10;
    void OnShown() override;
    void OnApplicationPauseRelease();
};
