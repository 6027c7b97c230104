#pragma once
#include <string>
#include <vector>

#include "masterdata/IconData.h"
#include "models/formation/BattleFormation.h"
#include "models/formation/FormationCharacterHpData.h"
#include "protocol/Forward.h"

// Who and what the player meets in the war, as the server last told it.

namespace Norwend::Models {

// A passive skill that is in force in the war, for the player or for a defender.
class WarFieldEffectInfo {
public:
    using Record = Network::mission_protocol::war_field_effect_struct;

    explicit WarFieldEffectInfo(std::uint32_t passiveCode);
    explicit WarFieldEffectInfo(const Record& effect) { UpdateInfo(effect); }
    void UpdateInfo(const Record& effect);

    std::uint32_t PassiveCode = 0;
    bool IsEnable = true;
    Ptr<const NorwendData::PassiveSkillData> PassiveSkillData;
    std::uint32_t EffectId = 0;
    std::uint32_t DefensePlayerId = 0;  // 0: the player's own
};

// One character of an enemy's defence decks.
struct WarCharacterInfo {
    explicit WarCharacterInfo(const Network::mission_protocol::war_character_struct& record);

    std::uint32_t Serial = 0;  // 0: an empty place
    Zoz::FormationCharacterHpData HpData;
    std::uint32_t EffectCount = 0;
    std::uint64_t CharacterCode = 0;
    std::uint32_t CharacterLevel = 0;
    std::uint32_t Gender = 0;
    Ptr<const NorwendData::CharacterData> CharacterData;
};

class WarModelPlayerInfo {
public:
    std::vector<BattleFormationTeam> DefenseFormationTeams;  // when they are known
    std::uint32_t ObjectID = 0;
    NorwendData::IconData Icon;
    std::uint32_t AllDeckBP = 0;
    std::uint32_t AliveCharacterCount = 0, TotalCharacterCount = 0;  // of the defence decks
    std::uint32_t WinCount = 0, LoseCount = 0, Ranking = 0;
    std::uint64_t ScoreDefeat = 0;  // what a win over him brings

    // Taken from the field when nobody has told it, as soon as the player comes into view.
    const std::string& PlayerName() const;
    void SetPlayerName(std::string name) { playerName_ = std::move(name); }
    void UpdateRecordInfo(const Network::mission_protocol::war_player_record_struct& record);

private:
    mutable std::string playerName_;
};

class WarModelAllyPlayerInfo : public WarModelPlayerInfo {
public:
    using Record = Network::mission_protocol::war_field_ally_information_struct;

    explicit WarModelAllyPlayerInfo(const Record& info) { UpdateFieldInfo(info); }
    void UpdateFieldInfo(const Record& info);

    std::uint32_t State = 0;  // enum_war_ally_status
    std::uint32_t AttackCount = 0, AttackCountMax = 0;
    std::uint32_t RemainingBattleCount() const {
        return AttackCount < AttackCountMax ? AttackCountMax - AttackCount : 0;
    }
    std::uint32_t AccountId() const;  // taken from the field like the name

private:
    mutable std::uint32_t accountId_ = 0;
};

// A defender of the enemy's group: in the war area, or looked at in a window.
class WarModelEnemyPlayerInfo : public WarModelPlayerInfo {
public:
    int BpRankingWithInGroup = 0;  // from 1, among all defenders of the group
    std::vector<std::uint32_t> TeamBPList;
    std::vector<WarCharacterInfo> CharacterInfoList;
    std::vector<WarFieldEffectInfo> WarFieldEffectInfoList;
    std::uint32_t FieldMapDisplayID = 0;
    std::uint32_t DefensePlayerId = 0;

    bool IsStrong() const { return BpRankingWithInGroup < 6; }
    bool IsDefeated() const { return !AliveCharacterCount; }

    void UpdateFieldInfo(const Network::mission_protocol::war_field_enemy_information_struct& info);
    void UpdateMiniMapInfo(const Network::mission_protocol::war_mini_map_object_struct& info);
    void UpdateBattleInfo(const Network::mission_protocol::war_enemy_detail_struct& info);
    void UpdateDeckInfo(const Network::mission_protocol::war_deck_detail_struct& deck);
    void UpdateAliveCharacterCount();
    std::vector<Zoz::FormationCharacterHpData> GetCharacterHpData() const;
};

}  // namespace Norwend::Models
