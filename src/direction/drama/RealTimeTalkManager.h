#pragma once
#include <cstdint>

class NorwendObjectData;

// What characters say in the course of the game.
struct RealTimeTalkManager {
    static void Request(std::uint32_t kind, NorwendObjectData& speaker, bool isForcedPlay);
    static void Request(std::uint32_t kind, std::uint32_t talkCode, bool isForcedPlay);  // of a series of persons
};
