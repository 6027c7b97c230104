#include "UIZuzeRevovaResult.h"

#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "masterdata/BuildupEffectData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/Rows.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIZuzeRevovaResult);

using Norwend::EffectID;
using NorwendData::OrEmpty;

void UIZuzeRevovaResult::Setup(const Shared<Character>& before, const Shared<Character>& after,
                               const Callback<>& onFinished) {
    after_ = after;
    UIUtility::SetActive(skipButton, false);
    Begin(before, onFinished);
}

UIZuzeRevovaResult::Staging UIZuzeRevovaResult::StagingOf(const NorwendData::BuildupEffectData& row) const {
    return {row.zuzerevovaCameraAnim.Str(), row.zuzerevovaActionFile.Str(), row.zuzerevovaActionID1, 0,
            row.zuzerevovaActionID3};
}

Routine UIZuzeRevovaResult::Play() {
    co_await Appear(EffectID::GrowSphriaEffect);
    UIUtility::SetActive(skipButton, true);
    currentPhase = Phase::Phase_100;
    co_await Until([&] { return !IsCameraMoving(); }, kPatience);
    PlayFinishEffect(EffectID::EvolutionFinishEffect);
    co_await Seconds(0.6f);
    currentPhase = Phase::Phase_400;
    personData = OrEmpty(after_->Data).personData;
    co_await BuildModel(after_);
    co_await ActAndFinish(EffectID::EvolutionFinishLabelEffect);
}

void UIZuzeRevovaResult::OnClickSkip() {
    if (currentPhase == Phase::Phase_Finish)
        return;
    UIUtility::SetActive(skipButton, false);
    Restart(Finish());
}
