#pragma once
#include "GrowthScene.h"

// A character can reach a higher level from now on.
class UICharacterLimitBreakResult : public GrowthScene {
public:
    void SetUp(const Shared<Character>& before, const Callback<>& onFinish) { Begin(before, onFinish); }

private:
    Staging StagingOf(const NorwendData::BuildupEffectData& row) const override;
    Routine Play() override;
};
