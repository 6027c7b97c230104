/*
 * The longer readers behind the lenient parsers: escaped line breaks, dates of a fixed form, and
 * look-ups in an enumeration's list of members. The date reader turns its input into one standard
 * text and leaves the check of the calendar to DateTime::Parse. The enumeration helpers take plain
 * lists, so the templates in the header share one copy of them.
 */
#include "StringParseHelper.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Log.h"
#include "engine/TextFormat.h"

namespace Norwend::Zoz {

std::string StringParseHelper::Read_Text(std::string_view line) {
    std::string text;
    for (std::size_t i = 0; i < line.size(); ++i)
        if (line.substr(i, 2) == "\\n") {
            text += '\n';
            // Passes over the "n" too. At the last character substr gives just one, so a lone
            // backslash at the end is kept.
            ++i;
        } else {
            text += line[i];
        }
    return text;
}

DateTime StringParseHelper::Read_DateTimeExact(std::string_view line, std::string_view format) {
    // Parts that the format doesn't name keep these values, so a format of hours and minutes gives
    // a time on the first day of year 1.
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    bool good = line.size() == format.size();
    for (std::size_t i = 0; good && i < format.size();) {
        // The end of a run of the same letter: "yyyyMMdd" is split at 4, 6 and 8.
        const std::size_t end = std::min(format.find_first_not_of(format[i], i), format.size());
        int* const part = format[i] == 'y'   ? &year
                          : format[i] == 'M' ? &month
                          : format[i] == 'd' ? &day
                          : format[i] == 'H' ? &hour
                          : format[i] == 'm' ? &minute
                          : format[i] == 's' ? &second
                                             : nullptr;
        const std::string_view piece = line.substr(i, end - i);
        // A part must be all digits, which also keeps out signs and blanks; anything else must
        // equal the format's own characters.
        good = part ? piece.find_first_not_of("0123456789") == piece.npos : piece == format.substr(i, end - i);
        if (part)
            *part = Read_int(piece);
        i = end;
    }
    char text[40];
    // The remainders keep each number to its width in the text.
    std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d", year % 10000, month % 100, day % 100, hour % 100,
                  minute % 100, second % 100);
    const auto time = good ? DateTime::Parse(text) : std::nullopt;
    if (!time)
        throw std::invalid_argument("not a date of the form " + std::string(format));
    return *time;
}

bool StringParseHelper::IsDefined(std::span<const NorwendData::EnumValue> values, std::int32_t number) {
    return std::any_of(values.begin(), values.end(),
                       [&](const auto& v) { return static_cast<std::int32_t>(v.value) == number; });
}

std::optional<std::int64_t> StringParseHelper::FindName(std::span<const NorwendData::EnumValue> values,
                                                        std::string_view name) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
    // Compared as unsigned, so a negative value ranks behind the positive ones.
    const NorwendData::EnumValue* best = nullptr;  // the smallest value among the members of that name
    for (const auto& known : values) {
        const std::string_view other = known.name;
        // Compares the lengths too, so the beginning of a name doesn't match.
        if (std::equal(other.begin(), other.end(), name.begin(), name.end(),
                       [&](char a, char b) { return lower(a) == lower(b); }) &&
            (!best || static_cast<std::uint64_t>(known.value) < static_cast<std::uint64_t>(best->value)))
            best = &known;
    }
    return best ? std::optional(best->value) : std::nullopt;
}

void StringParseHelper::WarnUndefined(std::string_view type, std::int32_t number) {
    Log::Warning(
        FormatText("{0}に{1}は定義されていませんでした。defaultValueを返却しますが、元データの修正をお願いします。",
                   type, number));
}

}  // namespace Norwend::Zoz
