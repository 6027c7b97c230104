#include "CardIcons.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/CardBlessingData.h"
#include "masterdata/CardBlessingTargetData.h"
#include "masterdata/lookups/Cards.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardFrameTexture);
COMPONENT(CardBlessingIcon);

using Norwend::Zoz::CardTableHelper;

void UICardFrameTexture::SetRarity(std::uint32_t rarity) {
    if (rarity >= 1 && rarity <= useRarityTextures->size())
        texture->spriteName = useRarityTextures.Get()[rarity - 1];
}

void CardBlessingIcon::SetUp(Ptr<const NorwendData::CardBlessingData> data) {
    if (data)
        SetTargetSprite(CardTableHelper::GetCardBlessingTargetData(data->blessingTargetCode));
    else
        UIUtility::SetActive(targetSprite, false);
    UIUtility::SetSprite(effectSprite, data ? data->effectSpriteName.Str() : "", true);
}

// A single kind of people has a picture; everybody, and all but one kind, have the default one.
void CardBlessingIcon::SetTargetSprite(Ptr<const NorwendData::CardBlessingTargetData> targetData) {
    static const std::vector<std::string> kinds[] = {
        {},
        {"races_icon08", "races_icon01", "races_icon02", "races_icon03", "races_icon04", "races_icon05", "races_icon06",
         "races_icon09", "races_icon10", "races_icon07"},
        {"none", "earth", "water", "fire", "wind", "light", "dark", "origin"},
        {"melee", "m_melee", "bow", "mage", "tank", "heal", "buff", "jammer", "trick"}};
    std::string name = defaultSpriteName;
    if (targetData && targetData->type1 < std::size(kinds) && targetData->reverse1 != 1 &&
        targetData->value1 < kinds[targetData->type1].size())
        name = kinds[targetData->type1][targetData->value1];
    UIUtility::SetSprite(targetSprite, name, true);
}
