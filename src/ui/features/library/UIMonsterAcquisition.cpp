/*
 * Looks up the beast for a code and rarity and passes its person code to the general acquisition
 * view.
 */
#include "UIMonsterAcquisition.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"

COMPONENT(UIMonsterAcquisition);

using namespace Norwend::Zoz;

void UIMonsterAcquisition::Set(std::uint64_t code, std::uint32_t rarity) {
    const auto beast = CharacterTableHelper::GetBaseCharacterDataByRarity(code, static_cast<std::int32_t>(rarity));
    // OrEmpty stands in when no beast matches, so the rarity label is still set.
    UICardAcquisition::Set(code, rarity, OrEmpty(beast).personCode);
    rarityLabel->text = FormatText(TextOf("DIC_LIBRARY_RARITY_FORMAT"), rarity);
}
