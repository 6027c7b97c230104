#pragma once
#include <cstdint>

#include "localworld/Belongings.h"
#include "protocol/characterinformation_struct.h"

namespace LocalWorld {

// What somebody has of each value in a fight, as places of formations, skills and gear promise it. There is one kind of
// blows here: what is said of those with magic, or without it, holds for all.
struct Gain {
    using Hero = Norwend::Network::mission_protocol::characterinformation_struct;
    float moreHealth = 0, moreAttack = 0, moreDefence = 0;  // before that becomes so many times as much:
    float health = 1, attack = 1, defence = 1, pace = 1;
    float wits = 1;  // how long that lasts which he puts on others

    static Gain Of(std::uint32_t effect, double value);  // an enum_effecttype
    // A passive skill's. Some are only for one people.
    static Gain OfSkill(std::uint32_t code, std::uint64_t character);
    static Gain OfHero(const Hero& hero);  // all that he knows and wears
    // Of the costumes that somebody owns for him, whichever he wears.
    static Gain OfWardrobe(const Belongings& owned, std::uint64_t character);

    // Some checkpoints raise a skill of his by a level.
    static Hero WithRaisedSkills(Hero hero);
};

}  // namespace LocalWorld
