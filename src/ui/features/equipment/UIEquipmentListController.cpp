#include "UIEquipmentListController.h"

#include <set>

#include "UIAuxiliaryEquipmentList.h"
#include "UIBasicEquipmentList.h"
#include "UIDisplayEquipmentList.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/ShortAbsence.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;

COMPONENT(UIEquipmentListController);

void UIEquipmentListController::Initialize(const Shared<Character>& characterInfo, bool isOperability) {
    const bool isOther = std::exchange(characterInventoryInfo_, characterInfo) != characterInfo;
    isOperability_ = isOperability;
    ShowUsefulButtons();
    const bool staysHere = IsOfUse(selectType_) && !(isOther && isShowAuxiliaryEquipmentMode_);
    if (!staysHere)
        SwitchList(DisplayListType::Basic);
    else if (isOther || !isListed_)
        SwitchList(selectType_);
    else if (selectType_ == DisplayListType::Basic)  // he has only grown: whatever the player is choosing goes on
        basicList->Setup(characterInventoryInfo_, isOperability_);
}
void UIEquipmentListController::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIEquipmentListController::OnInventoryUpdated);
}
void UIEquipmentListController::OnInventoryUpdated() {
    if (!characterInventoryInfo_)
        return;
    ShowUsefulButtons();
    if (!IsOfUse(selectType_))
        SwitchList(DisplayListType::Basic);
}

// Who has yet to learn how people evolve isn't bothered with what lies behind his equipment.
static bool IsNewcomer() {
    return UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuCharacterEvolution);
}

bool UIEquipmentListController::IsOfUse(DisplayListType type) const {
    switch (type) {
        case DisplayListType::Auxiliary:
            return !IsNewcomer() || UIAuxiliaryEquipmentList::IsOfUse(characterInventoryInfo_);
        case DisplayListType::Display:
            return isOperability_ && ItemInventoryModel::Get().IsOwnedCharacter(characterInventoryInfo_->Serial) &&
                   HasOtherLooks();
        case DisplayListType::Basic:
            return true;
    }
    return false;
}
// Of lists that have nothing for this character yet, he has no button.
void UIEquipmentListController::ShowUsefulButtons() {
    const bool hasAuxiliary = IsOfUse(DisplayListType::Auxiliary), hasLooks = IsOfUse(DisplayListType::Display);
    UIUtility::SetActive(auxiliaryButton, hasAuxiliary);
    UIUtility::SetActive(switchDisplayEquipmentViewButton, hasLooks);
    UIUtility::SetActive(basicButton, hasAuxiliary || hasLooks);
}

// There is more than one model for some place.
bool UIEquipmentListController::HasOtherLooks() const {
    std::set<std::pair<std::int32_t, std::uint32_t>> models;
    std::set<std::int32_t> slots;
    for (const auto& item :
         ItemTableHelper::GetCharacterEquippableItems(OrEmpty(characterInventoryInfo_->Data).baseCharacterCode)) {
        const auto slot = static_cast<std::int32_t>(item->equipSlot);
        if (models.emplace(slot, item->modelId).second && !slots.insert(slot).second)
            return true;
    }
    return false;
}

void UIEquipmentListController::SwitchList(DisplayListType type) {
    UIUtility::SetActive(basicList, false);
    UIUtility::SetActive(auxiliaryList, false);
    UIUtility::SetActive(displayList, false);
    selectType_ = type;
    isListed_ = true;
    for (std::size_t i = 0; i < shownMarks.size(); ++i)
        UIUtility::SetActive(shownMarks[i], i == static_cast<std::size_t>(type));
    switch (type) {
        case DisplayListType::Basic:
            UIUtility::SetActive(basicList, true);
            return basicList->Setup(characterInventoryInfo_, isOperability_);
        case DisplayListType::Auxiliary:
            UIUtility::SetActive(selectedAuxiliaryListMark, isShowAuxiliaryEquipmentMode_);
            UIUtility::SetActive(auxiliaryList, true);
            return auxiliaryList->Setup(characterInventoryInfo_, isOperability_, isShowAuxiliaryEquipmentMode_,
                                        {this, &UIEquipmentListController::SwitchAuxiliaryEquipmentMode});
        case DisplayListType::Display:
            UIUtility::SetActive(displayList, true);
            return displayList->Setup(characterInventoryInfo_);
    }
}

void UIEquipmentListController::SwitchAuxiliaryEquipmentMode() {
    isShowAuxiliaryEquipmentMode_ = !isShowAuxiliaryEquipmentMode_;
    UIUtility::SetActive(selectedAuxiliaryListMark, isShowAuxiliaryEquipmentMode_);
    auxiliaryList->ApplyAuxiliaryEquipmentMode(isShowAuxiliaryEquipmentMode_);
}

void UIEquipmentListController::OnEquipmentInventoryButtonClicked() {
    WindowManager::Close(WindowIndex::CharacterLibraryWindow);
    using Window = UIInventoryWindowBase;
    constexpr auto kPage = Window::InventoryTabType::Equipment;
    Window::KeepTabListOnToggle = true;
    Window::ShowInventory(Window::InventoryWindowCategory::Others, kPage,
                          {.onInventoryOpen = {this, [](Window& window) { window.ShowOnlySpecifiedTab({kPage}); }}});
}

void UIEquipmentListController::OnHidden() {
    if (ShortAbsence::IsOf(&GetObject()))
        return;
    isListed_ = false;
    selectType_ = DisplayListType::Basic;
}
