#pragma once
#include <charconv>
#include <cstdint>
#include <string_view>
#include <vector>

using Bytes = std::vector<std::uint8_t>;

// "91 cf 00" as bytes.
inline Bytes Hex(std::string_view text) {
    Bytes bytes;
    for (std::size_t i = 0; i + 1 < text.size(); i += 3)
        std::from_chars(text.data() + i, text.data() + i + 2, bytes.emplace_back(), 16);
    return bytes;
}
