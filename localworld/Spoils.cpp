#include "Spoils.h"

#include "engine/Contains.h"
#include "localworld/Chapters.h"
#include "localworld/Fight.h"
#include "localworld/Levels.h"
#include "localworld/OwnFlags.h"
#include "masterdata/CharacterData.h"
#include "masterdata/Rows.h"
#include "protocol/bonus_value_struct.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_boost_effect_type.h"
#include "protocol/quest_clear_type.h"
#include "protocol/result_character_param_struct.h"
#include "protocol/result_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Than what he has: the innkeeper may have given him one already.
static std::uint64_t BetterSwordFor(const Player& player) {
    constexpr std::uint64_t kIron = 1000001121, kTravel = 1000000001, kSilver = 1000001141;
    const auto& worn = player.belongings.inventory.character.characters.front().equipment;
    const bool hasTravel = player.belongings.CountOf(kTravel) || (!worn.empty() && worn[0].itemcode == kTravel);
    return hasTravel ? kSilver : kIron;
}

// What beasts leave behind, by their kind; 0 for others.
static std::uint64_t SpoilsOf(std::uint64_t kind) {
    static const std::map<std::uint64_t, std::uint64_t> spoils{{610'000'001, 2'000'000'007},   // Mosslings: hearts
                                                               {610'000'002, 2'000'000'004},   // foxes: tails
                                                               {610'000'003, 2'000'000'005},   // crabs: shells
                                                               {610'000'004, 2'000'000'006}};  // hawks: feathers
    const auto found = spoils.find(kind);
    return found == spoils.end() ? 0 : found->second;
}

// What a battle brings, and then each boost that makes it more.
static std::vector<bonus_value_struct> Boosted(std::uint32_t experience, const Player& player) {
    using Effect = enum_boost_effect_type;
    constexpr std::uint32_t kTeach[] = {Effect::battle_experience_up, Effect::elite_experience_up,
                                        Effect::default_subscription_buff_experience_up,
                                        Effect::subscription_1_buff_experience_up};
    std::vector<bonus_value_struct> all{{.basevalue = experience, .bonusrate = 1}};
    for (const auto& boost : player.boosts)
        if (Contains(kTeach, boost.type))
            all.push_back({.bonusrate = 1 + boost.value / 100, .bonusitemcode = boost.from_item_code});
    return all;
}

// A beast of a kind that the player doesn't have yet follows him out of each tenth battle, and sooner with boosts.
static std::uint64_t Follower(const Fight::Kinds& felled, Player& player) {
    using Effect = enum_boost_effect_type;
    constexpr std::uint32_t kDraw[] = {Effect::monster_catch_up, Effect::monster_catch_up_add,
                                       Effect::default_subscription_buff_monster_catch_up,
                                       Effect::subscription_1_buff_monster_catch_up};
    float percent = 10;
    for (const auto& boost : player.boosts)
        if (Contains(kDraw, boost.type))
            percent += boost.value;
    const auto joined = [percent](std::uint32_t battles) {
        return static_cast<std::uint32_t>(static_cast<float>(battles) * percent / 100);
    };
    const std::uint32_t before = player.belongings.flags[OwnFlags::kDone][quest_clear_type::battle_count_win];
    if (joined(before) == joined(before + 1))
        return 0;
    for (const auto& one : felled) {
        const std::uint64_t kind = one.first;
        const auto beast = Norwend::Zoz::FirstRow(WorldTables().CharacterTable, [=](const auto& row) {
            return row.baseCharacterCode == kind && row.isGetCharacter;
        });
        if (beast && !Chapters::HasHero(player, kind))
            return beast->code;
    }
    return 0;
}

static std::vector<result_character_param_struct> Teach(Player& player, const Fight& fight, std::uint64_t experience) {
    std::vector<result_character_param_struct> taught;
    for (const auto& one : fight.HeroesOf(player.id))
        if (auto* hero = player.belongings.FindCharacter(one.characterinfo.serial)) {
            const std::uint64_t before = hero->level.expericence;
            if (const auto data = WorldTables().CharacterTable.Find(hero->code))
                SetExperience(*hero, *data, before + experience);
            taught.push_back({one.baseinformation.battleobjectid, before, hero->level.expericence});
        }
    return taught;
}

static std::vector<result_item_struct> ChestFor(Player& player, const Fight& fight) {
    constexpr std::uint64_t kHoneyCake = 8000000006, kPearl = 2000000008;
    constexpr std::int64_t kPearlEvery = 3;  // victories, from the first one on
    std::vector<result_item_struct> chest{{kHoneyCake, 2}};
    for (const auto& [kind, count] : fight.Felled())
        if (const std::uint64_t spoils = SpoilsOf(kind))
            chest.push_back({spoils, count});
    if (player.belongings.flags[OwnFlags::kDone][quest_clear_type::battle_count_win] % kPearlEvery == 0)
        chest.push_back({kPearl, 1});
    if (fight.plan.isLesson)  // the next lesson is about weapons
        chest.insert(chest.begin(), {BetterSwordFor(player), 1});
    return chest;
}

std::uint64_t GiveSpoils(Player& player, const Fight& fight, std::uint64_t joining) {
    constexpr std::uint32_t kOfALevel = 8;  // so that ten fights make somebody of a beginner
    const std::uint32_t experience = fight.Levels() * kOfALevel, coins = 300 + experience;
    const auto boosted = Boosted(experience, player);
    auto learnt = static_cast<float>(experience);  // clients reckon so, too
    for (const auto& bonus : boosted)
        learnt *= bonus.bonusrate;
    const auto taught = Teach(player, fight, static_cast<std::uint64_t>(learnt));
    const auto chest = ChestFor(player, fight);
    player.belongings.Give(kGold, coins);
    for (const auto& [code, count] : chest)
        player.belongings.Give(code, count);
    if (!joining && !fight.plan.isLesson)
        joining = Follower(fight.Felled(), player);
    characterinformation_struct follower;
    if (joining) {
        follower.code = joining;
        follower.level.level = 1;
    }
    player.sender.A2C_battle_result_win(0, boosted, {{coins, 0, 0, 1, 0}}, chest, {}, {}, taught, {}, follower, {});
    return joining;
}

}  // namespace LocalWorld
