#include "UIColosseumRankingReward.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NewDuelAchievedRewardData.h"
#include "masterdata/NewDuelOrderRewardData.h"
#include "masterdata/NewDuelRankRewardData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumModel.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

COMPONENT(UIColosseumRankingReward);
COMPONENT(UIColosseumRankingRewardCell);

void UIColosseumRankingRewardCell::Setup(const Step& step) {
    rankNameLabel->text = step.name;
    scoreLabel->text = step.score;
    activeEffectOnject->SetActive(step.isHere);
    clearIcon->SetActive(step.isCleared);
    UIUtility::SetActive(charangeText, step.isNext);
    for (std::size_t i = 0; i < itemDataIcons.size(); ++i) {
        auto& icon = itemDataIcons[i];
        const bool isThere = i < step.items.size() && step.items[i].first;
        icon.GetObject().SetActive(isThere);
        if (!isThere)
            continue;
        icon.ShowReceiveCount = true;
        ItemDetails::ShowReward(icon, step.items[i].first, step.items[i].second);
    }
}

// ---- The season

std::uint32_t UIColosseumRankingReward::RewardCode(const Season& season, Category category) {
    return category == Category::Order      ? season.orderRewardCode
           : category == Category::Rank     ? season.rankRewardCode
           : category == Category::Achieved ? season.achievedRewardCode
                                            : season.winRewardCode;
}
using enum UIColosseumRankingReward::Category;
static constexpr UIColosseumRankingReward::Category kCategories[] = {Rank, Order, Win, Achieved};

bool UIColosseumRankingReward::HasRewards(const Season& season) {
    return std::any_of(std::begin(kCategories), std::end(kCategories),
                       [&](Category category) { return RewardCode(season, category) != 0; });
}

void UIColosseumRankingReward::Setup(std::uint32_t kind, const Season& season) {
    season_ = &season;
    kind_ = kind;
    const auto& scores = ColosseumModel::Get();
    const std::uint32_t best = scores.GetSeasonBestScore(kind);
    headLineLabel->text =
        TextOf(kind == std::uint32_t{enum_colosseum_type::colosseum} ? "DIC_COLOSSEUMMENU_COLOSSEUM_REWARD"
                                                                     : "DIC_COLOSSEUMMENU_DUEL_REWARD");
    pointLabel->text = AmountText(best);
    achievedLabel->text = AmountText(scores.GetSeasonScore(kind));
    rankLabel->text = ColosseumMenuModel::Get().GetRankingString();
    const auto rank = ColosseumRankingTableHelper::GetRankData(season, best);
    rankNameLabel->text = OrEmpty(rank).name.Str();
    UIUtility::SetSprite(emblemSprite, ColosseumRankingTableHelper::GetEmblemName(rank));
    std::optional<Category> first;
    for (const Category category : kCategories) {
        const bool isThere = RewardCode(season, category) != 0;
        tabs[static_cast<std::size_t>(category)].GetObject().SetActive(isThere);
        if (isThere && (!first || category == oldCategory))
            first = category;
    }
    ChangeCategory(first.value_or(Rank));
}

void UIColosseumRankingReward::OnChangeTab() {
    if (const auto tab = ChosenTab<Category>(tabs))
        ChangeCategory(*tab);
}
void UIColosseumRankingReward::ChangeCategory(Category category) {
    oldCategory = category;
    ShowTab(tabs, category);
    const std::uint32_t limit = season_->winRewardLimit;
    labelLimitWinCount->GetObject().SetActive(category == Win);
    labelLimitWinCount->text = limit ? FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"),
                                                  ColosseumModel::Get().GetLastWinRewardCount(kind_), limit)
                                     : TextOf("DIC_CMN_FRACTION_FORMAT_EMPTY");
    const Steps steps = category == Order      ? OrderSteps()
                        : category == Achieved ? AchievedSteps()
                                               : ClassSteps(RewardCode(*season_, category));
    rankObject.Show(rootGridContainert, rankingCellObject, steps,
                    [](UIColosseumRankingRewardCell& cell, const auto& step) { cell.Setup(step); });
    const auto here = std::find_if(steps.begin(), steps.end(), [](const auto& step) { return step.isHere; });
    scrollView->ResetPosition();
    if (here != steps.end() && steps.size() > 1)
        scrollView->SetDragAmount(0, static_cast<float>(here - steps.begin()) / static_cast<float>(steps.size() - 1),
                                  true);
}

// ---- Its steps

template <class Items>
static auto Listed(const Items& items) {
    std::vector<std::pair<std::uint64_t, std::uint32_t>> list;
    for (const auto& item : items)
        list.emplace_back(item.itemCode, item.count);
    return list;
}

UIColosseumRankingReward::Steps UIColosseumRankingReward::ClassSteps(std::uint32_t rewardCode) const {
    const std::uint32_t best = ColosseumModel::Get().GetSeasonBestScore(kind_);
    auto classes = ColosseumRankingTableHelper::GetAll(ColosseumRankingTableHelper::GroupOf(season_, kind_));
    std::stable_sort(classes.begin(), classes.end(),
                     [](const auto& a, const auto& b) { return a->reward > b->reward; });
    Steps steps;
    for (const auto& one : classes) {
        auto& step = steps.emplace_back();
        step.name = one->name.Str();
        step.score = FormatText(TextOf("DIC_COLOSSEUMMENU_RANKCELL_POINT"), one->requiredPoint);
        step.isHere = one->requiredPoint <= best && best < one->nextPoint;
        const auto reward = NewDuelRankRewardTableHelper::GetSeasonRewardData(rewardCode, one->id);
        if (!reward)
            continue;
        step.items = Listed(reward->rewardItems);
        if (reward->stoneCount)
            step.items.emplace_back(DataUtility::TokenToCode(enum_item_code_token::stone), reward->stoneCount);
    }
    return steps;
}

UIColosseumRankingReward::Steps UIColosseumRankingReward::OrderSteps() const {
    const std::uint32_t place = ColosseumMenuModel::Get().RankingMyData.value_or(0);
    Steps steps;
    for (const auto& row : NewDuelOrderRewardTableHelper::GetAll()) {
        if (row.rewardCode != season_->orderRewardCode)
            continue;
        auto& step = steps.emplace_back();
        step.name = row.rankUpper == row.rankLower
                        ? FormatText(TextOf("DIC_COLOSSEUMMENU_RANKING_FORMAT"), row.rankUpper)
                        : FormatText(TextOf("DIC_COLOSSEUMMENU_ORDERCELL_ORDER"), row.rankUpper, row.rankLower);
        step.items = Listed(row.rewardItems);
        step.isHere = row.rankUpper <= place && place <= row.rankLower;
    }
    return steps;
}

// The next one that the player can reach is his.
UIColosseumRankingReward::Steps UIColosseumRankingReward::AchievedSteps() const {
    const std::uint32_t score = ColosseumModel::Get().GetSeasonScore(kind_);
    Steps steps;
    const std::uint32_t* next = nullptr;
    std::size_t here = 0;
    for (const auto& row : NewDuelAchievedRewardTableHelper::GetAll()) {
        if (row.rewardCode != season_->achievedRewardCode)
            continue;
        auto& step = steps.emplace_back();
        step.name = FormatText(TextOf("DIC_COLOSSEUMMENU_ACHIEVED_GETSCORE"), row.score);
        step.items = Listed(row.rewardItems);
        step.isCleared = score >= row.score;
        if (!step.isCleared && (!next || row.score < *next)) {
            next = &row.score;
            here = steps.size() - 1;
        }
    }
    if (next)
        steps[here].isHere = steps[here].isNext = true;
    return steps;
}
