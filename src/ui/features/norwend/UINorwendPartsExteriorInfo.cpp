/*
 * Shows the details of one Norwend part or cover, with separate texts and values for the field and
 * for battles between Norwends. SetReinforce starts from an owned part's serial and Set from a
 * bare item code; both lead through SetupForKVB, which builds the battle rows, to
 * UpdateDisplayParameter, which shows the side chosen by isKVBMode. The favourite and build-up
 * actions work on partsInventoryInfo and do nothing while it is null.
 */
#include "UINorwendPartsExteriorInfo.h"

#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendBattleCoverData.h"
#include "masterdata/NorwendBattlePartsCategory.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/features/inventory/UINorwendPartsDetailPanel.h"
#include "ui/features/norwend/parts/UINorwendPartsEvolutionConfirmation.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattlePartParameterView.h"
#include "ui/features/skill/UISkillParameterCell.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendPartsExteriorInfo);

using Norwend::Models::InventoryRequests;
using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::NorwendBattleTableHelper;
using Norwend::Zoz::NorwendPartsTableHelper;

void UINorwendPartsExteriorInfo::OnShown() {
    UINorwendPartsInfo::OnShown();
    Follow(InventoryRequests::Get().OnUpdateNorwendPartsFavorite, &Me::OnUpdateFavorite);
}

// From the window of a build-up no way leads there once more.
void UINorwendPartsExteriorInfo::SetReinforce(std::uint32_t serial, bool isEquip) {
    const auto part = ItemInventoryModel::Get().NorwendPartsInventoryDic.Get(serial);
    // A serial that is not in the inventory closes the window before anything is drawn.
    if (!part)
        return Close();
    Norwend::Zoz::BadgeManager::CheckNorwendPart(serial);
    // Set clears partsInventoryInfo and hides the build-up button, so the owned part and its
    // buttons must come after it; the other way round they would be lost.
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
    // A bare item code belongs to no owned part, so both favourite buttons and the build-up button
    // are hidden.
    partsInventoryInfo = nullptr;
    UIUtility::SetActive(reinforceButton, false);
    UpdateFavoriteButtonStatus();
    const auto part = NorwendPartsTableHelper::GetItem(itemCode);
    const std::uint64_t skill = part ? part->extensionSkill1 : 0;
    // A skill code of 0 means that there is none, and the grid is hidden.
    UIUtility::SetActive(skillGrid, skill != 0);
    if (skillGrid && skill)
        UINorwendPartsDetailPanel::ShowSkill(*skillGrid, skillParameterCell, skill);
    SetupForKVB(itemCode);
}

// ---- In the battles between Norwends

void UINorwendPartsExteriorInfo::SetupForKVB(std::uint64_t code) {
    const auto part = NorwendBattleTableHelper::GetNorwendBattlePartData(code);
    const auto cover = NorwendBattleTableHelper::GetNorwendBattleCoverData(code);
    partsCode = code;
    // A cover always turns battle mode on, a battle part keeps the mode chosen before, and
    // anything else turns it off. For example, going from one weapon to another in battle mode
    // stays there, but an item with no battle data in between resets it.
    isKVBMode = cover || (part && isKVBMode);
    // The rows of the previous code go first, since add only appends.
    UIUtility::DeleteObjects(kvbSubListItems);
    const auto add = [this](const char* key, auto value) {
        if (!kvbSubListItemGrid)
            return;
        auto& row = *UIUtility::Instantiate(kvbSubListItemGrid, kvbSubListItemTemplate);
        UIUtility::SetActive(row, true);
        row.Set(Norwend::Zoz::TextOf(key), FormatText("{0}", value));
        kvbSubListItems.emplace_back(row);
    };
    using Category = NorwendData::NorwendBattlePartsCategory;
    const bool isWeapon = part && part->partsCategory == Category::Weapon;
    // A weapon with hp 100, defense 20, magazine 5, speed correction 0 and action correction 3
    // gets four rows: hp, defense, magazine and action. An accessory with the same values gets
    // three, as the magazine is for weapons only.
    if (isWeapon || (part && part->partsCategory == Category::Accessory)) {
        add("DIC_KVB_NORWEND_PARAM_HP_LABEL", part->hp);
        add("DIC_KVB_NORWEND_PARAM_DEF_LABEL", part->defense);
        if (isWeapon)
            add("DIC_KVB_NORWEND_PARAM_MAG_SIZE_LABEL", part->magazineSize);
        if (part->charaSpeedCorretcion != 0)
            add("DIC_KVB_SKILL_PARAM_SPD_COR_LABEL", part->charaSpeedCorretcion);
        if (part->actionSkillCorretion != 0)
            add("DIC_KVB_SKILL_PARAM_ACT_COR_LABEL", part->actionSkillCorretion);
    }
    // Unlike a part, a cover shows its speed and action even when they are 0.
    if (cover) {
        add("DIC_KVB_NORWEND_PARAM_HP_LABEL", cover->hp);
        add("DIC_KVB_NORWEND_PARAM_DEF_LABEL", cover->defense);
        add("DIC_KVB_SKILL_PARAM_SPD_COR_LABEL", cover->speed);
        add("DIC_KVB_SKILL_PARAM_ACT_COR_LABEL", cover->action);
    }
    UIUtility::SetActive(norwendBattlePartParameterView, isWeapon);
    if (isWeapon && norwendBattlePartParameterView) {
        using Part = Norwend::Models::NorwendBattlePartExtendInventoryInfo;
        const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(part->skillCode);
        // The view expects inventory data, so a record is put together from the master data of
        // this code; an owned part is not needed.
        norwendBattlePartParameterView->SetupInventoryData(
            nullptr, std::make_shared<Part>(Part{0, {NorwendPartsTableHelper::GetItem(code), part, skill}}), true);
    }
    // Last, because it reads the partsCode and isKVBMode set above.
    UpdateDisplayParameter();
}

void UINorwendPartsExteriorInfo::UpdateDisplayParameter() {
    // Looked up again from partsCode, so that a switch of mode can call this alone without
    // building the rows anew.
    const auto part = NorwendBattleTableHelper::GetNorwendBattlePartData(partsCode);
    UIUtility::SetActive(collectForFieldBattle, !isKVBMode);
    UIUtility::SetActive(collectForKVB, isKVBMode);
    // At most one switch is visible, the one leading to the other mode. Without battle part data,
    // as for a cover, both are hidden and the texts below are left as they are.
    UIUtility::SetActive(switchKVBButtonObject, part && !isKVBMode);
    UIUtility::SetActive(switchNormalButtonObject, part && isKVBMode);
    if (!part)
        return;
    const auto item = Norwend::Zoz::ItemTableHelper::GetItemData(partsCode, true);
    title->text = isKVBMode ? part->name.Str() : item.Name.Str();
    descriptionLabel->text = isKVBMode ? part->description.Str() : item.Description.Str();
}
void UINorwendPartsExteriorInfo::OnClickSwitchMode() {
    isKVBMode = !isKVBMode;
    UpdateDisplayParameter();
}

// ---- What its owner can do

void UINorwendPartsExteriorInfo::UpdateFavoriteButtonStatus() {
    // Without an owned part both buttons are hidden; otherwise exactly one of them fits.
    UIUtility::SetActive(lockedFavoriteButton, partsInventoryInfo && partsInventoryInfo->IsFavorite);
    UIUtility::SetActive(unlockedFavoriteButton, partsInventoryInfo && !partsInventoryInfo->IsFavorite);
}
void UINorwendPartsExteriorInfo::RequestFavorite(bool isFavorite) {
    // Only sends the request; the buttons are not changed here.
    if (partsInventoryInfo)
        Start(TellIfRefused(InventoryRequests::Get().RequestNorwendPartsFavorite(partsInventoryInfo, isFavorite)));
}

void UINorwendPartsExteriorInfo::OnClickReinforceButton() {
    using Window = UINorwendPartsEvolutionConfirmation;
    if (!partsInventoryInfo)
        return;
    // The part and the equipped state are captured as copies, so the action does not depend on
    // this window, which closes right after.
    WindowManager::CreateAndOpen<Window>([part = partsInventoryInfo, isEquip = isEquip_](Window& window) {
        window.Set(part->Serial, part->ItemCode, isEquip);
    });
    Close();
}
