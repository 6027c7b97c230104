#pragma once
#include <cstdint>

namespace LocalWorld {

// How many times as much somebody has of each value in a fight, as places of formations and passive skills promise it.
// There is one kind of blows here: what is said of those with magic, or without it, holds for all.
struct Gain {
    float health = 1, attack = 1, defence = 1, pace = 1;
    float wits = 1;  // how long that lasts which he puts on others

    static Gain Of(std::uint32_t effect, double percent);  // an enum_effecttype
    // A passive skill's. Some are only for one people.
    static Gain OfSkill(std::uint32_t code, std::uint64_t character);
};

}  // namespace LocalWorld
