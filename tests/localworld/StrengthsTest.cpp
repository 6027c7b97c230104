#include "GameServersTest.h"
#include "localworld/Fight.h"
#include "localworld/Newcomers.h"
#include "localworld/WorldTables.h"
#include "masterdata/Records.h"
#include "protocol/battle_move_speed_struct.h"
#include "protocol/eunm_battle_ai_mode.h"

using namespace Norwend::Network::mission_protocol;

namespace {

constexpr std::uint32_t kMosslings = 1001, kFoxes = 1002, kCrabs = 1003, kHawks = 1004, kRaid = 1106, kDailyBoss = 1301,
                        kLegend = 1304, kAreaBoss = 1307, kLowFloor = 1601, kHighFloor = 1610;
constexpr double kForManyTeams = 2.5;
const DateTime kBegin = DateTime::FromUnix(1'700'000'000);

enum Plays { Watches, ByThemselves, ByHand };  // whether anybody uses skills

struct Case {
    const char* name;
    std::uint32_t battle, level;  // the latter of his heroes
    bool isNewcomer = false;      // with three heroes; others have six
    double strength = 1;
    bool isHelped = false;  // by another team
};
struct Outcome {
    bool isWon = false;
    int seconds = 0, left = 0;  // the latter in percent of the team's health
};

// Plays battles as fast as it can: the clock goes from one thing that happens to the next.
class StrengthsTest : public GameServersTest {
protected:
    Outcome Play(const Case& played, Plays plays, bool isLesson = false) {
        LocalWorld::Player& player = players.Find(id_);
        player.belongings = {};
        if (played.isNewcomer)
            LocalWorld::LeaveToNewcomer(player.belongings);
        for (auto& character : player.belongings.inventory.character.characters)
            character.level.level = played.level;
        using Mode = eunm_battle_ai_mode;
        player.aiMode = plays == ByThemselves ? Mode::use_skill : Mode::no_skill;
        std::optional<Outcome> outcome;
        LocalWorld::FightPlan plan{.code = played.battle, .strength = played.strength, .isLesson = isLesson};
        plan.ends = [&](LocalWorld::Player&, const LocalWorld::Fight& fight, bool isWon) {
            outcome = {isWon, static_cast<int>(fight.Milliseconds() / 1000), Left(fight)};
        };

        constexpr std::uint32_t kHelper = 500;
        if (played.isHelped)
            plan.guests = {kHelper};
        std::multimap<double, std::function<void()>> soon;
        double now = 0;
        const auto after = [&](double seconds, std::function<void()> action) {
            soon.emplace(now + seconds, std::move(action));
        };
        LocalWorld::Fight fight(player, plan, after);
        if (played.isHelped)
            fight.AddGuest(kHelper);
        clock.Set(kBegin);
        fight.Begin(player);
        const std::function<void()> press = [&] {
            constexpr double kBetweenTwo = 1.5;
            PressSkill(fight);
            after(kBetweenTwo, press);
        };
        if (plays == ByHand)
            after(plan.opening, press);
        if (isLesson) {
            after(plan.opening,
                  [&] { fight.Order(id_, {.objectid = HeroesOf(fight)[0].baseinformation.battleobjectid}); });
            after(plan.opening * 3, [&] { fight.EndLesson(); });
        }
        constexpr double kEndless = 600;
        while (!outcome && now < kEndless) {
            const auto next = soon.extract(soon.begin());
            now = next.key();
            clock.Set(kBegin.AddSeconds(now));
            next.mapped()();
        }
        return outcome.value_or(Outcome{false, static_cast<int>(kEndless), Left(fight)});
    }

private:
    std::vector<LocalWorld::Fight::Character> HeroesOf(const LocalWorld::Fight& fight) const {
        return fight.HeroesOf(id_);
    }
    int Left(const LocalWorld::Fight& fight) const {
        double left = 0, most = 0;
        for (const auto& hero : HeroesOf(fight)) {
            left += hero.baseinformation.hp;
            most += hero.baseinformation.maxhp;
        }
        return static_cast<int>(100 * left / most);
    }
    // As somebody does who looks at the bars: he attacks with whatever is ready, and heals when they need it.
    void PressSkill(LocalWorld::Fight& fight) const {
        constexpr std::uint32_t kHelps = 2;
        constexpr int kHurt = 75;
        const auto helps = [](const auto& skill) {
            return LocalWorld::WorldTables().SkillTable.Find(skill.skillcode)->selectTargetType == kHelps;
        };
        for (const bool heals : {true, false})
            for (const auto& hero : HeroesOf(fight))
                for (const auto& skill : hero.activeskill)
                    if (hero.baseinformation.hp && skill.availabletime <= LocalWorld::Now() && helps(skill) == heals &&
                        (!heals || Left(fight) < kHurt))
                        return fight.UseSkill(id_, hero.baseinformation.battleobjectid, skill.skillcode, 0, {});
    }
    const std::uint32_t id_ = players.accounts.Enter(SignIn())->id;
};

TEST_F(StrengthsTest, ABossIsBeatenByWhoeverUsesSkillsInTime) {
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
        {{"equals with skills", kCrabs, 9}, ByHand, true, 15, 30, 70, 90},
        {{"somebody far stronger", kCrabs, 40}, Watches, true, 5, 20, 90, 100},
        {{"a boss", kDailyBoss, 20}, Watches, false, 40, 90, 0, 0},
        {{"a boss, with skills", kDailyBoss, 20}, ByHand, true, 25, 60, 50, 90},
        {{"a boss far ahead", kDailyBoss, 9}, ByThemselves, false, 30, 90, 0, 0},
        {{"a boss far ahead, with skills", kDailyBoss, 9}, ByHand, true, 30, 90, 10, 60},
        {{"a boss far behind", kDailyBoss, 40}, Watches, true, 15, 40, 50, 90},
        {{"an area's boss, together", kAreaBoss, 9, false, 1, true}, Watches, false, 30, 90, 0, 0},
        {{"an area's boss, together and with skills", kAreaBoss, 9, false, 1, true}, ByHand, true, 30, 90, 20, 70},
        {{"a raid's boss", kRaid, 9, false, kForManyTeams}, ByHand, false, 30, 90, 0, 0},
        {{"a tower's first floor", kLowFloor, 9}, Watches, true, 10, 30, 90, 100},
        {{"a tower's last floor", kHighFloor, 9}, Watches, false, 25, 60, 0, 0},
    };
    for (const auto& [fight, plays, isWon, shortest, longest, least, most] : cases) {
        const Outcome outcome = Play(fight, plays);
        const auto isIn = [](int value, int from, int to) { return from <= value && value <= to; };
        EXPECT_TRUE(outcome.isWon == isWon && isIn(outcome.seconds, shortest, longest) &&
                    isIn(outcome.left, least, most))
            << fight.name << ": " << (outcome.isWon ? "won" : "lost") << " after " << outcome.seconds << " s with "
            << outcome.left << "%";
    }
}

TEST_F(StrengthsTest, NobodyLosesHisFirstBattle) {
    constexpr double kFarTooStrong = 5;
    const Case tooHard{"", kMosslings, 1, true, kFarTooStrong};
    EXPECT_FALSE(Play(tooHard, Watches).isWon);
    EXPECT_TRUE(Play(tooHard, Watches, true).isWon);
}

// For whoever changes Strength.h: --gtest_also_run_disabled_tests --gtest_filter='Strengths*Table'
TEST_F(StrengthsTest, DISABLED_Table) {
    std::puts("                       level      nobody uses skills | by themselves     | by hand");
    for (const bool isNewcomer : {true, false})
        for (const auto& [name, battle, strength] : {std::tuple{"Mosslings, 2-3", kMosslings, 1.0},
                                                     {"foxes, 4-6", kFoxes, 1.0},
                                                     {"crabs, 6-9", kCrabs, 1.0},
                                                     {"hawks, 8-12", kHawks, 1.0},
                                                     {"daily boss, 20", kDailyBoss, 1.0},
                                                     {"legend, 40", kLegend, 1.0},
                                                     {"area boss, 30", kAreaBoss, 1.0},
                                                     {"raid, 10", kRaid, kForManyTeams},
                                                     {"first floor, 2", kLowFloor, 1.0},
                                                     {"tenth floor, 20", kHighFloor, 1.0}})
            for (const std::uint32_t level : {1, 3, 9, 20, 40}) {
                std::printf("%-16s %s %2u", name, isNewcomer ? "three" : "six  ", level);
                for (const Plays plays : {Watches, ByThemselves, ByHand}) {
                    const Outcome outcome =
                        Play({name, battle, level, isNewcomer, strength, battle == kAreaBoss}, plays);
                    std::printf(" | %s %3d s %3d%%", outcome.isWon ? "won " : "lost", outcome.seconds, outcome.left);
                }
                std::puts("");
            }
}

}  // namespace
