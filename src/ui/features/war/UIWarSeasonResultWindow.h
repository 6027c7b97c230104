#pragma once
#include "core/WindowIndex.h"
#include "models/war/WarModel.h"
#include "protocol/war_species_information_struct.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class Animation;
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
    void OnHidden() override;
    Routine Count(float pointsPerSecond);

    Bound<Label> pointLabel{"pointLabel"};
    Bound<UIRaceIcon> raceIcon{"raceIcon"};
    Bound<SceneObject> rankingEffectRoot{"rankingEffectRoot"};
    Result result_;
    HeldEffect rankingEffect_;
    RoutineHandle counting_;
};

// How the species have done in a season of the war, and which place the player's own has reached. The clip of the
// window tells when each part of the show begins.
class UIWarSeasonResultWindow : public WindowBase {
public:
    using Species = UIWarSpeciesResult::Species;
    using Results = std::vector<UIWarSpeciesResult::Result>;
    void PlayResultAnnouncement(const Results& speciesInfo, const Norwend::Models::WarModel::Group& selfGroupInfo);

private:
    void OnHidden() override { EndEffects(); }
    void EndEffects();
    void OnFrame() override;
    template <class F>
    void ForShownSpecies(F act);

    void PlayPointCountUpFromAnimationEvent(float countUpTime);
    void PlayCenterSelfRankingFromAnimationEvent();
    void FinishProduction();
    void OnClickSkip();
    void OnClickClose() { Close(); }

    BoundList<UIWarSpeciesResult> uiInfos{"uiInfos", 4};
    Bound<SceneObject> centerSelfRankingRoot{"centerSelfRankingRoot"},
        centerSelfRankingMessageEffectRoot{"centerSelfRankingMessageEffectRoot"},
        centerSelfRankingEffectRoot{"centerSelfRankingEffectRoot"}, closeButtonObject{"closeButtonObject"},
        skipButton{"skipButton"}, finishAcitvateObject{"finishAcitvateObject"};
    Bound<Label> centerSelfRankingMessageLabel{"centerSelfRankingMessageLabel"};
    Bound<UIRaceIcon> centerSelfRankingMessageRaceIcon{"centerSelfRankingMessageRaceIcon"};
    Bound<Animation> productionAnime{"productionAnime"};
    Setting<std::string> productionAnimeClipName{"productionAnimeClipName", "WarSeasonResultProduction"};
    Setting<float> productionLimitTime{"productionLimitTime", 15};  // then it can be closed in any case
    using Me = UIWarSeasonResultWindow;
    Handler onCountUp_{"PlayPointCountUpFromAnimationEvent", this, &Me::PlayPointCountUpFromAnimationEvent, Absent},
        onCenter_{"PlayCenterSelfRankingFromAnimationEvent", this, &Me::PlayCenterSelfRankingFromAnimationEvent,
                  Absent},
        onFinish_{"FinishProduction", this, &Me::FinishProduction, Absent};
    Handler onClickSkip_{"OnClickSkip", this, &Me::OnClickSkip};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::ExpandMap, WindowIndex::QuestList,
                        WindowIndex::ChatWindow, WindowIndex::StoneDetailWindow, WindowIndex::UserInformation,
                        WindowIndex::WarMenuWindow, WindowIndex::FieldMenu}};

    Results results_;  // the best first
    Species selfSpecies_ = Species::None;
    std::uint32_t selfSpeciesRanking_ = 0;  // 0: none
    float productionPlayTime_ = 0;
    HeldEffect messageEffect_, rankingEffect_;
};
