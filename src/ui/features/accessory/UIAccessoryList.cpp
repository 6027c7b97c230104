#include "UIAccessoryList.h"

#include "UIAccessoryAbilityLimitConfirmationWindow.h"
#include "UIAccessoryCommonInfo.h"
#include "UIAccessorySelectListWindow.h"
#include "engine/ComponentType.h"
#include "engine/ShortAbsence.h"
#include "masterdata/TextOf.h"
#include "models/accessory/AccessoryRequestHelper.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/InventoryNews.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryListCell);
COMPONENT(UIAccessoryList);

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

// ---- A place

void UIAccessoryListCell::Setup(const Accessory& info, bool isOperability) {
    UIUtility::SetActive(emptySymbol, !info);
    UIUtility::SetActive(infoView, info != nullptr);
    UIUtility::SetActive(buttonAccessoryChange, isOperability);
    if (info)
        infoView->Setup(info);
}
void UIAccessoryListCell::SetSelecting(bool isActive) {
    UIUtility::SetActive(selectingSymbol, isActive);
}
void UIAccessoryListCell::SetDisabler(bool isActive) {
    UIUtility::SetActive(disabler, isActive);
}

// ---- All places

void UIAccessoryList::Setup(const Shared<Character>& character, bool isOperability) {
    character_ = character;
    const auto& worn = character->Accessories();
    while (cells_.size() > worn.size()) {
        UIUtility::DeleteObject(cells_.back());
        cells_.pop_back();
    }
    for (std::size_t slot = 0; slot < worn.size(); ++slot) {
        if (slot == cells_.size()) {
            auto& cell = *UIUtility::Instantiate(cellRoot, cellTemplate);
            cell.onChangeSelected = {this, [=, this] { OnChangeSlotSelected(slot); }};
            cell.onDisablerClicked = {this, &UIAccessoryList::OnDisablerClicked};
            cells_.emplace_back(cell);
        }
        cells_[slot]->Setup(worn[slot], isOperability);
    }
}
// Places for what nobody has found yet would only be in the way. What somebody wears isn't in the inventory.
bool UIAccessoryList::IsOfUse() const {
    const auto& owned = ItemInventoryModel::Get();
    const auto wears = [](const Shared<Character>& character) {
        const auto& worn = character->Accessories();
        return std::any_of(worn.begin(), worn.end(), [](const auto& one) { return one != nullptr; });
    };
    return owned.AccessoryItemCount() || (character_ && wears(character_)) ||
           owned.CharacterInventoryInfoDic.First(wears);
}
void UIAccessoryList::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIAccessoryList::OnInventoryUpdated);
}
void UIAccessoryList::OnHidden() {
    if (!ShortAbsence::IsOf(&GetObject()))
        WindowManager::Close(WindowIndex::AccessorySelectListWindow);
}
void UIAccessoryList::OnAbilityLimitConfirmationClicked() {
    if (character_)
        UIAccessoryAbilityLimitConfirmationWindow::Create(character_->GetAccessoryAbilityTotalEffectModels());
}

// ---- Who chooses

void UIAccessoryList::ResetCellsState() {
    for (const auto& cell : cells_) {
        cell->SetSelecting(false);
        cell->SetDisabler(false);
    }
}
void UIAccessoryList::Release() {
    ResetCellsState();
    WindowManager::Close(WindowIndex::AccessorySelectListWindow);
}
void UIAccessoryList::Disable() {
    for (const auto& cell : cells_)
        cell->SetDisabler(true);
}
void UIAccessoryList::OnDisablerClicked() {
    Release();
    OnSelfReleased.Raise(*this);
}

static std::vector<UIAccessoryList::Accessory> Candidates(const CharacterInventoryInfo& wearer) {
    const auto& owned = ItemInventoryModel::Get();
    auto candidates = owned.AccessoryInventoryDic.Select([](const auto&) { return true; });
    for (const auto& [serial, character] : owned.CharacterInventoryInfoDic)
        for (const auto& worn : character->Accessories())
            if (worn && serial != wearer.Serial)
                candidates.push_back(worn);
    return candidates;
}

void UIAccessoryList::OnChangeSlotSelected(std::size_t slot) {
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        cells_[i]->SetSelecting(i == slot);
        cells_[i]->SetDisabler(i != slot);
    }
    OnSelected.Raise(*this);
    WindowManager::CreateAndOpen<UIAccessorySelectListWindow>(
        {this, [=, this](UIAccessorySelectListWindow& window) {
             window.Setup(Candidates(*character_),
                          {this, [=, this](const Accessory& chosen) { OnChangeAccessorySelected(slot, chosen); }});
             window.ActionOnClose = {this, &UIAccessoryList::OnSelectWindowClosed};
         }});
}
void UIAccessoryList::OnSelectWindowClosed(WindowBase& window) {
    window.ActionOnClose = {};
    ResetCellsState();
    OnSelfReleased.Raise(*this);
}

// What somebody wears is another record after each change of his.
void UIAccessoryList::OnInventoryUpdated() {
    const auto window = WindowManager::GetWindow<UIAccessorySelectListWindow>();
    if (window && window->IsOpen() && character_)
        window->Update(Candidates(*character_));
}

// ---- The change

void UIAccessoryList::OnChangeAccessorySelected(std::size_t slot, const Accessory& chosen) {
    if (chosen && chosen->IsEquiped())
        CommonDialogManager::Open_OkCancel(TextOf("DIC_ACCESSORIES_SWAP_CONFIRM_MESSAGE"),
                                           {this, [=, this] { ExecuteChange(slot, chosen); }});
    else
        ExecuteChange(slot, chosen);
}

void UIAccessoryList::ExecuteChange(std::size_t slot, const Accessory& chosen) {
    WindowManager::Close(WindowIndex::AccessorySelectListWindow);
    Start(Change(static_cast<std::uint32_t>(slot), chosen));
}

// A beast that somebody has worked on isn't let go by mistake.
Routine UIAccessoryList::Change(std::uint32_t slot, Accessory chosen) {
    const std::uint32_t serial = character_->Serial, wearer = chosen ? chosen->EquippedCharacterSerial : 0;
    const bool isPutOn = chosen != nullptr;
    const Answer answer = wearer
                              ? AccessoryRequestHelper::RequestSwapEquip(serial, slot, wearer, chosen->EquippedSlotId())
                              : AccessoryRequestHelper::RequestEquip(serial, slot, chosen ? chosen->Serial : 0);
    const InventoryNews news(answer, &ItemInventoryModel::OnUpdateCharacterInventoryInfo);
    co_await answer;
    if (!answer.Worked({}, "DIC_ACCESSORIES_EQUIP_REQUEST_ERROR"))
        co_return;
    co_await news;
    const auto window = WindowManager::GetActiveCharacterWindow();
    if (isPutOn && window)
        window->view->Favorite();
    BattlePowerNotificationModel::Get().NotifyCharacter(serial);
}
