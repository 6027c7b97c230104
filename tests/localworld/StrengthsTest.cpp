/*
 * Plays whole LocalWorld battles in simulated time and checks who wins, how long it takes and how
 * much health is left. A test describes a battle as a Case; Prepare resets the signed-in player's
 * belongings to fit it, Play runs the fight and returns an Outcome to compare with expected
 * ranges. The fight hands its delayed actions to a queue, and Play moves the shared clock from one
 * of them to the next, so minutes of battle need no waiting. The other tests hold the master data
 * against the same rules: the power that battles and dungeons ask for, the gains on a hero's page
 * and the percentages in skill descriptions.
 */
#include <cmath>
#include <limits>

#include "GameServersTest.h"
#include "core/constants/UserFlagKey.h"
#include "engine/TextFormat.h"
#include "field/blocks/BlockEvents.h"
#include "localworld/Fight.h"
#include "localworld/Gain.h"
#include "localworld/Levels.h"
#include "localworld/Newcomers.h"
#include "localworld/SampleInventory.h"
#include "localworld/Strength.h"
#include "localworld/WorldTables.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DailyBossAchievedRewardData.h"
#include "masterdata/DailyBossDifficultyData.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/EnigmaData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/login/UserFlagModel.h"
#include "protocol/battle_move_speed_struct.h"
#include "protocol/enum_effecttype.h"
#include "protocol/eunm_battle_ai_mode.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;

namespace {

// Codes in the battle table. Their order matters in one place: the power test takes whatever lies
// from kDailyBoss to kLegend for a boss with a time limit.
constexpr std::uint32_t kMosslings = 1001, kFoxes = 1002, kCrabs = 1003, kHawks = 1004, kRaid = 1106, kDailyBoss = 1301,
                        kWeeklyBoss = 1303, kLegend = 1304, kAreaBoss = 1307, kLowFloor = 1601, kHighFloor = 1610,
                        kArena = 1701;
using LocalWorld::Strength;
using Norwend::Models::UserFlagKey, Norwend::Models::UserFlagModel;
// A hero's code without its last two digits, which hold the evolution: 60'000'000'101 / 100 is
// 600'000'001. Choose looks heroes up by this number.
constexpr std::uint64_t kTraveller = 600'000'001, kRowan = 600'000'002, kMirelle = 600'000'003;
// Each fight starts at this same moment, whatever the real time is.
const DateTime kBegin = DateTime::FromUnix(1'700'000'000);

enum Plays { Watches, ByThemselves, ByHand };  // whether anybody uses skills

// The tables below fill the first four fields by position, as in {"crabs", kCrabs, 3, true}, and
// name later ones in the order of declaration, so moving a field breaks them or silently changes
// their meaning.
struct Case {
    const char* name = "";
    std::uint32_t battle = 0, level = 0;  // the latter of his heroes
    bool isNewcomer = false;              // with three heroes; others have six
    double teams = 0;                     // as in a plan
    bool isForPoints = false;
    double limit = 0;                     // as in a plan, likewise
    bool isHelped = false;                // by another team
    std::uint32_t rivals = 0;             // the level of as many others, who fight in place of the monsters
    std::vector<std::uint64_t> heroes{};  // who goes; empty: the whole team
    std::uint32_t evolutions = 0;         // that each of them has behind him
};
// When a fight ends, Play fills the fields up to points by position; nearest and hasUsedSkill are
// added after the loop, since they are gathered over the whole fight or read from its last state.
struct Outcome {
    bool isWon = false;
    int seconds = 0, left = 0;  // the latter in percent of the team's health
    bool hasHealed = false;
    std::uint64_t points = 0;
    float nearest = 0;          // that the first hero came to a monster, in metres
    bool hasUsedSkill = false;  // one of those beside his face
};

// Plays battles as fast as it can: the clock goes from one thing that happens to the next.
class StrengthsTest : public GameServersTest {
protected:
    // Returns the stored player himself, not a copy, so the next Prepare or Play in the same test
    // overwrites whatever a caller still refers to.
    LocalWorld::Player& Prepare(const Case& played) {
        LocalWorld::Player& player = players.Find(id_);
        player.belongings = {};
        player.belongings.flags.erase(LocalWorld::WorldSetting(UserFlagKey::CategoryPremiumCostume));  // what one buys
        if (played.isNewcomer)
            LocalWorld::LeaveToNewcomer(player.belongings);
        auto& characters = player.belongings.inventory.character.characters;
        for (auto& character : characters) {
            character.level.level = played.level;
            // A hero without so many evolutions in the table keeps his code, as one with an
            // unknown code couldn't be looked up later. With evolutions at 0 nothing changes.
            if (LocalWorld::WorldTables().CharacterTable.Find(character.code + played.evolutions))
                character.code += played.evolutions;
        }
        // Comes last because Choose copies heroes: the copies take over the level and the
        // evolution set above.
        if (!played.heroes.empty())
            Choose(player.belongings, played.heroes);
        return player;
    }
    // As the player's client shows it, once his heroes have evolved as far as they can.
    std::uint32_t PowerOf(const Case& played) {
        constexpr std::uint32_t kOfAWagon = 1'500, kEvolves = 20;
        auto& owned = Prepare(played).belongings;
        const auto& team = owned.teams.formations.front();
        std::uint32_t power = 0;
        // Slots whose serial belongs to none of his heroes add nothing.
        for (const auto& slot : team.slots)
            if (const auto* one = owned.FindCharacter(slot.serial)) {
                // A copy, so that only the reckoning sees the evolved code and the player's own
                // hero stays as Prepare left him.
                auto hero = *one;
                // One evolution for each 20 levels, two at most: level 19 gives 0, level 20 gives
                // 1, level 40 gives 2, and level 60 would give 3 but stays at 2.
                hero.code += std::min(played.level / kEvolves, 2u);
                const Norwend::Models::CharacterInventoryInfo info(hero);
                power += BattlePowerUtility::GetCharacterBattlePower(&info);
            }
        return BattlePowerUtility::GetPartyBattlePower(power, kOfAWagon, team.formation_code);
    }
    // Runs one fight from start to end. The lambdas here capture locals by reference, which works
    // because the queue is emptied or dropped before Play returns. A lesson adds steps that pause
    // the fight and check that nobody is hurt meanwhile.
    Outcome Play(const Case& played, Plays plays, bool isLesson = false) {
        LocalWorld::Player& player = Prepare(played);
        using Mode = eunm_battle_ai_mode;
        // ByHand switches the heroes' own use of skills off as well, so that whatever skill they
        // use comes from PressSkill.
        player.aiMode = plays == ByThemselves ? Mode::use_skill : Mode::no_skill;
        constexpr std::uint32_t kHelper = 500;
        std::optional<Outcome> outcome;
        bool hasHealed = false;
        LocalWorld::FightPlan plan{.code = played.battle,
                                   .teams = played.teams,
                                   .isForPoints = played.isForPoints,
                                   .limit = played.limit,
                                   .isLesson = isLesson};
        if (played.rivals) {
            plan.rivalId = kHelper;
            const auto sample = LocalWorld::SampleInventory().character.characters;
            // Rivals are the first three or six heroes of the sample, as many as the player has
            // himself, so the sample needs at least six. GrowTo then brings each to the level
            // asked for.
            plan.rivals.assign(sample.begin(), sample.begin() + (played.isNewcomer ? 3 : 6));
            for (auto& rival : plan.rivals)
                LocalWorld::GrowTo(rival, played.rivals);
        }
        // Called by the fight when it is over. Setting outcome is what stops the loop below; the
        // time is cut to whole seconds, so 29,900 ms count as 29.
        plan.ends = [&](LocalWorld::Player&, const LocalWorld::Fight& fight, bool isWon) {
            outcome = {isWon, static_cast<int>(fight.Milliseconds() / 1000), Left(fight), hasHealed,
                       fight.Damage(false)};
        };

        if (played.isHelped)
            plan.guests = {kHelper};
        // What is still to happen, sorted by its second since the start. A multimap, because
        // several actions may fall on the same moment; those run in the order in which they were
        // added.
        std::multimap<double, std::function<void()>> soon;
        double now = 0;
        // Counts from the simulated now, not from the start: called at 4.5 with 1.5 seconds, it
        // runs the action at 6. The fight gets it as its timer, and soon and now are declared
        // before the fight so that they outlive it.
        const auto after = [&](double seconds, std::function<void()> action) {
            soon.emplace(now + seconds, std::move(action));
        };
        LocalWorld::Fight fight(player, plan, after);
        // An earlier Play in the same test has left the clock at its own end, so it has to go back
        // before Begin.
        clock.Set(kBegin);
        fight.Begin(player);
        // Puts itself into the queue again each time, so a press follows every 1.5 seconds until
        // the loop stops. It is a std::function because a lambda can't name itself.
        const std::function<void()> press = [&] {
            constexpr double kBetweenTwo = 1.5;
            PressSkill(fight);
            after(kBetweenTwo, press);
        };
        // The first press waits for the opening to pass.
        if (plays == ByHand)
            after(plan.opening, press);
        if (isLesson) {
            // Both order and skill are seconds from the start, as now is still 0 while they are
            // scheduled. With an opening of 3 s, the order would come at 13 and the skill at 19.
            const double order = plan.opening + 10;  // he reads first
            // Until this order nobody may have lost health. Left rounds down, so a single point
            // lost already gives 99 and fails.
            after(order, [&] {
                EXPECT_EQ(Left(fight), 100) << "somebody didn't wait for him";
                fight.Order(id_, {.objectid = HeroesOf(fight)[0].baseinformation.battleobjectid});
            });
            constexpr double kUnderWay = 2, kReads = 10;
            const double skill = order + plan.opening * 2;
            after(skill, [&] { fight.Teach(2); });
            // Two seconds after the skill is taught the health is noted, and ten seconds later it
            // has to be the same; only then does the lesson end and the fight go on.
            after(skill + kUnderWay, [&, left = 0]() mutable {
                left = Left(fight);
                // Here now has moved on, so kReads counts from this step. The inner lambda copies
                // left because the outer one is destroyed once its step is done.
                after(kReads, [&, left] {
                    EXPECT_EQ(Left(fight), left) << "somebody hit him while he read";
                    fight.EndLesson();
                });
            });
        }
        // A fight that hasn't ended after this many simulated seconds counts as lost. That is far
        // beyond the ranges in the tests, so it shows up as a failure there.
        constexpr double kEndless = 600;
        float nearest = std::numeric_limits<float>::max();
        while (!outcome && now < kEndless) {
            // The action is taken out of the queue before it runs, since running it may add
            // others. Something must be queued here as long as the fight goes on.
            const auto next = soon.extract(soon.begin());
            now = next.key();
            // Set before the action runs, so that LocalWorld::Now() inside it, which decides which
            // skills are ready, gives the time of the action.
            clock.Set(kBegin.AddSeconds(now));
            const int before = Left(fight);
            next.mapped()();
            // Healing is seen as a rise of the team's percentage within one step, from 70 to 72
            // for instance. A rise too small to reach the next whole percent goes unnoticed.
            hasHealed |= Left(fight) > before;
            // Measured after each step, which keeps the closest approach of the whole fight rather
            // than the last position.
            nearest = std::min(nearest, DistanceToMonsters(fight));
        }
        Outcome result = outcome.value_or(Outcome{false, static_cast<int>(kEndless), Left(fight)});
        result.nearest = nearest;
        // A skill that still has 0 as the time at which it is ready again counts as unused. Only
        // the first hero is looked at, so tests that ask for this send one hero alone.
        result.hasUsedSkill = std::ranges::any_of(HeroesOf(fight).front().activeskill,
                                                  [](const auto& skill) { return skill.availabletime != 0; });
        return result;
    }

private:
    // Each of them is somebody else, who has learnt a little more.
    static void Choose(LocalWorld::Belongings& owned, const std::vector<std::uint64_t>& heroes) {
        // Replaces the first formation with copies of the heroes asked for, in that order. The
        // originals stay in the inventory but no longer fight.
        auto& characters = owned.inventory.character.characters;
        auto& slots = owned.teams.formations.front().slots;
        slots.clear();
        for (const std::uint64_t base : heroes) {
            // The base has to be among his heroes, as the result is used unchecked. It is copied
            // because push_back below may move the whole vector.
            auto hero = *std::ranges::find_if(characters, [=](const auto& one) { return one.code / 100 == base; });
            const auto number = static_cast<std::uint32_t>(slots.size());
            // Serials from 900 on keep two copies of one hero apart: {kMirelle, kMirelle} become
            // 900 and 901, the second with a default skill code one higher. Slots find their hero
            // by this serial.
            hero.serial = 900 + number;
            hero.defaultskill += number;
            characters.push_back(hero);
            slots.push_back({1, number + 1, hero.serial});
        }
    }
    std::vector<LocalWorld::Fight::Character> HeroesOf(const LocalWorld::Fight& fight) const {
        return fight.HeroesOf(id_);
    }
    // The health of all heroes together in percent of their full health, rounded down: 1,799 of
    // 2,400 gives 74. A 0 therefore means less than one percent.
    int Left(const LocalWorld::Fight& fight) const {
        double left = 0, most = 0;
        for (const auto& hero : HeroesOf(fight)) {
            left += hero.baseinformation.hp;
            most += hero.baseinformation.maxhp;
        }
        return static_cast<int>(100 * left / most);
    }
    float DistanceToMonsters(const LocalWorld::Fight& fight) const {
        // Copied, because the vector that HeroesOf returns is gone after this line.
        const auto hero = HeroesOf(fight).front().baseinformation;
        // Stays at the largest float when there are no monsters, which leaves the minimum that
        // Play keeps unchanged.
        float nearest = std::numeric_limits<float>::max();
        for (const auto& one : fight.Describe(0).objects.monsters) {
            const auto& place = one.baseinformation.position;
            // Distance on the ground; height is left out. With 3 m along x and 4 m along z it is 5
            // m.
            nearest = std::min(nearest, std::hypot(place.x - hero.position.x, place.z - hero.position.z));
        }
        return nearest;
    }
    // As somebody does who looks at the bars: he attacks with whatever is ready, and heals when they need it.
    void PressSkill(LocalWorld::Fight& fight) const {
        // In percent of the whole team, not of one hero: at 74 a healing skill is pressed, at 75
        // an attack.
        constexpr int kHurt = 75;
        const auto helps = [](const auto& skill) {
            return LocalWorld::Fight::Helps(*LocalWorld::WorldTables().SkillTable.Find(skill.skillcode));
        };
        // Healing skills are tried first, then attacks, in both rounds from the first hero on. The
        // first skill that is ready and belongs to a living hero is used and ends the search, so a
        // press uses one skill at most. When nothing fits, nothing happens until the next press.
        for (const bool heals : {true, false})
            for (const auto& hero : HeroesOf(fight))
                for (const auto& skill : hero.activeskill)
                    if (hero.baseinformation.hp && skill.availabletime <= LocalWorld::Now() && helps(skill) == heals &&
                        (!heals || Left(fight) < kHurt))
                        return fight.UseSkill(id_, hero.baseinformation.battleobjectid, skill.skillcode, 0, {});
    }
    // Signs in once for each test, through the players of the base class, which exist before this
    // field is set. All fights of a test are fought by this one account.
    const std::uint32_t id_ = players.accounts.Enter(SignIn())->id;
};

TEST_F(StrengthsTest, ABossIsBeatenByWhoeverUsesSkillsInTime) {
    // These three have names because they need fields that can't be reached by position, and the
    // first two are played both with and without skills.
    const Case together{.name = "an area's boss, together", .battle = kAreaBoss, .level = 9, .isHelped = true};
    const Case raid{
        .name = "a raid", .battle = kRaid, .level = 9, .teams = Strength::kForManyTeams, .isForPoints = true};
    const Case alone{.name = "alone", .battle = kCrabs, .level = 9, .heroes = {kTraveller}};
    // Both ends of a range are allowed. A lost fight has 0 to 0 for what is left, so the team must
    // really have fallen; running out of time gives 600 seconds and fails.
    const struct {
        Case fight;
        Plays plays;
        bool isWon;
        int shortest, longest, least, most;  // seconds, and what he has left in percent
    } cases[] = {
        {{"the first evening", kMosslings, 1, true}, Watches, true, 20, 30, 90, 100},
        {{"foxes on the first evening", kFoxes, 1, true}, Watches, true, 25, 45, 70, 95},
        {{"crabs on the first evening", kCrabs, 3, true}, Watches, true, 25, 50, 50, 80},
        {{"equals", kCrabs, 9}, Watches, true, 25, 40, 50, 70},
        {{"equals", kCrabs, 9}, ByHand, true, 15, 30, 70, 90},
        {{"somebody far stronger", kCrabs, 40}, Watches, true, 5, 20, 90, 100},
        {{"a boss", kDailyBoss, 20}, Watches, false, 40, 90, 0, 0},
        {{"a boss", kDailyBoss, 20}, ByHand, true, 25, 60, 50, 90},
        {{"a boss", kDailyBoss, 20}, ByThemselves, true, 25, 60, 60, 90},
        {{"a boss far ahead", kDailyBoss, 9}, ByThemselves, false, 30, 90, 0, 0},
        {{"a boss far ahead", kDailyBoss, 9}, ByHand, true, 30, 90, 10, 60},
        {{"a boss far behind", kDailyBoss, 40}, Watches, true, 15, 40, 50, 90},
        {together, Watches, false, 30, 90, 0, 0},
        {together, ByHand, true, 30, 90, 50, 90},
        {raid, Watches, false, 30, 90, 0, 0},
        {raid, ByHand, true, 30, 60, 40, 80},
        {alone, Watches, true, 25, 40, 40, 70},
        {{.name = "another's team", .battle = kArena, .level = 9, .rivals = 9}, ByHand, true, 20, 60, 20, 70},
        {{.name = "a better team", .battle = kArena, .level = 9, .rivals = 40}, ByHand, false, 10, 60, 0, 0},
        {{.name = "a weaker team", .battle = kArena, .level = 40, .rivals = 9}, Watches, true, 10, 30, 60, 100},
        {{"a tower's first floor", kLowFloor, 9}, Watches, true, 10, 30, 90, 100},
        {{"a tower's last floor", kHighFloor, 9}, Watches, false, 25, 60, 0, 0},
    };
    // The four checks are made as one, so that a failure prints the whole outcome and the numbers
    // in the table can be adjusted from it.
    for (const auto& [fight, plays, isWon, shortest, longest, least, most] : cases) {
        const Outcome outcome = Play(fight, plays);
        const auto isIn = [](int value, int from, int to) { return from <= value && value <= to; };
        EXPECT_TRUE(outcome.isWon == isWon && isIn(outcome.seconds, shortest, longest) &&
                    isIn(outcome.left, least, most))
            << fight.name << (plays == ByHand ? ", with skills: " : ": ") << (outcome.isWon ? "won" : "lost")
            << " after " << outcome.seconds << " s with " << outcome.left << "%";
    }
}

// Clients show how much power a battle asks for, and warn whoever has less.
TEST_F(StrengthsTest, WhoeverHasThePowerForABattleWinsIt) {
    // For each battle that asks for power, finds the lowest level whose team has that much and
    // lets it fight with skills pressed by hand. This is done for teams of three and of six.
    constexpr std::uint32_t kWar = 1901, kHighest = 60, kOfARaid = 10;  // the last: players
    constexpr double kShortestLimit = 90;                               // of the bosses that leave again
    const MasterData data(kSampleWorld);
    for (const bool isNewcomer : {true, false}) {
        // The search below needs these in ascending order, so power may not fall from one level to
        // the next.
        std::vector<std::uint32_t> powers;  // by level, from 1
        for (std::uint32_t level = 1; level <= kHighest; ++level)
            powers.push_back(PowerOf({.level = level, .isNewcomer = isNewcomer}));
        for (const auto& row : Norwend::Zoz::AllRows(LocalWorld::WorldTables().BattleTable)) {
            // Left out are battles that ask for no power or have no monsters to send, and the two,
            // arena and war, that are excluded by their code.
            if (!row->battlePower || row->waveGroups.empty() || row->code == kArena || row->code == kWar)
                continue;
            // The first level with at least the power asked for. If levels 1 to 3 had 100, 150 and
            // 210, a battle asking for 150 gives index 1, which is level 2. If none had enough,
            // this would be the end and the level 61.
            const auto enough = std::ranges::lower_bound(powers, row->battlePower);
            const bool isRaid = row->joinPlayerNum >= kOfARaid,
                       isBoss = row->code >= kDailyBoss && row->code <= kLegend;
            // A raid is fought at the strength meant for many teams, and a boss under the shortest
            // time limit, so that the power shown is enough even then.
            const Case fight{.battle = row->code,
                             .level = static_cast<std::uint32_t>(enough - powers.begin()) + 1,
                             .isNewcomer = isNewcomer,
                             .teams = isRaid ? Strength::kForManyTeams : 0,
                             .isForPoints = isRaid || isBoss,
                             .limit = isBoss ? kShortestLimit : 0};
            const Outcome outcome = Play(fight, ByHand);
            EXPECT_TRUE(outcome.isWon) << row->code << (isNewcomer ? " with three" : " with six") << " heroes of level "
                                       << fight.level << ": " << outcome.seconds << " s";
        }
    }
}

// Of whoever can be fought in these blocks.
static std::uint32_t MostPower(std::uint32_t area, std::initializer_list<std::uint32_t> blocks) {
    // The highest power that a battle in these blocks asks for. Events other than monsters, and
    // monsters without a battle in the table, are passed over; if nothing remains the result is 0.
    std::uint32_t most = 0;
    // The number of blocks is also part of finding the folder, so the list has to name all blocks
    // of the area, not just some of them.
    for (const std::uint32_t block : blocks)
        for (const auto& entry : BlockEvents::Load(BlockEvents::FolderFor(area, block, blocks.size())))
            if (const auto battle = entry.Type == BlockEventType::MONSTER
                                        ? LocalWorld::WorldTables().BattleTable.Find(entry.EventIndex)
                                        : nullptr)
                most = std::max(most, battle->battlePower);
    return most;
}
TEST_F(StrengthsTest, WhoeverHasThePowerForADungeonBeatsAllOfIt) {
    const MasterData data(kSampleWorld);
    const auto& tables = LocalWorld::WorldTables();
    // The power shown for a dungeon has to be exactly that of its hardest battle. With the test
    // above, which shows that such power wins a battle, this covers each fight inside. Elite
    // dungeons have two blocks, enigmas one.
    for (const auto& dungeon : Norwend::Zoz::AllRows(tables.EliteDungeonTable))
        EXPECT_EQ(dungeon->battlePoint, MostPower(dungeon->locationCode, {1, 2})) << dungeon->name.Str();
    for (const auto& enigma : Norwend::Zoz::AllRows(tables.PartialData->EnigmaTable))
        EXPECT_EQ(enigma->recommendBattlePower, MostPower(enigma->areaCode, {1})) << enigma->name.Str();
}

TEST_F(StrengthsTest, WhoeverHasEvolvedIsStronger) {
    Case fight{.battle = kCrabs, .level = 20};
    const Outcome before = Play(fight, Watches);
    // The only difference between the two fights; level, team and monsters stay the same. Seconds
    // and percent are whole numbers, so the gain must be large enough to show in both.
    fight.evolutions = 1;
    const Outcome after = Play(fight, Watches);
    EXPECT_LT(after.seconds, before.seconds);
    EXPECT_GT(after.left, before.left);
}

// Skills, gear with its runes, accessories, checkpoints and costumes.
TEST_F(StrengthsTest, AFightKeepsWhatAHerosPagePromises) {
    const MasterData data(kSampleWorld);
    constexpr std::uint32_t kSecondWind = 2801, kIronConstitution = 5111, kThickCoat = 5114;
    // A copy of the first hero, which the lines below load with whatever can raise his values.
    auto hero = Prepare({.level = 9, .evolutions = 1}).belongings.inventory.character.characters.front();
    hero.passiveskill.push_back(kSecondWind);
    hero.anima_enhance_checkpoints = {{5, kIronConstitution}, {15, kThickCoat}};
    for (auto& piece : hero.equipment) {
        piece.openslot.normal = {~0ull};
        piece.enhance_level = 2;
        piece.aux_equipment = {{piece.itemcode}};
    }
    hero.accessories = {LocalWorld::SampleAccessory(16'000'000'008, 1), LocalWorld::SampleAccessory(16'000'000'007, 3)};
    hero.accessories[0].experience = 300;  // not all of its abilities work
    hero.individualvalue = {};
    LocalWorld::Belongings owned;
    // The page reads costumes from the client's flags, the fight from the player's belongings.
    // Both get the same value here, otherwise the two sums would differ by the costume.
    UserFlagModel::GetCategory(UserFlagKey::CategoryPremiumCostume)->Flags[1] =
        owned.flags[LocalWorld::WorldSetting(UserFlagKey::CategoryPremiumCostume)][1];
    const Norwend::Models::CharacterInventoryInfo page(hero);
    // The same page without and with the gains. The fight's own reckoning, applied to the first,
    // has to arrive at the second.
    const auto before = page.ParameterInfo(), after = page.AnimaEnhanceInvokedParameterInfo();
    const auto gain = LocalWorld::Gain::OfHero(hero);
    const auto wardrobe = LocalWorld::Gain::OfWardrobe(owned, hero.code);
    // Fixed amounts are added before the rate is applied: 1,000 with 50 more at a rate of 1.1
    // gives 1,155, while the other order would give 1,150.
    const auto kept = [](std::int32_t value, float more, float rate) {
        return (static_cast<float>(value) + more) * rate;
    };
    // Gain counts added defence in units worth 200 points on the page, so 2 of them are 400.
    // Values may differ by 4 because the page rounds to whole numbers.
    constexpr float kRounded = 4, kPointsOfDefence = 200;
    // Makes sure that the gear and skills do something at all; if both sides ignored them, the
    // comparisons below would hold just as well.
    EXPECT_GT(after->Hp, before->Hp + 600);
    EXPECT_NEAR(kept(before->Hp, gain.moreHealth + wardrobe.moreHealth, gain.health), after->Hp, kRounded);
    EXPECT_NEAR(kept(before->PhysicsAttack, gain.moreAttack + wardrobe.moreAttack, gain.attack), after->PhysicsAttack,
                kRounded);
    EXPECT_NEAR(
        kept(before->PhysicsDefense, (gain.moreDefence + wardrobe.moreDefence) * kPointsOfDefence, gain.defence),
        after->PhysicsDefense, kRounded);
}

// Fights divide by some of it, and whoever has no health isn't there.
TEST_F(StrengthsTest, NoSkillTakesAllOfAValue) {
    for (const std::uint32_t effect : {enum_effecttype::rate_hp, enum_effecttype::rate_physics_defence,
                                       enum_effecttype::rate_move_speed, enum_effecttype::rate_intellect}) {
        // Taken as percent, -150 would leave 1 - 1.5 = -0.5 of the value. The smallest of the four
        // rates is checked, so it doesn't matter which of them an effect lowers.
        const auto gain = LocalWorld::Gain::Of(effect, -150);
        EXPECT_GT(std::min({gain.health, gain.defence, gain.pace, gain.wits}), 0) << effect;
    }
}

TEST_F(StrengthsTest, NobodyLosesHisFirstBattle) {
    constexpr double kFarTooStrong = 20;
    const Case tooHard{.battle = kMosslings, .level = 1, .isNewcomer = true, .teams = kFarTooStrong};
    // Shows that the battle is lost without the lesson, so that the win in the next line is owed
    // to the lesson alone. That run also makes the checks inside Play.
    EXPECT_FALSE(Play(tooHard, Watches).isWon);
    EXPECT_TRUE(Play(tooHard, Watches, true).isWon);
}

TEST_F(StrengthsTest, WhoeverHelpsByHimselfHelpsHisOwnSide) {
    const Case noHealer{.battle = kHawks, .level = 9, .heroes = {kTraveller, kRowan}};
    // The first run shows that health doesn't rise by itself while skills are off, so a rise in
    // the second comes from a skill that reached their own side.
    EXPECT_FALSE(Play(noHealer, Watches).hasHealed);
    EXPECT_TRUE(Play(noHealer, ByThemselves).hasHealed);
    // With skills off, two healers still have to bring the monsters down with their usual attack.
    const Case onlyHealers{.battle = kMosslings, .level = 9, .heroes = {kMirelle, kMirelle}};
    EXPECT_TRUE(Play(onlyHealers, Watches).isWon);
}

// Nobody strikes at the air from far away, and everybody has a skill of his own besides.
TEST_F(StrengthsTest, WhoeverIsOwnedGoesToTheMonstersByHimself) {
    constexpr float kArmsLength = 2;
    const auto& tables = LocalWorld::WorldTables();
    for (const auto& owned : LocalWorld::SampleInventory().character.characters) {
        // Each hero goes alone, so that the first hero, whom nearest and hasUsedSkill describe, is
        // the one being tested.
        const Outcome outcome = Play({.battle = kMosslings, .level = 9, .heroes = {owned.code / 100}}, ByThemselves);
        const auto usual = tables.SkillTable.Find(owned.defaultskill);
        // A usual attack whose first action has a bullet may be made from afar; whoever has none
        // must have come within two metres.
        const bool shoots = tables.SkillActionTable.Find(usual->skillActions[0].skillActionCode)->bulletType != 0;
        const std::string name = tables.CharacterTable.Find(owned.code)->name.Str();
        EXPECT_TRUE(outcome.isWon && outcome.hasUsedSkill) << name;
        EXPECT_TRUE(shoots || outcome.nearest < kArmsLength) << name << " stays " << outcome.nearest << " m away";
    }
}

// All of them get the last reward for felling the boss of the week, whoever has come for it.
TEST_F(StrengthsTest, NobodyGetsFewerPointsForHavingGrownOrForHavingAHealer) {
    constexpr std::uint32_t kRewards = 1;
    const auto row = Norwend::Zoz::FirstRow(LocalWorld::WorldTables().DailyBossDifficultyTable,
                                            &NorwendData::DailyBossDifficultyData::battleCode, kWeeklyBoss);
    // The score of the last row is taken for the highest reward, so the rows have to be in
    // ascending order.
    const double lastReward = LocalWorld::WorldTables2().dailyBossAchievedRewardTable.Find(kRewards).back().score;
    Case fight{.battle = kWeeklyBoss, .isForPoints = true, .limit = 120};
    std::uint64_t before = 0;
    for (const std::uint32_t level : {1, 9, 20, 40, 60}) {
        fight.level = level;
        const Outcome outcome = Play(fight, ByHand);
        EXPECT_GE(outcome.points, before) << level;
        // Below level 20 the points only mustn't fall. From 20 on he also has to win, and the
        // damage times the row's rate has to exceed the last reward: at a rate of 0.5, 3,000
        // damage count as 1,500.
        EXPECT_TRUE(level < 20 || (outcome.isWon && row->pointRate * static_cast<double>(outcome.points) > lastReward))
            << level;
        before = outcome.points;
    }
    // The level is still 60 from the loop, and before holds what six heroes scored there. Three
    // have to score exactly the same, however much longer they take.
    fight.isNewcomer = true;  // with three heroes, one of whom heals
    const Outcome few = Play(fight, ByHand);
    EXPECT_EQ(few.points, before) << few.seconds << " s, " << few.left << "%";
}

// Players read what their heroes' skills do, which is more than the same skill does for a monster.
TEST(SkillPower, IsWhatItsPageTells) {
    for (const auto& row : Norwend::Zoz::AllRows(LocalWorld::WorldTables().SkillTable)) {
        const auto& skill = *row;
        const auto action = LocalWorld::WorldTables().SkillActionTable.Find(skill.skillActions[0].skillActionCode);
        const bool helps = skill.selectTargetType == LocalWorld::Melee::kFriends;
        // The first factor of the skill's first action in percent, 1.2 becoming 120. Where the row
        // has a number of its own for the text, that one is told instead.
        const float power = std::round(action->damageParams[0] * 100),
                    told = skill.damageParamText > 0 ? skill.damageParamText : power;
        // With a power of 120 and 180 told, OfSkill has to return about 1.5: anything from 1.475
        // to 1.525 stays within the 3 allowed.
        EXPECT_NEAR(told, power * Strength::OfSkill(skill.coolTime, helps, !action->trackingTarget), 3) << skill.code;
        // The space in front keeps a told 80 from being found inside "180% power".
        EXPECT_NE(skill.description.Str().find(FormatText(" {0}% power", told)), std::string::npos) << skill.code;
    }
}

// For whoever changes Strength.h: --gtest_also_run_disabled_tests --gtest_filter='Strengths*Table'
TEST_F(StrengthsTest, DISABLED_Table) {
    // Checks nothing and only prints: 3 teams, 13 battles and 5 levels make 195 lines with three
    // fights each, 585 in all.
    std::puts("                       level      nobody uses skills | by themselves     | by hand");
    const struct {
        const char* name;
        bool isNewcomer;
        std::vector<std::uint64_t> heroes{};
    } teams[] = {{"alone", false, {kTraveller}}, {"three", true}, {"six", false}};
    for (const auto& [team, isNewcomer, heroes] : teams)
        for (const Case& fight :
             {Case{"Mosslings, 2-3", kMosslings},
              {"foxes, 4-6", kFoxes},
              {"crabs, 6-9", kCrabs},
              {"hawks, 8-12", kHawks},
              {.name = "daily boss, 20", .battle = kDailyBoss, .isForPoints = true},
              {.name = "boss of the week", .battle = kWeeklyBoss, .isForPoints = true},
              {.name = "legend, 40", .battle = kLegend, .isForPoints = true},
              {.name = "area boss, 30", .battle = kAreaBoss, .isHelped = true},
              {.name = "raid, 10", .battle = kRaid, .teams = Strength::kForManyTeams, .isForPoints = true},
              {"first floor, 2", kLowFloor},
              {"tenth floor, 20", kHighFloor},
              {.name = "arena, 9", .battle = kArena, .rivals = 9},
              {.name = "arena, 40", .battle = kArena, .rivals = 40}})
            for (const std::uint32_t level : {1, 3, 9, 20, 40}) {
                std::printf("%-16s %-5s %2u", fight.name, team, level);
                for (const Plays plays : {Watches, ByThemselves, ByHand}) {
                    // The list above leaves level and team open; they are filled into a copy, so
                    // the same entry serves for each level.
                    Case played = fight;
                    played.level = level;
                    played.isNewcomer = isNewcomer;
                    played.heroes = heroes;
                    const Outcome outcome = Play(played, plays);
                    std::printf(" | %s %3d s %3d%%", outcome.isWon ? "won " : "lost", outcome.seconds, outcome.left);
                }
                std::puts("");
            }
}

}  // namespace
