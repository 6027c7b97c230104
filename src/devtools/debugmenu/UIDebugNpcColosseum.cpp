/*
 * Lists the computer's colosseum teams and opens the one touched in the character window. The list
 * is filled once, in OnWake, and the code of a row carries the team's way from there to OnChosen.
 */
#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "masterdata/ColosseumNpcData.h"
#include "masterdata/ColosseumNpcTeamData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/lookups/Colosseum.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

// Teams that the game plays cards with, to be looked at and changed.
class UIDebugNpcColosseum : public UIDebugPageBase {
private:
    void OnWake() override;
    void OnChosen(const UIDebugList::Row& row);

    Bound<UIDebugList> teamList{"teamList"};
};
COMPONENT(UIDebugNpcColosseum);

void UIDebugNpcColosseum::OnWake() {
    std::vector<UIDebugList::Row> rows;
    const auto& tables = OrEmpty(Tables().PartialData);
    // The name comes from the team, but the row keeps the key of the npc, which the formation is
    // set up by.
    for (const auto& [id, npc] : tables.ColosseumNpcTable)
        rows.push_back({OrEmpty(tables.ColosseumNpcTeamTable.Find(npc->teamId)).name.Str(), id});
    teamList->Show(rows);
    teamList->onChosen = {this, &UIDebugNpcColosseum::OnChosen};
}
void UIDebugNpcColosseum::OnChosen(const UIDebugList::Row& row) {
    WindowManager::ShowCharacterWindow([id = static_cast<std::uint32_t>(row.code)](CharacterWindow& window) {
        // The formation is set up before the window turns to it.
        window.teams->SetupNpcColosseumFormation(id);
        window.ToggleToTeamFormation(false, 0);
    });
    CloseWindow();
}
