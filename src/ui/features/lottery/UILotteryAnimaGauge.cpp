#include "UILotteryAnimaGauge.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/LotteryAnimaConvRateData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Shops.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILotteryAnimaGauge);

using namespace Norwend::Zoz;
using namespace Norwend::Models;

// How many a character's next step takes; 0 where there is none.
static std::uint64_t NeededFor(const CharacterInventoryInfo& character, std::uint64_t animaCode) {
    const auto& evolution = OrEmpty(OrEmpty(character.Data).evolution);
    if (!evolution.characterCode) {
        const auto now = character.LimitBreakData(), last = character.MaxLimitBreakData();
        return now && last && now->limitBreakLevel < last->limitBreakLevel ? LimitBreakTableHelper::GetCost(now) : 0;
    }
    for (const auto& cost : EvolutionCostTableHelper::GetEvolutionCostItems(evolution.evolutionCostCode))
        if (cost.itemCode == animaCode)
            return cost.count;
    return 0;
}
static std::uint64_t NeededFor(std::uint64_t animaCode) {
    const std::uint64_t baseCode = DataUtility::CutToken(animaCode);
    if (const auto owned = ItemInventoryModel::Get().GetCharacterFromBase(baseCode))
        return NeededFor(*owned, animaCode);
    const auto character = CharacterTableHelper::GetBaseCharacterData(baseCode);
    const auto rate = character ? LotteryAnimaConvRateTableHelper::GetLotteryAnimaConvRateData(
                                      static_cast<std::uint32_t>(character->rarity))
                                : nullptr;
    return OrEmpty(rate).animaToCharacterCount;
}

void UILotteryAnimaGauge::SetupAnimaGauge(std::uint64_t animaCode, std::uint32_t shownCount) {
    const std::uint64_t needed = NeededFor(animaCode);
    UIUtility::SetActive(animaGauge, needed != 0);
    animaCountLabel->text =
        needed ? FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), shownCount, needed) : AmountText(shownCount);
    if (needed)
        animaGauge->SetValue(std::min(static_cast<float>(shownCount) / static_cast<float>(needed), 1.0f));
}
