/*
 * Fills a list with the duel maps and keeps the id of the one selected, by code or by the player.
 */
#include "UIDuelMapSelectButton.h"

#include "engine/ComponentType.h"
#include "engine/PopupList.h"
#include "engine/ShortAbsence.h"
#include "masterdata/ColosseumMapData.h"
#include "masterdata/lookups/Colosseum.h"

COMPONENT(UIDuelMapSelectButton);

void UIDuelMapSelectButton::OnShown() {
    if (ShortAbsence::IsOver(&GetObject()))
        return;
    allDuelMaps = Norwend::Zoz::ColosseumMapTableHelper::GetAllDuelMaps();
    popupList->Clear();
    for (const auto& map : allDuelMaps)
        popupList->AddItem(map->mapName.Str());
    if (!allDuelMaps.empty())
        SetSelectMapID(allDuelMaps.front()->mapId);
}
void UIDuelMapSelectButton::SetSelectMapID(std::uint32_t mapId) {
    for (const auto& map : allDuelMaps)
        if (map->mapId == mapId) {
            SelectedMapID = mapId;
            return popupList->SetValue(map->mapName.Str(), false);
        }
}
void UIDuelMapSelectButton::OnSelectMap() {
    const int index = popupList->SelectedIndex();
    // Nothing is selected, and a negative index would become a huge one in the cast below.
    if (index < 0)
        return;
    // Items were added in the order of allDuelMaps, so the index fits both.
    SelectedMapID = allDuelMaps[static_cast<std::size_t>(index)]->mapId;
    onChosen();
}
