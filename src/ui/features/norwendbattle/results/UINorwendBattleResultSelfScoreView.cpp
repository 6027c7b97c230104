#include "UINorwendBattleResultSelfScoreView.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "masterdata/NorwendBattlePlayerLevelData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/enum_norwendbattle_personalscore_type.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using ScoreType = Norwend::Network::mission_protocol::enum_norwendbattle_personalscore_type;

COMPONENT(UINorwendBattleSelfScoreListCell);
COMPONENT(UINorwendBattleResultSelfScoreView);

void UINorwendBattleSelfScoreListCell::Setup(
    const Norwend::Network::mission_protocol::norwendbattle_personalscore_struct& score) {
    scoreNameLabel->text = TextOf("DIC_KVB_PLYAER_SCORE_TYPE_LABEL_" + std::to_string(score.scoretype));
    scoreCountlabel->text = AmountText(score.count);
    scoreTotalLabel->text = AmountText(score.score);
}

void UINorwendBattleResultSelfScoreView::StartScoreView(std::uint32_t before_exp, std::uint32_t reward_exp,
                                                        const Result& self_result) {
    DeleteAll();
    isInSkip = false;
    selfPlayerScoreShowRoutine = Start(Present(before_exp, reward_exp, self_result));
}
void UINorwendBattleResultSelfScoreView::DeleteAll() {
    selfPlayerScoreShowRoutine.Stop();
    UIUtility::DeleteObjects(displayingCell);
    UIUtility::SetActive(expRootObj, false);
}

static bool Counts(const Norwend::Network::mission_protocol::norwendbattle_personalscore_struct& score) {
    const auto type = static_cast<std::int32_t>(score.scoretype);
    return score.score && type != ScoreType::destroyed && type != ScoreType::streak && type != ScoreType::damage_boss &&
           type < ScoreType::end;
}

Routine UINorwendBattleResultSelfScoreView::Present(std::uint32_t before, std::uint32_t gain, Result result) {
    constexpr float waitScoreUpdateTime = 1, waitExpInCreaseTime = 3;
    std::uint64_t total = 0;
    battleScoreTotalLabel->text = "0";
    UIUtility::SetActive(noScoreObj, std::ranges::none_of(result.scores, Counts));
    for (const auto& score : result.scores) {
        if (!Counts(score))
            continue;
        Cell& cell = *UIUtility::Instantiate(cellComingRoot, cellTemplate);
        displayingCell.emplace_back(cell);
        cell.Setup(score);
        UIUtility::SetActive(cell, true);
        total += score.score;
        battleScoreTotalLabel->text = AmountText(total);
        co_await Until([this] { return isInSkip; }, waitScoreUpdateTime);
        cell.GetObject().SetParent(*cellGrid, false);
    }
    UIUtility::SetActive(expRootObj, true);
    for (float time = 0; time < waitExpInCreaseTime && !isInSkip; time += Time::Delta()) {
        ShowExperience(before + static_cast<std::uint64_t>(static_cast<float>(gain) * time / waitExpInCreaseTime));
        co_await NextFrame();
    }
    ShowExperience(std::uint64_t{before} + gain);
}

void UINorwendBattleResultSelfScoreView::ShowExperience(std::uint64_t experience) {
    const auto& level = OrEmpty(NorwendBattleTableHelper::GetLevelData(experience));
    const auto next = NorwendBattleTableHelper::GetNextLevelData(experience);
    playerExpTotalLabel->text = AmountText(experience);
    playerNowLvLabel->text = std::to_string(level.code);
    nextLvLeftLabel->text = next ? AmountText(next->expNeed - experience) : "--";
    expProgressBar->SetValue(
        next ? static_cast<float>(experience - level.expNeed) / static_cast<float>(next->expNeed - level.expNeed) : 1);
}
