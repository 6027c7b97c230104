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

inline const Resident* FindResident(std::uint32_t id) {
    if (id == kStroller.id)
        return &kStroller;
    const auto found =
        std::find_if(std::begin(kResidents), std::end(kResidents), [=](const Resident& one) { return one.id == id; });
    return found == std::end(kResidents) ? nullptr : found;
}

}  // namespace LocalWorld
