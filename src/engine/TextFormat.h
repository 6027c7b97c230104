#pragma once
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "DateTime.h"

// One value for a place in a text.
class FormatValue {
public:
    FormatValue(std::string_view text) : value_(text) {}
    FormatValue(const char* text) : value_(std::string_view(text ? text : "")) {}
    FormatValue(const std::string& text) : value_(std::string_view(text)) {}
    FormatValue(DateTime time) : value_(time) {}
    FormatValue(bool value) : value_(std::string_view(value ? "True" : "False")) {}
    template <class T>
    requires std::is_floating_point_v<T> FormatValue(T value) : value_(static_cast<double>(value)) {
        if constexpr (std::is_same_v<T, float>)
            single_ = true;
    }
    template <class T>
    requires std::is_integral_v<T> FormatValue(T value) {
        if constexpr (std::is_signed_v<T>)
            value_ = static_cast<std::int64_t>(value);
        else
            value_ = static_cast<std::uint64_t>(value);
    }
    template <class T>
    requires(std::is_convertible_v<const T&, std::string_view>&& std::is_class_v<T> &&
             !std::is_same_v<T, std::string> && !std::is_same_v<T, std::string_view>) FormatValue(const T& text)
        : value_(static_cast<std::string_view>(text)) {}

    void AppendTo(std::string& out, std::string_view format) const;

private:
    std::variant<std::string_view, std::int64_t, std::uint64_t, double, DateTime> value_;
    bool single_ = false;
};

std::string FormatTextWith(std::string_view pattern, std::span<const FormatValue> values);
inline std::string FormatTextWith(std::string_view pattern, std::initializer_list<FormatValue> values) {
    return FormatTextWith(pattern, std::span(values.begin(), values.size()));
}

// Fills the places of a text that players see: "{0}", "{1:#,0}", "{0:d2}", "{0:0.##}", "{0:F1}", "{0:0.##%}",
// "{0:yyyy/MM/dd HH:mm}", "{0:MMM}" for the name of a month or of a date's month; "{{" and "}}" are braces. A place
// without a value, or that can't be read, stays as it is: a mistake in a table of texts never fails.
template <class... T>
std::string FormatText(std::string_view pattern, const T&... values) {
    return FormatTextWith(pattern, {FormatValue(values)...});
}
