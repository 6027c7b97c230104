/*
 * Shows the countdown for a part with an end time, and keeps an effect on the target until the
 * countdown completes.
 */
#include "UINorwendPartsEvolutionInfo.h"

#include "engine/ComponentType.h"
#include "masterdata/NorwendPartsData.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendPartsEvolutionInfo);

void UINorwendPartsEvolutionInfo::Set(const Norwend::Models::NorwendPartsInventoryInfo& inventoryInfo) {
    const std::uint64_t end = inventoryInfo.EvolutionExpirdAt;
    UIUtility::SetActive(evolutionDisplay, end != 0);
    // Hidden before either early return, so a repeated Set for a part with no end time or a
    // finished one leaves no effect running.
    effect_.Hide();
    if (!end)
        return;
    evolutionDisplay->Set(end, OrEmpty(inventoryInfo.Data).evolutionTime);
    if (evolutionDisplay->IsComplete() || !TargetObject)
        return;
    effect_.Show(*TargetObject);
    evolutionDisplay->evolutionComplete = {this, [this] { effect_.Hide(); }};
}
