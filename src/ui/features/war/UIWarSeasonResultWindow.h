/*
 * Declares the window of a season's result and the slots it is made of. The window keeps the
 * sorted results and tells the slots when to begin; each slot holds a copy of its own result and
 * runs its count by itself up to the place effect. Show has to come before CountUp or ShowEnd, as
 * both work from the stored result.
 */
#pragma once
#include "models/war/WarModel.h"
#include "protocol/war_species_information_struct.h"
#include "ui/features/war/WarResultWindow.h"
#include "world/effects/HeldEffect.h"

class Label;
class UIRaceIcon;

// How one species has done.
class UIWarSpeciesResult : public NorwendBehaviour {
public:
    using Species = Norwend::Models::WarModel::Species;
    using Result = Norwend::Network::mission_protocol::war_species_information_struct;
    Setting<Species> species{"species"};  // that stands here

    void Show(const Result& result);
    void CountUp(float pointsPerSecond);  // and then its place
    void ShowEnd();                       // both at once

private:
    // Ends the count and the looped effect, so neither goes on behind a hidden slot.
    void OnHidden() override;
    Routine Count(float pointsPerSecond);

    Bound<Label> pointLabel{"pointLabel"};
    Bound<UIRaceIcon> raceIcon{"raceIcon"};
    Bound<SceneObject> rankingEffectRoot{"rankingEffectRoot"};
    Result result_;
    HeldEffect rankingEffect_;
    // Kept so that a skip, a new result or hiding can stop the count midway.
    RoutineHandle counting_;
};

// How the species have done in a season of the war, and which place the player's own has reached.
class UIWarSeasonResultWindow : public WarResultWindow {
public:
    using Species = UIWarSpeciesResult::Species;
    using Results = std::vector<UIWarSpeciesResult::Result>;
    UIWarSeasonResultWindow() : WarResultWindow("WarSeasonResultProduction") {}
    void PlayResultAnnouncement(const Results& speciesInfo, const Norwend::Models::WarModel::Group& selfGroupInfo);

private:
    void EndEffects() override;
    // Its body is in the source file, so it can be used only there.
    template <class F>
    void ForShownSpecies(F act);

    void PlayPointCountUpFromAnimationEvent(float countUpTime);
    void PlayCenterSelfRankingFromAnimationEvent();
    void FinishProduction() override;
    void ShowEnd() override;

    // Each slot names its species in its own setting, so the order of the slots need not follow
    // the ranking.
    BoundList<UIWarSpeciesResult> uiInfos{"uiInfos", 4};
    Bound<SceneObject> centerSelfRankingRoot{"centerSelfRankingRoot"},
        centerSelfRankingMessageEffectRoot{"centerSelfRankingMessageEffectRoot"},
        centerSelfRankingEffectRoot{"centerSelfRankingEffectRoot"}, finishAcitvateObject{"finishAcitvateObject"};
    Bound<Label> centerSelfRankingMessageLabel{"centerSelfRankingMessageLabel"};
    Bound<UIRaceIcon> centerSelfRankingMessageRaceIcon{"centerSelfRankingMessageRaceIcon"};
    using Me = UIWarSeasonResultWindow;
    Handler onCountUp_{"PlayPointCountUpFromAnimationEvent", this, &Me::PlayPointCountUpFromAnimationEvent, Absent},
        onCenter_{"PlayCenterSelfRankingFromAnimationEvent", this, &Me::PlayCenterSelfRankingFromAnimationEvent,
                  Absent};

    Results results_;  // the best first
    // Worked out with selfSpeciesRanking_ when the announcement starts, for the centre part that
    // comes later.
    Species selfSpecies_ = Species::None;
    std::uint32_t selfSpeciesRanking_ = 0;  // 0: none
    HeldEffect messageEffect_, rankingEffect_;
};
