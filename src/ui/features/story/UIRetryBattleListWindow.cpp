/*
 * Opens the window with the battles of a story that can be fought again, and leaves the story's
 * code with the field, which needs it to return here. Each cell is filled from one battle row.
 */
#include "UIRetryBattleListWindow.h"

#include "engine/ComponentType.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "models/story/StoryModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIRetryBattleCell);
COMPONENT(UIRetryBattleListWindow);

void UIRetryBattleListWindow::OpenFor(std::uint64_t storyCode) {
    WindowManager::CreateAndOpen<UIRetryBattleListWindow>(
        [storyCode](UIRetryBattleListWindow& window) { window.Setup(storyCode); });
}
// The field comes back to it after a battle.
void UIRetryBattleListWindow::Setup(std::uint64_t storyCode) {
    // No list and an empty one are treated alike: both show emptyBattleRoot.
    auto battles =
        Norwend::Models::StoryModel::GetRetryBattleList(storyCode).value_or(Rows<NorwendData::BattleTableData>());
    // Both tests stand before the move below, after which battles can't be relied on.
    UIUtility::SetActive(emptyBattleRoot, battles.empty());
    UIUtility::SetActive(descriptionRoot, !battles.empty());
    rows_.Show(*tableView, retryBattleCell, std::move(battles),
               [](UIRetryBattleCell& cell, const UIRetryBattleCell::Battle& battle) { cell.Setup(battle); });
    if (const auto field = FieldManager::GetInstance())
        field->Battles->RetryStoryCode = storyCode;
}
