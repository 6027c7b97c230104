/*
 * Turns table and server text into numbers, flags, dates and enumeration members, mostly through
 * ParseNumber, with a fallback in place of an error. The families differ in how they treat empty
 * and unreadable text, so changing a reader for its sibling can change results. Read_DateTimeExact
 * is the exception that throws. Enumeration readers need the list of members that belongs to the
 * type.
 */
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/DateTime.h"
#include "engine/ParseText.h"
#include "masterdata/Forward.h"
#include "masterdata/WireType.h"

namespace Norwend::Zoz {

// Lenient readers of values that arrive as text. They never fail: what can't be read gives 0 or the fixed answer.
struct StringParseHelper {
    static std::uint8_t Read_byte(std::string_view line) { return ParseNumber<std::uint8_t>(line).value_or(0); }
    static std::int16_t Read_short(std::string_view line) { return ParseNumber<std::int16_t>(line).value_or(0); }
    static std::uint16_t Read_ushort(std::string_view line) { return ParseNumber<std::uint16_t>(line).value_or(0); }
    // A result of 0 may be a real 0, an empty text or an unreadable one; the nullable readers
    // further down tell at least the empty one apart.
    static std::int32_t Read_int(std::string_view line) { return ParseNumber<std::int32_t>(line).value_or(0); }
    static std::int64_t Read_long(std::string_view line) { return ParseNumber<std::int64_t>(line).value_or(0); }
    static std::uint64_t Read_ulong(std::string_view line) { return ParseNumber<std::uint64_t>(line).value_or(0); }
    static float Read_float(std::string_view line) { return ParseNumber<float>(line).value_or(0); }
    static double Read_double(std::string_view line) { return ParseNumber<double>(line).value_or(0); }

    // The default is for an empty text; one that can't be read is 0.
    static std::uint32_t Read_uint(std::string_view line, std::uint32_t defaultValue = 0) {
        return line.empty() ? defaultValue : ParseNumber<std::uint32_t>(line).value_or(0);
    }
    static bool Read_intbool(std::string_view line, bool defaultValue = false) {
        // The default doesn't cover unreadable text: with a default of true, "" is true but "x" is
        // false. Any number other than 0 is true.
        return line.empty() ? defaultValue : Read_int(line) != 0;
    }
    static std::string Read_Text(std::string_view line);  // "\n" starts a new line

    // This one and the short give nothing for unreadable text as well. The other nullable numbers
    // give nothing only for an empty text, and 0 for one that can't be read.
    static std::optional<std::uint8_t> Read_Nullablebyte(std::string_view line) {
        return ParseNumber<std::uint8_t>(line);
    }
    static std::optional<std::int16_t> Read_Nullableshort(std::string_view line) {
        return ParseNumber<std::int16_t>(line);
    }
    static std::optional<float> Read_Nullablefloat(std::string_view line) { return UnlessEmpty<float>(line); }
    static std::optional<std::int32_t> Read_Nullableint(std::string_view line) {
        return UnlessEmpty<std::int32_t>(line);
    }
    static std::optional<std::uint32_t> Read_Nullableuint(std::string_view line) {
        return UnlessEmpty<std::uint32_t>(line);
    }
    static std::optional<std::int64_t> Read_Nullablelong(std::string_view line) {
        return UnlessEmpty<std::int64_t>(line);
    }
    static std::optional<std::uint64_t> Read_Nullableulong(std::string_view line) {
        return UnlessEmpty<std::uint64_t>(line);
    }
    static std::optional<bool> Read_Nullableintbool(std::string_view line) {
        // Unreadable text is false, not nothing.
        return line.empty() ? std::nullopt : std::optional(Read_int(line) != 0);
    }

    static std::optional<DateTime> Read_DateTime(std::string_view line) {  // Unix seconds
        // Unreadable text counts as 0 seconds and gives the start of 1970; only an empty text
        // gives nothing.
        return line.empty() ? std::nullopt : std::optional(DateTime::FromUnix(Read_int(line)));
    }
    // Here both an empty and an unreadable text depend on what DateTime::Parse accepts.
    static std::optional<DateTime> Read_CSVDateTime(std::string_view line) { return DateTime::Parse(line); }
    // Digits where the format has letters: "yyyyMMddHHmm". Throws std::invalid_argument for anything else.
    static DateTime Read_DateTimeExact(std::string_view line, std::string_view format);

    // A number among the members is taken. Text that isn't a number gives the default silently,
    // while a number that no member has gives it with a warning in the log.
    template <class E>
    static E Read_EnumFromInt(std::string_view value, E defaultValue) {
        // Stops the build for an enumeration without a list of names; otherwise every number would
        // look undefined.
        static_assert(NorwendData::kEnumValues<E>[0].name, "the members of this enumeration aren't known");
        const auto number = ParseNumber<std::int32_t>(value);
        if (!number || IsDefined(NorwendData::kEnumValues<E>, *number))
            return number ? static_cast<E>(*number) : defaultValue;
        WarnUndefined(NorwendData::kEnumName<E>, *number);
        return defaultValue;
    }
    // An unknown name gives the default without a warning. A number written as text isn't a name,
    // so it ends there too.
    template <class E>
    static E Read_EnumFromString(std::string_view value, E defaultValue) {  // any case
        static_assert(NorwendData::kEnumValues<E>[0].name, "the members of this enumeration aren't known");
        const auto found = FindName(NorwendData::kEnumValues<E>, value);
        return found ? static_cast<E>(*found) : defaultValue;
    }

private:
    template <class T>
    static std::optional<T> UnlessEmpty(std::string_view line) {
        // The 0 is put inside the optional, so the caller sees a value and not an absence.
        return line.empty() ? std::nullopt : std::optional(ParseNumber<T>(line).value_or(0));
    }
    static bool IsDefined(std::span<const NorwendData::EnumValue> values, std::int32_t number);
    // Of several members whose names differ only in case, the one with the smallest value,
    // compared as unsigned, wins.
    static std::optional<std::int64_t> FindName(std::span<const NorwendData::EnumValue> values, std::string_view name);
    static void WarnUndefined(std::string_view type, std::int32_t number);
};

}  // namespace Norwend::Zoz
