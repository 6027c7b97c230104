/*
 * Translates between stored settings and what their controls show, and keeps the value that an
 * option had when last shown or stored.
 */
#include "GameOptions.h"

#include <algorithm>

static constexpr int kShadowQualities[] = {0, 1, 3, 4, 5};  // by choice

static int OptionIndexToShadowQuality(int index) {
    constexpr int kOthers = 3;
    return index >= 0 && index < std::ssize(kShadowQualities) ? kShadowQualities[index] : kOthers;
}
static int ShadowQualityToOptionIndex(int quality) {
    // A stored 2 has no choice and shows as 0, while choice 3 is stored as 4.
    const auto found = std::find(std::begin(kShadowQualities), std::end(kShadowQualities), quality);
    return found == std::end(kShadowQualities) ? 0 : static_cast<int>(found - kShadowQualities);
}
static int Opposite(int value) {
    return value == 0;
}

constinit const GameOption::Mapping GameOption::Same, GameOption::Inverted{&Opposite, &Opposite},
    GameOption::Shadow{&ShadowQualityToOptionIndex, &OptionIndexToShadowQuality};

void GameOption::Show() {
    SetValue(mapping_.shown(read_()));
    before_ = Value();
}
void GameOption::Store() {
    before_ = Value();
    write_(mapping_.stored(before_));
}
