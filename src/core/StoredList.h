#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Lists of numbers as they are stored in preferences: {"target":[3,12]}. A text that can't be read is an empty list.
namespace StoredList {

std::string Write(std::string_view member, const std::vector<std::int64_t>& numbers, bool isSigned);
std::vector<std::int64_t> Read(std::string_view member, std::string_view text);

template <class T>
requires(std::integral<T> || std::is_enum_v<T>) std::string
    ToJson(const std::vector<T>& list, std::string_view member = "target") {
    std::vector<std::int64_t> numbers;
    for (const T value : list)
        numbers.push_back(static_cast<std::int64_t>(value));
    return Write(member, numbers, !std::is_same_v<T, std::uint64_t>);
}

template <class T>
requires(std::integral<T> || std::is_enum_v<T>) std::vector<T> FromJson(std::string_view text,
                                                                        std::string_view member = "target") {
    std::vector<T> list;
    for (const std::int64_t number : Read(member, text))
        list.push_back(static_cast<T>(number));
    return list;
}

}  // namespace StoredList
