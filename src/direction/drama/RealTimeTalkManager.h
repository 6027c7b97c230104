#pragma once
#include <cstdint>

class NorwendObjectData;

// What characters say in the course of the game.
struct RealTimeTalkManager {
    static void Request(std::uint32_t kind, NorwendObjectData& speaker, bool isForcedPlay);
};
