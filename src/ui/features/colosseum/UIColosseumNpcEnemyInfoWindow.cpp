#include "UIColosseumNpcEnemyInfoWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ColosseumCharacterReplaceData.h"
#include "masterdata/ColosseumNpcData.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/character/DummyCharacter.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "ui/features/colosseum/UIColosseumTeamFormationCell.h"

COMPONENT(UIColosseumNpcEnemyInfoWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIColosseumNpcEnemyInfoWindow::SetUp(const NorwendData::ColosseumNpcData& npc) {
    bpLabel->text = AmountText(npc.battlePoint);
    ColosseumFormationTeam team;
    for (const auto& row : ColosseumCharacterReplaceTableHelper::GetTeamCharacters(npc.teamId)) {
        const auto slot = static_cast<std::uint32_t>(team.FormationSlots.size()) + 1;
        auto record = MakeDummyCharacter(row->characterCode, 0);
        record.serial = slot;
        record.level.level = row->level;
        team.FormationSlots.emplace_back(slot, Shared<CharacterInventoryInfo>::Make(record));
    }
    for (std::size_t i = 0; i < enemyCellList.size(); ++i) {
        const bool isThere = i < team.FormationSlots.size();
        enemyCellList[i].GetObject().SetActive(isThere);
        if (!isThere)
            continue;
        const auto& slot = team.FormationSlots[i];
        enemyCellList[i].SetUp(
            static_cast<int>(i), slot,
            {.additionalCost = ColosseumRegulationUtility::AdditionalCost(slot.InventoryInfo.get(), team)});
    }
}
