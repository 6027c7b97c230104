/*
 * Answers questions about characters, stories, persons, costumes and growth by searching the
 * master data tables reached through Tables() and Tables2(). Most lookups hand out pointers to
 * table rows, and a miss usually comes back as null, zero or an empty list, so callers test the
 * result. Lookups that name a gender run through GetCharacterData, which may replace the table row
 * with a merged variant. Those variants live in a static map and are rebuilt when the database
 * generation changes; the sorted story table is kept in a cache of its own. Other helpers build on
 * these, for instance going from a costume code to a person and on to a fixed style.
 */
#include "Characters.h"

#include <algorithm>

#include "engine/Log.h"
#include "masterdata/CHARA_MODEL_PART_CATEGORY.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/CharacterGenderData.h"
#include "masterdata/CharacterOrbGroupData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GENDER.h"
#include "masterdata/IconData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/LimitBreakItemData.h"
#include "masterdata/MutationTableData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/OrbGroupType.h"
#include "masterdata/PartCategoryDisplaySettingData.h"
#include "masterdata/PersonConvertData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/StoryType.h"
#include "protocol/enum_item_code_token.h"

namespace Norwend::Zoz {

using namespace NorwendData;
using Token = Network::mission_protocol::enum_item_code_token;

// ---- Characters

// A character has a code, and one for each of its rarities. Who takes one for the other finds nobody.
static void TellIfOther(bool isOther, std::uint64_t code, const char* rightWay) {
    // Only writes to the log. The caller still returns its null afterwards, so the message
    // explains a miss and does not repair it.
    if (isOther)
        Log::Error(std::to_string(code) + " is the other code of a character: ask for it by " + rightWay);
}

// Zero means no character and returns null without a search or a log entry. For another code the
// row is found first, and the gender only decides whether that row or its merged variant is
// returned.
Ptr<const CharacterData> CharacterTableHelper::GetCharacterData(std::uint64_t characterCode, Gender gender) {
    const auto row = characterCode ? Tables().CharacterTable.Find(characterCode) : nullptr;
    // The search by base code runs only after a miss, so a successful lookup doesn't pay for it.
    if (characterCode && !row)
        TellIfOther(!RowsBy<&Data::baseCharacterCode>(Tables().CharacterTable, characterCode).empty(), characterCode,
                    "GetBaseCharacterData");
    if (!row || gender == GENDER::UNKNOWN)
        return row;
    // The table goes from character code to gender to record. Where the character has no record
    // for this gender, the plain row is returned, so asking for a gender never turns a found
    // character into null.
    const auto variant = Tables().CharacterGenderTable.Find(characterCode).Find(static_cast<std::uint32_t>(gender));
    return variant ? OverrideGenderForCharacterData(*row, *variant) : row;
}

// Merges a character row with its gender record and returns a pointer into a static map. Nodes of
// a std::map stay where they are, so adding other variants leaves earlier pointers valid. The
// contents behind such a pointer are overwritten in place when the variant is rebuilt for a new
// generation.
Ptr<const CharacterData> CharacterTableHelper::OverrideGenderForCharacterData(const CharacterData& data,
                                                                              const CharacterGenderData& genderData) {
    // Keeps the merged row and its skill side by side, because data.skill is made to point at the
    // skill member next to it. Copying a filled Variant elsewhere would leave the copy pointing at
    // the skill of the first one. The world of -1 marks an entry that has not been filled yet.
    struct Variant {
        int world = -1;
        CharacterData data;
        CharacterData::Skill skill;
    };
    static std::map<std::pair<std::uint64_t, GENDER>, Variant> variants;  // held while the player logs in anew
    Variant& variant = variants[{data.code, genderData.gender}];
    // An entry filled at generation 3 is reused as long as Generation() returns 3; once it returns
    // 4, the entry is built again from the rows passed in.
    if (variant.world != DatabaseAsset::Generation()) {
        // Assigning the whole struct also empties the skill. Without that, lists from the previous
        // generation would remain wherever one of the two skill sources below is null.
        variant = {DatabaseAsset::Generation(), data, {}};
        // Leader and passive skills come from the character itself, whatever the gender.
        if (data.skill) {
            variant.skill.leaderSkillCode = data.skill->leaderSkillCode;
            variant.skill.passiveSkillCodeList = data.skill->passiveSkillCodeList;
        }
        // Default and active skills come from the gender record alone. If it has no skill, they
        // stay empty and are not filled from the character's own.
        if (genderData.skill) {
            variant.skill.defaultSkillCode = genderData.skill->defaultSkillCode;
            variant.skill.activeSkillCodeList = genderData.skill->activeSkillCodeList;
        }
        // Has to come after the copy of data above, which brought along the pointer to the skill
        // of the table row. Left as it was, the variant would show the unmerged skill. From here
        // on the pointer is set even if both sources had none.
        variant.data.skill = &variant.skill;
        variant.data.gender = genderData.gender;
        variant.data.name = genderData.name;
        variant.data.radiusPhysique = genderData.radiusPhysique;
        variant.data.personCode = genderData.personCode;
        variant.data.personData = genderData.personData;
    }
    return &variant.data;
}

// Exchanges a row already found for its gender variant, using the row's own character code, so
// that the rarity chosen by the caller is kept. Null passes through.
static Ptr<const CharacterData> OfGender(Ptr<const CharacterData> row, GENDER gender) {
    return row && gender != GENDER::UNKNOWN ? CharacterTableHelper::GetCharacterData(row->code, gender) : row;
}

// Takes the first row filed under the base code and doesn't look at its rarity. Use
// GetBaseCharacterDataByRarity or GetBaseCharacterDataHigestRarity where the rarity matters.
Ptr<const CharacterData> CharacterTableHelper::GetBaseCharacterData(std::uint64_t baseCharacterCode, Gender gender) {
    const auto row = FirstRowBy<&Data::baseCharacterCode>(Tables().CharacterTable, baseCharacterCode);
    if (!row)
        TellIfOther(static_cast<bool>(Tables().CharacterTable.Find(baseCharacterCode)), baseCharacterCode,
                    "GetCharacterData");
    return OfGender(row, gender);
}
// The rarity is matched on the plain rows and the gender applied afterwards. If the character
// doesn't exist at that rarity the result is null, not the nearest one.
Ptr<const CharacterData> CharacterTableHelper::GetBaseCharacterDataByRarity(std::uint64_t baseCharacterCode,
                                                                            std::int32_t rarity, Gender gender) {
    for (const auto& row : GetByBaseCharacterCodes(baseCharacterCode))
        if (row->rarity == rarity)
            return OfGender(row, gender);
    return nullptr;
}

// Finds the first character whose person belongs to the series and returns its base code, or 0 if
// there is none.
std::uint64_t CharacterTableHelper::GetBaseCodeBySeries(std::uint32_t series) {
    const auto isOfSeries = [&](Ptr<const Data> row) {
        return row && row->personData && row->personData->series == series;
    };
    const auto found = FirstRow(Tables().CharacterTable, [&](const Data& row) {
        // A row without a base code could only yield 0, which callers would read as not found, so
        // the search goes on past it.
        if (!row.baseCharacterCode)
            return false;
        // A character of undecided gender may have a different person for each gender, so both
        // variants are tried and either one is enough. This goes through GetCharacterData and so
        // may fill the variant map on the way.
        return row.gender == GENDER::UNDECIDED ? isOfSeries(GetCharacterData(row.code, GENDER::MALE)) ||
                                                     isOfSeries(GetCharacterData(row.code, GENDER::FEMALE))
                                               : isOfSeries(&row);
    });
    return found ? found->baseCharacterCode : 0;
}

// The strict comparison keeps the first of equals: with rarities 3, 5, 5 the second row is
// returned. An unknown base code leaves the result null.
Ptr<const CharacterData> CharacterTableHelper::GetBaseCharacterDataHigestRarity(std::uint64_t baseCharacterCode) {
    Ptr<const Data> highest;
    for (const auto& row : GetByBaseCharacterCodes(baseCharacterCode))
        if (!highest || row->rarity > highest->rarity)
            highest = row;
    return highest;
}
// Gives out the list by reference, with all rows of one base code, and serves as the common source
// for the rarity lookups here.
const Rows<CharacterData>& CharacterTableHelper::GetByBaseCharacterCodes(std::uint64_t baseCharacterCode) {
    return RowsBy<&Data::baseCharacterCode>(Tables().CharacterTable, baseCharacterCode);
}
Rows<CharacterData> CharacterTableHelper::GetRarities(std::uint64_t baseCharacterCode) {
    std::map<std::int32_t, Ptr<const Data>> rarities;
    // try_emplace ignores a rarity already present, so the first row of each wins, and the map
    // brings them into rising order. Rows of rarity 5, 3, 5, 4 come out as 3, 4 and the first 5.
    for (const auto& row : GetByBaseCharacterCodes(baseCharacterCode))
        rarities.try_emplace(row->rarity, row);
    Rows<Data> rows;
    for (const auto& [rarity, row] : rarities)
        rows.push_back(row);
    return rows;
}
// What remains of the anima code once its token is cut off is used as a base character code, so
// this works only for anima whose code is built from that of a character.
Ptr<const CharacterData> CharacterTableHelper::GetCharacterDataByAnimaCode(std::uint64_t animaCode) {
    return GetBaseCharacterData(DataUtility::CutToken(animaCode));
}
Ptr<const CharacterData> CharacterTableHelper::GetCharacterDataByPersonCode(std::uint32_t personCode) {
    // Zero is turned away first, so it can't match a row whose person code is zero.
    return personCode ? FirstRowBy<&Data::personCode>(Tables().CharacterTable, personCode) : nullptr;
}
std::int32_t CharacterTableHelper::GetFirstRarityByBaseCode(std::uint64_t baseCharacterCode) {
    const auto& rows = GetByBaseCharacterCodes(baseCharacterCode);
    const auto lowest =
        std::min_element(rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a->rarity < b->rarity; });
    // min_element returns the end iterator for an empty list, which must not be dereferenced; an
    // unknown base code therefore gives rarity 0.
    return lowest == rows.end() ? 0 : (*lowest)->rarity;
}
// One row with the flag is enough, so a character counts as soon as it can be had at some rarity.
bool CharacterTableHelper::IsGetCharacter(std::uint64_t baseCharacterCode) {
    const auto& rows = GetByBaseCharacterCodes(baseCharacterCode);
    return std::any_of(rows.begin(), rows.end(), [](const auto& row) { return row->isGetCharacter; });
}
bool CharacterTableHelper::IsAvatar(Ptr<const Data> data) {
    return data && IsAvatar(data->personData);
}
// A person without a model for the whole figure, that is with defaultAllModel at 0, counts as an
// avatar. No person at all gives false.
bool CharacterTableHelper::IsAvatar(Ptr<const PersonTableData> person) {
    return person && !person->defaultAllModel;
}
bool CharacterTableHelper::IsMonster(Ptr<const Data> data) {
    // Decided by the token inside the character code, not by a column of the row.
    return data && DataUtility::ToCodeToken(data->code) == Token::monster;
}
// Reads the flag from the first row of the base code; the rows of other rarities are not asked.
bool CharacterTableHelper::CanSelectAvatar(std::uint64_t baseCharacterCode) {
    const auto row = GetBaseCharacterData(baseCharacterCode);
    return row && row->selectableAvatar;
}
bool CharacterTableHelper::CanSelectServant(std::uint64_t baseCharacterCode) {
    const auto row = GetBaseCharacterData(baseCharacterCode);
    return row && row->selectableServant;
}
Ptr<const CharacterData> CharacterTableHelper::GetOriginalCharacter(std::uint64_t originalBaseCode) {
    // Zero stands for no original and is stopped here, before it is searched for as a base code.
    return originalBaseCode ? GetBaseCharacterData(originalBaseCode) : nullptr;
}

// Returns one row for each style, where a style is a distinct base code. Rows with base codes 10,
// 10 and 11 give two results, and the first row met stands for its style, whatever its rarity.
Rows<CharacterData> CharacterTableHelper::GetBaseCharactersByOriginalBaseCode(std::uint64_t originalBaseCode) {
    Rows<Data> styles;
    if (originalBaseCode)
        for (const auto& row : RowsBy<&Data::originalBaseCode>(Tables().CharacterTable, originalBaseCode))
            if (std::none_of(styles.begin(), styles.end(),
                             [&](const auto& style) { return style->baseCharacterCode == row->baseCharacterCode; }))
                styles.push_back(row);
    return styles;
}
Rows<CharacterData> CharacterTableHelper::GetCvCharactersBaseCodeByOriginalBaseCode(std::uint64_t originalBaseCode) {
    auto styles = GetBaseCharactersByOriginalBaseCode(originalBaseCode);
    // The flag is read from the one row that stands for each style, so a different value on
    // another rarity of the same style has no effect.
    std::erase_if(styles, [](const auto& style) { return style->ungetable; });
    return styles;
}
std::vector<std::uint64_t> CharacterTableHelper::GetBaseCharacterCodeListByOriginalBaseCode(
    std::uint64_t originalBaseCode) {
    std::vector<std::uint64_t> codes;
    for (const auto& style : GetBaseCharactersByOriginalBaseCode(originalBaseCode))
        codes.push_back(style->baseCharacterCode);
    // A character without listed styles is its own only style, so the list always holds at least
    // one code. For an input of 0 that one code is 0.
    if (codes.empty())
        codes.push_back(originalBaseCode);
    return codes;
}
// An icon to tell styles apart is needed only from two obtainable styles on.
bool CharacterTableHelper::IsShowStyleIcon(std::uint64_t originalBaseCode) {
    return GetCvCharactersBaseCodeByOriginalBaseCode(originalBaseCode).size() > 1;
}

Rows<CharacterData> CharacterTableHelper::GetLegendaryHeros() {
    Rows<Data> heroes;  // each at its lowest rarity
    for (const auto& row : AllRows(Tables().CharacterTable, &Data::isLegendCharacter, true)) {
        // Whether the character can be had is asked of its base code, so a legendary row stays in
        // if only another rarity carries the flag.
        if (IsMonster(row) || !IsGetCharacter(row->baseCharacterCode))
            continue;
        const auto known = std::find_if(heroes.begin(), heroes.end(),
                                        [&](const auto& h) { return h->baseCharacterCode == row->baseCharacterCode; });
        // Replacing the row in its place keeps the heroes in the order of first appearance. If
        // base code 7 comes first at rarity 5 and later at 4, the row of rarity 4 takes the same
        // slot.
        if (known == heroes.end())
            heroes.push_back(row);
        else if (row->rarity < (*known)->rarity)
            *known = row;
    }
    return heroes;
}
Ptr<const CharacterRarityData> CharacterTableHelper::GetRarityData(std::uint32_t rarity) {
    return Tables2().CharacterRarityTable.Find(rarity);
}

// Returns the gender record as it stands, without merging it into a character. UNKNOWN and
// UNDECIDED choose no variant and give null before the table is searched.
Ptr<const CharacterGenderData> CharacterGenderTableHelper::GetCharacterGenderData(std::uint64_t characterCode,
                                                                                  GENDER gender) {
    return gender == GENDER::UNKNOWN || gender == GENDER::UNDECIDED
               ? nullptr
               : Tables().CharacterGenderTable.Find(characterCode).Find(static_cast<std::uint32_t>(gender));
}

// ---- Stories

Rows<CharacterStoryData> CharacterStoryTableHelper::GetCharacterStories(std::uint64_t baseCharacterCode,
                                                                        StoryType type) {
    // The rows hold the type as a plain number, so the enum is cast before comparing.
    return AllRows(Tables().CharacterStoryTable.Find(baseCharacterCode), &Data::type, static_cast<std::uint32_t>(type));
}
Rows<CharacterStoryData> CharacterStoryTableHelper::GetAllCharacterStories(StoryType type) {
    return AllRows(Tables().CharacterStoryTable, &Data::type, static_cast<std::uint32_t>(type));
}
Ptr<const CharacterStoryData> CharacterStoryTableHelper::GetCharacterStory(std::uint64_t code) {
    return FirstRowBy<&Data::code>(Tables().CharacterStoryTable, code);
}
// Where several stories share a reward code, the first one found is returned.
Ptr<const CharacterStoryData> CharacterStoryTableHelper::GetCharacterStoryByRewardCode(std::uint32_t storyRewardCode) {
    return FirstRow(Tables().CharacterStoryTable, &Data::storyRewardCode, storyRewardCode);
}
Ptr<const CharacterStoryData> CharacterStoryTableHelper::GetCharacterStoryByJoinCharacter(
    std::uint64_t joinCharacterCode) {
    return FirstRow(Tables().CharacterStoryTable, &Data::joinCharacter, joinCharacterCode);
}
// A flag is named by an index and a bit position together. Several stories can carry the same
// flag, which is why a list is returned.
Rows<CharacterStoryData> CharacterStoryTableHelper::GetSyncrousStory(std::uint64_t index, std::uint64_t bitPosition) {
    return AllRows(Tables().CharacterStoryTable, [&](const Data& row) {
        return row.synchronousFlagIndex == index && row.synchronousBitPosition == bitPosition;
    });
}
// Zero and unknown codes count as not being a cross story.
bool CharacterStoryTableHelper::IsCrossStory(std::uint64_t code) {
    const auto story = code ? GetCharacterStory(code) : nullptr;
    return story && story->type == static_cast<std::uint32_t>(StoryType::CROSS);
}

const CharacterStoryTableHelper::SortedStories& CharacterStoryTableHelper::SortedCharacterNormalStoryTable() {
    static TableCache<SortedStories> cache;
    // The lambda builds the table when the cache needs it, and callers get a reference to the
    // cached result. It should depend on table data only, since the cache knows nothing of other
    // inputs.
    return cache.Get([] {
        SortedStories stories;
        for (const auto& story : GetAllCharacterStories(StoryType::NORMAL))
            stories[story->index].push_back(story);
        // The sort is stable, so stories of equal value keep their table order: values 2, 1, 2
        // become 1, 2, 2 with the two 2s in their former order.
        for (auto& [index, list] : stories)
            std::stable_sort(list.begin(), list.end(),
                             [](const auto& a, const auto& b) { return a->value < b->value; });
        return stories;
    });
}

List<std::uint32_t> CharacterStoryActiveQuestTableHelper::GetQuestCodeListByStoryCode(std::uint64_t storyCode) {
    return Tables().CharacterStoryActiveQuestTable.Find(storyCode);
}
// The table leads from story to quests, so the way back walks over it and stops at the first story
// that lists the quest. Zero means that no story does.
std::uint64_t CharacterStoryActiveQuestTableHelper::GetStoryCodeByQuestCode(std::uint32_t questCode) {
    for (const auto& [story, quests] : Tables().CharacterStoryActiveQuestTable)
        if (quests.Contains(questCode))
            return story;
    return 0;
}
List<CharacterStoryConditionData> CharacterStoryCondtionTableHelper::GetCharacterStoryCondtions(std::uint32_t code) {
    return Tables().CharacterStoryConditionTable.Find(code);
}

// ---- Persons

Ptr<const PersonTableData> PersonTableHelper::GetPersonData(std::uint32_t personCode) {
    return Tables().PersonTable.Find(personCode);
}
// An icon is named by type and code together. Persons without an icon are passed over, and the
// first match wins if several share one.
Ptr<const PersonTableData> PersonTableHelper::GetPersonData(std::uint32_t iconType, std::uint32_t iconCode) {
    return FirstRow(Tables().PersonTable, [&](const Data& row) {
        return row.icon && row.icon->type == iconType && row.icon->code == iconCode;
    });
}
// The token in the code decides the path. A character or monster code leads straight to the person
// of that row, while a costume code goes by its model to the person who has this model. Other
// kinds of code give null.
Ptr<const PersonTableData> PersonTableHelper::GetPersonDataByCostumeCode(std::uint64_t costumeCode) {
    switch (DataUtility::ToCodeToken(costumeCode)) {
        case Token::character:
        case Token::monster: {
            const auto character = CharacterTableHelper::GetCharacterData(costumeCode);
            return character ? character->personData : nullptr;
        }
        case Token::costume: {
            const auto costume = CostumeTableHelper::GetData(costumeCode);
            return costume ? GetPersonDataByModelId(costume->modelId) : nullptr;
        }
        default:
            return nullptr;
    }
}
// Compares with defaultAllModel alone; a person who has the model only as defaultBodyModel is not
// found.
Ptr<const PersonTableData> PersonTableHelper::GetPersonDataByModelId(std::uint32_t modelId) {
    return FirstRowBy<&Data::defaultAllModel>(Tables().PersonTable, modelId);
}
PersonTableData PersonTableHelper::CreateDummyPersonData(std::uint32_t personCode) {
    Data dummy;
    dummy.code = personCode;
    dummy.icon = dummy.battleIcon = dummy.animaIcon = dummy.realTimeTalkIcon = &kStart<IconData>;
    return dummy;
}
// Tries the codes that share a base and differ in the last digit: base 123 tries 1230 to 1235 in
// turn and returns the first that exists. Endings 6 to 9 are not tried.
Ptr<const PersonTableData> PersonTableHelper::GetFirstPersonDataByBasePersonCode(std::uint32_t basePersonCode) {
    for (std::uint32_t last = 0; last <= 5; ++last)
        if (const auto person = GetPersonData(basePersonCode * 10 + last))
            return person;
    return nullptr;
}
Rows<PersonTableData> PersonTableHelper::GetPersonsDataByIconCode(std::uint32_t iconCode) {
    // Unlike the lookup by type and code, this ignores the icon type, so icons of different types
    // with the same code are all included.
    return AllRows(Tables().PersonTable, [&](const Data& row) { return row.icon && row.icon->code == iconCode; });
}
Ptr<const PersonTableData> PersonTableHelper::GetFirstBySeries(std::uint32_t series) {
    return FirstRow(Tables().PersonTable, &Data::series, series);
}
Ptr<const PersonTableData> PersonTableHelper::GetPersonDataByReferenceCharacterCode(std::uint64_t characterCode) {
    return FirstRow(Tables().PersonTable, &Data::characterCode, characterCode);
}
bool PersonTableHelper::IsDifferentCheckForInventory(std::uint32_t personCode1, std::uint32_t personCode2) {
    const auto a = GetPersonData(personCode1), b = GetPersonData(personCode2);
    // Two unknown persons count as alike, and an unknown one differs from a known one.
    return a && b ? a->checkForInventoryType != b->checkForInventoryType : static_cast<bool>(a) != static_cast<bool>(b);
}
List<PersonConvertData> PersonTableHelper::GetPersonConvertDataList(std::uint32_t groupCode) {
    return Tables().PartialData->PersonConvertTable.Find(groupCode);
}
// Finds the group's row for the target and then the person it converts to. Null means no
// conversion or no such person; the target itself is not returned in its place.
Ptr<const PersonTableData> PersonTableHelper::GetConvertedPersonTableData(std::uint32_t groupCode,
                                                                          std::uint32_t targetPersonCode) {
    const auto row =
        FirstRow(GetPersonConvertDataList(groupCode), &PersonConvertData::targetPersonCode, targetPersonCode);
    return row ? GetPersonData(row->convertToPersonCode) : nullptr;
}

Ptr<const PartCategoryDisplaySettingData> PersonTableHelper::GetPartCategoryDisplaySettingData(
    std::uint32_t personCode) {
    return Tables().PartialData->PartCategoryDisplaySettingTable.Find(personCode);
}

bool PersonTableHelper::IsShowPartCategory(Ptr<const Settings> settings, Category category) {
    // Without settings of its own a person shows everything but the second face and the two
    // additional parts.
    if (!settings)
        return category != Category::FACE_2 && category != Category::ADDITIONAl_1 && category != Category::ADDITIONAl_2;
    return settings->IsShowPartCategory(category);
}
// Without settings the body is shown, so this can be true only where settings exist. One of the
// two equipment parts is enough.
bool PersonTableHelper::IsNoBodyAndShowEquipment(Ptr<const Settings> settings) {
    return settings && !IsShowPartCategory(settings, Category::BODY) &&
           (IsShowPartCategory(settings, Category::EQUIPMENT_1) || IsShowPartCategory(settings, Category::EQUIPMENT_2));
}
bool PersonTableHelper::IsDifferentPartCategoryDisplaySetting(std::uint32_t personCode1, std::uint32_t personCode2) {
    const auto a = GetPartCategoryDisplaySettingData(personCode1), b = GetPartCategoryDisplaySettingData(personCode2);
    // If just one person has settings the two count as different, even where those settings happen
    // to agree with the defaults of IsShowPartCategory.
    if (!a || !b)
        return static_cast<bool>(a) != static_cast<bool>(b);
    // Only the categories listed here are compared. A new one has to be added, or a difference in
    // it goes unnoticed.
    for (const auto category : {Category::BODY, Category::EQUIPMENT_1, Category::EQUIPMENT_2, Category::FACE_1,
                                Category::FACE_2, Category::ADDITIONAl_1, Category::ADDITIONAl_2})
        if (a->IsShowPartCategory(category) != b->IsShowPartCategory(category))
            return true;
    return false;
}
// Has three outcomes: empty if no person has the icon, false if the person has no character or an
// ungetable one, and true otherwise.
std::optional<bool> PersonTableHelper::IsValidChatIcon(std::uint32_t iconType, std::uint32_t iconCode) {
    const auto person = GetPersonData(iconType, iconCode);
    if (!person)
        return std::nullopt;
    const auto character = CharacterTableHelper::GetCharacterDataByPersonCode(person->code);
    return character && !character->ungetable;
}
// The series is matched on the person, who is then traced to a character. What is returned is the
// personData of that character, and persons without an obtainable character drop out.
Rows<PersonTableData> PersonTableHelper::GetablePersons(std::uint32_t series) {
    Rows<Data> persons;
    for (const auto& person : AllRows(Tables().PersonTable, &Data::series, series))
        if (const auto character = CharacterTableHelper::GetCharacterDataByPersonCode(person->code);
            character && character->isGetCharacter && character->personData)
            persons.push_back(character->personData);
    return persons;
}

// ---- Costumes and fixed styles

Ptr<const CostumeTableData> CostumeTableHelper::GetData(std::uint64_t code) {
    return Tables().CostumeTable.Find(code);
}
const Rows<CostumeTableData>& CostumeTableHelper::GetDataListFromBaseCode(std::uint64_t baseCharacterCode) {
    return RowsBy<&Data::baseCharacterCode>(Tables().CostumeTable, baseCharacterCode);
}
Ptr<const CostumeTableData> CostumeTableHelper::GetDataFromModelId(std::uint32_t modelId) {
    return FirstRow(Tables().CostumeTable, &Data::modelId, modelId);
}
// An empty result tells a missing costume from one whose values are all zero. The order of the six
// values is what callers rely on, so it must not change.
std::optional<std::array<std::uint32_t, 6>> CostumeTableHelper::GetAbility(Ptr<const Data> c) {
    if (!c)
        return std::nullopt;
    return std::array{c->baseVitality, c->baseAtk, c->baseMatk, c->baseDef, c->baseMdef, c->conditionPatternCode};
}

// The table goes from type to base code to costume codes. Since the base code is the inner key,
// each type is asked in turn whether it knows the character.
std::vector<std::string> CostumeTypeTableHelper::GetCostumeTypeByBaseCharacterCode(std::uint64_t baseCharacterCode) {
    std::vector<std::string> types;
    for (const auto& [type, costumes] : Tables().PartialData->CostumeTypeTable)
        if (costumes.Contains(baseCharacterCode))
            types.push_back(type.Str());
    return types;
}
List<std::uint64_t> CostumeTypeTableHelper::GetCostumeCodes(std::string_view costumeType,
                                                            std::uint64_t baseCharacterCode) {
    return Tables().PartialData->CostumeTypeTable.Find(costumeType).Find(baseCharacterCode);
}

// The first key is the person code without its last digit: 1234 and 1235 both look under 123, so
// they share their fixed styles and differ only by model.
Ptr<const StyleFixTableData> StyleFixTableHelper::GetStyleFixData(std::uint32_t personCode, std::uint32_t bodyModelId) {
    return Tables().StyleFixTable.Find(PersonTableHelper::ToBasePersonCode(personCode)).Find(bodyModelId);
}
// The model of the whole figure comes first; the body model is used only where that is 0.
Ptr<const StyleFixTableData> StyleFixTableHelper::GetStyleFixData(Ptr<const PersonTableData> person) {
    return person ? GetStyleFixData(person->code,
                                    person->defaultAllModel ? person->defaultAllModel : person->defaultBodyModel)
                  : nullptr;
}
// The person of the costume takes precedence, and defaultPerson steps in where the costume leads
// to nobody. If both are null, so is the result.
Ptr<const StyleFixTableData> StyleFixTableHelper::GetStyleFixDataByCostumeCode(Ptr<const PersonTableData> defaultPerson,
                                                                               std::uint64_t costumeCode) {
    const auto person = PersonTableHelper::GetPersonDataByCostumeCode(costumeCode);
    return GetStyleFixData(person ? person : defaultPerson);
}

// ---- Growth

Map<std::uint32_t, Ptr<const CharacterExpData>> CharacterExpTableHelper::GetCharacterLevelParam(std::uint32_t expCode) {
    return Tables().CharacterExpTable.Find(expCode);
}
Ptr<const CharacterExpData> CharacterExpTableHelper::GetCharacterLevelParamByNowTotalExp(std::uint32_t expCode,
                                                                                         std::uint64_t totalExp) {
    Ptr<const CharacterExpData> reached;  // rows stand by rising level
    // Keeps the last row whose total is not above the given one, which relies on the rising order.
    // With totals 0, 100 and 250, an amount of 180 ends at the row of 100. An amount below the
    // first total gives null.
    for (const auto& row : AllRows(GetCharacterLevelParam(expCode)))
        if (row->totalExp <= totalExp)
            reached = row;
    return reached;
}
Ptr<const CharacterExpData> CharacterExpTableHelper::GetCharacterLevelParamByLevel(std::uint32_t expCode,
                                                                                   std::uint32_t level) {
    // Matches the level field of the rows, not the key of the map, and takes the last match if
    // there are several.
    const auto rows = AllRows(GetCharacterLevelParam(expCode), &CharacterExpData::level, level);
    return rows.empty() ? nullptr : rows.back();
}
Map<std::uint32_t, Ptr<const CharacterGlowData>> CharacterGlowHelper::GetGlows(std::uint32_t code) {
    return Tables().CharacterGlowTable.Find(code);
}

Map<std::uint32_t, Ptr<const LimitBreakData>> LimitBreakTableHelper::GetCodeDic(std::uint32_t code) {
    return Tables().LimitBreakTable.Find(code);
}
Ptr<const LimitBreakData> LimitBreakTableHelper::GetLimitBreakData(std::uint32_t code, std::uint32_t limitBreakLevel) {
    return GetCodeDic(code).Find(limitBreakLevel);
}
// Compares the levels themselves, so the result doesn't depend on the order of the rows. An
// unknown code gives null.
Ptr<const LimitBreakData> LimitBreakTableHelper::GetMaxLimitBreakData(std::uint32_t code) {
    Ptr<const Data> highest;
    for (const auto& row : AllRows(GetCodeDic(code)))
        if (!highest || row->limitBreakLevel > highest->limitBreakLevel)
            highest = row;
    return highest;
}

// A missing step needs no items. The functions below rely on this and don't test the step for null
// themselves.
static Rows<LimitBreakItemData> ItemsOf(Ptr<const LimitBreakData> step) {
    return step ? RowsBy<&LimitBreakItemData::code>(Tables2().LimitBreakItemTable, step->limitBreakItemCode)
                : Rows<LimitBreakItemData>{};
}
// Adds up the counts of all items of one kind, so gold listed as 500 and 300 gives 800. The kind
// is read from the token in the item code.
static std::uint64_t CountOf(Ptr<const LimitBreakData> step, std::int32_t token) {
    std::uint64_t count = 0;
    for (const auto& item : ItemsOf(step))
        if (DataUtility::ToCodeToken(item->itemCode) == token)
            count += item->count;
    return count;
}
std::uint64_t LimitBreakTableHelper::GetGold(Ptr<const Data> step) {
    return CountOf(step, Token::gold);
}
std::uint64_t LimitBreakTableHelper::GetCost(Ptr<const Data> step) {
    // Counts the token anima only; anima2 is not part of this sum.
    return CountOf(step, Token::anima);
}
// Turns the items of a step into a list for one character: gold is left out, anima and anima2 get
// the codes passed in, and other items keep theirs. Gold 1000, anima 50 and a material 3 become 50
// of animaCode and 3 of the material.
std::vector<LimitBreakItemData> LimitBreakTableHelper::GetNecessaryItem(Ptr<const Data> step, std::uint64_t animaCode,
                                                                        std::uint64_t anima2Code) {
    std::vector<LimitBreakItemData> items;
    for (const auto& item : ItemsOf(step)) {
        const std::int32_t token = DataUtility::ToCodeToken(item->itemCode);
        // Gold is told separately by GetGold. Anima stays in, so adding GetCost to this list would
        // count it twice. step->code may be read here because a null step has no items and never
        // enters the loop.
        if (token != Token::gold)
            items.push_back({step->code,
                             token == Token::anima    ? animaCode
                             : token == Token::anima2 ? anima2Code
                                                      : item->itemCode,
                             item->count});
    }
    return items;
}

List<EvolutionCostData> EvolutionCostTableHelper::GetEvolutionCostItems(std::uint32_t code) {
    return Tables().EvolutionCostTable.Find(code);
}
bool MutationTableHelper::IsMutaionable(std::uint64_t sourceCode) {
    return !GetMutationList(sourceCode).empty();
}
// One source may lead to several destinations, so all its rows are returned.
Rows<MutationTableData> MutationTableHelper::GetMutationList(std::uint64_t sourceCode) {
    return AllRows(Tables().PartialData2->MutationTable, &MutationTableData::sourceCode, sourceCode);
}
Ptr<const MutationTableData> MutationTableHelper::GetMutationDataByDestinationCode(std::uint64_t destinationCode) {
    return FirstRow(Tables().PartialData2->MutationTable, &MutationTableData::destinationCode, destinationCode);
}

List<CharacterOrbGroupData> CharacterOrbGroupTableHelper::GetGroupList(std::uint64_t orbCode) {
    return Tables().PartialData->CharacterOrbGroupTable.Find(orbCode);
}
// One matching row of the orb's group is enough. An orb without a group, or a null target, gives
// false.
bool CharacterOrbGroupTableHelper::CanUseOrb(std::uint64_t orbCode, Ptr<const CharacterData> target) {
    return target && FirstRow(GetGroupList(orbCode), [&](const CharacterOrbGroupData& row) {
               // The type of the row tells which property of the character its value is compared
               // with; the same number means something else under another type.
               switch (row.group_type) {
                   case OrbGroupType::BaseCharacterCode:
                       return target->baseCharacterCode == row.value;
                   case OrbGroupType::Species:
                       return static_cast<std::uint32_t>(target->species) == row.value;
                   case OrbGroupType::Roll:
                       return target->roll == row.value;
                   case OrbGroupType::Gender:
                       // Compares the gender of the row passed in. For a character of undecided
                       // gender the caller has to pass the variant of the chosen gender to match a
                       // particular one.
                       return static_cast<std::uint32_t>(target->gender) == row.value;
                   case OrbGroupType::Attribute:
                       return static_cast<std::uint32_t>(target->attribute) == row.value;
                   // A type not handled above matches nobody, so a new type opens no orb until it
                   // gets a case here.
                   default:
                       return false;
               }
           });
}

Ptr<const ConvertAnimaData> ConvertAnimaTableHelper::Get(std::uint32_t id) {
    // Zero stands for no conversion and is not searched for.
    return id ? Tables().PartialData->ConvertAnimaTable.Find(id) : nullptr;
}
Map<std::uint32_t, Ptr<const AnimaEnhanceData>> AnimaEnhanceTableHelper::GetAnimaEnhanceDataDic(std::uint32_t code) {
    return Tables().PartialData->AnimaEnhanceTable.Find(code);
}
// Goes by enhancement code and then by checkpoint; null if either is unknown.
Ptr<const AnimaEnhanceData> AnimaEnhanceTableHelper::GetAnimaEnhanceData(std::uint32_t code,
                                                                         std::uint32_t checkpointCode) {
    return GetAnimaEnhanceDataDic(code).Find(checkpointCode);
}
List<AnimaEnhanceSkillGroupData> AnimaEnhanceTableHelper::GetAnimaEnhanceSkillDataList(std::uint32_t skillGroupCode) {
    return Tables().PartialData->AnimaEnhanceSkillGroupTable.Find(skillGroupCode);
}
List<AnimaEnhancePremiseData> AnimaEnhanceTableHelper::GetAnimaEnhancePremiseData(std::uint32_t code) {
    return Tables().PartialData->AnimaEnhancePremiseTable.Find(code);
}

}  // namespace Norwend::Zoz
