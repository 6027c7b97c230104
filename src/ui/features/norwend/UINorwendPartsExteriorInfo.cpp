#include "UINorwendPartsExteriorInfo.h"

#include "engine/ComponentType.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"

COMPONENT(UINorwendPartsExteriorInfo);

void UINorwendPartsExteriorInfo::SetReinforce(std::uint32_t serial, bool canReinforce) {
    const auto& owned = Norwend::Models::ItemInventoryModel::Get().NorwendPartsInventoryDic;
    if (const auto part = owned.Get(serial))
        Set(part->ItemCode, canReinforce);
}
void UINorwendPartsExteriorInfo::Set(std::uint64_t code, bool /*canReinforce*/) {
    if (const auto part = Norwend::Zoz::NorwendPartsTableHelper::GetItem(code))
        ShowWithPossession(*part);
}
