#pragma once
#include <cstdint>
#include <optional>
#include <vector>

// What the files of a story tell.
namespace LocalWorld {

// When a scene or, behind 2000000000, a cutscene plays, in minutes of the game's day; none: whenever it is told.
std::optional<std::uint32_t> MinuteOfStory(std::uint64_t code);
std::vector<std::uint32_t> PeopleInScene(std::uint64_t code);  // who come in it, but for the player's own

}  // namespace LocalWorld
