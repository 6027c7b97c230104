#include "RegulationUtility.h"

#include <set>

#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Battles.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/Enums.h"

namespace Norwend::Zoz {

namespace {

using Character = RegulationUtility::Character;
using Rule = RegulationUtility::Rule;
using enum NorwendData::RegulationCategoryType;

NorwendData::RegulationCategoryType CategoryOf(const Rule& rule) {
    return static_cast<NorwendData::RegulationCategoryType>(rule.category);
}

std::vector<std::uint64_t> ValuesOf(const Rule& rule) {
    std::vector<std::uint64_t> values;
    std::copy_if(rule.argument.begin(), rule.argument.end(), std::back_inserter(values),
                 [](std::uint64_t value) { return value != RegulationUtility::BlankCode; });
    return values;
}

std::uint64_t FirstValue(const Rule& rule) {
    return rule.argument.empty() ? 0 : rule.argument.front();
}

bool Contains(const Rule& rule, std::uint64_t value) {
    return std::find(rule.argument.begin(), rule.argument.end(), value) != rule.argument.end();
}

// All styles of a character count as one.
std::uint64_t EffectiveBaseCode(const Character& character) {
    return character.originalBaseCode ? character.originalBaseCode : character.baseCharacterCode;
}

// What the values of a rule are compared with.
std::uint64_t ValueOf(const Character& character, NorwendData::RegulationCategoryType category) {
    switch (category) {
        case CharacterCode:
            return character.code;
        case Gender:
            return static_cast<std::uint64_t>(character.gender);
        case Species:
            return static_cast<std::uint64_t>(character.species);
        case Attribute:
            return static_cast<std::uint64_t>(character.attribute);
        case Roll:
            return character.roll;
        case Rarity:
            return static_cast<std::uint64_t>(character.rarity);
        default:
            return EffectiveBaseCode(character);
    }
}

bool IsBeast(const Character& character) {
    return DataUtility::ToCodeToken(character.code) == Network::mission_protocol::enum_item_code_token::monster;
}

// A rule over a list of codes with free entries admits as many others as there are of these.
enum class FreePlaces { kNone, kEnough, kTooFew };
FreePlaces FreePlacesFor(const Rule& rule, std::size_t ruleCount, Ptr<const Models::BattleFormationTeam> team) {
    const auto blanks = std::count(rule.argument.begin(), rule.argument.end(), RegulationUtility::BlankCode);
    if (!team || ruleCount != 1 || !blanks)
        return FreePlaces::kNone;
    const auto others = std::count_if(team->FormationSlots.begin(), team->FormationSlots.end(), [&](const auto& slot) {
        const auto member = slot.CharacterData();
        return !slot.IsEmpty() && !(member && Contains(rule, member->code));
    });
    return blanks >= others ? FreePlaces::kEnough : FreePlaces::kTooFew;
}

// The bound of a rule that has one; without it the rule can't be judged.
std::uint64_t BoundOf(const Rule& rule) {
    if (rule.argument.empty())
        RegulationUtility::ThrowArgumentExceptionIfNeeded(rule);
    return rule.argument.front();
}

bool IsWithinBound(const Rule& rule, const Character& character) {
    return CategoryOf(rule) == ColosseumCost ? character.colosseumCost <= BoundOf(rule)
                                             : character.rarity <= static_cast<std::int32_t>(BoundOf(rule));
}

}  // namespace

void RegulationUtility::ThrowArgumentExceptionIfNeeded(const Rule& data) {
    std::string arguments;
    for (const std::uint64_t value : data.argument)
        arguments += (arguments.empty() ? "" : ", ") + std::to_string(value);
    throw std::invalid_argument(FormatText(
        "不正パラメータが設定されています。{0}regulationCode:{1}{0}category:{2}{0}limitedType:{3}{0}argments:{4}", "\n",
        data.regulationId, data.category, data.limitedType, arguments));
}

// ---- One character

bool RegulationUtility::IsSafeRegulation(std::uint64_t regulationId,
                                         Ptr<const Models::CharacterInventoryInfo> charaInfo,
                                         Ptr<const Models::BattleFormationTeam> team) {
    const auto rules = RegulationTeamTableHelper::GetRegulationTeamData(regulationId);
    if (!charaInfo || !charaInfo->Data || rules.empty())
        return true;
    const Character& character = *charaInfo->Data;
    bool safe = false;
    for (const auto& rule : rules) {
        const auto category = CategoryOf(*rule);
        const bool include = rule->limitedType == Include;
        const auto values = ValuesOf(*rule);
        switch (category) {
            case CharacterBaseCode:
            case SpecifiedOnly:
            case Gender:
            case Species:
            case Attribute:
            case Roll:
                for (const std::uint64_t value : values)
                    if ((value == ValueOf(character, category)) == include)
                        return true;
                break;
            case CharacterCode:
                if (Contains(*rule, character.code) == include)
                    return true;
                safe = include && FreePlacesFor(*rule, rules.size(), team) == FreePlaces::kEnough;
                break;
            case ColosseumCost:
            case Rarity:
                if (IsWithinBound(*rule, character) == include)
                    return true;
                break;
            case Capacity:
                return team && FirstValue(*rule) >= team->FilledSlotCount();
            case HeroOrBeast:
                if (!values.empty() && charaInfo->IsMonster != include)
                    return true;
                break;
            case LimitParam:
                return true;
            default:
                break;
        }
    }
    return safe;
}

bool RegulationUtility::IsUnsafeRegulation(std::uint64_t regulationId,
                                           Ptr<const Models::CharacterInventoryInfo> charaInfo,
                                           Ptr<const Models::BattleFormationTeam> team) {
    const auto rules = RegulationTeamTableHelper::GetRegulationTeamData(regulationId);
    if (!charaInfo || !charaInfo->Data)
        return false;
    const Character& character = *charaInfo->Data;
    bool isUnsafe = false;
    for (const auto& rule : rules) {
        const auto category = CategoryOf(*rule);
        const bool include = rule->limitedType == Include;
        const auto values = ValuesOf(*rule);
        switch (category) {
            case CharacterBaseCode:
            case SpecifiedOnly:
                for (const std::uint64_t value : values)
                    if ((value == EffectiveBaseCode(character)) == include)
                        return false;
                isUnsafe = true;
                break;
            case CharacterCode:
                if (Contains(*rule, character.code) == include)
                    return false;
                isUnsafe = include && FreePlacesFor(*rule, rules.size(), team) == FreePlaces::kTooFew;
                break;
            case Gender:
            case Species:
            case Attribute:
            case Roll:
                for (const std::uint64_t value : values)
                    if ((value == ValueOf(character, category)) != include)
                        return true;
                break;
            case ColosseumCost:
            case Rarity:
                if (IsWithinBound(*rule, character) != include)
                    return true;
                break;
            case Capacity:
                return team && FirstValue(*rule) < team->FilledSlotCount();
            case HeroOrBeast:
                if (!values.empty() && charaInfo->IsMonster == include)
                    return true;
                break;
            case IgnoreSameBeast:
                for (const std::uint64_t value : values)
                    if (team &&
                        std::count_if(team->FormationSlots.begin(), team->FormationSlots.end(), [&](const auto& slot) {
                            const auto member = slot.CharacterData();
                            return member && member->baseCharacterCode == value;
                        }) > 1)
                        return true;
                break;
            case LimitParam:
                return false;
            default:
                break;
        }
    }
    return isUnsafe;
}

// ---- One rule

// Whether any value that the rule lists is right, or none where it excludes them.
template <class F>
static bool Judge(const Rule& rule, F isRight) {
    const auto values = ValuesOf(rule);
    return rule.limitedType <= RegulationUtility::Exclude &&
           std::any_of(values.begin(), values.end(), isRight) == (rule.limitedType == RegulationUtility::Include);
}
static bool Lists(const Rule& rule, std::uint64_t value) {
    return Judge(rule, [=](std::uint64_t listed) { return listed == value; });
}

bool RegulationUtility::IsSpecifiedBaseCharacter(const Rule& reg, const Character& data) {
    return Lists(reg, EffectiveBaseCode(data));
}
bool RegulationUtility::IsSpecifiedCharacter(const Rule& reg, const Character& data) {
    return Lists(reg, data.code);
}
bool RegulationUtility::IsGender(const Rule& reg, const Character& data) {
    return Lists(reg, ValueOf(data, Gender));
}
bool RegulationUtility::IsSpecies(const Rule& reg, const Character& data) {
    return Lists(reg, ValueOf(data, Species));
}
bool RegulationUtility::HasAttribute(const Rule& reg, const Character& data) {
    return Lists(reg, ValueOf(data, Attribute));
}
bool RegulationUtility::HasRoll(const Rule& reg, const Character& data) {
    return Lists(reg, data.roll);
}
bool RegulationUtility::HasColosseumCost(const Rule& reg, const Character& data) {
    return Judge(reg, [&](std::uint64_t most) { return most >= data.colosseumCost; });
}
bool RegulationUtility::HasRarity(const Rule& reg, const Character& data) {
    return Judge(reg, [&](std::uint64_t most) { return static_cast<std::int64_t>(most) >= data.rarity; });
}
bool RegulationUtility::HasCharacterType(const Rule& reg, const Character& data) {
    return IsBeast(data) == (reg.limitedType != Include);
}
bool RegulationUtility::HasCapacity(const Rule& reg, const Rows<Character>& team) {
    return static_cast<std::int32_t>(team.size()) < static_cast<std::int32_t>(FirstValue(reg));
}
bool RegulationUtility::HasDuplicateMember(const Rule& reg, const Character& data, const Rows<Character>& team) {
    return reg.limitedType == Include &&
           std::count_if(team.begin(), team.end(), [&](const auto& member) { return member->code == data.code; }) > 1;
}

// ---- A whole team

namespace {

bool HasRightSize(const Rule& rule, std::int32_t count) {
    const auto size = static_cast<std::int32_t>(FirstValue(rule));
    switch (rule.limitedType) {
        case 0:
            return count == size;
        case 1:
            return count >= size;
        case 2:
            return count <= size;
        default:
            return true;
    }
}

// Nothing for a rule of an unknown category.
std::optional<bool> IsKeptByTeam(const Rule& rule, const Rows<Character>& team) {
    const auto category = CategoryOf(rule);
    const auto count = [&](auto condition) {
        return std::count_if(team.begin(), team.end(), [&](const auto& member) { return condition(*member); });
    };
    std::map<std::uint64_t, std::ptrdiff_t> wanted;  // how many members each value wants
    for (const std::uint64_t value : ValuesOf(rule))
        ++wanted[value];
    const auto hasAll = [&](auto matches) {
        return std::all_of(wanted.begin(), wanted.end(), [&](const auto& entry) {
            return count([&](const Character& member) { return matches(member, entry.first); }) >= entry.second;
        });
    };
    switch (category) {
        case CharacterBaseCode:
        case SpecifiedOnly:
        case CharacterCode:
            return std::all_of(wanted.begin(), wanted.end(), [&](const auto& entry) {
                return count([&](const Character& member) {
                    return entry.first == (category == CharacterCode ? member.code : member.baseCharacterCode);
                });
            });
        case Gender:
        case Species:
        case Attribute:
        case Roll:
        case Rarity:
            return hasAll([=](const Character& member, auto value) { return ValueOf(member, category) == value; });
        case ColosseumCost:
            return !count([&](const Character& member) { return !RegulationUtility::HasColosseumCost(rule, member); });
        case Capacity:
            return HasRightSize(rule, static_cast<std::int32_t>(team.size()));
        case SpecifiedLevel:
        case LimitParam:
            return hasAll([](const Character&, auto) { return true; });
        case HeroOrBeast:
            return hasAll(
                [&](const Character& member, auto) { return RegulationUtility::HasCharacterType(rule, member); });
        case IgnoreSameBeast:
            return hasAll([&](const Character& member, auto) {
                return RegulationUtility::HasDuplicateMember(rule, member, team);
            });
    }
    return std::nullopt;
}

}  // namespace

bool RegulationUtility::IsSafeRegulation(std::uint64_t regulationId, const Rows<Character>& teamCharacters) {
    const auto rules = RegulationTeamTableHelper::GetRegulationTeamData(regulationId);
    if (teamCharacters.empty() || rules.empty())
        return false;
    for (const auto& rule : rules) {
        const auto isKept = IsKeptByTeam(*rule, teamCharacters);
        if (!isKept || !*isKept)
            return !isKept;  // nothing is asked after a rule that this client doesn't know
    }
    return true;
}

// ---- A stored formation

namespace {

constexpr std::size_t kMostRequirements = 6;

// A value that wants a member of its own.
struct Requirement {
    NorwendData::RegulationCategoryType category;
    std::uint64_t value;
};

class FormationCheck {
public:
    FormationCheck(const PlayerPrefsFormationData& formation, const Rows<Rule>& rules)
        : formation_(formation), rules_(rules) {}

    std::vector<NorwendData::RegulationCategoryType> BrokenCategories() {
        CollectRequirements();
        CollectMembers();
        if (const auto rule = FirstOf(Capacity); rule && static_cast<std::int32_t>(FirstValue(*rule)) < FilledSlots())
            AddBroken(Capacity);
        if (const auto rule = FirstOf(Rarity); rule && HasMemberAbove(static_cast<std::int32_t>(FirstValue(*rule))))
            AddBroken(Rarity);
        if (FirstOf(IgnoreSameBeast) && HasSameBeast())
            AddBroken(IgnoreSameBeast);
        memberOf_.assign(requirements_.size(), kNobody);
        for (std::size_t i = 0; i < requirements_.size(); ++i) {
            std::vector<bool> asked(members_.size());
            if (!FindMember(i, asked))
                AddBroken(requirements_[i].category);
        }
        return std::move(broken_);
    }

private:
    static constexpr std::size_t kNobody = ~std::size_t{0};
    using Member = Ptr<const Character>;  // null for an empty place that may meet any requirement

    Ptr<const Rule> FirstOf(NorwendData::RegulationCategoryType category) const {
        for (const auto& rule : rules_)
            if (CategoryOf(*rule) == category)
                return rule;
        return nullptr;
    }

    void AddBroken(NorwendData::RegulationCategoryType category) {
        if (std::find(broken_.begin(), broken_.end(), category) == broken_.end())
            broken_.push_back(category);
    }

    // Of the characters that a rule names, those that the player owns take the first places.
    std::vector<std::uint64_t> OwnedSpecified() const {
        std::vector<std::uint64_t> owned;
        for (const auto& rule : rules_)
            if (CategoryOf(*rule) == SpecifiedOnly && rule->limitedType == RegulationUtility::Include)
                for (const std::uint64_t value : ValuesOf(*rule))
                    if (value && Models::ItemInventoryModel::Get().GetCharacterFromBase(value))
                        owned.push_back(value);
        return owned;
    }

    void CollectRequirements() {
        const auto owned = OwnedSpecified();
        std::size_t replaced = 0;
        for (const auto& rule : rules_) {
            const auto category = CategoryOf(*rule);
            for (std::uint64_t value : ValuesOf(*rule)) {
                switch (category) {
                    case CharacterBaseCode:
                    case SpecifiedOnly:
                        if (replaced < owned.size())
                            value = owned[replaced++];
                        baseCodes_.push_back(value);
                        break;
                    case CharacterCode:
                        codes_.push_back(value);
                        break;
                    case Gender:
                    case Species:
                    case Attribute:
                    case Roll:
                        break;
                    default:
                        continue;
                }
                if (requirements_.size() < kMostRequirements)
                    requirements_.push_back({category, value});
            }
        }
    }

    void CollectMembers() {
        const bool mayBeEmpty =
            std::all_of(rules_.begin(), rules_.end(), [](const auto& rule) { return rule->allowEmptyFlag; });
        std::size_t empty = 0;
        for (const PlayerPrefsFormationSlot& slot : formation_.Slots)
            if (const auto info = slot.InventoryInfo(); info && info->Data)
                members_.push_back(info->Data);
            else
                ++empty;
        if (mayBeEmpty)
            members_.resize(members_.size() + empty);
    }

    std::int32_t FilledSlots() const {
        return static_cast<std::int32_t>(std::count_if(formation_.Slots.begin(), formation_.Slots.end(),
                                                       [](const auto& slot) { return !slot.IsEmpty(); }));
    }

    bool HasMemberAbove(std::int32_t rarity) const {
        return std::any_of(members_.begin(), members_.end(),
                           [=](const Member& member) { return member && member->rarity > rarity; });
    }

    bool HasSameBeast() const {
        std::set<std::uint64_t> seen;
        return std::any_of(members_.begin(), members_.end(), [&](const Member& member) {
            return member && !seen.insert(member->baseCharacterCode).second;
        });
    }

    bool Matches(const Requirement& requirement, const Member& member) const {
        const auto isIn = [](const std::vector<std::uint64_t>& list, std::uint64_t value) {
            return std::find(list.begin(), list.end(), value) != list.end();
        };
        if (!member)
            return true;
        if (requirement.category == CharacterCode)
            return isIn(codes_, member->code);
        const std::uint64_t value = ValueOf(*member, requirement.category);
        const bool isBase = requirement.category == CharacterBaseCode || requirement.category == SpecifiedOnly;
        return isBase && baseCodes_.size() >= kMostRequirements ? isIn(baseCodes_, value) : value == requirement.value;
    }

    // Gives the requirement a member, who may be taken from another one that finds a substitute.
    bool FindMember(std::size_t requirement, std::vector<bool>& asked) {
        for (std::size_t member = 0; member < members_.size(); ++member) {
            if (asked[member] || !Matches(requirements_[requirement], members_[member]))
                continue;
            asked[member] = true;
            const auto holder = std::find(memberOf_.begin(), memberOf_.end(), member);
            if (holder == memberOf_.end() || FindMember(static_cast<std::size_t>(holder - memberOf_.begin()), asked)) {
                memberOf_[requirement] = member;
                return true;
            }
        }
        return false;
    }

    const PlayerPrefsFormationData& formation_;
    const Rows<Rule>& rules_;
    std::vector<Requirement> requirements_;
    std::vector<std::uint64_t> baseCodes_, codes_;  // all that the rules name
    std::vector<Member> members_;
    std::vector<std::size_t> memberOf_;  // of each requirement
    std::vector<NorwendData::RegulationCategoryType> broken_;
};

}  // namespace

std::vector<RegulationUtility::CategoryType> RegulationUtility::GetUnsafeRegulationList(
    Ptr<const PlayerPrefsFormationData> formationData, std::uint64_t regulationCode) {
    if (!formationData)
        return {CharacterBaseCode};
    return FormationCheck(*formationData, RegulationTeamTableHelper::GetRegulationTeamData(regulationCode))
        .BrokenCategories();
}

std::string RegulationUtility::GetCategoryMsg(CategoryType category) {
    static const std::map<CategoryType, const char*> keys = {
        {CharacterBaseCode, "DIC_REGULATION_CHARA_BASE_CODE"},
        {CharacterCode, "DIC_REGULATION_CHARA_CODE"},
        {Gender, "DIC_REGULATION_GENDER"},
        {Species, "DIC_REGULATION_SPECIES"},
        {Attribute, "DIC_REGULATION_ATTRIBUTE"},
        {Roll, "DIC_REGULATION_ROLL"},
        {Rarity, "DIC_REGULATION_RARITY"},
        {Capacity, "DIC_REGULATION_CAPACITY"},
        {HeroOrBeast, "DIC_REGULATION_HERO_OR_BEAST"},
        {IgnoreSameBeast, "DIC_REGULATION_IGNORE_SAME_BEAST"},
        {SpecifiedOnly, "DIC_REGULATION_SPECIFIED_ONLY"},
        {LimitParam, "DIC_REGULATION_LMIIT_PARAM"},
    };
    const auto key = keys.find(category);
    return key == keys.end() ? "" : StringTableHelper::Get(key->second, true);
}

}  // namespace Norwend::Zoz
