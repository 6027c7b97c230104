/*
 * Splits a text at its commas and keeps empty pieces: "a,,b" gives three, and an empty text gives
 * one empty piece.
 */
#include "AnimationEventReceiver.h"

#include "engine/ComponentType.h"

COMPONENT(AnimationEventReceiver);

std::vector<std::string> AnimationEventReceiver::GetStringLine(const std::string& param) {
    std::vector<std::string> pieces;
    std::size_t start = 0;
    for (std::size_t comma; (comma = param.find(',', start)) != param.npos; start = comma + 1)
        pieces.push_back(param.substr(start, comma - start));
    pieces.push_back(param.substr(start));
    return pieces;
}
