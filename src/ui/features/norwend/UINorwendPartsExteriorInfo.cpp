#include "UINorwendPartsExteriorInfo.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "masterdata/lookups/Norwend.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/features/inventory/UINorwendPartsDetailPanel.h"
#include "ui/features/norwend/parts/UINorwendPartsEvolutionConfirmation.h"
#include "ui/features/skill/UISkillParameterCell.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendPartsExteriorInfo);

using Norwend::Models::ItemInventoryModel;

void UINorwendPartsExteriorInfo::OnShown() {
    UINorwendPartsInfo::OnShown();
    Follow(ItemInventoryModel::Get().OnUpdateNorwendPartsFavorite, &Me::OnUpdateFavorite);
}

// From the window of a build-up no way leads there once more.
void UINorwendPartsExteriorInfo::SetReinforce(std::uint32_t serial, bool isEquip) {
    const auto part = ItemInventoryModel::Get().NorwendPartsInventoryDic.Get(serial);
    if (!part)
        return Close();
    Norwend::Zoz::BadgeManager::CheckNorwendPart(serial);
    Set(part->ItemCode, isEquip);
    partsInventoryInfo = part;
    UIUtility::SetActive(reinforceButton,
                         part->Data && part->Data->evolutionCode &&
                             !WindowManager::IsActiveWindow(WindowIndex::NorwendPartsEvolutionConfirmation));
    UpdateFavoriteButtonStatus();
}

void UINorwendPartsExteriorInfo::Set(std::uint64_t itemCode, bool isEquip) {
    UINorwendPartsInfo::Set(itemCode, isEquip);
    isEquip_ = isEquip;
    partsInventoryInfo = nullptr;
    UIUtility::SetActive(reinforceButton, false);
    UpdateFavoriteButtonStatus();
    const auto part = Norwend::Zoz::NorwendPartsTableHelper::GetItem(itemCode);
    if (skillGrid)
        UINorwendPartsDetailPanel::ShowSkill(*skillGrid, skillParameterCell, part ? part->extensionSkill1 : 0);
}

void UINorwendPartsExteriorInfo::UpdateFavoriteButtonStatus() {
    UIUtility::SetActive(lockedFavoriteButton, partsInventoryInfo && partsInventoryInfo->IsFavorite);
    UIUtility::SetActive(unlockedFavoriteButton, partsInventoryInfo && !partsInventoryInfo->IsFavorite);
}
void UINorwendPartsExteriorInfo::RequestFavorite(bool isFavorite) {
    if (partsInventoryInfo)
        ItemInventoryModel::Get().RequestNorwendPartsFavorite(partsInventoryInfo, isFavorite);
}

void UINorwendPartsExteriorInfo::OnClickReinforceButton() {
    using Window = UINorwendPartsEvolutionConfirmation;
    if (!partsInventoryInfo)
        return;
    WindowManager::CreateAndOpen<Window>(WindowIndex::NorwendPartsEvolutionConfirmation, {},
                                         [part = partsInventoryInfo, isEquip = isEquip_](Window& window) {
                                             window.Set(part->Serial, part->ItemCode, isEquip);
                                         });
    Close();
}
