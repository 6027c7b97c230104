#pragma once
#include <optional>

#include "models/accessory/AccessoryInventoryInfo.h"
#include "models/character/CharacterParameterInfo.h"
#include "models/character/CharacterStamina.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "protocol/equip_item_struct.h"
#include "protocol/individual_value_struct.h"

namespace Norwend::Models {

// The accessories that a character wears, slot by slot; an empty slot is null. Their abilities share the limits.
class WornAccessories : public Tracked {
public:
    std::vector<Shared<AccessoryInventoryInfo>> slots;

    AccessoryInventoryAbilityModel::List UnlockedAbilities() const;
    bool IsOverLimit(const AccessoryInventoryAbilityModel& ability) const;
    float AvailableEffectValue(const AccessoryInventoryAbilityModel& ability) const;
};

// A character or beast: one that the player owns, another player's, or a copy on which a window tries out what could
// be. What is worked out of it is kept: whoever writes a member that counts, or changes what lies outside (costumes
// that the player owns, boards of the equipment), calls ClearParameterInfoCache().
class CharacterInventoryInfo : public ItemInventoryInfo {
public:
    struct SkillSet {
        std::uint64_t defaultSkillCode = 0;
        std::vector<std::uint64_t> activeSkillCodeList;
        std::vector<std::uint32_t> passiveSkillCodeList;
    };
    using PassiveSkills = Zoz::Rows<NorwendData::PassiveSkillData>;

    CharacterInventoryInfo() = default;
    explicit CharacterInventoryInfo(const Network::mission_protocol::characterinformation_struct& record);
    explicit CharacterInventoryInfo(
        const Network::mission_protocol::battlepower_characterbase_ranking_characer_struct& ranked);
    explicit CharacterInventoryInfo(const Network::mission_protocol::field_players_character_information_struct& brief);

    std::string Name;
    std::uint32_t Level = 0;
    std::uint64_t Expericence = 0, ExpSaving = 0;
    std::vector<std::uint64_t> Avatars;                                    // by enum_avatar_index
    std::vector<Network::mission_protocol::equip_item_struct> Equipments;  // by CharacterStats::EquipmentType
    std::vector<std::uint64_t> EquipmentIds;
    CharacterStamina Stamina;
    Ptr<const NorwendData::CharacterData> Data;
    bool IsMonster = false;
    std::uint32_t HP = 0;
    Shared<SkillSet> Skill;  // null when only the brief record is known
    std::uint32_t LimitBreakCount = 0;
    bool IsCurrentStyle = false;  // the chosen one among the styles of this character
    Network::mission_protocol::individual_value_struct IndividualValue;
    std::uint32_t StatusFlag = 0;  // bits, by enum_character_status_flag
    bool IsLibrary = false;        // shown in the collection, owned or not

    // What the opened checkpoints of the anima enhancement give.
    std::vector<std::pair<std::uint32_t, std::uint32_t>> OpenedCheckPointsDic;  // passive skills by checkpoint
    std::vector<std::int32_t> AnimaEnhancedPassiveSkillIndexList;               // places, from 1, of evolved skills
    std::int32_t ExtraEquipmentLimitBreakCount = 0;

    // Kept to show what an enhancement has changed.
    Shared<const CharacterParameterInfo> PreviousParameterInfo;
    PassiveSkills PreviousPassiveSkillDataList;
    std::int32_t PreviousExtraEquipmentLimitBreakCount = 0;
    void BackupCharacterParameterAndSkills();

    std::int32_t ItemCodeToken() const override { return 60; }  // beasts too

    // ---- From the server

    static std::uint32_t LevelOf(std::uint64_t code, std::uint64_t experience, std::uint64_t gender);
    void Set(const Network::mission_protocol::characterinformation_struct& record);
    void SetAvatars(const std::vector<std::uint64_t>& avatar);
    void OpenCheckPointsProcessing(
        const std::vector<Network::mission_protocol::anima_enhance_checkpoint_struct>& checkpoints);

    // ---- State

    bool IsStatusFlag(std::int32_t flag) const { return StatusFlag >> (flag & 31) & 1; }
    bool IsLocked() const;
    bool IsMercenary() const;
    bool IsFavorite() const;
    bool IsWarDefense() const;
    bool IsArenaDefense() const;
    bool IsTrade() const;
    bool IsInUse() const { return IsFavorite() || IsWarDefense() || IsArenaDefense() || IsTrade(); }
    bool IsSelectedFieldAvatar() const;
    bool IsSelectedFieldServant() const;
    bool IsDontDischarge() const;
    bool CanDiscarded() const;
    bool IsEvolved() const;
    std::uint32_t Favorability() const;
    void SetFavorablity(std::uint32_t favorability) { favorability_ = favorability; }
    std::uint32_t MaxStamina() const { return Stamina.Max(); }

    // ---- Tables

    using LimitBreak = Ptr<const NorwendData::LimitBreakData>;
    LimitBreak LimitBreakData() const;
    LimitBreak MaxLimitBreakData() const;
    LimitBreak NextLimitBreakData() const;
    std::uint32_t MaxLevel() const;
    std::uint64_t CostumeCode() const;
    std::uint32_t ModelCode() const;
    bool IsInvisibleHeadPartModel() const;
    bool IsInvisibleAccessoryModel() const;
    std::uint64_t AnimaCode() const;
    std::uint64_t Anima2Code() const;

    // ---- Equipment and accessories

    const std::vector<Shared<EquipmentInventoryInfo>>& EquipmentInventoryInfos() const;
    bool IsUnlockedAnyAuxiliaryEquipmentIndex() const;
    bool IsOpenedEquipmentAnySlot() const;
    bool IsEquippedLimitBreakingItem() const;
    bool IsChangedDefualtEquipItem() const;
    const std::vector<Shared<AccessoryInventoryInfo>>& Accessories() const;
    AccessoryInventoryAbilityModel::List AccessoryUnlockedAbilities() const;
    std::vector<AccessoryAbilityTotalEffectModel> GetAccessoryAbilityTotalEffectModels() const;
    bool IsOverLimitAccessoryAbility(const AccessoryInventoryAbilityModel& ability) const;
    float GetAccessoryAbilityAvailableEffectValue(const AccessoryInventoryAbilityModel& ability) const;

    // ---- Skills

    bool IsSkillLevelRisen() const;
    std::uint32_t GetOverridePassiveSkillID(std::size_t slotId) const;  // by equipment; 0 for none
    PassiveSkills CharacterPassiveSkills() const;
    const PassiveSkills& GetPassiveSkillDataListAfterAnimaEnhance() const;
    PassiveSkills GetPassiveSkillDataListAfterAnimaEnhance(PassiveSkills passiveSkills) const;
    std::vector<std::uint32_t> GetPassiveSkillDataListAnimaEnhance() const;  // codes that checkpoints add

    // ---- Status values, each step with what the one before has. Null for a level that has none.

    using Parameters = Shared<const CharacterParameterInfo>;
    const Parameters& ParameterInfo() const;
    const Parameters& EquipedParameterInfo() const;
    const Parameters& PassiveSkillInvokedParameterInfo() const;
    const Parameters& AnimaEnhanceInvokedParameterInfo() const;  // the character as it is
    const CharacterParameterInfo::Rises& AnimaEnhanceValueDic() const;
    CharacterParameterAdderInfo EvolutionBonusParameterAdderInfo() const;
    CharacterParameterAdderInfo CostumeParameterAdderInfo() const;  // every costume that is owned counts
    std::vector<PassiveSkillParameterInfo> AccessoryAvailableAbilityParameters() const;
    // Everything but the equipment, on top of other values.
    CharacterParameterInfo CalcAnimaEnhanceInvokedParameter(const CharacterParameterInfo& info) const;
    CharacterParameterInfo CalcAnimaEnhanceInvokedParameter(const CharacterParameterInfo& info,
                                                            const PassiveSkills& growPassiveSkills) const;
    void ClearParameterInfoCache() { cache_ = {}; }

    // ---- Trying out

    Shared<CharacterInventoryInfo> Clone() const;
    std::vector<std::uint64_t> CloneAvatars() const;
    void SetEquipment(const NorwendData::ItemData& data, CharacterStats::EquipmentType type);
    bool AdjustLevel(std::int64_t change);  // false when it stays
    bool SetLevel(std::uint32_t level) { return AdjustLevel(std::int64_t{level} - Level); }
    bool SetMinLevel() { return SetLevel(1); }

private:
    struct Cache {
        std::optional<Parameters> grown, equipped, withSkills, complete;
        std::optional<std::vector<Shared<EquipmentInventoryInfo>>> equipment;
        std::optional<PassiveSkills> passiveSkills;
        std::optional<CharacterParameterInfo::Rises> rises;
    };
    std::uint64_t AvatarPart(std::size_t index) const { return index < Avatars.size() ? Avatars[index] : 0; }
    CharacterParameterInfo WithSkills(const CharacterParameterInfo& info, const PassiveSkills& skills,
                                      bool withCheckpoints) const;
    Parameters WithSkills(bool withCheckpoints) const;

    mutable Cache cache_;
    mutable std::optional<LimitBreak> limitBreak_, maxLimitBreak_;
    mutable std::optional<std::uint32_t> favorability_;
    Shared<const WornAccessories> accessories_;  // copies of the character judge them alike
};

}  // namespace Norwend::Models
