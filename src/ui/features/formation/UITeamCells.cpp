#include "UITeamCells.h"

#include "engine/ComponentType.h"
#include "ui/features/character/UICharacterCells.h"

COMPONENT(UITeamCells);

void UITeamCells::Show(const Norwend::Zoz::PlayerPrefsFormationData& team) {
    cells_.Show(GetObject(), rootCharacterItem, team.Slots, [&](UICharacterCellSmall& cell, const auto& slot) {
        if (const auto character = slot.InventoryInfo())
            cell.Setup(character);
        else
            cell.ResetData();
        cell.SetLeaderIcon(!slot.IsEmpty() && slot.Serial == team.LeaderSerial);
    });
}
void UITeamCells::Clear() {
    Show({});
}
