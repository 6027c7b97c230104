/*
 * Compares all explorer ranks by the two favourite limits they have raised, with the given rank
 * marked. The limits of a row are worked out from the rewards of rank 1 up to that row's rank, at
 * the time it is drawn.
 */
#include "UIExplorerRankAcquiredEffectsListWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/ExplorerRankData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/ExplorerRanks.h"

COMPONENT(UIExplorerRankAcquiredEffectsListParamCell);
COMPONENT(UIExplorerRankAcquiredEffectsListWindow);

using namespace Norwend::Zoz;

ExplorerRankEffects::ExplorerRankEffects(std::uint32_t rank) {
    const auto dailyItem =
        GameSettings::Get<std::uint64_t>("NORWEND_FACILITY_HERO_FAVORITE_DAILY_MAX_EXTENSION_ITEM_CODE", 0, "0");
    const auto totalItem =
        GameSettings::Get<std::uint64_t>("NORWEND_FACILITY_HERO_FAVORITE_MAX_EXTENSION_ITEM_CODE", 0, "0");
    // The counts are assigned, not added up, which relies on the list having one total for each
    // item. If an item is not in it, its value stays 0.
    for (const auto& item : ExplorerRankTableHelper::GetTotalRewardItemList(1, rank)) {
        if (item.itemCode == dailyItem)
            daily = item.count;
        if (item.itemCode == totalItem)
            total = item.count;
    }
}

void UIExplorerRankAcquiredEffectsListParamCell::Set(std::uint32_t rank, const ExplorerRankEffects& effects,
                                                     bool isSelected) {
    rankLabel->text = FormatText(TextOf("DIC_EXPLORERRANK_RANK_FORMAT"), rank);
    paramLabel[0].text = FormatText(TextOf("DIC_EXPLORERRANK_VALUE_FORMAT"), effects.daily);
    paramLabel[1].text = FormatText(TextOf("DIC_EXPLORERRANK_VALUE_FORMAT"), effects.total);
    selectSprite->SetActive(isSelected);
}

void UIExplorerRankAcquiredEffectsListWindow::Setup(std::uint32_t rank) {
    std::vector<std::uint32_t> ranks;
    for (const auto& row : AllRows(Tables2().ExplorerRankTable))
        ranks.push_back(row->rank);
    // rank is captured by value, so that a row can still be drawn after Setup has returned.
    rows_.Show(*listTableView, baseParamCell, ranks,
               [=](UIExplorerRankAcquiredEffectsListParamCell& cell, std::uint32_t row) {
                   cell.Set(row, ExplorerRankEffects(row), row == rank);
               });
}
