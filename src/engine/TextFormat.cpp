#include "TextFormat.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "ParseText.h"

namespace {

// The digits of a number, rounded to so many behind the point (halves away from zero), without sign or separators.
struct Digits {
    std::string whole, fraction;
    bool negative = false;

    bool IsZero() const { return (whole + fraction).find_first_not_of('0') == std::string::npos; }
};

Digits Split(double value, int decimals, bool single) {
    Digits digits;
    digits.negative = std::signbit(value) && value != 0;
    value = std::fabs(value);
    // Goes by the decimal digits that the number is known for, so that 2.675 rounds as it reads.
    char text[400];
    auto end = single ? std::to_chars(text, text + sizeof text, static_cast<float>(value), std::chars_format::fixed).ptr
                      : std::to_chars(text, text + sizeof text, value, std::chars_format::fixed).ptr;
    const std::string_view all(text, static_cast<std::size_t>(end - text));
    const auto point = all.find('.');
    std::string kept(all.substr(0, point));
    std::string fraction(point == all.npos ? "" : all.substr(point + 1));
    const std::size_t wanted = static_cast<std::size_t>(decimals);
    const bool up = fraction.size() > wanted && fraction[wanted] >= '5';
    fraction.resize(wanted, '0');
    kept += fraction;
    if (up) {
        std::size_t i = kept.size();
        while (i > 0 && kept[i - 1] == '9')
            kept[--i] = '0';
        if (i > 0)
            ++kept[i - 1];
        else
            kept.insert(0, 1, '1');
    }
    digits.whole = kept.substr(0, kept.size() - wanted);
    digits.fraction = kept.substr(kept.size() - wanted);
    digits.negative &= !digits.IsZero();
    return digits;
}

Digits Split(std::int64_t value) {
    const bool negative = value < 0;
    const auto size = negative ? 0 - static_cast<std::uint64_t>(value) : static_cast<std::uint64_t>(value);
    return {std::to_string(size), "", negative};
}

std::string Grouped(std::string whole) {
    for (std::size_t i = whole.size(); i > 3; i -= 3)
        whole.insert(i - 3, ",");
    return whole;
}

// "#,0.0#%" and the like: which digits must stand, which may, and what stands around them.
struct NumberPattern {
    explicit NumberPattern(std::string_view format = {}) {
        bool behindPoint = false, inNumber = false;
        for (char c : format) {
            const bool ofNumber = std::string_view("0#,.").find(c) != std::string_view::npos;
            inNumber |= ofNumber;
            leastWhole += c == '0' && !behindPoint;
            mostDecimals += (c == '0' || c == '#') && behindPoint;
            if (c == '0' && behindPoint)
                leastDecimals = mostDecimals;
            grouped |= c == ',';
            behindPoint |= c == '.';
            percent |= c == '%';
            if (!ofNumber)
                (inNumber ? suffix : prefix) += c;
        }
    }
    int leastWhole = 0, leastDecimals = 0, mostDecimals = 0;
    bool grouped = false, percent = false;
    std::string prefix, suffix;
};

void AppendDigits(std::string& out, Digits digits, const NumberPattern& pattern) {
    digits.whole.erase(0, std::min(digits.whole.find_first_not_of('0'), digits.whole.size()));
    if (digits.whole.size() < static_cast<std::size_t>(pattern.leastWhole))
        digits.whole.insert(0, static_cast<std::size_t>(pattern.leastWhole) - digits.whole.size(), '0');
    while (digits.fraction.size() > static_cast<std::size_t>(pattern.leastDecimals) && digits.fraction.back() == '0')
        digits.fraction.pop_back();
    if (digits.negative)
        out += '-';
    out += pattern.prefix;
    out += pattern.grouped ? Grouped(digits.whole) : digits.whole;
    if (!digits.fraction.empty())
        out += "." + digits.fraction;
    out += pattern.suffix;
}

// One letter and a count: d2, F1, N0. Gives false for a pattern of digits.
bool StandardPattern(std::string_view format, NumberPattern& pattern) {
    const char letter = format.empty() ? '\0' : static_cast<char>(format[0] | 0x20);
    format.remove_prefix(!format.empty());
    const int count = std::min(TakeNumber<int>(format).value_or(-1), 50);
    if (!format.empty())
        return false;
    switch (letter) {
        case 'd':
            pattern.leastWhole = std::max(1, count);
            return true;
        case 'f':
        case 'n':
            pattern.leastWhole = 1;
            pattern.leastDecimals = pattern.mostDecimals = count < 0 ? 2 : count;
            pattern.grouped = letter == 'n';
            return true;
        default:
            return false;
    }
}

// "positive;negative;zero": the part for one of them; the first one serves where its own is missing.
std::string_view Section(std::string_view format, int number) {
    std::string_view rest = format;
    for (; number > 0 && rest.find(';') != rest.npos; --number)
        rest.remove_prefix(rest.find(';') + 1);
    rest = rest.substr(0, rest.find(';'));
    return number > 0 || rest.empty() ? format.substr(0, format.find(';')) : rest;
}

template <class F>
void AppendNumber(std::string& out, std::string_view format, F digitsOf) {
    NumberPattern pattern;
    if (StandardPattern(format, pattern))
        return AppendDigits(out, digitsOf(pattern), pattern);
    pattern = NumberPattern(Section(format, 0));
    Digits digits = digitsOf(pattern);
    if (format.find(';') != format.npos && (digits.IsZero() || digits.negative)) {
        const std::string_view own = Section(format, digits.IsZero() ? 2 : 1);
        pattern = NumberPattern(own);
        const bool saysSign = digits.negative && own.data() != format.data();
        digits = digitsOf(pattern);
        digits.negative &= !saysSign;
    }
    AppendDigits(out, digits, pattern);
}

void AppendPadded(std::string& out, int value, std::size_t width) {
    const std::string digits = std::to_string(value);
    out.append(width > digits.size() ? width - digits.size() : 0, '0');
    out += digits;
}

void AppendMonth(std::string& out, int month) {
    constexpr const char* kNames[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                      "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    if (month >= 1 && month <= 12)
        out += kNames[month - 1];
}

void AppendTime(std::string& out, DateTime time, std::string_view format) {
    if (format.empty())
        format = "yyyy/MM/dd HH:mm:ss";
    for (std::size_t i = 0; i < format.size();) {
        const char letter = format[i];
        const std::size_t end = std::min(format.find_first_not_of(letter, i), format.size());
        const std::size_t count = end - i;
        switch (letter) {
            case 'y':
                AppendPadded(out, count > 2 ? time.Year() : time.Year() % 100, count);
                break;
            case 'M':
                count < 3 ? AppendPadded(out, time.Month(), count) : AppendMonth(out, time.Month());
                break;
            case 'd':
                AppendPadded(out, time.Day(), count);
                break;
            case 'H':
                AppendPadded(out, time.Hour(), count);
                break;
            case 'h':
                AppendPadded(out, (time.Hour() + 11) % 12 + 1, count);
                break;
            case 'm':
                AppendPadded(out, time.Minute(), count);
                break;
            case 's':
                AppendPadded(out, time.Second(), count);
                break;
            default:
                out.append(count, letter);
        }
        i = end;
    }
}

}  // namespace

void FormatValue::AppendTo(std::string& out, std::string_view format) const {
    if (const auto* text = std::get_if<std::string_view>(&value_)) {
        out += *text;
        return;
    }
    if (const auto* time = std::get_if<DateTime>(&value_))
        return AppendTime(out, *time, format);
    const auto* real = std::get_if<double>(&value_);
    const auto* integer = std::get_if<std::int64_t>(&value_);
    const auto* natural = std::get_if<std::uint64_t>(&value_);
    if (format == "MMM" && !real)
        return AppendMonth(out, static_cast<int>(integer ? *integer : static_cast<std::int64_t>(*natural)));
    if (real && (format.empty() || !std::isfinite(*real))) {
        char text[64];
        const auto end = single_ ? std::to_chars(text, text + sizeof text, static_cast<float>(*real)).ptr
                                 : std::to_chars(text, text + sizeof text, *real).ptr;
        out.append(text, end);
        return;
    }
    AppendNumber(out, format.empty() ? "0" : format, [&](const NumberPattern& pattern) {
        if (real)
            return pattern.percent ? Split(*real * 100, pattern.mostDecimals, false)
                                   : Split(*real, pattern.mostDecimals, single_);
        Digits digits = integer ? Split(*integer) : Digits{std::to_string(*natural), "", false};
        digits.whole += pattern.percent ? "00" : "";
        digits.fraction.assign(static_cast<std::size_t>(pattern.mostDecimals), '0');
        return digits;
    });
}

std::string FormatTextWith(std::string_view pattern, std::span<const FormatValue> values) {
    std::string out;
    out.reserve(pattern.size() + 16 * values.size());
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
            out += c;
            ++i;
            continue;
        }
        const std::size_t end = c == '{' ? pattern.find('}', i) : pattern.npos;
        if (end == pattern.npos) {
            out += c;
            continue;
        }
        const std::string_view place = pattern.substr(i + 1, end - i - 1);
        const std::size_t colon = std::min(place.find(':'), place.size());
        std::string_view digits = place.substr(0, colon);
        const auto index = TakeNumber<std::size_t>(digits);
        if (!index || !digits.empty() || *index >= values.size()) {
            out += c;
            continue;
        }
        values[*index].AppendTo(out, place.substr(std::min(colon + 1, place.size())));
        i = end;
    }
    return out;
}
