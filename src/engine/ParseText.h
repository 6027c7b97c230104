#pragma once
#include <charconv>
#include <optional>
#include <string_view>
#include <vector>

// The parts of a text between separators, empty ones too.
std::vector<std::string_view> SplitText(std::string_view text, char separator);
std::string_view TrimText(std::string_view text);  // without the blanks around it

// A number with blanks around it and nothing else, as people write it: fractions may have an exponent and "," between
// digits.
template <class T>
std::optional<T> ParseNumber(std::string_view text);

// The number that begins a text, which is taken off it. `base`: 16 for one of those digits.
template <class T, class... Base>
std::optional<T> TakeNumber(std::string_view& text, Base... base) {
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base...);
    if (error != std::errc())
        return std::nullopt;
    text.remove_prefix(static_cast<std::size_t>(end - text.data()));
    return number;
}
