#pragma once
#include <string>
#include <string_view>
#include <vector>

// What leaves the device for the developers has a mask in place of tokens and of names that belong to the player.
namespace PrivateText {

void SetWords(std::vector<std::string> words);  // that are his, in place of those before
std::string Mask(std::string_view text);        // also what only looks like a token; from any thread

}  // namespace PrivateText
