#include "Spoils.h"

#include "localworld/Bonuses.h"
#include "localworld/Chapters.h"
#include "localworld/Fight.h"
#include "localworld/Levels.h"
#include "localworld/OwnFlags.h"
#include "masterdata/CharacterData.h"
#include "masterdata/Rows.h"
#include "protocol/bonus_value_struct.h"
#include "protocol/drama_struct.h"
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

// What a battle brings, and then whatever makes it more.
static std::vector<bonus_value_struct> With(const std::vector<Bonus>& bonuses, std::uint32_t value) {
    std::vector<bonus_value_struct> all{{.basevalue = value, .bonusrate = 1}};
    for (const Bonus& one : bonuses)
        all.push_back({.bonusrate = 1 + one.percent / 100, .bonusitemcode = one.because});
    return all;
}
static std::uint32_t Sum(const std::vector<bonus_value_struct>& values) {
    auto sum = static_cast<float>(values.front().basevalue);  // clients reckon so, too
    for (const auto& value : values)
        sum *= value.bonusrate;
    return static_cast<std::uint32_t>(sum);
}
// What a victory brings only in part, in percent, is there as soon as it is whole.
static std::uint32_t WholeNow(float percent, Player& player) {
    const std::uint32_t before = player.belongings.flags[OwnFlags::kDone][quest_clear_type::battle_count_win];
    const auto brought = [percent](std::uint32_t victories) {
        return static_cast<std::uint32_t>(static_cast<float>(victories) * percent / 100);
    };
    return brought(before + 1) - brought(before);
}

// A beast of a kind that the player doesn't have yet, who follows him out of each tenth battle, and sooner with boosts.
static std::uint64_t Follower(const Fight::Kinds& felled, const Player& player) {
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

static constexpr std::uint64_t kHoneyCake = 8000000006;

static std::vector<result_item_struct> ChestFor(Player& player, const Fight& fight, float percentMore) {
    constexpr std::uint64_t kPearl = 2000000008;
    constexpr std::int64_t kPearlEvery = 3;  // victories, from the first one on
    std::vector<result_item_struct> chest{{kHoneyCake, 2}};
    for (const auto& [kind, count] : fight.Felled())
        if (const std::uint64_t spoils = SpoilsOf(kind))
            chest.push_back({spoils, count});
    if (player.belongings.flags[OwnFlags::kDone][quest_clear_type::battle_count_win] % kPearlEvery == 0)
        chest.push_back({kPearl, 1});
    for (auto& [code, count] : chest)
        count += WholeNow(static_cast<float>(count) * percentMore, player);
    if (fight.plan.isLesson)  // the next lesson is about weapons
        chest.insert(chest.begin(), {BetterSwordFor(player), 1});
    return chest;
}

std::uint64_t GiveSpoils(Player& player, const Fight& fight, std::uint64_t joining) {
    constexpr std::uint32_t kOfALevel = 8;  // so that ten fights make somebody of a beginner
    constexpr float kFollows = 10;          // percent
    const auto bonuses = [&](Spoils what) {
        return BonusesFor(what, player, fight.LeaderOf(player.id), fight.plan.oursHave);
    };
    const std::uint32_t experience = fight.Levels() * kOfALevel;
    const auto learnt = With(bonuses(Spoils::Experience), experience);
    const auto coins = With(bonuses(Spoils::Gold), 300 + experience);
    const auto taught = Teach(player, fight, Sum(learnt));
    const auto chest = ChestFor(player, fight, SumOf(bonuses(Spoils::Things)));
    const std::vector<result_item_struct> ofCompany(fight.HasCompany(player.id) ? 1 : 0, {kHoneyCake, 1});
    player.belongings.Give(kGold, Sum(coins));
    for (const auto& things : {chest, ofCompany})
        for (const auto& [code, count] : things)
            player.belongings.Give(code, count);
    if (!joining && !fight.plan.isLesson && WholeNow(kFollows + SumOf(bonuses(Spoils::Followers)), player))
        joining = Follower(fight.Felled(), player);
    characterinformation_struct follower;
    if (joining) {
        follower.code = joining;
        follower.level.level = 1;
    }
    player.sender.A2C_battle_result_win(0, learnt, coins, chest, ofCompany, {}, taught, {}, follower, {});
    return joining;
}

}  // namespace LocalWorld
