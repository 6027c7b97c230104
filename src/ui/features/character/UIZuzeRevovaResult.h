#pragma once
#include "GrowthScene.h"

// A growth sphere gives a character its next form.
class UIZuzeRevovaResult : public GrowthScene {
public:
    void Setup(const Shared<Character>& before, const Shared<Character>& after, const Callback<>& onFinished);

private:
    Staging StagingOf(const NorwendData::BuildupEffectData& row) const override;
    void Frame(const Character& /*character*/) override { FrameAlike(); }
    Routine Play() override;
    void OnClickSkip();

    Bound<SceneObject> skipButton{"skipButton"};
    Handler onClickSkip_{"OnClickSkip", this, &UIZuzeRevovaResult::OnClickSkip, Absent};
    Shared<Character> after_;
};
