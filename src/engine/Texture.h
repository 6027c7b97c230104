#pragma once
#include <string_view>
#include <vector>

#include "Maths.h"
#include "Ref.h"

// A picture in memory, such as one that was loaded.
class Texture : public Tracked {
public:
    Texture(int width, int height, std::vector<std::uint32_t> pixels = {})
        : width_(width), height_(height), pixels_(std::move(pixels)) {}
    int Width() const { return width_; }
    int Height() const { return height_; }
    const std::vector<std::uint32_t>& Pixels() const { return pixels_; }  // 0xAARRGGBB, from the top left; may be empty

private:
    int width_, height_;
    std::vector<std::uint32_t> pixels_;
};

// In pixels; zero when there is no such picture.
Vector2 SpriteSize(std::string_view atlas, std::string_view name);
