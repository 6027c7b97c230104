#include "NamedCodes.h"

#include <algorithm>

#include "engine/ParseText.h"

namespace QuorveZodo {

// The list is the source text of the members: "Success, Failure, UnauthorizedClient".
static std::vector<std::string_view> Split(std::string_view list) {
    auto names = SplitText(list, ',');
    std::transform(names.begin(), names.end(), names.begin(), &TrimText);
    return names;
}

std::string NameAt(std::string_view list, int index) {
    const auto names = Split(list);
    const auto place = static_cast<std::size_t>(index);
    return place < names.size() ? std::string(names[place]) : std::to_string(index);
}

std::optional<int> IndexOf(std::string_view list, std::string_view name) {
    const auto names = Split(list);
    for (std::size_t i = 0; i < names.size(); ++i)
        if (names[i] == name)
            return static_cast<int>(i);
    return std::nullopt;
}

std::string ToCodeName(std::string name) {
    for (char& c : name)
        c = c == '/' ? '_' : c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c;
    return name;
}

}  // namespace QuorveZodo
