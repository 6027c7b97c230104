#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Sprite;

namespace NorwendData {
struct CardBlessingData;
struct CardBlessingTargetData;
}  // namespace NorwendData

// What lies around the picture of a card, by its rarity.
class UICardFrameTexture : public NorwendBehaviour {
public:
    Bound<Sprite> texture{"texture"};
    Setting<std::vector<std::string>> useRarityTextures{"useRarityTextures"};  // sprites, from one star on
    void SetRarity(std::uint32_t rarity);                                      // others leave it as it is
};

// Whom the blessing of a card helps, and how.
class CardBlessingIcon : public NorwendBehaviour {
public:
    Bound<Sprite> targetSprite{"targetSprite"}, effectSprite{"effectSprite"};
    Setting<std::string> defaultSpriteName{"defaultSpriteName", "none"};

    void SetUp(Ptr<const NorwendData::CardBlessingData> data);
    void SetTargetSprite(Ptr<const NorwendData::CardBlessingTargetData> targetData);
};
