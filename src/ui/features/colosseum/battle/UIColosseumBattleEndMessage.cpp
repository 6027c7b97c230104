/*
 * Plays the end of a card battle as one chain of awaited steps. CountDownStart shows the numbers
 * from before the battle and starts Play, which shows the tie-break if it is called for, then the
 * outcome, and counts honour and score to their new values; rewards, a new rank and the countdown
 * to leaving follow. The helpers read the match afresh from ColosseumManager, so its IDAndFlag
 * must stay there until the end. ShowNumbers must come before the counting, because it sets
 * honorPoint_ and score_, from which CountTotals and NewScore start.
 */
#include "UIColosseumBattleEndMessage.h"

#include <algorithm>
#include <cstdlib>

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/constants/EffectID.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "masterdata/CampaignData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "masterdata/lookups/Items.h"
#include "models/UITextAnalysis.h"
#include "models/colosseum/ColosseumKind.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/promotion/CampaignModel.h"
#include "protocol/enum_colosseum_result_reason.h"
#include "protocol/enum_colosseum_result_state.h"
#include "sound/SoundManager.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIColosseumBattleEndMessage);

using namespace Norwend::Zoz;
using Kind = ColosseumIDAndFlag::Kind;
using State = Norwend::Network::mission_protocol::enum_colosseum_result_state;

namespace {

// What each outcome looks and sounds like.
struct Outcome {
    std::uint32_t state;
    const char* text;
    int music, effect;
    RealTimeTalkManager::Kind talk;
};
// OutcomeOf searches these rows by state. A state that has none leaves ShowOutcome with an empty
// title and without music, effect and talk.
constexpr Outcome kOutcomes[] = {
    {State::draw, "DIC_COLOSSEUM_DRAW", 140, Norwend::EffectID::ColosseumDraw, RealTimeTalkManager::ColosseumDraw},
    {State::win, "DIC_COLOSSEUM_WIN", 120, Norwend::EffectID::ColosseumWin, RealTimeTalkManager::ColosseumWin},
    {State::lose, "DIC_COLOSSEUM_LOSE", 340, Norwend::EffectID::ColosseumLose, RealTimeTalkManager::ColosseumLose},
};
const Outcome* OutcomeOf(std::uint32_t state) {  // null: it was broken off
    for (const Outcome& outcome : kOutcomes)
        if (outcome.state == state)
            return &outcome;
    return nullptr;
}

// Needs a manager with a match: both pointers are followed as they are.
const ColosseumIDAndFlag& Match() {
    return *ColosseumManager::GetInstance()->IDAndFlag;
}
// A fresh copy at each call; while there is no result, a default one, so callers need no check of
// their own.
ColosseumIDAndFlag::Result Result() {
    return Match().MatchResult.value_or(ColosseumIDAndFlag::Result());
}

// Who watches the replay of somebody else's battle has nothing to share.
bool IsPlayersBattle() {
    const auto& battles = Norwend::Models::ColosseumModel::Get().colosseumHistoryList;
    return ColosseumManager::Role() == ColosseumManager::Viewer::Player ||
           std::ranges::any_of(battles,
                               [](const auto& battle) { return battle.starttime == Match().ColosseumStartDate; });
}

// What the player could do better; none for whoever has only watched, or hasn't lost.
const char* AdviceOf(const ColosseumIDAndFlag::Result& result) {
    using Reason = Norwend::Network::mission_protocol::enum_colosseum_result_reason;
    if (result.state != State::lose || result.reason == Reason::surrender ||
        ColosseumManager::Role() != ColosseumManager::Viewer::Player)
        return nullptr;
    // The order matters: an opponent still at full strength, say 5000 of 5000, leads to the first
    // advice even if the reason is destroy_norwend.
    return result.opponent_total_hp == result.opponent_max_hp ? "DIC_COLOSSEUM_ADVICE_TOGETHER"
           : result.reason == Reason::destroy_norwend         ? "DIC_COLOSSEUM_ADVICE_DEFEND"
                                                              : "DIC_COLOSSEUM_ADVICE_LAST_MINUTE";
}

// How many times as much honour there is now.
std::int64_t CampaignFactor() {
    using Type = NorwendData::CampaignType;
    const std::uint32_t type = Match().ColosseumType;
    const Type campaign = ColosseumKind::Of(type).Has(ColosseumKind::Duel)           ? Type::Duel
                          : type == Kind::colosseum || type == Kind::colosseum_event ? Type::Colosseum
                                                                                     : Type::None;
    const auto running = Norwend::Models::CampaignModel::Get().GetNowData(campaign, 0);
    // Rate is in hundredths and the rest is dropped: 300 gives 3, 150 gives 1, 50 gives 0. Whoever
    // divides by the result has to rule out 0.
    return running ? running->Rate / 100 : 1;
}

// A number that counts to another one in some ten steps.
class CountUp {
public:
    CountUp(std::int64_t from, std::int64_t to) : value_(from), end_(to) {
        const std::int64_t way = to - from;
        // A tenth of the way, or a single unit if that is 0: from 0 to 95 the step is 9, from 0 to
        // -7 it is -1. No way at all gives 0.
        step_ = way / 10 ? way / 10 : (way > 0) - (way < 0);
    }
    bool Next() {  // false at the end
        value_ += step_;
        // From 0 to 95 the eleventh step reaches 99 and is cut back to 95. Further calls stay
        // there, which CountTotals relies on when one number is done before the other.
        if (step_ > 0 ? value_ > end_ : value_ < end_)
            value_ = end_;
        return value_ != end_;
    }
    std::string Text() const { return AmountText(value_); }

private:
    std::int64_t value_, end_, step_;
};

}  // namespace

void UIColosseumBattleEndMessage::CountDownStart() {
    // A second call would start the sequence again and take another retry off in ShowNumbers.
    if (playing_.IsRunning())
        return;
    GetObject().SetActive(true);
    SoundManager::PauseBGM(true, bgmFadeSecounds);
    PlayEffectOver(Norwend::EffectID::ColosseumBattleEnd, GetObject());
    for (auto* part : {&resultWindowObject, &tieBreakMenuRoot, &rankUpObject})
        (*part)->SetActive(false);
    countDownLabel->GetObject().SetActive(false);
    battleEndMessageLabel->GetObject().SetActive(true);
    ShowNumbers();
    playing_ = Start(Play());
}

bool UIColosseumBattleEndMessage::CanRetry() const {
    return ColosseumManager::Role() == ColosseumManager::Viewer::Player && Match().RetrySeasonId &&
           ColosseumKind::Of(Match().ColosseumType).Has(ColosseumKind::Menu);
}

// Nobody loses more than he has.
std::int64_t UIColosseumBattleEndMessage::NewScore() const {
    // With a score of 30 and an addpoint of -50 the new one is 0, not -20.
    return std::max<std::int64_t>(score_ + Result().addpoint, 0);
}
void UIColosseumBattleEndMessage::ShowNumbers() {
    const auto manager = ColosseumManager::GetInstance();
    const auto& match = Match();
    const std::uint32_t type = match.ColosseumType;
    const bool isOwn = match.TeamID != 0;
    honorPoint_ = isOwn ? static_cast<std::int64_t>(ColosseumManager::GetHonorPoint(type)) : 0;
    score_ = !isOwn ? 0 : type == Kind::guild ? match.PlayerInfo.contribute : match.PlayerInfo.score;
    honorPointNameLabel->text = ColosseumManager::GetPointName(type);
    scoreNameLabel->text = ColosseumManager::GetScoreName(type);
    // Shown first without the campaign: 300 at factor 3 appears as 100, and CountCampaign brings
    // it to 300. The max keeps a factor of 0 from being the divisor.
    honorPointResultLabel->text = AmountText(Result().addhonor / std::max<std::int64_t>(CampaignFactor(), 1));
    colosseumScoreResultLabel->text = AmountText(Result().addpoint);
    totalHonorPointResultLabel->text = AmountText(honorPoint_);
    totalColosseumScoreResultLabel->text = AmountText(score_);
    honorPointMagnificationLabel->GetObject().SetActive(false);
    scoreContainer->SetActive(type != Kind::npcbattle);
    eventMessageObject->SetActive(ColosseumKind::Of(type).Has(ColosseumKind::Event));
    shareButtonObject->SetActive(isOwn && IsPlayersBattle() && ColosseumKind::Of(type).Has(ColosseumKind::Recorded) &&
                                 !manager->IsForceShareAfterDuel);
    resultBonsuLastLabel->GetObject().SetActive(false);
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(resultBonsuIcons), false);
    retryButtonObject->SetActive(CanRetry());
    if (!CanRetry())
        return;
    // A reference into the match itself, so the retry is taken off there too and not just on the
    // label: 3 becomes 2, 0 stays 0.
    auto& left = manager->IDAndFlag->RetryStamina;
    left = std::max(left - 1, 0);
    retryButtonCountLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), left, match.RetryMaxStamina);
}

Routine UIColosseumBattleEndMessage::Play() {
    co_await Seconds(static_cast<float>(endMessageSecond));
    battleEndMessageLabel->GetObject().SetActive(false);
    if (Match().ShouldShowTieBreakMenu())
        co_await ShowTieBreak();
    ShowOutcome();
    co_await Seconds(effectEndWaitSecounds);
    // Counting starts from the same quotient that ShowNumbers has put on the label, so the number
    // doesn't jump. The condition also keeps 0 out of the division.
    if (CampaignFactor() > 1)
        co_await CountCampaign(Result().addhonor / CampaignFactor());
    co_await CountTotals();
    co_await ShowRewards();
    co_await ShowRankUp();
    co_await Leave();
}

// ---- Equal towers are settled by what is left of them

// Nobody has nothing left, and whoever has more is seen to have more.
static void KeepApart(std::uint32_t& more, std::uint32_t& none) {
    // Expects the second ratio to be 0: 40 and 0 become 40 and 1, while 1 and 0 become 2 and 1, so
    // that they don't look equal.
    none = 1;
    more = std::max(more, 2u);
}

Routine UIColosseumBattleEndMessage::ShowTieBreak() {
    // Copies, so the match keeps its real ratios and only the display is adjusted. If both are 0,
    // both show 1.
    std::uint32_t self = Match().SelfTowerHpRatio(), opponent = Match().OpponentTowerHpRatio();
    if (!self && !opponent)
        self = opponent = 1;
    else if (!opponent)
        KeepApart(self, opponent);
    else if (!self)
        KeepApart(opponent, self);
    UIUtility::SetLabelText(selfNameLabel, UITextAnalysis::Analysis(Match().PlayerInfo.name));
    UIUtility::SetLabelText(opponentNameLabel, UITextAnalysis::Analysis(Match().EnemyInfo.name));
    tieBreakMenuRoot->SetActive(true);
    // Cleared before the loop, or an earlier tap would close the menu at once.
    shouldCloseTieBreakMenu_ = false;
    const auto counting = static_cast<float>(tieBreakRatioUpdateSecond);
    // The menu outlasts the counting: with the default times the ratios grow for 2 s and stand for
    // 4 more, unless the button ends it.
    for (float seconds = 0; seconds < static_cast<float>(tieBreakCountDownSecond) && !shouldCloseTieBreakMenu_;
         seconds += Time::Delta()) {
        // After 1 s of 2 the part is 0.5, so 80 shows as 40. A counting time of 0 gives the full
        // ratio at once instead of being divided by.
        const float part = counting > 0 ? Maths::Clamp01(seconds / counting) : 1;
        ShowRatios(static_cast<float>(self) * part, static_cast<float>(opponent) * part);
        co_await NextFrame();
    }
    tieBreakMenuRoot->SetActive(false);
}
void UIColosseumBattleEndMessage::ShowRatios(float self, float opponent) {
    const std::string format = TextOf("DIC_CMN_FORMAT_PERCENTAGE");
    selfRemainingHpRatioSprite->fillAmount = self / 100;
    opponentRemainingHpRatioSprite->fillAmount = opponent / 100;
    selfRemainingHpRatioLabel->text = FormatText(format, static_cast<int>(self));
    opponentRemainingHpRatioLabel->text = FormatText(format, static_cast<int>(opponent));
}

// ---- What it brought

void UIColosseumBattleEndMessage::ShowOutcome() {
    const Outcome* outcome = OutcomeOf(Result().state);
    resultLabel->text = outcome ? TextOf(outcome->text) : "";
    const char* advice = AdviceOf(Result());
    adviceLabel->text = advice ? TextOf(advice) : "";
    adviceLabel->GetObject().SetActive(advice);
    resultWindowObject->SetActive(true);
    windowTween->PlayForward();
    windowTween->ResetToBeginning();
    if (!outcome)
        return;
    SoundManager::PlayBGM(outcome->music);
    resultEffectPos->Play(outcome->effect);
    RealTimeTalkManager::Request(outcome->talk);
}

Routine UIColosseumBattleEndMessage::CountCampaign(std::int64_t first) {
    constexpr float kBetween = 0.05f, kLook = 0.5f;
    honorPointMagnificationLabel->text = FormatText(TextOf("DIC_CAMPAIGN_MAGNIFICATION"), CampaignFactor());
    honorPointMagnificationLabel->GetObject().SetActive(true);
    co_await Seconds(kLook);
    // Next is false on reaching the end, so the loop never writes the last value; the line after
    // it does.
    for (CountUp honor(first, Result().addhonor); honor.Next();) {
        honorPointResultLabel->text = honor.Text();
        co_await Seconds(kBetween);
    }
    honorPointResultLabel->text = AmountText(Result().addhonor);
}

Routine UIColosseumBattleEndMessage::CountTotals() {
    constexpr float kBetween = 0.1f;
    CountUp honor(honorPoint_, honorPoint_ + Result().addhonor);
    CountUp score(score_, NewScore());
    const bool counts = ColosseumManager::Role() != ColosseumManager::Viewer::Spectator;
    if (counts && Result().addhonor)
        PlayEffectOver(Norwend::EffectID::ColosseumElixirUp, totalHonorPointResultLabel);
    if (counts && NewScore() != score_)
        PlayEffectOver(Norwend::EffectID::ColosseumElixirUp, totalColosseumScoreResultLabel);
    // For a spectator the loop doesn't run at all, and the totals stay as they were.
    for (bool goesOn = counts; goesOn;) {
        // Both are advanced before the ||. With the calls inside it, the score would stand still
        // as long as the honour was counting.
        const bool isHonorCounting = honor.Next(), isScoreCounting = score.Next();
        goesOn = isHonorCounting || isScoreCounting;
        totalHonorPointResultLabel->text = honor.Text();
        totalColosseumScoreResultLabel->text = score.Text();
        co_await Seconds(kBetween);
    }
}

Routine UIColosseumBattleEndMessage::ShowRewards() {
    constexpr float kBetween = 0.5f;
    const auto rewards = Result().winnersreward;
    resultBonsuLastLabel->text = TextOf("DIC_COLOSSEUMBATTLE_WIN_REWARDS") + " " +
                                 FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), rewards.season_now, rewards.season_max);
    resultBonsuLastLabel->GetObject().SetActive(rewards.season_max != 0 && !rewards.rewarditems.empty());
    // Rewards beyond the number of icons aren't shown: six with four icons show four.
    for (std::size_t i = 0; i < std::min(rewards.rewarditems.size(), resultBonsuIcons.size()); ++i) {
        const auto& item = rewards.rewarditems[i];
        resultBonsuIcons[i].GetObject().SetActive(true);
        resultBonsuIcons[i].ShowReceiveCount = true;
        resultBonsuIcons[i].SetupWithReceiveCount(ItemTableHelper::GetItemData(item.itemcode), item.count);
        co_await Seconds(kBetween);
    }
}

Routine UIColosseumBattleEndMessage::ShowRankUp() {
    constexpr float kLook = 2.5f;
    // NewScore is never below 0, so the cast can't turn a loss into a huge total.
    const auto total = static_cast<std::uint32_t>(NewScore());
    const auto season = NewDuelSeasonTableHelper::GetSeasonData(Match().SeasonID);
    const auto rank = season ? ColosseumRankingTableHelper::GetRankData(*season, total) : nullptr;
    const bool counts = ColosseumManager::Role() == ColosseumManager::Viewer::Player && !Match().isEventBattle &&
                        ColosseumKind::Of(Match().ColosseumType).Has(ColosseumKind::Score);
    // A rank is announced only if its id is above highest_rank; reaching an earlier one again ends
    // here.
    if (!counts || !rank || rank->id <= Match().PlayerInfo.highest_rank)
        co_return;
    rankUpLabel->text = rank->name.Str();
    rankUpObject->SetActive(true);
    PlayEffectOver(Norwend::EffectID::ColosseumSeasonRewardRankUp, rankUpObject);
    co_await Seconds(kLook);
    rankUpObject->SetActive(false);
}

// ---- And out of it

Routine UIColosseumBattleEndMessage::Leave() {
    countDownLabel->GetObject().SetActive(true);
    // Counts from 20 down to 1 by default; a setting of 0 leaves at once. Stop can end it earlier.
    for (int left = countDownSecond; left > 0; --left) {
        countDownLabel->text = FormatText("Closes in {0}s", left);
        co_await Seconds(1);
    }
    ColosseumManager::GetInstance()->OnRequestLeaving(false);
}
