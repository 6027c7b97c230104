#pragma once
#include <optional>
#include <string_view>

// What a PNG or JPEG file says of its picture, before anybody unpacks it: small files from outside may hold huge ones.
struct PictureHead {
    unsigned width = 0, height = 0;
    static std::optional<PictureHead> Read(std::string_view file);  // none for any other file
};
