#pragma once
#include <string>
#include <string_view>

namespace Utf8 {

bool IsValid(std::string_view text);
// Every malformed sequence becomes one U+FFFD.
std::string Repair(std::string_view text);
// Reads the character at `at` and moves behind it. Malformed bytes give U+FFFD.
char32_t Next(std::string_view text, std::size_t& at);
void Append(std::string& text, char32_t character);
std::string_view Prefix(std::string_view text, int characters);
// What the player's limits count: characters above U+FFFF are two.
std::size_t Utf16Length(std::string_view text);
// The longest start of the text that has no more UTF-16 units.
std::string_view Utf16Prefix(std::string_view text, std::size_t units);

}  // namespace Utf8
