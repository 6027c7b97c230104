#include "Random.h"

#include <random>

static std::uint64_t state = std::random_device()();

void Random::Seed(std::uint64_t seed) {
    state = seed;
}

std::uint64_t Random::Next() {  // splitmix64
    std::uint64_t z = state += 0x9e3779b97f4a7c15u;
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9u;
    z = (z ^ z >> 27) * 0x94d049bb133111ebu;
    return z ^ z >> 31;
}

float Random::Value() {
    constexpr std::uint64_t kSteps = 1 << 24;  // as fine as a float between 0 and 1
    return static_cast<float>(Next() % (kSteps + 1)) / static_cast<float>(kSteps);
}

float Random::Range(float low, float high) {
    return low + (high - low) * Value();
}

// A whole number from low on, one of so many.
static int Pick(int low, std::int64_t count) {
    return count <= 0
               ? low
               : static_cast<int>(low + static_cast<std::int64_t>(Random::Next() % static_cast<std::uint64_t>(count)));
}

int Random::Range(int low, int high) {
    return Pick(low, std::int64_t{high} - low);
}

int Random::Inclusive(int low, int high) {
    return Pick(low, std::int64_t{high} - low + 1);
}
