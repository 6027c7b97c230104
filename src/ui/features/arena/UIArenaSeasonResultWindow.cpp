/*
 * Shows rank and score of a finished arena season and plays the reward scene. It can be left in
 * two ways: closing leads to the top menu, the present box does not.
 */
#include "UIArenaSeasonResultWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "models/arena/ArenaInfo.h"
#include "ui/features/arena/UIArenaTopMenu.h"
#include "ui/features/colosseum/SeasonRewardScene.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIArenaSeasonResultWindow);

void UIArenaSeasonResultWindow::SetupData(const Norwend::Models::ArenaSeasonResultInfo& result) {
    rankLabel->text = std::to_string(result.Rank);
    scoreLabel->text = AmountText(result.Score);
    scene->Play();
}
void UIArenaSeasonResultWindow::OnClickClose() {
    Close();
    // Shows the season the model already holds; no request is sent.
    WindowManager::CreateAndOpen<UIArenaTopMenu>([](UIArenaTopMenu& menu) { menu.SetupAsDefaultTop(); });
}
void UIArenaSeasonResultWindow::OnClickPresentBox() {
    WindowManager::CreateAndOpen(WindowIndex::PresentBoxWindow);
    Close();
}
