#include "UIEquipSmithingTopMenu.h"

#include <algorithm>

#include "EquipSmithingCells.h"
#include "UIEquipSmithingCraftWindow.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EquipProductData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Equipment.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "ui/features/character/UICharacterListWindow.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEquipSmithingCharacterSelectCell);
COMPONENT(UIEquipSmithingTopMenu);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- One place

void UIEquipSmithingCharacterSelectCell::SetUpCell(Character character, const Items& stackItems,
                                                   const SerialItems& serialItems, std::uint32_t materialPoint) {
    charaData = character;
    productData = {};
    UIUtility::SetActive(emptyObject, !character);
    UIUtility::SetActive(characterIcon, static_cast<bool>(character));
    UIUtility::SetActive(materialPointLabel, static_cast<bool>(character));
    if (!character)
        return;
    productData = {.characterbasecode = character->baseCharacterCode,
                   .slot = 0,
                   .stackitems = stackItems,
                   .serialitems = serialItems};
    characterIcon->Setup(*character);
    materialPointLabel->text = AmountText(materialPoint) + TextOf("DIC_RAID_HISTORY_REWARD_SCORE_PT");
    onCellUpdate();
}
void UIEquipSmithingCharacterSelectCell::SetupAsLockedCell(bool isLocked) {
    isLocked_ = isLocked;
    UIUtility::SetActive(lockedRoot, isLocked);
    UIUtility::SetActive(emptyObject, !isLocked && !charaData);
}
std::uint32_t UIEquipSmithingCharacterSelectCell::GetCostTime() const {
    const auto products = EquipProductTableHelper::GetEquipProductData(productData.characterbasecode);
    return products.empty() ? 0 : products[0].craftTime;
}

// ---- Its places

void UIEquipSmithingTopMenu::SetUp(bool clearModelInfo) {
    auto& model = EquipSmithingModel::Get();
    const auto level = NorwendFacilityInstallModel::Get().EquipmentProductFacilityLevel();
    if (!level || !Tables().NorwendProductLevelTable.Contains(*level))
        return Close();
    campaignCode_ = SmithingCampaign::Show(*campaignBand);
    if (clearModelInfo) {
        model.ClearDuplicateProductList();
        model.UpdateCurrentMaterialBonuseRate();
        model.UpdateCurrentProductAmount();
    }
    ClearAll();
    for (std::uint32_t i = 0; i < EquipSmithingModel::MaxProductAmount(); ++i) {
        auto& cell = *UIUtility::Instantiate(cellTable, cellTemplate);
        UIUtility::SetActive(cell, true);
        cell.Clear();
        cell.SetupAsLockedCell(i >= model.CurrentProductAmount());
        cell.onClickCallBack = {this, &Me::OnClickCell};
        cell.onCellUpdate = {this, &Me::UpdateCostTime};
        cellList.emplace_back(cell);
    }
    UpdateCostTime();
}
void UIEquipSmithingTopMenu::ClearAll() {
    UIUtility::DeleteObjects(cellList);
    EquipSmithingModel::Get().UpdateStackItemCache({});
}
void UIEquipSmithingTopMenu::Close() {
    WindowBase::Close();
    ClearAll();
}

UIEquipSmithingTopMenu::Queue UIEquipSmithingTopMenu::Products() const {
    Queue products;
    for (const auto& cell : cellList)
        if (cell->charaData)
            products.push_back(cell->productData);
    return products;
}
UIEquipSmithingTopMenu::Queue UIEquipSmithingTopMenu::GetCurrentSmithingCellProducts() {
    const auto menu = WindowManager::GetWindow<UIEquipSmithingTopMenu>();
    return menu && menu->IsOpen() ? menu->Products() : Queue();
}
Ref<UIEquipSmithingTopMenu::Cell> UIEquipSmithingTopMenu::GetEmptyCharacterCell() const {
    const auto free = std::find_if(cellList.begin(), cellList.end(), [](const auto& cell) { return !cell->charaData; });
    return free == cellList.end() ? nullptr : *free;
}

void UIEquipSmithingTopMenu::UpdateCostTime() {
    std::uint32_t seconds = 0;
    for (const auto& cell : cellList)
        seconds += cell->GetCostTime();
    totalTimeLabel->text = CommonTimeText(seconds);
}

void UIEquipSmithingTopMenu::SetupDuplicateEquip(const std::vector<SmithingProductQueueInfo>& products) {
    for (const auto& [product, materialPoint] : products) {
        const auto cell = GetEmptyCharacterCell();
        const auto character = ItemInventoryModel::Get().GetCharacterFromBase(product.characterbasecode);
        if (cell && character)
            cell->SetUpCell(character->Data, product.stackitems, product.serialitems,
                            EquipSmithingModel::Get().CalculateBonusMaterialPoint(materialPoint));
    }
}

// ---- A new order

void UIEquipSmithingTopMenu::OnClickCell(Cell& cell) {
    if (cell.IsLocked())
        return CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_SMITHING_MENU_NOT_ENOUGH_LV"));
    if (cell.charaData)
        return CommonDialogManager::Open_OkCancel(TextOf("DIC_EQUIP_SMITHING_MENU_CLEAR_SLOT"),
                                                  {&cell, [this, &cell] { OpenSelectWindow(cell); }});
    if (ItemInventoryModel::Get().EquipmentCount() + Products().size() >= ItemInventoryModel::EquipmentLimit())
        return UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::EQUIP_CREATE);
    OpenSelectWindow(cell);
}

void UIEquipSmithingTopMenu::OpenSelectWindow(Cell& cell) {
    cell.Clear();
    UpdateCostTime();
    const Callback<> onError(this, [this] {
        SetUp(true);
        CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_SMITHING_MENU_CLIENT_ERROR"));
    });
    if (!EquipSmithingModel::Get().UpdateStackItemCache(Products(), onError))
        return;
    using Craft = UIEquipSmithingCraftWindow;
    const auto craft = [this, &cell](const Shared<CharacterInventoryInfo>& character) {
        WindowManager::CreateAndOpen<Craft>({&cell,
                                             [this, &cell, character](Craft& window) {
                                                 window.Setup(EquipSmithingCharacterPositionInfo(*character));
                                                 window.onClickSelectFinished = {&cell, &Cell::SetUpCell};
                                                 window.onClickFinishedAsDuplictae = {this, &Me::SetupDuplicateEquip};
                                             }},
                                            WindowIndex::CharacterListWindow);
    };
    WindowManager::CreateAndOpen<UICharacterListWindow>({&cell, [&cell, craft](UICharacterListWindow& window) {
                                                             window.SetupEquipSmithing({&cell, craft});
                                                         }});
}

// ---- Sending them

void UIEquipSmithingTopMenu::OnClickStartSmithing() {
    if (Products().empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_SMITHING_MENU_TOP_TITLE"));
    if (!UICampaignBand::TellEnd(campaignBand, {this, [this] { SetUp(true); }}))
        CommonDialogManager::Open_OkCancel(TextOf("DIC_EQUIP_CREATE_CONFIRM_MSG"),
                                           {this, [this] { Start(StartSmithing()); }});
}
// Refused, they are still there, and can be sent again.
Routine UIEquipSmithingTopMenu::StartSmithing() {
    const Answer answer = EquipSmithingModel::SendRequestEquipmentProduct(Products(), campaignCode_);
    co_await answer;
    if (!answer.Worked())
        co_return;
    Close();
    const auto& guild = GuildModel::Get();
    const bool hasHelpers =
        FriendModel::Get().FriendInfoDict.size() > 0 || (guild.IsBelongingGuild() && guild.GetGuildMemberNum() > 1);
    if (hasHelpers)
        CommonDialogManager::Open_Ok(TextOf("DIC_SUPPORT_EQUIPMENT_SEND"));
    if (const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>())
        editor->ClearSelectedFacilityObject();
}
void UIEquipSmithingTopMenu::OnClickClose() {
    if (Products().empty())
        Close();
    else
        CommonDialogManager::Open_OkCancel(TextOf("DIC_EQUIP_SMITHING_MENU_CLEAR_ALL_SLOT"),
                                           {this, [this] { Close(); }});
}

static const FeatureGallery::Row kCollect{"Collect from the Workbench",
                                          [] { EquipSmithingModel::Get().SendRequestGetEquipmentProduct(true); }};
