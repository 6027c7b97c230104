#pragma once
#include <algorithm>
#include <string_view>

namespace LocalWorld {

// Whether the name has these letters in it, large or small.
inline bool NameHas(std::string_view name, std::string_view letters) {
    const auto small = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 'a' - 'A') : c; };
    const auto isSame = [&](char a, char b) { return small(a) == small(b); };
    return letters.empty() ||
           std::search(name.begin(), name.end(), letters.begin(), letters.end(), isSame) != name.end();
}

}  // namespace LocalWorld
