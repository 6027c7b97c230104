/*
 * Plays the show of a season's result: points that count up, an effect for each place, and the
 * place of the player's own species in the centre. PlayResultAnnouncement sorts and stores the
 * results, gives each slot its own and starts the clip, whose events start the counting and the
 * centre part. The slots are reached through ForShownSpecies, which pairs them with results by
 * species. A skip writes the final scores at once and adds the centre part if it isn't there yet.
 */
#include "UIWarSeasonResultWindow.h"

#include <algorithm>

#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "protocol/war_group_information_struct.h"
#include "ui/widgets/StatusIcons.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UIWarSpeciesResult);
COMPONENT(UIWarSeasonResultWindow);

using namespace Norwend::Zoz;
using Norwend::EffectID;
using Norwend::Models::WarModel;

// Each place has an effect of its own; there are as many as species.
static int EffectOfPlace(int first, std::uint32_t ranking) {
    constexpr std::uint32_t kSpecies = 4;
    // The ids of the places follow first directly: place 1 is first + 1 and place 4 is first + 4.
    // Place 0 or 5 gives 0 instead of an id outside that row.
    return ranking && ranking <= kSpecies ? first + static_cast<int>(ranking) : 0;
}

// ---- A species

void UIWarSpeciesResult::Show(const Result& result) {
    // A count still running for the result before would write over the label, and a held effect
    // would keep ShowEnd from playing the new one.
    counting_.Stop();
    rankingEffect_.End();
    result_ = result;
    raceIcon->SetRace(static_cast<UIRaceIcon::Race>(species.Get()));
    pointLabel->text = "0";
}
void UIWarSpeciesResult::OnHidden() {
    counting_.Stop();
    rankingEffect_.End();
}
void UIWarSpeciesResult::CountUp(float pointsPerSecond) {
    counting_.Stop();
    counting_ = Start(Count(pointsPerSecond));
}
Routine UIWarSpeciesResult::Count(float pointsPerSecond) {
    const auto score = static_cast<float>(result_.score);
    // Steps by frame time, so the speed doesn't hang on the frame rate: 1000 points a second at
    // 0.02 s a frame show 20, 40, 60. A score of 0 skips the loop.
    for (float value = Time::Delta() * pointsPerSecond; value < score; value += Time::Delta() * pointsPerSecond) {
        pointLabel->text = AmountText(static_cast<std::uint64_t>(value));
        co_await NextFrame();
    }
    // The loop stops short of the score and works in float; the exact number is written here, and
    // the place effect follows it.
    ShowEnd();
}
void UIWarSpeciesResult::ShowEnd() {
    counting_.Stop();
    pointLabel->text = AmountText(result_.score);
    // A skip can come after the count has ended by itself, and the effect must not start a second
    // time.
    if (!rankingEffect_)
        rankingEffect_.PlayOnScreen({.id = EffectOfPlace(EffectID::WarSeasonResultRankingSmallSize, result_.ranking),
                                     .loop = true,
                                     .target = *rankingEffectRoot});
}

// ---- All of them

void UIWarSeasonResultWindow::EndEffects() {
    messageEffect_.End();
    rankingEffect_.End();
}

// Calls act for each pair of slot and result with the same species, in the order of results_. A
// result without a slot is passed over, and a slot without a result is left as it is.
template <class F>
void UIWarSeasonResultWindow::ForShownSpecies(F act) {
    for (const auto& result : results_)
        for (UIWarSpeciesResult& slot : uiInfos)
            if (slot.species == WarModel::ConvSvSpeciesToClSpecies(result.species))
                act(slot, result);
}
void UIWarSeasonResultWindow::PlayResultAnnouncement(const Results& speciesInfo, const WarModel::Group& selfGroupInfo) {
    centerSelfRankingRoot->SetActive(false);
    finishAcitvateObject->SetActive(false);
    results_ = speciesInfo;
    // The best place comes first, as its score sets the speed of counting. Equal places keep the
    // order they came in.
    std::stable_sort(results_.begin(), results_.end(),
                     [](const auto& a, const auto& b) { return a.ranking < b.ranking; });
    selfSpecies_ = WarModel::ConvSvSpeciesToClSpecies(selfGroupInfo.species);
    const auto own = std::find_if(results_.begin(), results_.end(),
                                  [&](const auto& result) { return result.species == selfGroupInfo.species; });
    // Without a result for the player's species the place is 0, for which EffectOfPlace also gives
    // 0.
    selfSpeciesRanking_ = own == results_.end() ? 0 : own->ranking;
    ForShownSpecies([](UIWarSpeciesResult& slot, const auto& result) { slot.Show(result); });
    centerSelfRankingMessageRaceIcon->SetRace(static_cast<UIRaceIcon::Race>(selfSpecies_));
    PlayProduction();
}

// ---- The show

// The best needs all of the time, the others less. Without any, all of it is there at once.
void UIWarSeasonResultWindow::PlayPointCountUpFromAnimationEvent(float countUpTime) {
    const bool takesTime = countUpTime > 0 && !results_.empty();
    ForShownSpecies([&](UIWarSpeciesResult& slot, const auto&) {
        // One speed for all, taken from the best place: 9000 points in 3 s make 3000 a second, so
        // a species with 6000 is done after 2 s and gets its place effect then.
        if (takesTime)
            slot.CountUp(static_cast<float>(results_.front().score) / countUpTime);
        else
            slot.ShowEnd();
    });
}
void UIWarSeasonResultWindow::PlayCenterSelfRankingFromAnimationEvent() {
    centerSelfRankingRoot->SetActive(true);
    if (!messageEffect_)
        messageEffect_.PlayOnScreen(
            {.id = EffectID::WarSeasonResultMessage, .loop = true, .target = *centerSelfRankingMessageEffectRoot});
    if (!rankingEffect_)
        rankingEffect_.PlayOnScreen({.id = EffectOfPlace(EffectID::WarSeasonResultRanking, selfSpeciesRanking_),
                                     .loop = true,
                                     .target = *centerSelfRankingEffectRoot});
    centerSelfRankingMessageLabel->text =
        FormatText(TextOf("DIC_WAR_REWARD_YOUR_SPECIES_FORMAT"), WarModel::SpeciesLabel(selfSpecies_));
}
void UIWarSeasonResultWindow::FinishProduction() {
    WarResultWindow::FinishProduction();
    finishAcitvateObject->SetActive(true);
}
void UIWarSeasonResultWindow::ShowEnd() {
    ForShownSpecies([](UIWarSpeciesResult& slot, const auto&) { slot.ShowEnd(); });
    // PlayResultAnnouncement hides this root, so if it is active the clip has already shown the
    // centre part.
    if (!centerSelfRankingRoot->IsActive())
        PlayCenterSelfRankingFromAnimationEvent();
}
