/*
 * Puts characters in order by giving each a row of numbers and comparing the rows from left to
 * right. GetSortedCharacters drops those that the filter rejects, then lines up the ranks: the
 * purpose of the list, the ranks of the sort key, and the item code. SortBy works out the rows and
 * sorts by them. The search by name and the tutorial's species are applied to the sorted list.
 * Ranks read the inventory, arena, enigma and formation models while they are built or run, so a
 * result holds for that moment only.
 */
#include "CharacterSorting.h"

#include <algorithm>

#include "core/Extensions.h"
#include "core/settings/Config.h"
#include "engine/Contains.h"
#include "masterdata/CharacterData.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/arena/ArenaModel.h"
#include "models/character/AutoTrainingModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/formation/ParameterRegulationHelper.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/CharacterFiltering.h"
#include "models/promotion/CampaignModel.h"

// The order of every list of characters: what the list is for, the player's choice, what settles ties.

namespace Norwend::Models {

using SortKey = InventorySortKey;
using SortType = InventorySortType;
using CharacterList = CharacterSorting::List;

namespace {

// One of the numbers by which characters are ordered, worked out once for each. Smaller ones come first.
using Rank = std::function<std::int64_t(const CharacterInventoryInfo&)>;
using Ranks = std::vector<Rank>;

// Negating the number turns the order round without disturbing ties, which reversing a sorted list
// would do. Levels 10 and 50 become -10 and -50, so 50 comes first. The rank is captured by value
// because it has to outlive the argument.
Rank Falling(const Rank& rank) {
    return [rank](const CharacterInventoryInfo& character) { return -rank(character); };
}
// Those for whom it holds come first.
template <class F>
Rank First(F holds) {
    // Holders get 0 and the others 1, and the smaller number leads.
    return [holds](const CharacterInventoryInfo& character) { return std::int64_t{!holds(character)}; };
}
template <class F>
Rank Last(F holds) {
    // The mirror of First: holders get 1 and so go behind the others.
    return [holds](const CharacterInventoryInfo& character) { return std::int64_t{holds(character)}; };
}
template <class T>
Rank Of(T CharacterInventoryInfo::*member) {
    return [member](const CharacterInventoryInfo& character) { return static_cast<std::int64_t>(character.*member); };
}
template <class T>
Rank Of(T NorwendData::CharacterData::*member) {
    // A character without master data is ranked by the value in the empty record.
    return [member](const CharacterInventoryInfo& character) {
        return static_cast<std::int64_t>(Zoz::OrEmpty(character.Data).*member);
    };
}
// Ranks by one of the computed parameters; a character for whom there are none counts as 0.
Rank Of(std::int32_t CharacterParameterInfo::*value) {
    return [value](const CharacterInventoryInfo& character) {
        const auto& parameters = character.AnimaEnhanceInvokedParameterInfo();
        return parameters ? std::int64_t{(*parameters).*value} : 0;
    };
}

std::int64_t BattlePower(const CharacterInventoryInfo& character) {
    return Zoz::BattlePowerUtility::GetCharacterBattlePower(&character);
}
// The master data is checked before the anima code is asked for; without it the count is 0.
std::int64_t AnimaCount(const CharacterInventoryInfo& character) {
    return character.Data ? ItemInventoryModel::Get().GetAnimaCount(character.AnimaCode()) : 0;
}
bool IsAtMaxLevel(const CharacterInventoryInfo& character) {
    return character.Level == character.MaxLevel();
}
bool IsMonster(const CharacterInventoryInfo& character) {
    return character.IsMonster;
}

// The characters of the current teams.
auto InParty() {
    std::vector<std::uint32_t> serials;
    if (const auto formation = CharacterSorting::GetBattleFormation())
        for (const auto& team : formation->FormationTeams)
            for (const auto& slot : team.FormationSlots)
                serials.push_back(slot.Serial);
    // The binary search below depends on this order.
    std::sort(serials.begin(), serials.end());
    return [serials](const CharacterInventoryInfo& character) {
        return std::binary_search(serials.begin(), serials.end(), character.Serial);
    };
}
auto Protected() {
    // The party is gathered once, when the predicate is made, and not again for each character.
    return [inParty = InParty()](const CharacterInventoryInfo& character) {
        return character.IsInUse() || character.IsDontDischarge() || inParty(character);
    };
}

// ---- What the list is for

std::optional<Rank> PurposeOf(SortType sortType) {
    switch (sortType) {
        case SortType::RecycleMonster:
            return Last(Protected());
        case SortType::CharacterEvolution:
            return First(
                [](const auto& character) { return ItemInventoryModel::Get().IsEvolvableCharacter(character.Serial); });
        case SortType::CharacterLimitBreak:
            return First(Zoz::BadgeManager::CanLimitBreak);
        case SortType::CharacterEquipment:
            return First([](const auto& character) {
                using enum CharacterStats::EquipmentType;
                // An upgrade for either of the two slots is enough.
                return Zoz::BadgeManager::HasUpperRankEquipment(character, MAIN) ||
                       Zoz::BadgeManager::HasUpperRankEquipment(character, SUB);
            });
        case SortType::CharacterLevelUp:
        case SortType::Training:
            return Last(IsAtMaxLevel);
        case SortType::MonsterDischarge:
            // Stricter than the recycling list: monsters in automatic training go to the back as
            // well.
            return Last([isProtected = Protected()](const auto& character) {
                return isProtected(character) ||
                       AutoTrainingModel::Get().IsCharacterInTrainingProgress(character.Serial);
            });
        case SortType::ArenaAtk:
            return Last([](const auto& character) { return ArenaModel::Get().IsCharacterUsed(character.Serial); });
        case SortType::ArenaDefense:
            return First([](const auto& character) { return ArenaModel::Get().IsBonusChara(character.Data); });
        case SortType::EventTrade:
            return First(IsMonster);
        default:
            return std::nullopt;
    }
}

// ---- Battles with rules of their own

Ranks RegulationRanks(std::uint32_t battleCode, bool isDescending) {
    constexpr std::uint32_t ofHeroesOrBeasts = 101, ofListedCharacters = 103;
    const auto rules = Zoz::RegulationTeamTableHelper::GetRegulationTeamFromBattle(battleCode);
    std::optional<bool> wantsMonsters;
    std::optional<std::vector<std::uint64_t>> listed;
    for (const auto& rule : rules) {
        // The first rule of this category decides; later ones are ignored.
        if (rule->category == ofHeroesOrBeasts && !wantsMonsters)
            wantsMonsters = rule->limitedType != 0;
        if (rule->category == ofListedCharacters) {
            // The lists of several rules are joined: {1, 2} and {3} allow 1, 2 and 3. A rule with
            // an empty list still sets the optional, and then nobody is listed.
            if (!listed)
                listed.emplace();
            listed->insert(listed->end(), rule->argument.begin(), rule->argument.end());
        }
    }
    const auto isOfType = [wantsMonsters](const auto& character) {
        return !wantsMonsters || character.IsMonster == *wantsMonsters;
    };
    const auto isListed = [listed](const auto& character) {
        return !listed || (character.Data && Contains(*listed, character.Data->baseCharacterCode));
    };
    // The regulations are fetched once for the battle and kept in the lambda.
    const auto restriction = [regulations = Helper::ParameterRegulationHelper::GetRegulationList(battleCode)](
                                 const CharacterInventoryInfo& character) -> std::int64_t {
        return Helper::ParameterRegulationHelper::GetRegulationInfo(&character, regulations).RestrictionState();
    };
    // The direction affects only the first rank: descending puts those of the wanted kind last.
    // Listed characters lead and higher restriction states come first either way.
    return {isDescending ? Last(isOfType) : First(isOfType), First(isListed), Falling(restriction)};
}

// ---- The player's choice

Ranks DefaultRanks(SortType sortType, std::uint32_t battleCode, bool isSelf, bool isDescending) {
    const auto chosen = [=](const Rank& rank) { return isDescending ? Falling(rank) : rank; };
    if (!isSelf)
        return sortType == SortType::Default ? Ranks{First(InParty()), chosen(BattlePower)} : Ranks();
    switch (sortType) {
        case SortType::RecycleMonster:
        case SortType::MonsterDischarge:
            return {chosen(Of(&NorwendData::CharacterData::rarity)), chosen(Of(&CharacterInventoryInfo::Level))};
        case SortType::CharacterEvolution:
        case SortType::CharacterLimitBreak:
            // The largest anima count leads in both directions; the player's choice turns only the
            // battle power round.
            return {Falling(AnimaCount), First(InParty()), chosen(BattlePower)};
        case SortType::Training:
            return {chosen(BattlePower)};
        case SortType::ArenaAtk:
            // Used characters have already been sent to the back by PurposeOf, so the bonus orders
            // the rest and the used ones separately.
            return {First([](const auto& character) { return ArenaModel::Get().IsBonusChara(character.Data); }),
                    chosen(BattlePower)};
        case SortType::ArenaDefense:
            return {Last(IsMonster), chosen(BattlePower)};
        case SortType::RegulationBattle:
            return RegulationRanks(battleCode, isDescending);
        case SortType::EventTrade:
            // Monsters are put first by PurposeOf; within the two groups the item code decides.
            return {};
        default:
            return {First(InParty()), chosen(BattlePower)};
    }
}

// Orders by remaining uses, with the stronger character first among equals in both directions.
Ranks EnigmaStaminaRanks(bool isDescending) {
    const auto& enigma = EnigmaModel::Get();
    // Without a season or any recorded HP there are no uses to compare, so party and battle power
    // serve instead and the direction is ignored.
    if (!enigma.CurrentSeasonData() || enigma.CharacterHpList.empty())
        return {First(InParty()), Falling(BattlePower)};
    // The direction is passed to the count as well as applied below, so both must agree.
    const Rank uses = [isDescending](const CharacterInventoryInfo& character) -> std::int64_t {
        return EnigmaModel::Get().GetRemainingUseCountForSort(character.Serial, isDescending);
    };
    return {isDescending ? Falling(uses) : uses, Falling(BattlePower)};
}

// Names in the order of a dictionary: whatever the case, whichever syllabary.
Rank NameRank(const CharacterList& characters) {
    const auto folded = [](const CharacterInventoryInfo& character) {
        std::string name = Extensions::ToHiragana(character.Name);
        // Only the letters A to Z are changed; all other bytes stay as they are.
        std::transform(name.begin(), name.end(), name.begin(),
                       [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 'a' - 'A') : c; });
        return name;
    };
    std::vector<std::string> names;
    for (const auto& character : characters)
        names.push_back(folded(*character));
    std::sort(names.begin(), names.end());
    // The names are copied into the rank, since the local list is gone when it runs. The same
    // folding has to be used for the search as for the list.
    return [names, folded](const CharacterInventoryInfo& character) -> std::int64_t {
        return std::lower_bound(names.begin(), names.end(), folded(character)) - names.begin();
    };
}

// Translates the sort key into ranks. Both keys of a pair share a case, and chosen applies the
// direction; ranks not wrapped in it keep theirs. By rarity, for instance, the higher level leads
// among equals whether rarity rises or falls.
Ranks RanksOf(SortKey sortKey, SortType sortType, std::uint32_t battleCode, bool isSelf,
              const CharacterList& characters) {
    using Data = NorwendData::CharacterData;
    using Info = CharacterInventoryInfo;
    using Parameters = CharacterParameterInfo;
    const bool isDescending = CharacterSorting::IsDescending(sortKey);
    const auto chosen = [=](const Rank& rank) { return isDescending ? Falling(rank) : rank; };
    switch (sortKey) {
        case SortKey::Default:
        case SortKey::DefaultDesc:
            return DefaultRanks(sortType, battleCode, isSelf, isDescending);
        case SortKey::Level:
        case SortKey::LevelDesc:
            return {chosen(Of(&Info::Level))};
        case SortKey::Rarity:
        case SortKey::RarityDesc:
            return {chosen(Of(&Data::rarity)), Falling(Of(&Info::Level))};
        case SortKey::BattlePower:
        case SortKey::BattlePowerDesc:
            return {chosen(BattlePower)};
        case SortKey::Name:
        case SortKey::NameDesc:
            return {chosen(NameRank(characters))};
        case SortKey::DeckCost:
        case SortKey::DeckCostDesc:
            return {chosen(Of(&Data::deckCost))};
        case SortKey::InTeamDeck:
        case SortKey::InTeamDeckDesc:
            return {First(InParty()), chosen(BattlePower)};
        case SortKey::Cost:
        case SortKey::CostDesc:
            return {chosen(Of(&Data::colosseumCost)), chosen(BattlePower)};
        case SortKey::Campaign:
        case SortKey::CampaignDesc:
            return {First([](const auto& character) {
                        return CampaignModel::Get().IsCharacterCampaignTarget(
                            Zoz::OrEmpty(character.Data).baseCharacterCode);
                    }),
                    First(InParty()), chosen(BattlePower)};
        case SortKey::GetedAt:
        case SortKey::GetedAtDesc:
            // The serial stands in for the time of acquisition.
            return {chosen([](const Info& character) -> std::int64_t { return character.Serial; })};
        case SortKey::EnigmaScoreUp:
        case SortKey::EnigmaScoreUpDesc:
            // The enigma code is read once, when the rank is built.
            return {First([code = EnigmaModel::Get().CurrentEnigmaCode](const auto& character) {
                        return Zoz::EnigmaCharacterBuffTableHelper::IsBuffTargetCharacter(
                            code, Zoz::OrEmpty(character.Data).baseCharacterCode);
                    }),
                    chosen(BattlePower)};
        case SortKey::EnigmaStamina:
        case SortKey::EnigmaStaminaDesc:
            return EnigmaStaminaRanks(isDescending);
        case SortKey::HP:
        case SortKey::HPDesc:
            return {chosen(Of(&Parameters::Hp))};
        case SortKey::Defense:
        case SortKey::DefenseDesc:
            return {chosen(Of(&Parameters::PhysicsDefense))};
        case SortKey::Attack:
        case SortKey::AttackDesc:
            return {chosen(Of(&Parameters::PhysicsAttack))};
        case SortKey::MagicAttack:
        case SortKey::MagicAttackDesc:
            return {chosen(Of(&Parameters::MagicAttack))};
        case SortKey::MagicDefense:
        case SortKey::MagicDefenseDesc:
            return {chosen(Of(&Parameters::MagicDefense))};
        default:
            // An unknown key adds no ranks, so the purpose, if there is one, and the item code
            // decide.
            return {};
    }
}

// Equal ones keep their order.
void SortBy(CharacterList& characters, const Ranks& ranks) {
    const std::size_t width = ranks.size();
    std::vector<std::int64_t> values;
    std::vector<std::uint32_t> order;
    // The values lie row after row: with 3 ranks, the character at place 2 has entries 6 to 8.
    values.reserve(characters.size() * width);
    for (const auto& character : characters) {
        order.push_back(static_cast<std::uint32_t>(order.size()));
        for (const Rank& rank : ranks)
            values.push_back(rank(*character));
    }
    // Places are sorted instead of characters, so they still point to the right rows while the
    // order changes.
    std::stable_sort(order.begin(), order.end(), [&](std::uint32_t a, std::uint32_t b) {
        const auto* left = &values[a * width];
        const auto* right = &values[b * width];
        return std::lexicographical_compare(left, left + width, right, right + width);
    });
    CharacterList sorted;
    sorted.reserve(characters.size());
    // Each place occurs exactly once, so no entry is moved from twice.
    for (const std::uint32_t place : order)
        sorted.push_back(std::move(characters[place]));
    characters = std::move(sorted);
}

// Finds the text anywhere in the name, in either syllabary. The caller converts the search text
// beforehand, once for the whole list.
bool IsNamed(const CharacterInventoryInfo& character, const std::string& hiragana, const std::string& katakana) {
    return Extensions::ToHiragana(character.Name).find(hiragana) != std::string::npos ||
           Extensions::ToKatakana(character.Name).find(katakana) != std::string::npos;
}

}  // namespace

// Relies on the numbering of the keys: above Default, odd numbers descend and even ones ascend,
// while DefaultDesc is named separately. A new pair of keys must keep to this, or its direction is
// wrong.
bool CharacterSorting::IsDescending(InventorySortKey sortKey) {
    return sortKey == InventorySortKey::DefaultDesc ||
           (sortKey > InventorySortKey::Default && static_cast<std::int32_t>(sortKey) % 2 == 1);
}

// The ranks are appended in order of weight, so a later one matters only where all earlier ones
// are equal.
CharacterList CharacterSorting::GetSortedCharacters(const CharacterList& list, InventorySortKey sortKey,
                                                    Ptr<InventoryFilterModel::CharacterFilter> filter, bool isSelf,
                                                    InventorySortType sortType, std::uint32_t battleCode) {
    // The tutorial's species is heeded only for the player's own characters.
    const auto tutorialSpecies =
        isSelf ? ItemInventoryModel::Get().TemporaryTutorialCharacterSpeciesSortKey : std::nullopt;
    // Declared outside the block because filter may point to it until the end of the method.
    InventoryFilterModel::CharacterFilter open;
    if (filter && tutorialSpecies) {  // a tutorial must find its characters; the player keeps his choice
        open = *filter;
        // Only these four masks are lifted; the other wishes, the name among them, still apply.
        open.AttributeFilter = open.RoleFilter = open.RaceFilter = open.RarityFilter = 0;
        filter = &open;
    }
    CharacterList characters;
    // Characters in trade are left out even when there is no filter.
    for (const auto& character : list)
        if (!character->IsTrade() && (!filter || CharacterFiltering::IsFilteringCharacter(*character, *filter)))
            characters.push_back(character);

    Ranks ranks;
    const bool isDefault = sortKey == InventorySortKey::Default || sortKey == InventorySortKey::DefaultDesc;
    // For keys other than the default pair, the purpose of the list counts only if the setting
    // asks for it.
    if (isSelf && (isDefault || Zoz::Config::GetGameConfig().IsCharaDefaultSortAllImpact.value()))
        if (const auto purpose = PurposeOf(sortType))
            ranks.push_back(*purpose);
    // The filtered list is passed on, since NameRank numbers the names of exactly these
    // characters.
    for (const Rank& rank : RanksOf(sortKey, sortType, battleCode, isSelf, characters))
        ranks.push_back(rank);
    // Settles what is still equal; characters with the same item code keep the order of the
    // incoming list.
    ranks.push_back(
        [](const CharacterInventoryInfo& character) { return static_cast<std::int64_t>(character.ItemCode); });
    SortBy(characters, ranks);

    // Removing entries keeps the order of the rest, so no new sort is needed.
    if (filter && !filter->NameFilter.empty())
        std::erase_if(characters, [hiragana = Extensions::ToHiragana(filter->NameFilter),
                                   katakana = Extensions::ToKatakana(filter->NameFilter)](const auto& character) {
            return !IsNamed(*character, hiragana, katakana);
        });
    // This second sort must come after the first. Being stable, it only brings the species to the
    // front: A1, B1, A2, B2 with species B becomes B1, B2, A1, A2.
    if (tutorialSpecies)
        SortBy(characters, {First([species = *tutorialSpecies](const auto& character) {
                   return Zoz::OrEmpty(character.Data).species == species;
               })});
    return characters;
}

// Applies the same steps to everything the player owns. The filter passed on is the shared one
// that holds the player's choice, which is why GetSortedCharacters changes a copy.
CharacterList CharacterSorting::SortedCharacterInventoryInfoDic(InventorySortKey sortKey, bool isFilter,
                                                                InventorySortType sortType, std::uint32_t battleCode) {
    CharacterList all;
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        all.push_back(character);
    return GetSortedCharacters(all, sortKey, isFilter ? &InventoryFilterModel::Get().Character : nullptr, true,
                               sortType, battleCode);
}

// Enigma mode has a formation of its own, so the same character may count as in the party in one
// mode and not in the other. InParty checks the result for null.
Shared<const BattleFormation> CharacterSorting::GetBattleFormation() {
    return EnigmaModel::Get().isNowEnigmaMode ? EnigmaModel::Get().GetFormation()
                                              : BattleFormationModel::Get().BattleFormationInfo;
}

}  // namespace Norwend::Models
