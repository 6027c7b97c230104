/*
 * Shows what a battle pays, in one of three layouts: normal rewards, rewards by rank, or a note
 * that there are none. OpenFor opens the window and passes the game to SetUp, which looks up the
 * matching table rows and switches the layouts. The cells then write their labels and pass their
 * items through ShowItems to the icons.
 */
#include "NorwendBattleGameRewardWindow.h"

#include "RewardIcons.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/KVBGameRankRewardData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameRewardData.h"
#include "masterdata/NorwendBattleRewardItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UINorwendBattleNormalRewardCell);
COMPONENT(UINorwendBattleRankRewardCell);
COMPONENT(NorwendBattleGameRewardWindow);

template <class Items>
static void ShowItems(const BoundList<UIItemDataIcon>& icons, const Items& items) {
    // Both reward tables have their own item type, so the items are copied into the one
    // ShowRewardIcons takes.
    std::vector<Norwend::Network::mission_protocol::stack_item_struct> rewards;
    for (const auto& item : items)
        rewards.push_back({item.itemCode, item.count});
    ShowRewardIcons(icons, rewards);
}

void UINorwendBattleNormalRewardCell::Setup(const NorwendData::NorwendBattleGameData& game,
                                            const NorwendData::NorwendBattleGameRewardData& reward) {
    const auto show = [](Label& label, std::uint32_t score) {
        // A score of 0 is replaced by a placeholder text instead of a number.
        label.text = score ? AmountText(score) : TextOf("DIC_GUILD_MISSION_EMPTY_POINT_FORMAT");
    };
    show(*winExpLabel, game.winScore);
    show(*loseExpLabel, game.loseScore);
    show(*drawExpLabel, game.drawScore);
    ShowItems(rewardIcons, reward.rewardItems);
}
void UINorwendBattleRankRewardCell::Setup(const NorwendData::KVBGameRankRewardData& reward) {
    rankLabel->text = FormatText(TextOf("DIC_CMN_RANKING_FORMAT"), reward.rank);
    expLabel->text = AmountText(reward.score);
    ShowItems(rewardIcons, reward.rewardItems);
}

void NorwendBattleGameRewardWindow::OpenFor(const NorwendData::NorwendBattleGameData& game) {
    // The game is captured by reference, so it has to live until the window has been set up.
    WindowManager::CreateAndOpen<NorwendBattleGameRewardWindow>(
        [&game](NorwendBattleGameRewardWindow& window) { window.SetUp(game); });
}
void NorwendBattleGameRewardWindow::SetUp(const NorwendData::NorwendBattleGameData& game) {
    // At most one of the two lookups runs, so ranks and reward can't both be filled. A rewardCode
    // of 0 skips both and leads to the empty note.
    const bool isByRank = game.rewardType != 0;
    const auto ranks = game.rewardCode && isByRank ? NorwendBattleTableHelper::GetRankRewardDataList(game.rewardCode)
                                                   : Rows<NorwendData::KVBGameRankRewardData>();
    const auto reward =
        game.rewardCode && !isByRank ? NorwendBattleTableHelper::GetNormalRewardData(game.rewardCode) : nullptr;
    // A row without items counts as no reward, and its scores aren't shown either.
    const bool hasReward = reward && reward->rewardItems.size() > 0;
    UIUtility::SetActive(rankRewardRootObj, !ranks.empty());
    UIUtility::SetActive(normalRewardCell, hasReward);
    UIUtility::SetActive(noRewardRootObj, ranks.empty() && !hasReward);
    if (hasReward)
        normalRewardCell->Setup(game, *reward);
    // Also runs with an empty list, so the cells follow the current game and not an earlier one.
    displayingRankRewardCellList.Show(rankRewardGrid, rankRewardCellTemplate, ranks,
                                      [](UINorwendBattleRankRewardCell& cell, const auto& row) { cell.Setup(*row); });
}
