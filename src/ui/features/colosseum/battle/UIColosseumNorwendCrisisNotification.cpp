/*
 * Starts an alpha tween as a warning when the HP of the player's own Norwend gets low.
 * InitializeUI finds it by team and listens to its HP; the warning then stays on until FinalizeUI,
 * even if HP rises again.
 */
#include "UIColosseumNorwendCrisisNotification.h"

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "engine/ComponentType.h"
#include "engine/Tween.h"

COMPONENT(UIColosseumNorwendCrisisNotification);

using Norwend::Zoz::ColosseumManager;

void UIColosseumNorwendCrisisNotification::InitializeUI() {
    FinalizeUI();
    const auto manager = ColosseumManager::GetInstance();
    if (manager->RootInventoryController)
        for (const auto& norwend : manager->RootInventoryController->GetAllNorwendData())
            if (!myNorwendData_ && norwend->TeamId == manager->IDAndFlag->TeamID)
                myNorwendData_ = norwend;
    if (myNorwendData_)
        myNorwendData_->OnChangeHP.Add(this, &UIColosseumNorwendCrisisNotification::OnChangeHP);
}
void UIColosseumNorwendCrisisNotification::FinalizeUI() {
    myNorwendData_ = nullptr;
    if (!tweenAlpha)
        return;
    tweenAlpha->SetEnabled(false);
    tweenAlpha->Set(0);
}
void UIColosseumNorwendCrisisNotification::OnChangeHP() {
    // The limit itself counts: with 30, the tween starts at 30 percent but not at 31.
    if (myNorwendData_->PercentageHP() <= percentageActivate)
        tweenAlpha->SetEnabled(true);
}
