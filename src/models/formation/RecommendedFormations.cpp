/*
 * Draws on a pool of owned characters, the cache, and hands them out slot by slot. The three ways
 * of building sort the pool by battle power and then let a TeamBuilder fill its places, either
 * straight from the strongest or after a table. Adding somebody takes them out of the pool, so the
 * teams of one call share nobody, while another call starts with a new pool. A team is begun only
 * when there is a hero for it.
 */
#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/ArenaDefenseSlotData.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/RecommendFormationDeckData.h"
#include "masterdata/RecommendFormationSlotData.h"
#include "masterdata/lookups/Arena.h"
#include "masterdata/lookups/Battles.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/formation/RecommandCharacterCache.h"
#include "models/inventory/ItemInventoryModel.h"

// Teams that the game puts together for the player.

namespace Norwend::Models {

using Cache = BattleFormationModel::RecommandCharacterCache;
using Character = Cache::Character;

static std::uint32_t PowerOf(const Character& character) {
    return Zoz::BattlePowerUtility::GetCharacterBattlePower(character.get());
}
// The highest value first; equals stay as they were. Each value is worked out once.
template <class F>
static Cache::Characters SortedBy(const Cache::Characters& characters, F value) {
    std::vector<std::pair<std::uint32_t, Character>> ranked;
    for (const auto& character : characters)
        ranked.emplace_back(value(character), character);
    // Only the values are compared, and a stable sort keeps the incoming order for equals: 300,
    // 500, 300 becomes 500, then the first 300, then the second. An earlier sort by power thus
    // settles ties in a later sort by role.
    std::stable_sort(ranked.begin(), ranked.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    Cache::Characters sorted;
    for (auto& [rank, character] : ranked)
        sorted.push_back(std::move(character));
    return sorted;
}

// ---- Who can be chosen

BattleFormationModel::RecommandCharacterCache::RecommandCharacterCache(bool useMonster, const Serials& participated) {
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        if (useMonster || !character->IsMonster)
            candidates_.push_back(character);
    RemoveCharacters(participated);
}
void BattleFormationModel::RecommandCharacterCache::SortByBattlePower() {
    candidates_ = SortedBy(candidates_, PowerOf);
}
bool BattleFormationModel::RecommandCharacterCache::ExistHeroChara() const {
    return std::any_of(candidates_.begin(), candidates_.end(),
                       [](const auto& character) { return !character->IsMonster; });
}
// Takes heroes in the present order of the pool, so they are the strongest only after
// SortByBattlePower. There may be fewer than count.
Cache::Characters BattleFormationModel::RecommandCharacterCache::GetHeroCharacter(std::size_t count, bool remove) {
    Characters heroes;
    for (const auto& character : candidates_)
        if (!character->IsMonster && (!count || heroes.size() < count))
            heroes.push_back(character);
    // Removed in a second pass, because erasing during the loop above would invalidate its
    // iterators.
    if (remove)
        for (const auto& hero : heroes)
            RemoveCharacter(hero);
    return heroes;
}
Cache::Characters BattleFormationModel::RecommandCharacterCache::TryFindCharacterByBaseCode(
    std::uint64_t baseCode) const {
    Characters found;
    for (const auto& character : candidates_)
        if (character->Data && character->Data->baseCharacterCode == baseCode)
            found.push_back(character);
    return found;
}
Character BattleFormationModel::RecommandCharacterCache::GetRecommandRoleCharaSerial(const RoleRates& slotRateDict,
                                                                                     bool chooseHero) const {
    const auto roleOf = [](const Character& character) {
        return static_cast<NorwendData::CharacterRole>(Zoz::OrEmpty(character->Data).roll);
    };
    // An empty pool passes this test and ends in nullptr further down.
    if (!std::all_of(candidates_.begin(), candidates_.end(),
                     [&](const auto& character) { return slotRateDict.Contains(roleOf(character)); }))
        return nullptr;
    // Rate times power decides: a rate of 120 with power 1000 gives 120000 and beats a rate of 100
    // with power 1150. The product is kept in 32 bits, so it has to stay below 4294967296.
    const auto ranked = SortedBy(
        candidates_, [&](const auto& character) { return slotRateDict.Find(roleOf(character)) * PowerOf(character); });
    // Beasts are ranked as well and merely skipped when a hero is wanted.
    const auto best = std::find_if(ranked.begin(), ranked.end(),
                                   [=](const auto& character) { return !chooseHero || !character->IsMonster; });
    return best == ranked.end() ? nullptr : *best;
}

void BattleFormationModel::RecommandCharacterCache::RemoveCharacters(const Serials& serials) {
    std::erase_if(candidates_, [&](const auto& character) { return Contains(serials, character->Serial); });
}
void BattleFormationModel::RecommandCharacterCache::TempRemoveConversionCharacter(std::uint64_t originalBaseCode) {
    // Loops over a copy, since TempRemoveCharacter erases from candidates_.
    const Characters all = candidates_;
    // Code 0 removes nobody; without that test it would match everybody whose own code is 0.
    for (const auto& character : all)
        if (originalBaseCode && Zoz::OrEmpty(character->Data).originalBaseCode == originalBaseCode)
            TempRemoveCharacter(character);
}
void BattleFormationModel::RecommandCharacterCache::TempRemoveCharacter(const Character& character) {
    // Kept once, or restoring would put the same character into the pool twice.
    if (!Contains(tempRemoved_, character))
        tempRemoved_.push_back(character);
    RemoveCharacter(character);
}
void BattleFormationModel::RecommandCharacterCache::RestoreTempRemovedCharacter() {
    // They come back at the end, whatever their power. Sort again before relying on GetFirstChara
    // for the strongest.
    candidates_.insert(candidates_.end(), tempRemoved_.begin(), tempRemoved_.end());
    tempRemoved_.clear();
}

// ---- The teams

namespace {

// Fills one team's record from a pool that it only refers to, so the pool must outlive it.
// Builders that follow one another on the same pool can't choose the same character.
class TeamBuilder {
public:
    TeamBuilder(std::uint32_t formationId, std::uint64_t formationCode, Cache& cache) : cache_(cache) {
        record_.formation_id = formationId;
        record_.formation_code = formationCode;
        record_.slots.resize(BattleFormationTeam::kSlots);
    }

    // The first hero leads. Nobody leaves the place empty.
    void Add(std::uint32_t slot, const Character& character) {
        // Slots count from 1. A number outside the team places nobody, and the character isn't
        // taken from the pool here.
        if (slot < 1 || slot > record_.slots.size())
            return;
        record_.slots[slot - 1] = {record_.formation_id, slot, character ? character->Serial : 0};
        if (!character)
            return;
        cache_.RemoveCharacter(character);
        // Later heroes don't replace the leader: with a beast in slot 1, hero 12 in slot 2 and
        // hero 15 in slot 3, added in that order, 12 leads.
        if (!character->IsMonster && !HasLeader())
            record_.leader_serial = character->Serial;
    }
    // After a table that says who should stand where: somebody by name, or a role. Who is named first may choose first.
    template <class Slots>
    void Fill(const Slots& slots) {
        // The rows are served in table order. Until somebody leads, a role row accepts only
        // heroes; after that the best match may be a beast.
        for (const auto& row : slots)
            Add(row.slotNo, row.baseCharaCode ? Named(row.baseCharaCode)
                                              : cache_.GetRecommandRoleCharaSerial(row.slotRateDict, !HasLeader()));
    }
    BattleFormationTeam Finish() const { return BattleFormationTeam(record_, BattleFormationTeam::kSlots); }

private:
    bool HasLeader() const { return record_.leader_serial != 0; }
    Character Named(std::uint64_t baseCode) {
        // Several owned characters can share a base code; the strongest is taken.
        auto choices = SortedBy(cache_.TryFindCharacterByBaseCode(baseCode), PowerOf);
        // When nobody of that name is left, the first in the pool stands in. Without a leader it
        // has to be the first hero instead, so that the team gets one. Both rely on the pool being
        // sorted.
        if (choices.empty() && HasLeader())
            return cache_.GetFirstChara();
        if (choices.empty())
            choices = cache_.GetHeroCharacter(1, true);
        return choices.empty() ? nullptr : choices.front();
    }

    Cache& cache_;
    BattleFormationTeam::Record record_;
};

}  // namespace

static std::uint64_t OwnFormationOf(std::uint32_t formationGroupCode) {
    Zoz::Rows<BattleFormationModel::FormationData> owned;
    for (const std::uint64_t code : BattleFormationModel::GetBattleFormationModel().OwnBattleFormationList)
        owned.push_back(&Zoz::DatabaseAsset::GetInstance().GetBattleFormationData(code));
    return Zoz::OrEmpty(BattleFormationModel::GetRecommandFormationCode(formationGroupCode, owned)).code;
}
Ptr<const BattleFormationModel::FormationData> BattleFormationModel::GetRecommandFormationCode(
    std::uint32_t formationGroupCode, const Zoz::Rows<FormationData>& ownBattleFormationDataList) {
    // The groups form the outer loop, so an owned formation of the wanted group wins even when a
    // pyramid one comes earlier in the list. The pyramid group is only the fallback, and without
    // either the result is null.
    for (const std::uint32_t group : {formationGroupCode, pyramidFormationGroupId})
        for (const auto& row : ownBattleFormationDataList)
            if (row->formationGroup == group)
                return row;
    return nullptr;
}

BattleFormationModel::Teams BattleFormationModel::AutoCreateRecommandBattleFormationByBP(std::uint32_t requestTeamCount,
                                                                                         bool useMonster) {
    const auto& formation = GetBattleFormationModel().BattleFormationInfo;
    // The new teams take over the formation of the first current team, or 0 when there is none.
    const std::uint64_t code =
        formation && !formation->FormationTeams.empty() ? formation->FormationTeams[0].FormationCode : 0;
    Cache cache(useMonster);
    cache.SortByBattlePower();
    Teams teams;
    // Has to return here, because GetHeroCharacter takes a count of 0 as all heroes.
    if (!requestTeamCount)
        return teams;
    // The leaders are set aside before any team is filled. Otherwise the first team would take the
    // second one's leader as an ordinary member. With heroes of 900, 800 and 700 and two teams,
    // 900 and 800 lead and 700 goes to the first. Fewer heroes than requested teams give fewer
    // teams.
    for (const auto& leader : cache.GetHeroCharacter(requestTeamCount, true)) {
        TeamBuilder team(static_cast<std::uint32_t>(teams.size()) + 1, code, cache);
        team.Add(1, leader);
        // Each team is filled before the next begins, so earlier ones are stronger. Once the pool
        // is empty, the remaining slots get serial 0.
        for (std::uint32_t slot = 2; slot <= BattleFormationTeam::kSlots; ++slot)
            team.Add(slot, cache.GetFirstChara());
        teams.push_back(team.Finish());
    }
    return teams;
}

BattleFormationModel::Teams BattleFormationModel::AutoCreateRecommandBattleFormationForArena(
    const std::vector<std::uint32_t>& deckCodeList, const Serials& excludeCharacterlist, std::uint32_t startIndex,
    bool useMonster) {
    Cache cache(useMonster, excludeCharacterlist);
    cache.SortByBattlePower();
    Teams teams;
    for (const std::uint32_t deck : deckCodeList) {
        // The result can therefore be shorter than deckCodeList; its teams belong to the first
        // decks in the list.
        if (!cache.ExistHeroChara())
            break;
        // Raised before use: a startIndex of 0 gives the first team id 1.
        TeamBuilder team(++startIndex, OwnFormationOf(Zoz::ArenaTableHelper::GetArenaFormationID(deck)), cache);
        team.Fill(Zoz::ArenaTableHelper::GetArenaDefenseSlotData(deck));
        teams.push_back(team.Finish());
    }
    return teams;
}

std::optional<BattleFormationTeam> BattleFormationModel::GetRecommendFormationOrigin(std::uint32_t recommendDeckCode,
                                                                                     const Serials& excludeList,
                                                                                     std::uint32_t formationId) {
    using Helper = Zoz::RecommendFormationTableHelper;
    const auto deck = Helper::GetRecommendFormationDeckData(recommendDeckCode);
    const auto slots = Helper::GetRecommendFormationSlotList(recommendDeckCode);
    // Beasts are always admitted. The pool lasts for this call only, so a caller who wants several
    // teams without overlap passes the serials already used in excludeList.
    Cache cache(true, excludeList);
    if (!deck || slots.empty() || !cache.ExistHeroChara())
        return std::nullopt;
    cache.SortByBattlePower();
    TeamBuilder team(formationId, OwnFormationOf(deck->formationGroupCode), cache);
    team.Fill(slots);
    return team.Finish();
}

}  // namespace Norwend::Models
