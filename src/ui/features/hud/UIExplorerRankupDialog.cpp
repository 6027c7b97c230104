/*
 * Presents a rise in explorer rank with the old and new rank, the rewards gained and an effect.
 */
#include "UIExplorerRankupDialog.h"

#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "masterdata/ExplorerRankData.h"
#include "masterdata/lookups/ExplorerRanks.h"
#include "models/hud/ProfileModel.h"
#include "ui/features/quest/UIQuestOrderRewardCell.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/widgets/UIExplorerRankCell.h"

COMPONENT(UIExplorerRankupDialog);

using namespace Norwend::Zoz;

void UIExplorerRankupDialog::Setup(std::uint32_t oldRank, std::uint32_t newRank) {
    oldRankCell->Setup(oldRank);
    newRankCell->Setup(newRank);
    // Starts after the old rank, whose rewards don't belong to this rise: from 3 to 5 it lists
    // those of ranks 4 and 5.
    rewards_.Show(rewardTable, cellTemplate, ExplorerRankTableHelper::GetTotalRewardItemList(oldRank + 1, newRank),
                  [](UIQuestRewardCell& cell, const auto& item) { cell.Setup(item.itemCode, item.count); });
    Norwend::Models::ProfileModel::RequestExplorerRank();
    rankupEffect->Play(Norwend::EffectID::ExplorerRankup);
}
