#include "UICharacterEvolutionResult.h"

#include "UIMaterialCell.h"
#include "core/constants/EffectID.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "masterdata/BuildupEffectData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/InventoryRequests.h"
#include "ui/features/sharing/UIShareButtons.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/OnlyByPlayer.h"
#include "world/effects/EffectController.h"

COMPONENT(UICharacterEvolutionResult);

using namespace Norwend::Zoz;
using Norwend::EffectID;
using Norwend::Models::InventoryRequests;

// Where in the camera's way a mutation waits for the player.
static constexpr float pauseTime = 3.5f;

void UICharacterEvolutionResult::Setup(const Shared<Character>& before, const Shared<Character>& after, bool isMutation,
                                       const Callback<>& onFinish) {
    beforeInfo_ = before;
    afterInfo_ = after;
    isMutation_ = isMutation;
    UIUtility::SetActive(skipButton, false);
    UIUtility::SetActive(uiAreaRoot, false);
    ShowMaterials(false);
    Begin(before, onFinish);
}

void UICharacterEvolutionResult::End() {
    GrowthScene::End();
    if (isMutation_ && afterInfo_)
        CommonDialogManager::Open_Ok(TextOf("DIC_EVOLUTION_MUTATION_COMPLETE_MESSAGE"));
}

UICharacterEvolutionResult::Staging UICharacterEvolutionResult::StagingOf(
    const NorwendData::BuildupEffectData& row) const {
    return {row.evolutionCameraAnim.Str(), row.evolutionActionFile.Str(), row.evolutionActionID1,
            row.evolutionActionID2, row.evolutionActionID3};
}

// ---- The scene

Routine UICharacterEvolutionResult::Play() {
    co_await Appear(EffectID::EvolutionEffect);
    UIUtility::SetActive(skipButton, true);
    currentPhase = Phase::Phase_100;
    ShowMaterials(true);
    isTap = false;
    SetTimeout(isMutation_ ? pauseTime : 1);
    co_await Until([&] { return isTap || (IsTimeout() && (isMutation_ || !IsCameraMoving())); }, kPatience);
    if (isMutation_) {
        co_await Waver();
        co_await Decide();
    }
    co_await PlayOn();
}

Routine UICharacterEvolutionResult::Waver() {
    MoveCameraTo(pauseTime, false);
    ShowInterfaceEffect(EffectID::MutationEvolveEffect);
    co_await Seconds(2.5f);
}

Routine UICharacterEvolutionResult::Decide() {
    MoveCameraTo(pauseTime, false);
    UIUtility::SetActive(skipButton, false);
    if (auto* effect = interfaceEffect_.Get())
        effect->KickTrigger(1);
    AskForMutation();
    co_await Until([&] { return answer_ && answer_->IsOver(); });
    if (answer_->Worked({}, "DIC_EVOLUTION_FAILED_ERROR_MESSAGE"))
        co_await Until([&] { return static_cast<bool>(afterInfo_); }, kPatience);  // as the server tells it
    interfaceEffect_.End();
    if (!afterInfo_)
        co_return;
    UIUtility::SetActive(skipButton, true);
    MoveCameraTo(pauseTime, true);
    co_await Until([&] { return !IsCameraMoving(); }, kPatience);
}

Routine UICharacterEvolutionResult::PlayOn() {
    if (!afterInfo_) {  // nothing has come of it
        co_await Finish();
        co_return;
    }
    PlayFinishEffect(EffectID::EvolutionFinishEffect);
    co_await Seconds(1.0f);
    currentPhase = Phase::Phase_400;
    ShowMaterials(false);
    KickEffect(2);
    personData = OrEmpty(afterInfo_->Data).personData;
    SetTimeout(0.5f);
    co_await BuildModel(afterInfo_);
    co_await Until([&] { return IsTimeout(); }, kPatience);
    co_await ActFinish(RealTimeTalkManager::Evolution);
    ShowLabel(isMutation_ ? EffectID::MutationEvolveFinishLabelEffect : EffectID::EvolutionFinishLabelEffect);
    co_await Seconds(2.0f);
    currentPhase = Phase::Phase_700;
    UIUtility::SetLabelText(characterNameLabel, afterInfo_->Name);
    shareButtons->SetUp(TextOf("DIC_SNS_SHARE_GET_TITLE_EVOLUTION"),
                        FormatText(TextOf("DIC_SNS_SHARE_GET_TEXT_EVOLUTION"), afterInfo_->Name));
    UIUtility::SetActive(uiAreaRoot, true);
    isTap = false;
    co_await Until([&] { return isTap; });
    co_await Finish();
}

void UICharacterEvolutionResult::ShowMaterials(bool on) {
    const auto& evolution = OrEmpty(OrEmpty(beforeInfo_->Data).evolution);
    const auto costs = EvolutionCostTableHelper::GetEvolutionCostItems(evolution.evolutionCostCode);
    for (std::size_t i = 0; i < materialCells.size(); ++i) {
        const bool isShown = on && i < costs.size();
        UIUtility::SetActive(materialCells.Get(i), isShown);
        if (isShown)
            materialCells[i].Setup(ItemTableHelper::GetItemData(costs[i].itemCode, true));
    }
}

// During a mutation it leads to the question, which nobody can skip.
void UICharacterEvolutionResult::OnClickSkip() {
    if (currentPhase == Phase::Phase_Finish)
        return;
    UIUtility::SetActive(skipButton, false);
    Restart(isMutation_ && !answer_ ? DecideAndPlayOn() : Finish());
}
Routine UICharacterEvolutionResult::DecideAndPlayOn() {
    co_await Decide();
    co_await PlayOn();
}

// ---- The player's choice

void UICharacterEvolutionResult::AskForMutation() {
    CommonDialogManager::OpenYesNo(FormatText(TextOf("DIC_EVOLUTION_MUTATION_MESSAGE_FORMAT"), beforeInfo_->Name),
                                   OnlyByPlayer({this, &UICharacterEvolutionResult::OnAccepted},
                                                {this, &UICharacterEvolutionResult::CancelMutation},
                                                {this, &UICharacterEvolutionResult::AskForMutation}),
                                   true);
}
void UICharacterEvolutionResult::OnAccepted() {
    if (beforeInfo_->LimitBreakCount < ConfirmLimitBreakCount)
        return Mutate();
    CommonDialogManager::OpenYesNo(
        TextOf("DIC_EVOLUTION_DIALOG_LIMITBREAK_IS_INITIALIZE"),
        OnlyByPlayer({this, &UICharacterEvolutionResult::Mutate}, {this, &UICharacterEvolutionResult::AskForMutation},
                     {this, &UICharacterEvolutionResult::OnAccepted}),
        true);
}
void UICharacterEvolutionResult::Mutate() {
    answer_ = InventoryRequests::SendCharacterMutationRequest(beforeInfo_->ItemCode, beforeInfo_->Serial);
}
void UICharacterEvolutionResult::CancelMutation() {
    isMutation_ = false;
    answer_ = InventoryRequests::SendCharacterCancelMutationRequest(beforeInfo_->ItemCode, beforeInfo_->Serial);
}

// While the player tells others of it, the scene waits.
void UICharacterEvolutionResult::OnClickScreen(SceneObject* touched) {
    isTap = isTap || !shareButtons->IsSharing(touched);
}
