/*
 * Copies the server's records into the players, characters and effects of the war, and adds table
 * data by their codes. An enemy can be filled from the area's list, the mini map or the details
 * before a fight; each sets other fields and leaves the rest as they were. A missing name or
 * account id is looked up in the field by ObjectID on first reading and then kept.
 */
#include "WarPlayers.h"

#include <algorithm>

#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "models/TheField.h"
#include "models/war/WarModel.h"
#include "protocol/war_character_struct.h"
#include "protocol/war_deck_detail_struct.h"
#include "protocol/war_enemy_detail_struct.h"
#include "protocol/war_field_ally_information_struct.h"
#include "protocol/war_field_effect_struct.h"
#include "protocol/war_field_enemy_information_struct.h"
#include "protocol/war_mini_map_object_struct.h"
#include "world/objects/FieldObjectData.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

// ---- Effects and characters

WarFieldEffectInfo::WarFieldEffectInfo(std::uint32_t passiveCode)
    : PassiveCode(passiveCode), PassiveSkillData(Zoz::PassiveSkillTableHelper::GetPassiveSkillData(passiveCode)) {}
// PassiveCode is set before the lookup that reads it. An effect built from a bare code instead
// stays enabled, with EffectId and DefensePlayerId 0.
void WarFieldEffectInfo::UpdateInfo(const Record& effect) {
    PassiveCode = effect.passive_code;
    IsEnable = effect.enable;
    PassiveSkillData = Zoz::PassiveSkillTableHelper::GetPassiveSkillData(PassiveCode);
    EffectId = effect.effect_id;
    DefensePlayerId = effect.defense_player_id;
}

WarCharacterInfo::WarCharacterInfo(const war_character_struct& record)
    : Serial(record.serial),
      HpData(record),
      EffectCount(record.effect_count),
      CharacterCode(record.character_code),
      CharacterLevel(record.level),
      Gender(record.gender),
      CharacterData(Zoz::CharacterTableHelper::GetCharacterData(record.character_code,
                                                                static_cast<NorwendData::GENDER>(record.gender))) {}

// ---- Players

const std::string& WarModelPlayerInfo::PlayerName() const {
    // While the object isn't in the field the name stays empty, and the next call looks again.
    // Once found it is kept until SetPlayerName replaces it.
    if (playerName_.empty())
        if (const auto object = TheField::Find(ObjectID))
            playerName_ = object->BaseInfo().name;
    return playerName_;
}
void WarModelPlayerInfo::UpdateRecordInfo(const war_player_record_struct& record) {
    WinCount = record.win_count;
    LoseCount = record.lose_count;
    Ranking = record.ranking;
}

void WarModelAllyPlayerInfo::UpdateFieldInfo(const Record& info) {
    accountId_ = info.accountid;
    ObjectID = info.objectid;
    SetPlayerName(info.name);
    State = info.state;
    AttackCount = info.battle_count.count;
    AttackCountMax = info.battle_count.limit;
}
std::uint32_t WarModelAllyPlayerInfo::AccountId() const {
    // 0 means not known yet, so a record without an id leads to this lookup.
    if (!accountId_)
        if (const auto object = TheField::Find(ObjectID))
            accountId_ = object->AccountID();
    return accountId_;
}

void WarModelEnemyPlayerInfo::UpdateFieldInfo(const war_field_enemy_information_struct& info) {
    ObjectID = info.objectid;
    SetPlayerName({});  // only the field tells it
    FieldMapDisplayID = info.display_number;
    DefensePlayerId = info.defense_player_id;
    AllDeckBP = info.bp;
    AliveCharacterCount = info.chara_count_info.live_count;
    TotalCharacterCount = info.chara_count_info.total_count;
    Icon.type = info.icon.type;
    Icon.code = info.icon.code;
    Icon.frame = info.icon.frame;
    UpdateRecordInfo(info.record);
}
// On a new object the counts stay 0, so IsDefeated() is true until another update fills them.
void WarModelEnemyPlayerInfo::UpdateMiniMapInfo(const war_mini_map_object_struct& info) {
    DefensePlayerId = info.defense_player_id;
}

// What the details lack is known of the same player from the war area.
void WarModelEnemyPlayerInfo::UpdateBattleInfo(const war_enemy_detail_struct& info) {
    ObjectID = info.objectid;
    SetPlayerName(info.name);
    Ranking = info.ranking;
    ScoreDefeat = info.score;
    WarFieldEffectInfoList = std::vector<WarFieldEffectInfo>(info.passive_code.begin(), info.passive_code.end());
    UpdateDeckInfo(info.deck_detail);
    // Searches by the ObjectID set above. When nobody is found, the counts and DefensePlayerId
    // keep their former values; Ranking and the decks come from the details in either case.
    if (const auto known = WarModel::Get().GetEnemyGroupPlayerByObjectID(ObjectID)) {
        AliveCharacterCount = known->AliveCharacterCount;
        TotalCharacterCount = known->TotalCharacterCount;
        DefensePlayerId = known->DefensePlayerId;
        SetPlayerName(known->PlayerName());
        WinCount = known->WinCount;
        LoseCount = known->LoseCount;
        Icon = known->Icon;
    }
}

void WarModelEnemyPlayerInfo::UpdateDeckInfo(const war_deck_detail_struct& deck) {
    // The first number becomes AllDeckBP and also stays at the front of TeamBPList.
    AllDeckBP = deck.bp.empty() ? 0 : deck.bp.front();
    TeamBPList = deck.bp;
    CharacterInfoList.clear();
    BattleFormationTeam::OtherCharacters characters;
    // Keeps the first record of each serial: 7, 0, 0, 7, 9 becomes 7, 0, 9, so empty places shrink
    // to one entry.
    for (const auto& character : deck.characters)
        if (!characters.contains(character.serial)) {
            const auto& info = CharacterInfoList.emplace_back(character);
            characters[info.Serial] = {info.CharacterData, info.CharacterLevel};
        }
    DefenseFormationTeams.clear();
    // Comes after the loop above, since the teams are built with the characters gathered there.
    for (const auto& formation : deck.formation)
        DefenseFormationTeams.emplace_back(formation, characters);
}

void WarModelEnemyPlayerInfo::UpdateAliveCharacterCount() {
    AliveCharacterCount = TotalCharacterCount = 0;
    // Skips the empty place: with 7, 0, 9 and 7 dead, the total is 2 and the living 1.
    for (const WarCharacterInfo& character : CharacterInfoList)
        if (character.Serial) {
            ++TotalCharacterCount;
            AliveCharacterCount += !character.HpData.IsDead();
        }
}
// Follows the order of CharacterInfoList and includes an empty place, so the result can be longer
// than TotalCharacterCount.
std::vector<Zoz::FormationCharacterHpData> WarModelEnemyPlayerInfo::GetCharacterHpData() const {
    std::vector<Zoz::FormationCharacterHpData> data;
    for (const WarCharacterInfo& character : CharacterInfoList)
        data.push_back(character.HpData);
    return data;
}

}  // namespace Norwend::Models
