#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// What a file has of a picture. It may be unpacked beside the game.
struct PictureFile {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels;  // 0xAARRGGBB, row by row from the top left

    // One with longer sides than `largest` gets smaller; 0: none does. Throws std::runtime_error with the reason.
    static PictureFile Unpack(std::string_view file, int largest = 0);
};
