#include "Utf8.h"

#include <cstdint>
#include <cstring>

namespace Utf8 {

namespace {

constexpr char32_t kReplacement = 0xFFFD;

struct Decoded {
    char32_t character;
    std::size_t length;  // of the malformed part too
    bool valid;
};

Decoded DecodeAt(std::string_view text, std::size_t at) {
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char lead = byte(at);
    if (lead < 0x80)
        return {lead, 1, true};
    // Lead byte, then the range of the second one: it excludes overlong forms, surrogates and what lies above U+10FFFF.
    std::size_t more;
    unsigned low = 0x80, high = 0xBF;
    char32_t value;
    if (lead >= 0xC2 && lead <= 0xDF) {
        more = 1;
        value = lead & 0x1F;
    } else if (lead >= 0xE0 && lead <= 0xEF) {
        more = 2;
        value = lead & 0x0F;
        if (lead == 0xE0)
            low = 0xA0;
        if (lead == 0xED)
            high = 0x9F;
    } else if (lead >= 0xF0 && lead <= 0xF4) {
        more = 3;
        value = lead & 0x07;
        if (lead == 0xF0)
            low = 0x90;
        if (lead == 0xF4)
            high = 0x8F;
    } else {
        return {kReplacement, 1, false};
    }
    for (std::size_t i = 1; i <= more; ++i) {
        if (at + i >= text.size() || byte(at + i) < low || byte(at + i) > high)
            return {kReplacement, i, false};
        value = value << 6 | (byte(at + i) & 0x3F);
        low = 0x80;
        high = 0xBF;
    }
    return {value, more + 1, true};
}

}  // namespace

bool IsValid(std::string_view text) {
    const auto continues = [&](std::size_t at) { return (text[at] & 0xC0) == 0x80; };
    for (std::size_t at = 0; at < text.size();) {
        std::uint64_t word;
        while (at + 8 <= text.size()) {  // plain ASCII, eight at a time
            std::memcpy(&word, text.data() + at, 8);
            if (word & 0x8080808080808080u)
                break;
            at += 8;
        }
        if (at == text.size())
            break;
        const auto lead = static_cast<unsigned char>(text[at]);
        if (lead < 0x80) {
            ++at;
        } else if (lead > 0xE0 && lead < 0xED && at + 2 < text.size() && continues(at + 1) && continues(at + 2)) {
            at += 3;  // Japanese, almost always
        } else {
            const Decoded decoded = DecodeAt(text, at);
            if (!decoded.valid)
                return false;
            at += decoded.length;
        }
    }
    return true;
}

std::string Repair(std::string_view text) {
    std::string result;
    result.reserve(text.size() + 8);
    for (std::size_t at = 0; at < text.size();) {
        const Decoded decoded = DecodeAt(text, at);
        if (decoded.valid)
            result.append(text.substr(at, decoded.length));
        else
            Append(result, kReplacement);
        at += decoded.length;
    }
    return result;
}

char32_t Next(std::string_view text, std::size_t& at) {
    const Decoded decoded = DecodeAt(text, at);
    at += decoded.length;
    return decoded.character;
}

void Append(std::string& text, char32_t c) {
    const auto add = [&](char32_t byte) { text += static_cast<char>(byte); };
    if (c < 0x80) {
        add(c);
    } else if (c < 0x800) {
        add(0xC0 | c >> 6);
        add(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
        add(0xE0 | c >> 12);
        add(0x80 | (c >> 6 & 0x3F));
        add(0x80 | (c & 0x3F));
    } else {
        add(0xF0 | c >> 18);
        add(0x80 | (c >> 12 & 0x3F));
        add(0x80 | (c >> 6 & 0x3F));
        add(0x80 | (c & 0x3F));
    }
}

std::size_t Utf16Length(std::string_view text) {
    std::size_t units = 0;
    for (std::size_t at = 0; at < text.size();)
        units += Next(text, at) > 0xFFFF ? 2 : 1;
    return units;
}

std::string_view Prefix(std::string_view text, int characters) {
    std::size_t at = 0;
    while (at < text.size() && characters-- > 0)
        Next(text, at);
    return text.substr(0, at);
}

std::string_view Utf16Prefix(std::string_view text, std::size_t units) {
    std::size_t at = 0;
    while (at < text.size()) {
        const std::size_t start = at;
        const std::size_t width = Next(text, at) > 0xFFFF ? 2 : 1;
        if (width > units)
            return text.substr(0, start);
        units -= width;
    }
    return text;
}

}  // namespace Utf8
