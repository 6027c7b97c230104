/*
 * Lists the bodies and idle parts that the player owns and leads his choice by way of a question
 * to the item inventory. Lists and questions share one kind of cell, and the Request given to it
 * decides what a click does. A click in a list opens the question; submitting that opens the game
 * menu with the item. No equip request is sent from here.
 */
#include "UINorwendBodyInventory.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendPartsCategory.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UINorwendScrollViewCell);
COMPONENT(UINorwendScrollView);
COMPONENT(UINorwendBodyListCell);
COMPONENT(UINorwendBodyList);
COMPONENT(UINorwendBasicInfo);
COMPONENT(UINorwendBodyEquipmentConfirmation);
COMPONENT(UINorwendPartsEquipmentConfirmation);
COMPONENT(UINorwendBodyInventory);

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using Norwend::Models::OwnedNorwend;

void UINorwendScrollViewCell::Set(const Item& info, const Request& request) {
    const auto row = ItemTableHelper::GetItemData(info->ItemCode);
    info_ = info;
    request_ = request;
    icon->Setup(row);
    nameLabel->text = row.Name.Str();
    descriptionLabel->text = row.Description.Str();
}

// ---- What there is

void UINorwendScrollView::SetParts(const UINorwendScrollViewCell::Request& request) {
    const auto parts = OwnedNorwend::FindNorwendIdleParts();
    cells_.Show(ListTable, cell, parts, [&](auto& one, const auto& part) { one.Set(part, request); });
    // The cells are filled from the same list that is tested here, so the label appears exactly
    // when there are none.
    UIUtility::SetActive(emptyLabel, parts.empty());
}

// That in use can't be taken once more.
void UINorwendBodyListCell::SetNorwendBodyInfo(const Item& info, bool isEquip, const Request& request) {
    // The body in use gets a default Request in place of the caller's, so a click on it can't lead
    // to the question.
    Set(info, isEquip ? Request() : request);
    UIUtility::SetActive(EquipmentFilter, isEquip);
}
void UINorwendBodyList::SetBodyList(const UINorwendScrollViewCell::Request& request) {
    cells_.Show(bodyListTable, cell, ItemInventoryModel::Get().NorwendBodyInventoryDic,
                [&](auto& one, const auto& body) {
                    // The dictionary's key is compared with the serial of the body in use, so of
                    // two bodies with the same item code only the fitted one is marked.
                    one.SetNorwendBodyInfo(body.second, body.first == FieldNorwends::NorwendBodySerial(), request);
                });
}

void UINorwendBasicInfo::OnShown() {
    const auto self = Norwend::Models::TheField::Self();
    if (!self)
        return;
    // Without level data the slots are read from an empty row instead of a null pointer.
    const auto& level = OrEmpty(self->NorwendLevelData);
    const auto& parts = self->NorwendInfo.equipparts;
    // Controllers aren't counted against the slots, nor are parts without a row: three armours, a
    // controller and an unknown code count as 3.
    const auto count = std::count_if(parts.begin(), parts.end(), [](const auto& part) {
        const auto row = NorwendPartsTableHelper::GetItem(part.code);
        return row && row->partsCategory() != NorwendData::NorwendPartsCategory::Controller;
    });
    capacityLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), count,
                                     level.mainWeaponSlot + level.subWeaponSlot + level.armorSlot + level.optionSlot);
}

// ---- Questions before it is used

void UINorwendBodyEquipmentConfirmation::SetNorwendBodyEquipmentConfirmation(const Item& info, const Request& request) {
    GetObject().SetActive(true);
    Set(info, request);
}
void UINorwendBodyEquipmentConfirmation::OnClickSubmit() {
    // Hides the question before the request goes out, so that it doesn't linger behind what opens
    // next. Hiding leaves the stored item alone, and OnClickCell still has it to send.
    OnClickCancel();
    OnClickCell();
}
void UINorwendPartsEquipmentConfirmation::SetNorwendPartsEquipmentConfirmation(const Item& info, const Request& request,
                                                                               bool isMaximumEquipCount) {
    SetNorwendBodyEquipmentConfirmation(info, request);
    // Set both ways on each call, because the same view serves one part after another and would
    // otherwise keep the state of the last.
    UIUtility::EnableButton(SubmitButton, !isMaximumEquipCount);
    UIUtility::SetActive(NotEquippedLabel, isMaximumEquipCount);
}

// ---- All of it

void UINorwendBodyInventory::CreateNorwendBodyListView() {
    GetObject().SetActive(true);
    // A question left open from last time would otherwise still be there with its old item.
    UIUtility::SetActive(NorwendBodyEquipConfView, false);
    UIUtility::SetActive(NorwendPartsEquipConfView, false);
    // Bodies and parts share this request; ConfiramationViewOpen tells them apart by their token.
    const UINorwendScrollViewCell::Request ask(this, &UINorwendBodyInventory::ConfiramationViewOpen);
    bodyList->SetBodyList(ask);
    partsList->SetParts(ask);
}

void UINorwendBodyInventory::ConfiramationViewOpen(const Item& info) {
    const UINorwendScrollViewCell::Request equip(this, &UINorwendBodyInventory::RequestNorwendBodyEquip);
    // Anything that isn't a body is taken for a part, which holds because the two lists supply
    // nothing else.
    if (info->ItemCodeToken() == Norwend::Network::mission_protocol::enum_item_code_token::norwend_body)
        NorwendBodyEquipConfView->SetNorwendBodyEquipmentConfirmation(info, equip);
    else
        NorwendPartsEquipConfView->SetNorwendPartsEquipmentConfirmation(info, equip,
                                                                        !OwnedNorwend::CanEquipParts(info->ItemCode));
}

void UINorwendBodyInventory::RequestNorwendBodyEquip(const Item& info) {
    // The item is captured by copy, because the reference need not outlive this call if the menu
    // is ready only later. The window above is looked up now and passed on as the one the menu was
    // opened from.
    WindowManager::ShowGameMenu([info, window = Ref(GetObject().FindAbove<WindowBase>())](UIGameMenu& menu) {
        menu.OpenWithItemInventory(info, window.Get(), {});
    });
}
