#pragma once
#include <cstdint>

// The one source of random numbers. The same seed gives the same game.
namespace Random {

void Seed(std::uint64_t seed);
std::uint64_t Next();
float Value();                       // 0 to 1, both included
float Range(float low, float high);  // both included
int Range(int low, int high);        // without the upper end; low when there is nothing between
int Inclusive(int low, int high);

}  // namespace Random
