#include "RankLabel.h"

#include "engine/ComponentType.h"
#include "engine/Painter.h"
#include "engine/Texture.h"

COMPONENT(RankLabel);

static constexpr const char* kMedals[] = {"medal1", "medal2", "medal3"};

void RankLabel::OnShown() {
    for (const char* medal : kMedals)  // they have to be drawn first
        FindSprite("Things", medal);
}

void RankLabel::Paint(Painter& painter) const {
    const std::string& words = text;
    const auto digit = words.find_first_of("0123456789");
    if (digit == words.npos || digit != words.find_last_of("0123456789") || words[digit] < '1' || words[digit] > '3')
        return Label::Paint(painter);
    const Rect place = LocalRect();
    const float size = std::min(place.width, place.height);
    painter.DrawSprite("Things", kMedals[words[digit] - '1'],
                       {place.x + (place.width - size) / 2, place.y + (place.height - size) / 2, size, size},
                       {{0, 0}, {0, 1}, {1, 1}, {1, 0}}, {1, 1, 1, Alpha()});
}
