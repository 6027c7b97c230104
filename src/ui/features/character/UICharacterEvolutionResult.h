#pragma once
#include "GrowthScene.h"
#include "models/Answer.h"

class Label;
class UIItemDataIcon;
class UIShareButtons;

// A character evolves: as it was, what that took, and as it is now. Some may turn into another one instead, which the
// player decides on the way.
class UICharacterEvolutionResult : public GrowthScene {
public:
    static constexpr std::uint32_t ConfirmLimitBreakCount = 1;

    // Nobody knows yet what comes of a mutation: that is told later.
    void Setup(const Shared<Character>& before, const Shared<Character>& after, bool isMutation,
               const Callback<>& onFinish);
    void SetMutationCharacterInfo(const Shared<Character>& info) { afterInfo_ = info; }
    void End() override;

private:
    Staging StagingOf(const NorwendData::BuildupEffectData& row) const override;
    void Frame(const Character& /*character*/) override { FrameAlike(); }
    Routine Play() override;
    Routine Waver();   // it could become either
    Routine Decide();  // until the player has
    Routine PlayOn();  // from the change to the end
    Routine DecideAndPlayOn();
    void ShowMaterials(bool on);

    void AskForMutation();
    void OnAccepted();
    void Mutate();
    void CancelMutation();
    void OnClickSkip();

    void OnClickScreen(SceneObject* touched) override;

    BoundList<UIItemDataIcon> materialCells{"materialCells", 6};
    Bound<SceneObject> skipButton{"skipButton"}, uiAreaRoot{"uiAreaRoot"};
    Bound<Label> characterNameLabel{"characterNameLabel", Absent};
    Bound<UIShareButtons> shareButtons{"shareButtons"};
    Handler onClickSkip_{"OnClickSkip", this, &UICharacterEvolutionResult::OnClickSkip, Absent};

    Shared<Character> beforeInfo_, afterInfo_;
    bool isMutation_ = false;
    std::optional<Norwend::Models::Answer> answer_;  // to the player's choice
};
