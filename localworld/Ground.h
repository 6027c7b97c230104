#pragma once
#include <cstdint>

namespace LocalWorld {

// The ground of this world's maps, as developers have measured it.
namespace Ground {

// How high it lies in a block; `usual` where nobody knows.
float HeightAt(std::uint32_t area, std::uint32_t block, float x, float z, float usual);
bool CarriesPlayers(std::uint32_t area, std::uint32_t block, float x, float z);  // as far as anybody knows
bool CarriesFighters(std::uint32_t mapCode, float x, float z);                   // of a map where battles are fought

}  // namespace Ground

}  // namespace LocalWorld
