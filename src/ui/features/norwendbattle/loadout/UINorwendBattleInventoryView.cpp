/*
 * Lists the parts for one place of a preset, tries the touched one on the character and reports
 * the outcome through onConfirm, onRemove or onCancel. Open has to come first: it sets partBefore,
 * the serials in use, the list, and viewPart if the place is filled. A touch replaces viewPart,
 * and the callbacks of partEdit move or turn it; these changes go to ShowPart at once. Confirming
 * hands over viewPart, while cancelling shows partBefore again.
 */
#include "UINorwendBattleInventoryView.h"

#include <algorithm>

#include "UINorwendBattlePartCompatibilityDisplay.h"
#include "UINorwendBattlePartEdit.h"
#include "UINorwendBattlePartParameterView.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/EnumNames.h"
#include "masterdata/NorwendBattlePartSlotPos.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattlePartsRecommendTransformData.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "ui/features/inventory/UIInventorySortButton.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleModel;
using Norwend::Models::NorwendBattlePartExtendData;
using SortKey = UIInventorySortButton::InventorySortKey;

COMPONENT(UINorwendBattleEqiupLoadInventoryCell);
COMPONENT(UINorwendBattleInventoryView);

// StoreSorting writes these two and Open reads them back, so a new string here drops the order a
// player has stored.
static constexpr const char *kSortKey = "NorwendBattleInventorySortKey",
                            *kSortOrder = "NorwendBattleInventorySortOrder";

// ---- A part of the list

void UINorwendBattleEqiupLoadInventoryCell::Setup(const Part& part, const Callback<const Part&>& onClick) {
    exntendInventoryPartInfo = part;
    onClick_ = onClick;
    const auto& row = *part->ExtendData.NorwendPartData;
    itemDataIcon->SetupWithLevel(row, static_cast<int>(row.level));
    ShowBulletType(typeIcon, part->ExtendData);
}
void UINorwendBattleEqiupLoadInventoryCell::SetAsSelected(bool selected) {
    UIUtility::SetActive(selectedRootObj, selected);
}
void UINorwendBattleEqiupLoadInventoryCell::SetAsEquiping(bool equiping) {
    UIUtility::SetActive(equipingRootObj, equiping);
}
// A part without skill data hides the sprite. Otherwise the name is made from the number of the
// bullet type: 2 gives BT_2, so enum values and sprite names must agree.
void UINorwendBattleEqiupLoadInventoryCell::ShowBulletType(OrNull<Sprite> sprite,
                                                           const NorwendBattlePartExtendData& part) {
    const auto skill = part.NorwendBattleSkillData;
    UIUtility::SetActive(sprite.Get(), static_cast<bool>(skill));
    if (skill)
        UIUtility::SetSprite(sprite, "BT_" + std::to_string(static_cast<int>(skill->bulletType)), true);
}

// ---- The list

void UINorwendBattleInventoryView::Open(Character& norwend, const Preset& preset, Slot slot) {
    GetObject().SetActive(true);
    viewNorwendCharacter = norwend;
    currentSlotId = slot;
    // Serials from all places go in, this one included. That is why CanConfirm and FreeCell make
    // an exception for the serial of partBefore.
    equipingSerialList.clear();
    for (const auto& [place, part] : preset.EquipSetDataDict)
        if (!part.IsEmpty())
            equipingSerialList.insert(part.Serial);
    partBefore = preset.EquipSetDataDict.at(slot);
    viewPart.reset();
    if (!partBefore->IsEmpty())
        viewPart = partBefore;

    partsList = NorwendBattleModel::Get().GetPartExtendInfoList(OrEmpty(preset.RoleData).roleType, slot);
    // This order settles ties later: GetSortedPartsArray sorts a copy of the list stably, so parts
    // of equal rank stay as they are put here.
    std::ranges::stable_sort(partsList, {},
                             [](const Part& part) { return part->ExtendData.NorwendBattlePartData->norwendPartCode; });
    const auto equipped =
        std::ranges::find(partsList, partBefore->Serial, [](const Part& part) { return part->Serial; });
    equipingExtendInventoryPartInfo = equipped == partsList.end() ? nullptr : *equipped;
    selectingExtendInventoryPartInfo = nullptr;

    sortButton->Initialize(
        {SortKey::Default, SortKey::Rarity, SortKey::Level, SortKey::HP, SortKey::Defense, SortKey::SpeedCorrection});
    // Key and direction must be in the button before ShowList below, since GetSortedPartsArray
    // reads both from it.
    sortButton->SetSortKey(static_cast<SortKey>(MyPlayerPrefs::GetInt(kSortKey, static_cast<int>(SortKey::Default))));
    sortButton->SetIsDesc(MyPlayerPrefs::GetInt(kSortOrder) != 0);
    UIUtility::SetActive(emptyLabel, partsList.empty());
    UIUtility::SetActive(removeButton, viewPart.has_value());
    partEdit->onRepositionViewPart = {this, &UINorwendBattleInventoryView::RequestViewCharaReposition};
    partEdit->onRerotateViewPart = {this, &UINorwendBattleInventoryView::RequestViewCharaRotation};
    OpenPartEdit();
    ShowSelected();
    ShowList(true);
}

void UINorwendBattleInventoryView::Close() {
    // Without viewPart, a later call from partEdit to move or turn the part returns early.
    // partBefore stays, so SerialBefore still answers after closing.
    viewPart.reset();
    UIUtility::SetActive(partEdit, false);
    UIUtility::SetActive(parameterView, false);
    GetObject().SetActive(false);
}

void UINorwendBattleInventoryView::ShowList(bool fromStart) {
    const auto draw = [this](UINorwendBattleEqiupLoadInventoryCell& cell, const Part& part) {
        cell.Setup(part, {this, &UINorwendBattleInventoryView::OnClickInventoryCell});
        cell.SetAsSelected(part == selectingExtendInventoryPartInfo);
        cell.SetAsEquiping(equipingSerialList.contains(part->Serial));
    };
    rows_.Show(*inventoryTableView, partsInventoryCellTemplate, GetSortedPartsArray(), draw, fromStart);
}

// ---- By what it is sorted

std::vector<UINorwendBattleInventoryView::Part> UINorwendBattleInventoryView::GetSortedPartsArray() const {
    // A key and its Desc twin give the same rank, as the direction comes from IsDesc alone.
    // Default ranks by rarity, and an unlisted key gives 0 for every part, which leaves the order
    // by code.
    const auto rank = [key = sortButton->SortKey()](const Part& part) -> double {
        const auto& item = *part->ExtendData.NorwendPartData;
        const auto& battle = *part->ExtendData.NorwendBattlePartData;
        switch (key) {
            case SortKey::Default:
            case SortKey::DefaultDesc:
            case SortKey::Rarity:
            case SortKey::RarityDesc:
                return item.rarity;
            case SortKey::Level:
            case SortKey::LevelDesc:
                return item.level;
            case SortKey::HP:
            case SortKey::HPDesc:
                return battle.hp;
            case SortKey::Defense:
            case SortKey::DefenseDesc:
                return battle.defense;
            case SortKey::SpeedCorrection:
            case SortKey::SpeedCorrectionDesc:
                return battle.charaSpeedCorretcion;
            default:
                return 0;
        }
    };
    auto sorted = partsList;
    const double way = sortButton->IsDesc() ? -1 : 1;
    // Descending negates the rank instead of reversing the result, so ties keep their order by
    // code: levels 3, 5, 3 become -3, -5, -3 and come out as 5, 3, 3, with the two 3s as they
    // were.
    std::ranges::stable_sort(sorted, {}, [&](const Part& part) { return way * rank(part); });
    return sorted;
}
void UINorwendBattleInventoryView::OnSortButtonChange() {
    // The button has to change first: StoreSorting and the sorting both read it.
    sortButton->OnChange();
    StoreSorting();
    ShowList(true);
}
void UINorwendBattleInventoryView::OnClickSortOrderChange() {
    sortButton->OnChangeSortOrder();
    StoreSorting();
    ShowList(true);
}
void UINorwendBattleInventoryView::StoreSorting() const {
    MyPlayerPrefs::SetInt(kSortKey, static_cast<int>(sortButton->SortKey()));
    MyPlayerPrefs::SetInt(kSortOrder, sortButton->IsDesc());
}

// ---- A part is tried on

UINorwendBattleInventoryView::PartInfo UINorwendBattleInventoryView::MakeSetInfo(const Part& part, Slot slot) {
    // A free slot starts at X_B_Weapon_U_R; the first entry of recommendSlotTransformList, if
    // there is one, then replaces bone, offset and rotation.
    PartInfo info(slot);
    info.Setup(part->Serial, slot, part->ExtendData);
    if (!NorwendBattleModel::IsFreeSlot(slot))
        return info;
    info.UpdateBoneName(NorwendData::EnumName(Character::SlotPos::X_B_Weapon_U_R));
    // Fewer than three numbers give a default Vector3 instead of a read past the end; a fourth is
    // ignored.
    const auto vector = [](const auto& values) {
        return values.size() >= 3 ? Vector3(values[0], values[1], values[2]) : Vector3();
    };
    const auto& places = part->ExtendData.NorwendBattlePartData->recommendSlotTransformList;
    if (!places.empty()) {
        info.UpdateBoneName(NorwendData::EnumName(places[0].slotPos));
        info.UpdateCustomerOffset(vector(places[0].positionOffset));
        info.UpdateCustomerRotate(vector(places[0].rotation));
    }
    return info;
}

// The next one takes the place that the player has chosen for the one before.
void UINorwendBattleInventoryView::OnClickInventoryCell(const Part& part) {
    selectingExtendInventoryPartInfo = part;
    PartInfo info = MakeSetInfo(part, currentSlotId);
    // If part A was moved to another bone and B is touched next, B gets A's bone, offset and
    // rotation instead of its recommended ones. On the first touch, A is what hung there before.
    if (viewPart && NorwendBattleModel::IsFreeSlot(currentSlotId)) {
        info.UpdateBoneName(viewPart->BoneName);
        info.UpdateCustomerOffset(viewPart->CurrentSlotPositionOffset);
        info.UpdateCustomerRotate(viewPart->CurrentSlotRotation);
    }
    viewPart = info;
    viewNorwendCharacter->ShowPart(info);
    OpenPartEdit();
    ShowSelected();
    // The parameter may refer to the field of the touched cell, and drawing sets that field anew,
    // so read selectingExtendInventoryPartInfo from here on.
    ShowList(false);
    if (parameterView->GetObject().IsActive())
        OnClickOpenParamDetail();
}

void UINorwendBattleInventoryView::OpenPartEdit() {
    if (viewPart && NorwendBattleModel::IsFreeSlot(currentSlotId))
        partEdit->Open(*viewNorwendCharacter, viewPart->CurrentSlotRotation);
    else
        partEdit->Close();
}

// The texts follow the touched part, the button follows viewPart. Just after a filled place is
// opened the texts are the empty ones, yet the button is enabled, since the old part may be
// confirmed with a new position.
void UINorwendBattleInventoryView::ShowSelected() {
    const auto part = selectingExtendInventoryPartInfo;
    const std::string none = TextOf("DIC_CMN_EMPTY_NUM");
    const auto battle = part ? part->ExtendData.NorwendBattlePartData : nullptr;
    selectingPartNameLabel->text = battle ? battle->name.Str() : none;
    selectingPartLvLabel->text = part ? std::to_string(part->ExtendData.NorwendPartData->level) : none;
    selectingPartDescriptionLabel->text = battle ? battle->description.Str() : none;
    partCompatibilityDisplay->Setup(battle);
    WhyGrey::EnableButton(confirmButton, CanConfirm(), viewPart ? "DIC_WHY_IN_USE" : "DIC_WHY_CHOOSE_PART");
}

void UINorwendBattleInventoryView::RequestViewCharaReposition(Vector3 position) {
    const auto* bone = viewNorwendCharacter ? viewNorwendCharacter->FindBoneObj(position) : nullptr;
    if (!viewPart || !bone)
        return;
    // Bone and offset go together: the position is in world coordinates, and ToLocal makes it
    // relative to the bone found for it.
    viewPart->UpdateBoneName(bone->name);
    viewPart->UpdateCustomerOffset(bone->ToLocal(position));
    viewNorwendCharacter->ShowPart(*viewPart);
}
void UINorwendBattleInventoryView::RequestViewCharaRotation(Vector3 rotation) {
    if (!viewPart || !viewNorwendCharacter)
        return;
    viewPart->UpdateCustomerRotate(rotation);
    viewNorwendCharacter->ShowPart(*viewPart);
}

// ---- What becomes of it. What sits in another place can't be here, too.

SceneObject* UINorwendBattleInventoryView::FreeCell(const std::function<bool(std::uint32_t)>& fits) const {
    for (auto* object : rows_.Cells()) {
        const std::uint32_t serial = object->Get<UINorwendBattleEqiupLoadInventoryCell>().PartSerial();
        // With serial 7 in this place and 9 in another, a cell with 7 or an unused 12 is free, and
        // one with 9 is passed over.
        const bool isFree = !equipingSerialList.contains(serial) || (partBefore && serial == partBefore->Serial);
        if (isFree && fits(serial))
            return object;
    }
    return nullptr;
}
// partBefore is read unchecked: Open sets it before viewPart can have a value, and nothing resets
// it.
bool UINorwendBattleInventoryView::CanConfirm() const {
    return viewPart && (viewPart->Serial == partBefore->Serial || !equipingSerialList.contains(viewPart->Serial));
}
void UINorwendBattleInventoryView::OnClickInventoryConfirm() {
    if (!CanConfirm())
        return;
    // Copied because Close resets viewPart. The callback comes last, so a handler that opens this
    // view again doesn't find it closed right after.
    const PartInfo chosen = *viewPart;
    Close();
    onConfirm(chosen);
}
void UINorwendBattleInventoryView::OnClickInventoryRemove() {
    Close();
    onRemove();
}
void UINorwendBattleInventoryView::OnClickSelectInventoryCancel() {
    // Takes back what was tried on, moved or turned, as those went to the character at once.
    if (viewNorwendCharacter && partBefore)
        viewNorwendCharacter->ShowPart(*partBefore);
    Close();
    onCancel();
}

void UINorwendBattleInventoryView::OnClickOpenParamDetail() {
    // Either part may be null: nothing in this place, or nothing touched yet. OnClickInventoryCell
    // calls this again while parameterView is active, so that it follows the selection.
    parameterView->SetupInventoryData(equipingExtendInventoryPartInfo, selectingExtendInventoryPartInfo,
                                      !NorwendBattleModel::IsFreeSlot(currentSlotId));
}
