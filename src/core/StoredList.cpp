/*
 * Writes 64-bit numbers as a JSON object with one array member and reads them back.
 */
#include "StoredList.h"

#include <nlohmann/json.hpp>

namespace StoredList {

std::string Write(std::string_view member, const std::vector<std::int64_t>& numbers, bool isSigned) {
    std::string text = "{\"" + std::string(member) + "\":[";
    for (const std::int64_t number : numbers) {
        if (text.back() != '[')
            text += ',';
        // Unsigned numbers travel as the same bits: -1 is written as 18446744073709551615, and
        // Read casts it back to -1.
        text += isSigned ? std::to_string(number) : std::to_string(static_cast<std::uint64_t>(number));
    }
    return text + "]}";
}

std::vector<std::int64_t> Read(std::string_view member, std::string_view text) {
    const auto json = nlohmann::json::parse(text, nullptr, false);
    std::vector<std::int64_t> numbers;
    if (!json.is_object() || !json.contains(member) || !json[std::string(member)].is_array())
        return numbers;
    for (const auto& number : json[std::string(member)]) {
        // One entry that is no integer, such as 1.5 or "3", empties the whole list rather than
        // leaving a gap.
        if (!number.is_number_integer())
            return {};
        numbers.push_back(number.is_number_unsigned() ? static_cast<std::int64_t>(number.get<std::uint64_t>())
                                                      : number.get<std::int64_t>());
    }
    return numbers;
}

}  // namespace StoredList
