#include "ParseText.h"

#include <algorithm>
#include <iterator>
#include <string>

std::vector<std::string_view> SplitText(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (std::size_t at = 0; at <= text.size();) {
        const auto end = std::min(text.find(separator, at), text.size());
        parts.push_back(text.substr(at, end - at));
        at = end + 1;
    }
    return parts;
}

std::string_view TrimText(std::string_view text) {
    constexpr std::string_view kBlanks = " \t\r\n\f\v";
    const auto start = text.find_first_not_of(kBlanks);
    return start == text.npos ? std::string_view() : text.substr(start, text.find_last_not_of(kBlanks) + 1 - start);
}

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    text = TrimText(text);
    if (text.empty())
        return std::nullopt;
    if (text[0] == '+' && text.size() > 1 && text[1] != '-')
        text.remove_prefix(1);
    std::string plain;
    if constexpr (std::is_floating_point_v<T>) {
        if (text.find(',') != text.npos) {
            std::copy_if(text.begin(), text.end(), std::back_inserter(plain), [](char c) { return c != ','; });
            text = plain;
        }
        if (text.find_first_of("nNiIxX") != text.npos)  // only digits make a number here
            return std::nullopt;
    } else if (std::is_unsigned_v<T> && text[0] == '-' && text.find_first_not_of('0', 1) == text.npos &&
               text.size() > 1) {
        return T{0};
    }
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc{} && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
}

template std::optional<std::uint8_t> ParseNumber(std::string_view);
template std::optional<std::int16_t> ParseNumber(std::string_view);
template std::optional<std::uint16_t> ParseNumber(std::string_view);
template std::optional<std::int32_t> ParseNumber(std::string_view);
template std::optional<std::uint32_t> ParseNumber(std::string_view);
template std::optional<std::int64_t> ParseNumber(std::string_view);
template std::optional<std::uint64_t> ParseNumber(std::string_view);
template std::optional<float> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);
