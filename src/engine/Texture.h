#pragma once
#include <string>
#include <vector>

#include "Assets.h"

// A picture: out of a file, which is unpacked when somebody first looks at it, or made in memory.
class Texture : public Asset {
public:
    explicit Texture(std::string file) : file_(std::move(file)) {}
    Texture(int width, int height, std::vector<std::uint32_t> pixels)
        : width_(width), height_(height), pixels_(std::move(pixels)) {}

    int Width() const;  // 0 when the file can't be read
    int Height() const;
    const std::vector<std::uint32_t>& Pixels() const;  // 0xAARRGGBB, row by row from the top left

    // Pictures that move: the next one, of the same size.
    void SetPixels(std::vector<std::uint32_t> pixels);
    int Changes() const { return changes_; }

private:
    void Unpack() const;
    mutable std::string file_;  // empty once it is unpacked
    mutable int width_ = 0, height_ = 0;
    mutable std::vector<std::uint32_t> pixels_;
    int changes_ = 0;
};

// The picture of a sprite, "Sprites/atlas/name.png" among the assets; null when there is none.
Shared<Texture> FindSprite(const std::string& atlas, const std::string& name);
