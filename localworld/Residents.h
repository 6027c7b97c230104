#pragma once
#include <algorithm>
#include <cstdint>
#include <iterator>

namespace LocalWorld {

// People of this world whom nobody plays. Who is alone in it can still look at others, and travel with them.
struct Resident {
    std::uint32_t id;
    const char *name, *party;  // which he leads
    std::uint32_t level;
};
inline constexpr Resident kResidents[] = {
    {501, "Elowen", "Along the river", 12}, {502, "Corwin", "Big game", 31}, {503, "Maris", "Slowly, with tea", 7}};
inline constexpr Resident kStroller{504, "Rowan", "", 9};  // goes about alone

// Trades beasts with everybody, and has an opinion of each.
inline constexpr Resident kIlse{513, "Ilse", "", 28};

// They stay at home, in the guilds of this world.
inline constexpr Resident kGuildPeople[] = {{505, "Hesper", "", 26}, {506, "Odran", "", 18},  {507, "Brannoc", "", 34},
                                            {508, "Liesel", "", 11}, {509, "Tamsin", "", 40}, {510, "Wilm", "", 22},
                                            {511, "Ysolde", "", 15}, {512, "Fenwick", "", 5}};

inline const Resident* FindResident(std::uint32_t id) {
    for (const Resident* one : {&kStroller, &kIlse})
        if (one->id == id)
            return one;
    const auto isHe = [=](const Resident& one) { return one.id == id; };
    if (const auto found = std::find_if(std::begin(kResidents), std::end(kResidents), isHe);
        found != std::end(kResidents))
        return found;
    const auto found = std::find_if(std::begin(kGuildPeople), std::end(kGuildPeople), isHe);
    return found == std::end(kGuildPeople) ? nullptr : found;
}

// Who lives in a block, beside its ways. Those of area 0 live wherever nobody else does.
struct Home {
    std::uint32_t area, block, id, npc;
    float x, z;
    std::uint32_t direction;
};
inline constexpr Home kHomes[] = {
    // the village
    {101, 1, 2, 2, 7.4f, -6, 250},
    {101, 1, 3, 3, 0.9f, 5.9f, 180},
    {101, 1, 6, 6, -1.6f, 1.4f, 180},
    {101, 1, 11, 101, -14, -10, 40},
    {101, 1, 31, 101, 17, -12, 300},
    // the harbour
    {102, 1, 1, 1, 2.2f, -3.5f, 200},
    {102, 1, 4, 4, -10.9f, 2.8f, 160},
    {102, 1, 5, 5, 5.9f, 2.9f, 200},
    {102, 1, 13, 103, 14, -2, 280},
    // elsewhere
    {0, 1, 4, 4, 4, -2.5f, 260},
    {0, 1, 14, 104, -9, 5, 120},
    {0, 2, 4, 4, 4, -2.5f, 260},
    {0, 2, 12, 102, -9, 5, 120},
};
inline constexpr Home kDungeonHomes[] = {{0, 1, 10, 4, -1, 1.5f, 230},
                                         {0, 1, 21, 101, 8, 6, 200},
                                         {0, 1, 22, 102, 12, -8, 280},
                                         {0, 1, 23, 103, 3, 14, 180}};

}  // namespace LocalWorld
