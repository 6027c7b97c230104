/*
 * Shows a rank as a number and as the emblem looked up for it; rank 0 hides the object, though
 * both are still filled in.
 */
#include "UIExplorerRankCell.h"

#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/lookups/ExplorerRanks.h"

COMPONENT(UIExplorerRankCell);

void UIExplorerRankCell::Setup(std::uint32_t explorerRank) {
    GetObject().SetActive(explorerRank != 0);
    UIUtility::SetSprite(emblemSprite, Norwend::Zoz::ExplorerRankTableHelper::GetEmblemName(explorerRank), true);
    numberLabel->text = std::to_string(explorerRank);
}
