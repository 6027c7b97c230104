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
    {501, "Elowen", "Along the river", 12}, {502, "Halvar", "Big game", 31}, {503, "Maris", "Slowly, with tea", 7}};
inline constexpr Resident kStroller{504, "Jonna", "", 9};  // goes about alone

// Trades beasts with everybody, and has an opinion of each.
inline constexpr Resident kIlse{513, "Ilse", "", 28};

// They stay at home, in the guilds of this world.
inline constexpr Resident kGuildPeople[] = {{505, "Hesper", "", 26}, {506, "Odran", "", 18},  {507, "Brannoc", "", 34},
                                            {508, "Liesel", "", 11}, {509, "Tamsin", "", 40}, {510, "Wilm", "", 22},
                                            {511, "Ysolde", "", 15}, {512, "Fenwick", "", 5}};

// In each season of duels some lead the list, and the others come one after the other from its end: not the same in
// all.
inline constexpr std::uint32_t DuelScoreOf(const Resident& one, std::uint32_t season) {
    constexpr std::uint32_t kBest = 1360, kStep = 40, kLeast = 20, kApart = 8;
    const bool leads = one.id < kGuildPeople[0].id;
    const std::uint32_t number = one.id - (leads ? kResidents : kGuildPeople)[0].id;
    const std::size_t people = leads ? std::size(kResidents) : std::size(kGuildPeople);
    const auto place = static_cast<std::uint32_t>((number + season) % people);
    return (leads ? kBest - kStep * place : kLeast + kStep * place) + kApart * (season % 3);
}

// Which of the sample's characters he looks like: one of the people, who stand before the beasts.
inline std::size_t LookOf(std::uint32_t resident) {
    constexpr std::size_t kPeople = 7;
    return (resident - kResidents[0].id + 2) % kPeople;
}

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

}  // namespace LocalWorld
