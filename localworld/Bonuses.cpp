/*
 * Collects what raises one kind of spoils for a player, as a list of percentages with the item
 * that each comes from. ReasonsFor tells which boost types, skill effect and region column belong
 * to that kind; BonusesFor then goes through the player's boosts, the leader's skill, the given
 * passive skills and the items he carries, and adds an entry for each match. SumOf makes one
 * number of them.
 */
#include "Bonuses.h"

#include "engine/Contains.h"
#include "localworld/Players.h"
#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LeaderSkillData.h"
#include "masterdata/MapRegionBuffItemData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/Rows.h"
#include "masterdata/WorldAreaData.h"
#include "protocol/enum_boost_effect_type.h"
#include "protocol/enum_effecttype.h"

namespace LocalWorld {

using Norwend::Network::mission_protocol::enum_effecttype;
using Norwend::Zoz::OrEmpty;
using Boost = Norwend::Network::mission_protocol::enum_boost_effect_type;

namespace {

struct Reasons {
    std::vector<std::uint32_t> boosts;
    std::uint32_t ofSkills = 0;                                     // an enum_effecttype
    // A pointer to the column of the region table to read. It stays null for a kind of spoils that
    // no region raises.
    float NorwendData::MapRegionBuffItemData::*ofRegion = nullptr;  // whose people like what the player carries
};

const Reasons& ReasonsFor(Spoils what) {
    using Region = NorwendData::MapRegionBuffItemData;
    // The entries stand in the order of Spoils, because its value is the index below. A new kind
    // needs its entry at the same position. Things leaves out the region, so its column stays
    // null.
    static const Reasons reasons[] = {
        {{Boost::battle_experience_up, Boost::elite_experience_up, Boost::quorve_buff_experience_up,
          Boost::battle_experience_up_add, Boost::fortune_telling_experience_up, Boost::temporary_buff_experience_up,
          Boost::default_subscription_buff_experience_up, Boost::subscription_1_buff_experience_up},
         enum_effecttype::battlebounty_up_exp,
         &Region::experienceUp},
        {{Boost::battle_gold_up, Boost::elite_gold_up, Boost::quorve_buff_gold_up, Boost::battle_gold_up_add,
          Boost::fortune_telling_gold_up, Boost::temporary_buff_gold_up, Boost::default_subscription_buff_gold_up,
          Boost::subscription_1_buff_gold_up},
         enum_effecttype::battlebounty_up_gold,
         &Region::goldUp},
        {{Boost::item_drop_up, Boost::quorve_buff_item_drop_rate_up, Boost::item_drop_up_add,
          Boost::fortune_telling_item_drop_up},
         enum_effecttype::battlebounty_up_dropbox},
        {{Boost::monster_catch_up, Boost::monster_catch_up_add, Boost::quorve_buff_monster_catch_up,
          Boost::fortune_telling_monster_catch_up, Boost::temporary_buff_monster_catch_up,
          Boost::default_subscription_buff_monster_catch_up, Boost::subscription_1_buff_monster_catch_up},
         enum_effecttype::taimer,
         &Region::monsterCatchUp}};
    return reasons[static_cast<std::size_t>(what)];
}

}  // namespace

std::vector<Bonus> BonusesFor(Spoils what, const Player& player, std::uint64_t leader,
                              const std::vector<std::uint32_t>& skills) {
    const auto& tables = WorldTables();
    const Reasons& reasons = ReasonsFor(what);
    std::vector<Bonus> all;
    for (const auto& boost : player.boosts)
        if (Contains(reasons.boosts, boost.type))
            all.push_back({boost.value, boost.from_item_code});
    const auto skill =
        tables.LeaderSkillTable.Find(OrEmpty(OrEmpty(tables.CharacterTable.Find(leader)).skill).leaderSkillCode);
    // The leader may have no such skill, so the pointer is checked before its effect is read.
    if (skill && skill->effectType == reasons.ofSkills)
        all.push_back({skill->effectValue});
    for (const std::uint32_t code : skills)
        for (const auto& row : tables.PassiveSkillTable.Find(code))
            if (row.effectType == reasons.ofSkills)
                all.push_back({static_cast<float>(row.effectValue)});
    const std::uint32_t region = OrEmpty(tables.WorldAreaTable.Find(player.area)).mapRegionCode;
    // The null check has to come first, since Things has no column to read through. The carried
    // amount only matters as zero or not: three pieces of an item bring the same bonus as one.
    for (const auto& row : tables.PartialData2->MapRegionBuffItemTable)
        if (reasons.ofRegion && row.mapRegionCode == region && row.*reasons.ofRegion > 0 &&
            player.belongings.CountOf(row.itemCode))
            all.push_back({row.*reasons.ofRegion, row.itemCode});
    return all;
}
// Percentages are added, not multiplied: 10 and 20 make 30, not 32. An empty list gives 0.
float SumOf(const std::vector<Bonus>& bonuses) {
    float percent = 0;
    for (const Bonus& one : bonuses)
        percent += one.percent;
    return percent;
}

}  // namespace LocalWorld
