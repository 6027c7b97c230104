/*
 * Turns the rules of a regulation into single demands and finds out which of them a team fails to
 * meet. The constructor collects the demands once; Judge then gathers the members, checks
 * capacity, rarity and repeated characters, and assigns a separate member to each demand that
 * isn't a ban. That assignment is a bipartite matching by augmenting paths, kept in memberOf_ with
 * one entry per demand. Prepare works the other way round and fills a team with the characters
 * that the demands name.
 */
#include "TeamRegulation.h"

#include <set>

#include "engine/Contains.h"
#include "masterdata/CharacterData.h"
#include "masterdata/RegulationCategoryType.h"
#include "masterdata/RegulationTeamTableData.h"
#include "models/formation/RegulationUtility.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Zoz {

using enum NorwendData::RegulationCategoryType;

// Marks a demand that has no member yet. It is the largest size_t, so it can't be mistaken for an
// index into members_.
static constexpr std::size_t kNobody = ~std::size_t{0};

static bool IsByBase(TeamRegulation::Category category) {
    return category == CharacterBaseCode || category == SpecifiedOnly;
}

TeamRegulation::Team::Team(const Models::BattleFormationTeam& team) : filled(team.FilledSlotCount()) {
    // Empty slots are kept as null, as CollectMembers decides later whether they count.
    for (const auto& slot : team.FormationSlots)
        members.push_back(slot.IsEmpty() ? nullptr : slot.CharacterData());
}

TeamRegulation::TeamRegulation(Rules rules) : rules_(std::move(rules)) {
    // Needs rules_ to be set, since the demands are read from it.
    CollectDemands();
}

Ptr<const NorwendData::RegulationTeamTableData> TeamRegulation::FirstOf(Category category) const {
    for (const auto& rule : rules_)
        if (RegulationUtility::CategoryOf(*rule) == category)
            return rule;
    return nullptr;
}
std::optional<std::uint32_t> TeamRegulation::Capacity() const {
    const auto rule = FirstOf(Category::Capacity);
    if (!rule)
        return std::nullopt;
    // No rule gives nothing, meaning no limit, but a rule without arguments gives 0, meaning no
    // places at all.
    return rule->argument.empty() ? 0 : static_cast<std::uint32_t>(rule->argument.front());
}

// ---- What the rules demand

// Of the characters that a rule names, those that the player owns take the first places.
std::vector<std::uint64_t> TeamRegulation::OwnedSpecified() const {
    // Keeps the order of the rules and of their arguments, which decides who is put first in
    // CollectDemands.
    std::vector<std::uint64_t> owned;
    for (const auto& rule : rules_)
        if (RegulationUtility::CategoryOf(*rule) == SpecifiedOnly && rule->limitedType == RegulationUtility::Include)
            for (const std::uint64_t value : rule->argument)
                if (value && value != RegulationUtility::BlankCode &&
                    Models::ItemInventoryModel::Get().GetCharacterFromBase(value))
                    owned.push_back(value);
    return owned;
}

void TeamRegulation::CollectDemands() {
    const auto owned = OwnedSpecified();
    std::size_t replaced = 0;
    for (const auto& rule : rules_) {
        const auto category = RegulationUtility::CategoryOf(*rule);
        const bool isBan = rule->limitedType != RegulationUtility::Include;
        // Any character serves to probe whether the category has a value to match. Costs and
        // rarities are left out because they are bounds and not something to find a member for.
        const bool hasMember = category != ColosseumCost && category != Rarity &&
                               RegulationUtility::ValueOf(NorwendData::kStart<NorwendData::CharacterData>, category);
        for (std::uint64_t value : rule->argument) {
            if (!hasMember || value == RegulationUtility::BlankCode)
                continue;
            if (IsByBase(category) && !isBan) {
                // The first entries by base code are overwritten with the owned codes, one after
                // another across all such rules; once these run out, entries keep their own value.
                if (replaced < owned.size())
                    value = owned[replaced++];
                baseCodes_.push_back(value);
            }
            if (category == CharacterCode && !isBan)
                codes_.push_back(value);
            // The limit applies to demands_ only. baseCodes_ and codes_ above go on growing, and
            // IsMeant uses them to accept any of the listed characters.
            if (demands_.size() < kMostDemands)
                demands_.push_back({category, value, isBan});
        }
    }
}

void TeamRegulation::Prepare(Models::BattleFormationTeam& team) const {
    std::vector<std::uint32_t> required;
    for (const Demand& demand : demands_)
        if (const auto character = demand.category == CharacterBaseCode && !demand.isBan
                                       ? Models::ItemInventoryModel::Get().GetCharacterFromBase(demand.value)
                                       : nullptr;
            character && !Contains(required, character->Serial))
            required.push_back(character->Serial);
    const std::size_t places = team.FormationSlots.size();
    const std::size_t capacity = std::min<std::size_t>(Capacity().value_or(places), places);
    // The team is overwritten only if the required characters fill it exactly. With a capacity of
    // 3 and three of them, slots 0 to 2 are set and the rest are emptied; with two, the player's
    // choice stays.
    if (!required.empty() && required.size() == capacity) {
        for (std::size_t i = 0; i < places; ++i)
            team.FormationSlots[i].UpdateSerial(i < required.size() ? required[i] : 0);
        for (const std::uint32_t serial : required)
            team.UpdateLeaderSerial(serial, false);
    }
    team.RemoveMemberOfOverCapacity(static_cast<std::uint32_t>(capacity));
}

// ---- Judging

std::vector<TeamRegulation::Category> TeamRegulation::Judge(const Team& team) {
    // Has to come first, as the checks below read members_.
    CollectMembers(team);
    std::vector<Category> broken;
    const auto add = [&](Category category) {
        if (!Contains(broken, category))
            broken.push_back(category);
    };
    // Uses the count of filled slots, because members_ may hold empty places.
    if (const auto most = Capacity(); most && *most < team.filled)
        add(Category::Capacity);
    if (const auto rule = FirstOf(Rarity);
        rule && !rule->argument.empty() && HasMemberAbove(static_cast<std::int32_t>(rule->argument.front())))
        add(Rarity);
    if (FirstOf(IgnoreSameBeast) && HasSameBeast())
        add(IgnoreSameBeast);
    // Starts every judgement from an empty assignment, so the same object can judge one team after
    // another.
    memberOf_.assign(demands_.size(), kNobody);
    for (std::size_t i = 0; i < demands_.size(); ++i) {
        // Demands are met in turn, and a later one may move the member of an earlier one but never
        // leaves that one without.
        demands_[i].isMet = IsMet(i);
        if (!demands_[i].isMet)
            add(demands_[i].category);
    }
    return broken;
}

void TeamRegulation::CollectMembers(const Team& team) {
    // Empty places take part only if every rule allows them; otherwise they are dropped and can't
    // meet a demand.
    const bool mayBeEmpty =
        std::all_of(rules_.begin(), rules_.end(), [](const auto& rule) { return rule->allowEmptyFlag; });
    members_.clear();
    for (const auto& member : team.members)
        if (member || mayBeEmpty)
            members_.push_back(member);
    // Real members go first, so that FindMember tries them before it uses up an empty place.
    std::stable_partition(members_.begin(), members_.end(), [](const auto& member) { return member; });
}

bool TeamRegulation::HasMemberAbove(std::int32_t rarity) const {
    return std::any_of(members_.begin(), members_.end(),
                       [=](const Member& member) { return member && member->rarity > rarity; });
}

bool TeamRegulation::HasSameBeast() const {
    std::set<std::uint64_t> seen;
    return std::any_of(members_.begin(), members_.end(),
                       [&](const Member& member) { return member && !seen.insert(member->baseCharacterCode).second; });
}

bool TeamRegulation::IsMeant(const Demand& demand, const Member& member) const {
    // An empty place meets any wish but never breaks a ban.
    if (!member)
        return !demand.isBan;
    // There is always a value to read, since CollectDemands drops categories that have none.
    const std::uint64_t value = *RegulationUtility::ValueOf(*member, demand.category);
    // Any listed code will do, so what counts is how many members come from the list, not which
    // entry each one matches. Base codes are treated alike once there are as many as kMostDemands.
    if (demand.category == CharacterCode && !demand.isBan)
        return Contains(codes_, value);
    return IsByBase(demand.category) && !demand.isBan && baseCodes_.size() >= kMostDemands ? Contains(baseCodes_, value)
                                                                                           : value == demand.value;
}

bool TeamRegulation::IsMet(std::size_t demand) {
    // A ban needs no member of its own and leaves memberOf_ untouched.
    if (demands_[demand].isBan)
        return std::none_of(members_.begin(), members_.end(),
                            [&](const Member& member) { return IsMeant(demands_[demand], member); });
    std::vector<bool> asked(members_.size());
    return FindMember(demand, asked);
}

// Gives the wish a member, who may be taken from another one that finds a substitute.
bool TeamRegulation::FindMember(std::size_t demand, std::vector<bool>& asked) {
    for (std::size_t member = 0; member < members_.size(); ++member) {
        if (asked[member] || !IsMeant(demands_[demand], members_[member]))
            continue;
        // Each member is tried once per search, which keeps the recursion from going round in
        // circles.
        asked[member] = true;
        const auto holder = std::find(memberOf_.begin(), memberOf_.end(), member);
        // Say demand 0 holds member 0 and could also take member 1, while demand 1 fits member 0
        // only. The call for demand 0 moves it to member 1, and demand 1 then gets member 0. If no
        // substitute is found, nothing has been changed.
        if (holder == memberOf_.end() || FindMember(static_cast<std::size_t>(holder - memberOf_.begin()), asked)) {
            memberOf_[demand] = member;
            return true;
        }
    }
    return false;
}

}  // namespace Norwend::Zoz
