/*
 * Declares the lookups for characters, stories, persons, costumes and growth, grouped in structs
 * of static functions that hold no data members, so none has to be created. A typical path starts
 * from a code in hand, gets a row, and passes that row or one of its codes to another helper.
 * Pointers returned here refer to shared records that the caller neither owns nor changes. Null is
 * a normal answer for a code that isn't found, and the overloads taking a pointer to a row accept
 * it.
 */
#pragma once
#include <array>
#include <map>

#include "masterdata/Rows.h"

namespace Norwend::Zoz {

// Characters by their codes. A base code is one character at all its rarities, an original base code one character in
// all its styles; `gender` other than UNKNOWN gives the variant of that gender, where there is one.
struct CharacterTableHelper {
    using Data = NorwendData::CharacterData;
    using Gender = NorwendData::GENDER;
    // Takes the code of a character at one rarity, not a base code. A base code finds nothing and
    // leaves a hint in the log.
    static Ptr<const Data> GetCharacterData(std::uint64_t characterCode, Gender gender = {});
    // The variant is one shared record for each pair of character code and gender, so two calls
    // with the same pair return the same address.
    static Ptr<const Data> OverrideGenderForCharacterData(const Data& data,
                                                          const NorwendData::CharacterGenderData& genderData);
    // Takes a base code and returns the first row filed under it, which need not be the lowest or
    // highest rarity.
    static Ptr<const Data> GetBaseCharacterData(std::uint64_t baseCharacterCode, Gender gender = {});
    static Ptr<const Data> GetBaseCharacterDataByRarity(std::uint64_t baseCharacterCode, std::int32_t rarity,
                                                        Gender gender = {});
    // Returns 0 if no character with a base code belongs to the series.
    static std::uint64_t GetBaseCodeBySeries(std::uint32_t series);
    static Ptr<const Data> GetBaseCharacterDataHigestRarity(std::uint64_t baseCharacterCode);
    // The list is shared, not copied, so hold it by reference for the moment of use and copy it to
    // keep it.
    static const Rows<Data>& GetByBaseCharacterCodes(std::uint64_t baseCharacterCode);
    static Rows<Data> GetRarities(std::uint64_t baseCharacterCode);  // one record each, from the lowest on
    static Ptr<const Data> GetCharacterDataByAnimaCode(std::uint64_t animaCode);
    static Ptr<const Data> GetCharacterDataByPersonCode(std::uint32_t personCode);
    // The lowest rarity found, or 0 for an unknown base code.
    static std::int32_t GetFirstRarityByBaseCode(std::uint64_t baseCharacterCode);
    // The gender matters because a variant carries a person of its own, and the answer is read
    // from that person.
    static bool IsAvatar(std::uint64_t baseCharacterCode, Gender gender) {
        return IsAvatar(GetBaseCharacterData(baseCharacterCode, gender));
    }
    static bool IsAvatar(Ptr<const Data> data);
    // True for a person without a model for the whole figure; null gives false.
    static bool IsAvatar(Ptr<const NorwendData::PersonTableData> person);
    static bool IsGetCharacter(std::uint64_t baseCharacterCode);
    // The base code only serves to find a row. The token is then read from the character code of
    // that row, not from the number passed in.
    static bool IsMonster(std::uint64_t baseCharacterCode) {
        return IsMonster(GetBaseCharacterData(baseCharacterCode));
    }
    static bool IsMonster(Ptr<const Data> data);
    static bool CanSelectAvatar(std::uint64_t baseCharacterCode);
    static bool CanSelectServant(std::uint64_t baseCharacterCode);
    static Ptr<const Data> GetOriginalCharacter(std::uint64_t originalBaseCode);
    // One row for each style, with repeats at other rarities left out; empty for 0.
    static Rows<Data> GetBaseCharactersByOriginalBaseCode(std::uint64_t originalBaseCode);
    // The same list without the styles marked as ungetable, so it may be empty where the other is
    // not.
    static Rows<Data> GetCvCharactersBaseCodeByOriginalBaseCode(std::uint64_t originalBaseCode);
    // Falls back to the code passed in, so callers may take the first element without a test.
    static std::vector<std::uint64_t> GetBaseCharacterCodeListByOriginalBaseCode(std::uint64_t originalBaseCode);
    static bool IsShowStyleIcon(std::uint64_t originalBaseCode);
    // Monsters and characters that can't be had at some rarity are left out.
    static Rows<Data> GetLegendaryHeros();
    static Ptr<const NorwendData::CharacterRarityData> GetRarityData(std::uint32_t rarity);
};

// Gives the bare gender record, for callers who want only what differs. For a whole character in
// that gender use CharacterTableHelper::GetCharacterData.
struct CharacterGenderTableHelper {
    static Ptr<const NorwendData::CharacterGenderData> GetCharacterGenderData(std::uint64_t characterCode,
                                                                              NorwendData::GENDER gender);
};

// ---- Stories

struct CharacterStoryTableHelper {
    using Data = NorwendData::CharacterStoryData;
    using SortedStories = std::map<std::uint32_t, Rows<Data>>;
    static Rows<Data> GetCharacterStories(std::uint64_t baseCharacterCode, NorwendData::StoryType type);
    static Rows<Data> GetAllCharacterStories(NorwendData::StoryType type);
    static Ptr<const Data> GetCharacterStory(std::uint64_t code);
    static Ptr<const Data> GetCharacterStoryByRewardCode(std::uint32_t storyRewardCode);
    static Ptr<const Data> GetCharacterStoryByJoinCharacter(std::uint64_t joinCharacterCode);
    // Stories that share one flag, named by its index and its bit within it.
    static Rows<Data> GetSyncrousStory(std::uint64_t index, std::uint64_t bitPosition);
    static bool IsCrossStory(std::uint64_t code);
    // The normal stories by index, each list by value.
    static const SortedStories& SortedCharacterNormalStoryTable();
};

// Leads from a story to its quests and back. The way there is a direct lookup, while the way back
// searches the table story by story.
struct CharacterStoryActiveQuestTableHelper {
    static NorwendData::List<std::uint32_t> GetQuestCodeListByStoryCode(std::uint64_t storyCode);
    // Zero if no story lists the quest.
    static std::uint64_t GetStoryCodeByQuestCode(std::uint32_t questCode);
};

struct CharacterStoryCondtionTableHelper {
    static NorwendData::List<NorwendData::CharacterStoryConditionData> GetCharacterStoryCondtions(std::uint32_t code);
};

// ---- Persons, costumes, fixed styles

struct PersonTableHelper {
    using Data = NorwendData::PersonTableData;
    using Category = NorwendData::CHARA_MODEL_PART_CATEGORY;
    using Settings = NorwendData::PartCategoryDisplaySettingData;
    static Ptr<const Data> GetPersonData(std::uint32_t personCode);
    // Mind the argument order, type before code: both are plain numbers, so the compiler won't
    // notice a swap.
    static Ptr<const Data> GetPersonData(std::uint32_t iconType, std::uint32_t iconCode);
    static Ptr<const Data> GetPersonDataByCostumeCode(std::uint64_t costumeCode);  // or the code of a character
    static Ptr<const Data> GetPersonDataByModelId(std::uint32_t modelId);
    // Returned by value and found in no table, so a pointer to it lasts only as long as the
    // caller's copy.
    static Data CreateDummyPersonData(std::uint32_t personCode);
    static Ptr<const Data> GetFirstPersonDataByBasePersonCode(std::uint32_t basePersonCode);
    static Rows<Data> GetPersonsDataByIconCode(std::uint32_t iconCode);
    static Ptr<const Data> GetFirstBySeries(std::uint32_t series);
    static Ptr<const Data> GetPersonDataByReferenceCharacterCode(std::uint64_t characterCode);
    // Integer division drops the last digit, so 1234 becomes 123.
    // GetFirstPersonDataByBasePersonCode goes the other way by adding a digit again.
    static constexpr std::uint32_t ToBasePersonCode(std::uint32_t personCode) { return personCode / 10; }
    static bool IsDifferentCheckForInventory(std::uint32_t personCode1, std::uint32_t personCode2);
    static NorwendData::List<NorwendData::PersonConvertData> GetPersonConvertDataList(std::uint32_t groupCode);
    static Ptr<const Data> GetConvertedPersonTableData(std::uint32_t groupCode, std::uint32_t targetPersonCode);
    static Ptr<const Settings> GetPartCategoryDisplaySettingData(std::uint32_t personCode);
    // Null settings are allowed and mean the default choice of parts, so the result of
    // GetPartCategoryDisplaySettingData can be passed on untested.
    static bool IsShowPartCategory(Ptr<const Settings> settings, Category category);
    static bool IsNoBodyAndShowEquipment(Ptr<const Settings> settings);
    static bool IsDifferentPartCategoryDisplaySetting(std::uint32_t personCode1, std::uint32_t personCode2);
    // Test for a value before reading the bool: empty means that no person has this icon, which is
    // not the same as an icon that isn't valid.
    static std::optional<bool> IsValidChatIcon(std::uint32_t iconType, std::uint32_t iconCode);
    static Rows<Data> GetablePersons(std::uint32_t series);  // of characters that a player can get
};

struct CostumeTableHelper {
    using Data = NorwendData::CostumeTableData;
    static Ptr<const Data> GetData(std::uint64_t code);
    static const Rows<Data>& GetDataListFromBaseCode(std::uint64_t baseCharacterCode);
    static Ptr<const Data> GetDataFromModelId(std::uint32_t modelId);
    // Vitality, attack, magic attack, defence, magic defence, condition pattern.
    static std::optional<std::array<std::uint32_t, 6>> GetAbility(Ptr<const Data> costume);
    // An unknown code becomes a null row and so an empty result, not six zeros.
    static std::optional<std::array<std::uint32_t, 6>> GetAbility(std::uint64_t code) {
        return GetAbility(GetData(code));
    }
};

struct CostumeTypeTableHelper {
    static std::vector<std::string> GetCostumeTypeByBaseCharacterCode(std::uint64_t baseCharacterCode);
    // Takes a base character code, not the code of a costume, and returns the costumes of that
    // character under the given type.
    static NorwendData::List<std::uint64_t> GetCostumeCodes(std::string_view costumeType,
                                                            std::uint64_t baseCharacterCode);
};

// Fixed styles are stored by base person code and model. The three lookups build on one another:
// from costume to person, from person to code and model, and from there to the record.
struct StyleFixTableHelper {
    using Data = NorwendData::StyleFixTableData;
    static Ptr<const Data> GetStyleFixData(std::uint32_t personCode, std::uint32_t bodyModelId);
    static Ptr<const Data> GetStyleFixData(Ptr<const NorwendData::PersonTableData> person);
    static Ptr<const Data> GetStyleFixDataByCostumeCode(Ptr<const NorwendData::PersonTableData> defaultPerson,
                                                        std::uint64_t costumeCode);
};

// ---- Growth

struct CharacterExpTableHelper {
    static NorwendData::Map<std::uint32_t, Ptr<const NorwendData::CharacterExpData>> GetCharacterLevelParam(
        std::uint32_t expCode);
    // The highest level that the experience suffices for, or null if it is below the first row.
    static Ptr<const NorwendData::CharacterExpData> GetCharacterLevelParamByNowTotalExp(std::uint32_t expCode,
                                                                                        std::uint64_t totalExp);
    static Ptr<const NorwendData::CharacterExpData> GetCharacterLevelParamByLevel(std::uint32_t expCode,
                                                                                  std::uint32_t level);
};

struct CharacterGlowHelper {
    static NorwendData::Map<std::uint32_t, Ptr<const NorwendData::CharacterGlowData>> GetGlows(std::uint32_t code);
};

// Works on steps of a limit break. A step comes from GetLimitBreakData or GetMaxLimitBreakData and
// then goes to the functions that count its price; a null step costs nothing, so it can be passed
// on as it is.
struct LimitBreakTableHelper {
    using Data = NorwendData::LimitBreakData;
    static NorwendData::Map<std::uint32_t, Ptr<const Data>> GetCodeDic(std::uint32_t code);
    static Ptr<const Data> GetLimitBreakData(std::uint32_t code, std::uint32_t limitBreakLevel);
    static Ptr<const Data> GetMaxLimitBreakData(std::uint32_t code);
    static std::uint64_t GetGold(Ptr<const Data> step);
    static std::uint64_t GetCost(Ptr<const Data> step);  // in anima
    // What else a step needs. The table names "the anima of this character"; its codes are the caller's to give.
    static std::vector<NorwendData::LimitBreakItemData> GetNecessaryItem(Ptr<const Data> step, std::uint64_t animaCode,
                                                                         std::uint64_t anima2Code);
};

struct EvolutionCostTableHelper {
    static NorwendData::List<NorwendData::EvolutionCostData> GetEvolutionCostItems(std::uint32_t code);
};

struct MutationTableHelper {
    static bool IsMutaionable(std::uint64_t sourceCode);
    static Rows<NorwendData::MutationTableData> GetMutationList(std::uint64_t sourceCode);
    static Ptr<const NorwendData::MutationTableData> GetMutationDataByDestinationCode(std::uint64_t destinationCode);
};

struct CharacterOrbGroupTableHelper {
    static NorwendData::List<NorwendData::CharacterOrbGroupData> GetGroupList(std::uint64_t orbCode);
    // Pass the row in the gender the player has chosen, since groups may ask for a gender.
    static bool CanUseOrb(std::uint64_t orbCode, Ptr<const NorwendData::CharacterData> target);
};

struct ConvertAnimaTableHelper {
    static Ptr<const NorwendData::ConvertAnimaData> Get(std::uint32_t id);
};

// Holds four related tables: enhancements by code and checkpoint, the skill groups, and the
// premises. Unlike the first, the last two return plain lists for one code.
struct AnimaEnhanceTableHelper {
    static NorwendData::Map<std::uint32_t, Ptr<const NorwendData::AnimaEnhanceData>> GetAnimaEnhanceDataDic(
        std::uint32_t code);
    static Ptr<const NorwendData::AnimaEnhanceData> GetAnimaEnhanceData(std::uint32_t code,
                                                                        std::uint32_t checkpointCode);
    static NorwendData::List<NorwendData::AnimaEnhanceSkillGroupData> GetAnimaEnhanceSkillDataList(
        std::uint32_t skillGroupCode);
    static NorwendData::List<NorwendData::AnimaEnhancePremiseData> GetAnimaEnhancePremiseData(std::uint32_t code);
};

}  // namespace Norwend::Zoz
