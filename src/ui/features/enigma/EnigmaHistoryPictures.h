#pragma once
#include <cstdint>
#include <iterator>

// The pictures (of the atlas Things) for what happens in an Enigma, by enum_enigma_history_icon; empty for what has
// none.
inline const char* EnigmaHistoryPicture(std::uint32_t icon) {
    static constexpr const char* kPictures[] = {"",       "flag",  "people", "crystal", "broken", "claw",  "skull",
                                                "chest",  "coins", "bone",   "potion",  "potion", "cross", "cross",
                                                "scroll", "medal", "sand",   "planks",  "door",   "boots"};
    return icon < std::size(kPictures) ? kPictures[icon] : "";
}
