#pragma once
#include <algorithm>
#include <cmath>

namespace LocalWorld {

// How dangerous battles are: a fight of equals takes half a minute, and whoever only watches loses a third to a half of
// his team's health. A boss beats him, unless his team is far ahead; who uses its skills in time beats the boss.
// StrengthsTest plays such fights, and its table shows what they cost.
struct Strength {
    // For each hero against them: the health of all who come together, and the blows of one who comes alone.
    double health = 0, attack = 0;
    static constexpr double kBoss = 1.4;          // times as strong as others of its level
    static constexpr double kForManyTeams = 2;    // that a raid's boss is made for, whoever fights it just then
    static constexpr double kForACompany = 1.15;  // against many, who make each other stronger

    static double Ahead(double level, double teamLevel) {
        constexpr double kForEachLevel = 1.02, kMost = 25;
        return std::pow(kForEachLevel, std::clamp(level - teamLevel, -kMost, kMost));
    }
    static Strength Of(double level, double teamLevel, double times) {
        constexpr double kHealth = 1800, kGrowth = 45, kAttack = 39;
        const double ahead = Ahead(level, teamLevel) * times;
        // The first ones that a player meets are gentle.
        return {(kHealth + kGrowth * level) * std::min(0.5 + 0.05 * level, 1.0) * ahead,
                kAttack * std::min(0.25 + 0.055 * level, 1.0) * ahead};
    }
    // Each of those who come together hits less hard, so that three are no worse than one who hits until the end.
    // Against several teams they stand as much longer, but hit only a little harder.
    static double ShareOfBlows(double count, double teams) {
        constexpr double kForEachTeam = 0.3;
        return 2 / (count + 1) * (1 + kForEachTeam * (teams - 1));
    }
    // Of his health that a monster's attack may have, which its skills still raise a little: nobody shall fall at once.
    static constexpr double kMostOfAHero = 0.6;
    static constexpr double kOfAPart = 0.2;  // of the health of what it belongs to

    // Another's team, which nobody leads, beside the player's heroes: how many times their health and their blows. The
    // latter grow with heroes, while the former doesn't, so that fights would get shorter and shorter.
    static Strength OfRivals(double level, double teamLevel) {
        constexpr double kUnled = 0.9, kTwiceAsHard = 45;
        const double ahead = Ahead(level, teamLevel), grown = 1 + level / kTwiceAsHard;
        return {ahead * grown, kUnled * ahead / grown};
    }

    // How many times a hero's skill does what its power says: the longer it has to rest, the more. Wounds heal more
    // slowly than they are dealt, and least where everybody is healed at once.
    static float OfSkill(float coolTime, bool heals, bool reachesAll) {
        constexpr float kRest = 10, kHealing = 0.4f, kOfEach = 0.3f;
        return (1 + coolTime / kRest) * (!heals ? 1 : reachesAll ? kOfEach : kHealing);
    }
};

}  // namespace LocalWorld
