#include "UITeamCells.h"

#include "engine/ComponentType.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UITeamCells);

void UITeamCells::Show(const Norwend::Zoz::PlayerPrefsFormationData& team) {
    cells_.Show(GetObject(), rootCharacterItem, team.Slots, [&](UICharacterCellSmall& cell, const auto& slot) {
        const auto character = slot.InventoryInfo();
        cell.Setup(character);
        UIUtility::SetActive(cell.elementIcon, character != nullptr);
        UIUtility::SetActive(cell.roleIcon, character != nullptr);
        cell.SetLeaderIcon(!slot.IsEmpty() && slot.Serial == team.LeaderSerial);
    });
}
void UITeamCells::Clear() {
    Show({});
}
