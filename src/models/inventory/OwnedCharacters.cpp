/*
 * Answers questions about the characters in CharacterInventoryInfoDic and keeps one current style
 * for each original character. The lookups are linear searches built from a few shared predicates,
 * and they read master data through DataOf. The style part works on three things that must agree:
 * the IsCurrentStyle flag on each character, the styleStatus_ map, and the saved player
 * preferences. LoadStyleStatus fills the map from the preferences, ChangeCurrentStyle writes all
 * three, and SettleStyles brings the flags back to one current style for each original.
 */
#include <algorithm>

#include "core/settings/NorwendPlayerPrefs.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterGenderData.h"
#include "masterdata/CharacterRarityData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/EmotionTableData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/STATUS.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_item_code_token.h"

// What is asked of the player's characters, and which of their styles is the current one.

namespace Norwend::Models {

using CharacterList = ItemInventoryModel::List<CharacterInventoryInfo>;
using NorwendData::CharacterData;
using Zoz::CharacterTableHelper;
using Zoz::OrEmpty;

// Lets the predicates read a character that has no master row: its fields are then those of an
// empty row, where a plain dereference would crash.
static const CharacterData& DataOf(const Shared<CharacterInventoryInfo>& character) {
    return OrEmpty(character->Data);
}
static auto WithBaseCode(std::uint64_t baseCharacterCode) {
    return [=](const auto& character) { return DataOf(character).baseCharacterCode == baseCharacterCode; };
}
// The rarity is a lower bound: asking for 3 also finds a character of rarity 4.
static auto WithBaseCodeAndRarity(std::uint64_t baseCharacterCode, std::int32_t rarity) {
    return [=](const auto& character) {
        const auto& data = DataOf(character);
        return data.baseCharacterCode == baseCharacterCode && data.rarity >= rarity;
    };
}
static bool IsBeast(const Shared<CharacterInventoryInfo>& character) {
    return character->IsMonster;
}

Shared<CharacterInventoryInfo> ItemInventoryModel::GetCharacterFromSerial(std::uint32_t serial) const {
    return CharacterInventoryInfoDic.Get(serial);
}
Shared<CharacterInventoryInfo> ItemInventoryModel::GetCharacterFromBase(std::uint64_t baseCharacterCode) const {
    return CharacterInventoryInfoDic.First(WithBaseCode(baseCharacterCode));
}
// Characters without a person are passed over, so the person found here is there for
// ReplaceWithInventoryPerson to rely on.
Shared<CharacterInventoryInfo> ItemInventoryModel::GetCharacterFromSeries(std::uint32_t series) const {
    return CharacterInventoryInfoDic.First([=](const auto& character) {
        const auto person = DataOf(character).personData;
        return person && person->series == series;
    });
}
// Without a species the first avatar will do. Data is read directly in the species test, so the
// avatar test has to stay in front of it.
Shared<CharacterInventoryInfo> ItemInventoryModel::GetAvatar(std::optional<std::int32_t> species) const {
    return CharacterInventoryInfoDic.First([=](const auto& character) {
        return CharacterTableHelper::IsAvatar(character->Data) && (!species || character->Data->species == *species);
    });
}

// An avatar goes by the name on the player's own entry, found by base code. Other characters, and
// an avatar that isn't owned, go by the name in the table.
std::string ItemInventoryModel::NameOf(const CharacterData& character) {
    const auto own =
        CharacterTableHelper::IsAvatar(&character) ? Get().GetCharacterFromBase(character.baseCharacterCode) : nullptr;
    return own ? own->Name : character.name.Str();
}

CharacterList ItemInventoryModel::GetCharactersFromBase(std::uint64_t baseCharacterCode) const {
    return CharacterInventoryInfoDic.Select(WithBaseCode(baseCharacterCode));
}
CharacterList ItemInventoryModel::GetCharactersForSpecies(std::int32_t species) const {
    return CharacterInventoryInfoDic.Select(
        [=](const auto& character) { return DataOf(character).species == species; });
}
// Matches the full item code, so other characters with the same base code are left out.
// GetCharactersFromBase takes those in.
CharacterList ItemInventoryModel::FindCharacters(std::uint64_t itemCode) const {
    return CharacterInventoryInfoDic.Select([=](const auto& character) { return character->ItemCode == itemCode; });
}
CharacterList ItemInventoryModel::FindCharactersByRarity(std::uint64_t baseCharacterCode, std::int32_t rarity) const {
    return CharacterInventoryInfoDic.Select(WithBaseCodeAndRarity(baseCharacterCode, rarity));
}
CharacterList ItemInventoryModel::GetMonsters() const {
    return CharacterInventoryInfoDic.Select(IsBeast);
}

bool ItemInventoryModel::HasRarityCharacter(std::int32_t rarity) const {
    return CharacterInventoryInfoDic.First([=](const auto& character) { return DataOf(character).rarity >= rarity; }) !=
           nullptr;
}
bool ItemInventoryModel::HasCharacterByBaseCode(std::uint64_t baseCharacterCode) const {
    return GetCharacterFromBase(baseCharacterCode) != nullptr;
}
bool ItemInventoryModel::HasCharacterByBaseCodeAndRarity(std::uint64_t baseCharacterCode, std::int32_t rarity) const {
    return CharacterInventoryInfoDic.First(WithBaseCodeAndRarity(baseCharacterCode, rarity)) != nullptr;
}

// Whatever isn't flagged as a monster counts as a hero. GetMonsters builds a new list on each
// call, here and in IsMonsterInventoryFull.
std::uint32_t ItemInventoryModel::HeroCount() const {
    return CharacterCount() - static_cast<std::uint32_t>(GetMonsters().size());
}
// The limit grows with what the installed facilities grant, so it is worked out anew each time.
std::uint32_t ItemInventoryModel::MonsterLimit() {
    return Zoz::GameSettingsHelper::DefaultLimitMonster() +
           NorwendFacilityInstallModel::Get().Granted().MonsterWarehousExpansion;
}
// Reaching the limit is already full: with a limit of 50, 49 monsters give false and 50 give true.
bool ItemInventoryModel::IsMonsterInventoryFull() const {
    return GetMonsters().size() >= MonsterLimit();
}
bool ItemInventoryModel::CheckExistBeastFloorOwner() const {
    return HasCharacterByBaseCode(Zoz::GameSettingsHelper::NorwendFacilityBeastFloorOwnerCharaCode());
}

// ---- One of them

std::int32_t ItemInventoryModel::GetTotalCharacterStatus(NorwendData::STATUS kind,
                                                         const CharacterInventoryInfo& character) {
    using Status = NorwendData::STATUS;
    using Info = CharacterParameterInfo;
    // Pairs each status with the member that holds it, so a further status needs only one more row
    // here.
    static constexpr std::pair<Status, std::int32_t Info::*> values[] = {{Status::MAX_HP, &Info::Hp},
                                                                         {Status::ATK, &Info::PhysicsAttack},
                                                                         {Status::MATK, &Info::MagicAttack},
                                                                         {Status::DEF, &Info::PhysicsDefense},
                                                                         {Status::MDEF, &Info::MagicDefense}};
    const auto& parameters = character.AnimaEnhanceInvokedParameterInfo();
    // A status from the table gives 0 when the character has no invoked parameters. That keeps it
    // apart from the -1 below, which means the status isn't one of these five.
    for (const auto& [status, value] : values)
        if (status == kind)
            return parameters ? (*parameters).*value : 0;
    return -1;
}

// The highest individual values are a percentage of the base character's stats. Both the stats and
// the rarity come from the base row, so the rarity this character has reached makes no difference.
// Without a base row or a rarity row the result is all zeros.
Network::mission_protocol::individual_value_struct ItemInventoryModel::GetMaxIVStat(
    const CharacterInventoryInfo& character) {
    const auto base = CharacterTableHelper::GetBaseCharacterData(OrEmpty(character.Data).baseCharacterCode);
    const auto rarity = CharacterTableHelper::GetRarityData(static_cast<std::uint32_t>(OrEmpty(base).rarity));
    if (!base || !rarity)
        return {};
    const auto& status = OrEmpty(base->statusParam);
    // With an individualCoe of 15, a stat of 250 gives 250 * 15 * 0.01 = 37.5. The attack and
    // defense values keep the fraction, while hp is cut to 37 by the cast.
    const auto most = [&](std::uint32_t value) { return static_cast<float>(value) * rarity->individualCoe * 0.01f; };
    return {static_cast<std::uint32_t>(most(status.hp)), most(status.physicsAttack), most(status.physicsDefense),
            most(status.magicAttack), most(status.magicDefense)};
}

// One sign of value or of invested effort is enough to ask for confirmation. A character of rarity
// 2 at level 1 with nothing else done to it passes without a warning, and a single level up
// changes that.
bool ItemInventoryModel::IsWarnDeleting(const CharacterInventoryInfo& character) {
    constexpr std::int32_t ConfirmationCharacterRarity = 3;
    constexpr std::uint32_t ConfirmationCharacterLevel = 2;
    return OrEmpty(character.Data).rarity >= ConfirmationCharacterRarity ||
           character.Level >= ConfirmationCharacterLevel || character.LimitBreakCount || character.IsEvolved() ||
           character.IsUnlockedAnyAuxiliaryEquipmentIndex() || character.IsOpenedEquipmentAnySlot() ||
           character.IsChangedDefualtEquipItem() || character.IsEquippedLimitBreakingItem() ||
           character.IsSkillLevelRisen();
}

// ---- In stories and in the field

// An avatar looks as its gender does.
static Ptr<const NorwendData::PersonTableData> PersonOf(const CharacterData& character, std::uint64_t gender) {
    // The gender picks a row only for avatars. If there is no such row, the character's own person
    // is used.
    const auto variant = CharacterTableHelper::IsAvatar(&character)
                             ? Zoz::CharacterGenderTableHelper::GetCharacterGenderData(
                                   character.code, static_cast<NorwendData::GENDER>(gender))
                             : nullptr;
    return variant ? variant->personData : character.personData;
}

// Both references are in and out: they keep the caller's values unless the owned character of this
// series yields something to show. At most one of the two is changed in a call.
void ItemInventoryModel::ReplaceWithInventoryPerson(std::uint32_t series,
                                                    Ptr<const NorwendData::PersonTableData>& originPersonData,
                                                    std::uint32_t& originDefaultModelId) const {
    using Index = Network::mission_protocol::enum_avatar_index;
    using Token = Network::mission_protocol::enum_item_code_token;
    const auto character = GetCharacterFromSeries(series);
    if (!character)
        return;
    // A short Avatars list reads as 0 past its end, the same as a part that isn't set.
    const auto part = [&](std::size_t index) {
        return index < character->Avatars.size() ? character->Avatars[index] : 0;
    };
    const std::uint64_t uniform = part(Index::uniform), gender = part(Index::gender);
    // Keeps the caller's person when the character shown has none, so a null never replaces it.
    const auto show = [&](const CharacterData& shown) {
        if (const auto person = PersonOf(shown, gender))
            originPersonData = person;
    };
    // No uniform means the character's own look. Data can be dereferenced because
    // GetCharacterFromSeries found this character through a person on its row.
    if (!uniform) {
        show(*character->Data);
    } else if (Zoz::DataUtility::ToCodeToken(uniform) == Token::character) {  // it looks like another character
        // An unknown or ungetable character isn't shown, and the caller's values stay. The gender
        // applied is still that of the character who wears the look.
        const auto shown = CharacterTableHelper::GetCharacterData(uniform);
        if (shown && !shown->ungetable)
            show(*shown);
    } else if (const auto costume = Zoz::CostumeTableHelper::GetData(uniform)) {
        // A costume model with a person of its own replaces the person. Otherwise only the model
        // id is handed back, and the person stays as the caller gave it.
        if (const auto person = Zoz::PersonTableHelper::GetPersonDataByModelId(costume->modelId))
            originPersonData = person;
        else
            originDefaultModelId = costume->modelId;
    }
}

static const auto& Emotions() {
    return OrEmpty(Zoz::Tables().PartialData).EmotionTable;
}
// Code 0 gives null without a search. Otherwise the result is the row itself, so it serves both as
// a yes or no and as the data.
Ptr<const NorwendData::EmotionTableData> ItemInventoryModel::IsContainsEmotionData(std::uint32_t emotionCode) {
    return emotionCode ? Emotions().Find(emotionCode) : nullptr;
}
// An emotion with no exclusive character is open to everyone. The item it needs is checked only
// for the player's own view (isSelf), and for that an entry in the stack dictionary is enough: its
// count isn't looked at.
Zoz::Rows<NorwendData::EmotionTableData> ItemInventoryModel::GetEmotionData(std::uint64_t baseCharacterCode,
                                                                            bool isSelf) const {
    return Zoz::AllRows(Emotions(), [&](const auto& emotion) {
        const std::uint64_t only = emotion.exclusiveUseBaseCharacterCode, item = emotion.needStackedItemCode;
        return (!only || only == baseCharacterCode) && (!isSelf || !item || StackItemInventoryInfoDic.Contains(item));
    });
}

// ---- Styles

static std::string StyleKey(std::uint32_t serial) {
    // Serial 42 is kept under SAVE_STYLE_STATUS_42. Changing the prefix would lose touch with the
    // choices already saved.
    return "SAVE_STYLE_STATUS_" + std::to_string(serial);
}

// Code 0 means that a character has no original. Without this guard, all such characters would
// come back as styles of one another.
CharacterList ItemInventoryModel::FindCharactersByOriginalBaseCode(std::uint64_t originalBaseCode) const {
    if (!originalBaseCode)
        return {};
    return CharacterInventoryInfoDic.Select(
        [=](const auto& character) { return DataOf(character).originalBaseCode == originalBaseCode; });
}
// Gives 0 when there is no original or no style of it is flagged. At most one is flagged once
// SettleStyles has run.
std::uint32_t ItemInventoryModel::GetCurrentStyleCharacterSerial(std::uint64_t originalBaseCode) const {
    if (!originalBaseCode)
        return 0;
    const auto current = CharacterInventoryInfoDic.First([=](const auto& character) {
        return character->IsCurrentStyle && DataOf(character).originalBaseCode == originalBaseCode;
    });
    return current ? current->Serial : 0;
}
// With a single style there is nothing to choose from.
bool ItemInventoryModel::IsShowSelectStyleButton(std::uint64_t originalBaseCode) const {
    return FindCharactersByOriginalBaseCode(originalBaseCode).size() > 1;
}
// True once a style other than the original itself is owned. For original 100, owning only base
// 100 gives false, and adding base 101 gives true. Code 0 gives an empty list and so false.
bool ItemInventoryModel::HaveNotOriginalCharacter(std::uint64_t originalBaseCode) const {
    const auto styles = FindCharactersByOriginalBaseCode(originalBaseCode);
    return std::any_of(styles.begin(), styles.end(),
                       [=](const auto& character) { return DataOf(character).baseCharacterCode != originalBaseCode; });
}

// Makes the chosen character the current style and takes the flag from its siblings. For a
// character without an original the list of siblings is empty, so nothing changes or is saved.
void ItemInventoryModel::ChangeCurrentStyle(std::uint32_t serial) {
    const auto chosen = GetCharacterFromSerial(serial);
    if (!chosen)
        return;
    // The map is dereferenced in the loop, so it has to be filled first. Loading it after the loop
    // would also be too late to keep the other saved choices in it.
    if (!styleStatus_)
        LoadStyleStatus();
    for (const auto& character : FindCharactersByOriginalBaseCode(DataOf(chosen).originalBaseCode)) {
        // Flag, map and preference are written together. If the map were left out, the next
        // SettleStyles would put the old choice back from it.
        character->IsCurrentStyle = (*styleStatus_)[character->Serial] = character == chosen;
        Zoz::NorwendPlayerPrefs::SetInt(StyleKey(character->Serial), character->IsCurrentStyle);
    }
}

// Starts from an empty map and reads the preferences only for characters with at least one sibling
// style. The first pass has to count them all before the second can tell who has siblings.
void ItemInventoryModel::LoadStyleStatus() {
    styleStatus_.emplace();
    std::unordered_map<std::uint64_t, int> styles;
    for (const auto& [serial, character] : CharacterInventoryInfoDic)
        ++styles[DataOf(character).originalBaseCode];
    for (const auto& [serial, character] : CharacterInventoryInfoDic) {
        const std::uint64_t original = DataOf(character).originalBaseCode;
        if (!original || styles[original] < 2)
            continue;
        Zoz::NorwendPlayerPrefs::TakeFromDevice(StyleKey(serial));
        // A serial with nothing saved gets no entry, which isn't the same as false: SettleStyles
        // then leaves its flag as it stands. ChangeCurrentStyle stores 1 for the current style and
        // 0 for the others.
        if (Zoz::NorwendPlayerPrefs::HasKey(StyleKey(serial)))
            (*styleStatus_)[serial] = Zoz::NorwendPlayerPrefs::GetInt(StyleKey(serial)) == 1;
    }
}

// Leaves exactly one current style for each original that has a character here. Say serials 5, 8
// and 9 share an original and come in that order: if 8 and 9 are flagged, 8 stays and 9 is
// cleared, and if none is flagged, 5 becomes current.
void ItemInventoryModel::SettleStyles() {
    if (!styleStatus_)
        LoadStyleStatus();
    // Plain pointers are enough, since the dictionary holds the characters for the length of the
    // call.
    std::unordered_map<std::uint64_t, CharacterInventoryInfo*> first, current;
    for (const auto& [serial, character] : CharacterInventoryInfoDic) {
        // The saved choice goes in before the flags are compared, so it overrides whatever flag
        // the character had.
        if (const auto chosen = styleStatus_->find(serial); chosen != styleStatus_->end())
            character->IsCurrentStyle = chosen->second;
        // A character without an original has no siblings to settle with, so its flag is left
        // alone from here on.
        const std::uint64_t original = DataOf(character).originalBaseCode;
        if (!original)
            continue;
        first.try_emplace(original, character.get());
        // The insertion succeeds only for the first flagged character of an original, and its
        // result becomes the flag, which clears any later one.
        if (character->IsCurrentStyle)
            character->IsCurrentStyle = current.try_emplace(original, character.get()).second;
    }
    // Has to wait for the end of the first loop: only then is it known that no style of an
    // original was flagged.
    for (const auto& [original, character] : first)
        if (!current.contains(original))
            character->IsCurrentStyle = true;
}

}  // namespace Norwend::Models
