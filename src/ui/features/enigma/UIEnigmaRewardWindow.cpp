/*
 * Shows what a rank and a score earn, with a tab for each, beside the guild's standing and its
 * treasure counts. The window's SetUp stores rank and score, fills the fixed labels and chooses
 * the first tab; ShowRewards then reads the tab and the stored values and fills the list. The
 * cells serve both kinds of reward: their public functions build the condition text and set the
 * marks, and the private SetUp shows text and items.
 */
#include "UIEnigmaRewardWindow.h"

#include <algorithm>

#include "UIEnigmaRankingWindow.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/EnigmaRankRewardData.h"
#include "masterdata/EnigmaScoreRewardData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Rewards.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIEnigmaTreasures);
COMPONENT(UIEnigmaRewardCell);
COMPONENT(UIEnigmaRewardWindow);

using namespace Norwend::Zoz;

void UIEnigmaTreasures::Show(const Treasures& treasures) {
    for (std::size_t i = 0; i < treasureCountLabelList.size(); ++i) {
        // Kinds count from 1 and labels from 0, so label 0 shows treasure_type 1. A kind missing
        // from the list shows 0, and of two entries of a kind the first counts.
        const auto found = std::find_if(treasures.begin(), treasures.end(),
                                        [=](const auto& treasure) { return treasure.treasure_type == i + 1; });
        treasureCountLabelList[i].text =
            FormatText(TextOf("DIC_CMN_FORMAT_MAGNIFICATION"), found == treasures.end() ? 0u : found->count);
    }
}

// ---- A reward

void UIEnigmaRewardCell::SetUpRankingReward(const NorwendData::EnigmaRankRewardData& reward, bool isTarget) {
    // The upper limit is the better place and so the smaller number: limits 4 and 10 give the text
    // for a range, 1 and 1 that for a single rank.
    const std::uint32_t best = reward.upperLimitRank, last = reward.lowerLimitRank;
    SetUp(best == last ? FormatText(TextOf("DIC_ENIGMA_REWARD_FORMAT_SINGLE_RANK"), best)
                       : FormatText(TextOf("DIC_ENIGMA_REWARD_FORMAT_MULTIPLE_RANK"), best, last),
          reward.rewardItemCode);
    targetRoot->SetActive(isTarget);
    // Both public functions set all three marks, so none is left from another use of the cell.
    challengingRoot->SetActive(false);
    clearedRoot->SetActive(false);
}
void UIEnigmaRewardCell::SetUpScoreReward(const NorwendData::EnigmaScoreRewardData& reward, bool isChallenging,
                                          bool isCleared) {
    SetUp(FormatText(TextOf("DIC_ENIGMA_REWARD_FORMAT_SCORE"), reward.score), reward.rewardItemCode);
    targetRoot->SetActive(false);
    challengingRoot->SetActive(isChallenging);
    clearedRoot->SetActive(isCleared);
}

void UIEnigmaRewardCell::SetUp(const std::string& condition, std::uint64_t rewardItemCode) {
    conditionLabel->text = condition;
    const auto items = RewardItems(rewardItemCode);
    // The number of icons is fixed: those without an item are hidden, and items beyond the last
    // icon aren't shown.
    for (std::size_t i = 0; i < itemDataIconList.size(); ++i) {
        UIItemDataIcon& icon = itemDataIconList[i];
        icon.GetObject().SetActive(i < items.size());
        if (i < items.size())
            ItemDetails::ShowReward(icon, items[i].code, items[i].count);
    }
}

// ---- All of them

void UIEnigmaRewardWindow::SetUp(std::uint32_t rank, std::uint32_t score,
                                 const UIEnigmaTreasures::Treasures& treasureInfos) {
    // Both must be stored before ShowRewards, which reads them to set the marks.
    rank_ = rank;
    score_ = score;
    treasures->Show(treasureInfos);
    guildRankLabel->text = EnigmaRankText(rank);
    guildScoreLabel->text = AmountText(score);
    tabs[0].Set(true, false);
    ShowRewards();
}

// Of the scores that the guild hasn't reached the least one is marked.
void UIEnigmaRewardWindow::ShowRewards() {
    if (tabs[0].IsOn()) {
        bool isFound = false;
        createdCellList.Show(rewardCellTable, enigmaRewardCellBase,
                             AllRows(OrEmpty(Tables().PartialData).EnigmaRankRewardTable),
                             [&](UIEnigmaRewardCell& cell, const auto& reward) {
                                 // Only the first row that holds the rank is marked, even if
                                 // ranges overlap: rank 7 marks a row from 4 to 10. A rank of 0 is
                                 // no place yet and marks none.
                                 const bool isTarget = !isFound && reward->upperLimitRank <= rank_ && rank_ &&
                                                       rank_ <= reward->lowerLimitRank;
                                 isFound = isFound || isTarget;
                                 cell.SetUpRankingReward(*reward, isTarget);
                             });
    } else {
        auto rewards = AllRows(OrEmpty(Tables().PartialData).EnigmaScoreRewardTable);
        // With the highest score first, the first reached row stands right behind the least one
        // not reached. For rewards at 1000, 500 and 100 and a score of 600, `reached` is 500 and
        // `next` is 1000.
        std::stable_sort(rewards.begin(), rewards.end(),
                         [](const auto& a, const auto& b) { return a->score > b->score; });
        const auto isReached = [this](const auto& reward) { return reward->score <= score_; };
        const auto reached = std::find_if(rewards.begin(), rewards.end(), isReached);
        // If the top row is reached, or there are no rows, nothing is next. If no row is reached,
        // `reached` is the end, and the row before it has the least score.
        const auto next = reached == rewards.begin() ? nullptr : *(reached - 1);
        createdCellList.Show(rewardCellTable, enigmaRewardCellBase, rewards,
                             [&](UIEnigmaRewardCell& cell, const auto& reward) {
                                 // `next` is compared as a row and not by its score, so two rows
                                 // with the same score don't both get the mark.
                                 cell.SetUpScoreReward(*reward, reward == next, isReached(reward));
                             });
    }
    scrollView->ResetPosition();
}
