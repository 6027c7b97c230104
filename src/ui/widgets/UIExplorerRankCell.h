#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class Sprite;

// The emblem and number of an explorer's rank.
class UIExplorerRankCell : public NorwendBehaviour {
public:
    void Setup(std::uint32_t explorerRank);  // 0: it isn't known, and nothing is seen

private:
    Bound<Label> numberLabel{"numberLabel"};
    Bound<Sprite> emblemSprite{"emblemSprite"};
};
