#include "UIAuxiliaryEquipmentList.h"

#include <algorithm>

#include "UIAuxiliaryEquipmentUnlockIndexDialog.h"
#include "UIEquipSelectListWindow.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/ShortAbsence.h"
#include "engine/Until.h"
#include "masterdata/AuxiliaryEquipmentCostData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/StackItem.h"
#include "masterdata/StackedItemFrameData.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/InventoryNews.h"
#include "protocol/aux_levelup_struct.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowView.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIAuxiliaryEquipmentIndexCell);
COMPONENT(UIAuxiliaryEquipmentSlotCell);
COMPONENT(UIAuxiliaryEquipmentList);

// ---- Places

void UIAuxiliaryEquipmentIndexCell::Setup(const AuxiliaryEquipmentIndexModel& model) {
    isLock_ = model.IsLock();
    UIUtility::SetActive(activeSymbol, !isLock_);
    UIUtility::SetActive(deactiveSymbol, isLock_);
    UIUtility::SetActive(icon, !model.IsEmpty());
    icon->Setup(OrEmpty(model.ItemData()));
}
void UIAuxiliaryEquipmentIndexCell::SetSelecting(bool isSelecting) {
    UIUtility::SetActive(SelectingSymbol, isSelecting);
}

void UIAuxiliaryEquipmentSlotCell::Setup(const AuxiliaryEquipmentSlotModel& model) {
    for (std::uint32_t i = 0; i < indexCells.size(); ++i) {
        auto& cell = indexCells[i];
        UIUtility::SetActive(cell, i < model.Indexes.size());
        if (i >= model.Indexes.size())
            continue;
        cell.Setup(model.Indexes[i]);
        cell.onSelectIndex = {this, [this, i] { onSelectIndex(i); }};
    }
}
void UIAuxiliaryEquipmentSlotCell::SetSelectingIndex(std::optional<std::uint32_t> selectIndex) {
    for (std::uint32_t i = 0; i < indexCells.size(); ++i)
        indexCells[i].SetSelecting(i == selectIndex);
}
void UIAuxiliaryEquipmentSlotCell::SetSelectingIndexsFromUnlocked(std::uint32_t selectIndex) {
    for (std::uint32_t i = 0; i < indexCells.size(); ++i)
        indexCells[i].SetSelecting(i <= selectIndex && indexCells[i].IsLock());
}

// ---- All of them

void UIAuxiliaryEquipmentList::OnShown() {
    Follow(ItemInventoryModel::Get().OnUpdateCharacterInventoryInfo,
           &UIAuxiliaryEquipmentList::OnUpdateCharacterInventory);
}
void UIAuxiliaryEquipmentList::OnHidden() {
    if (!ShortAbsence::IsOf(&GetObject()))
        UIEquipSelectListWindow::CloseOpen();
}
void UIAuxiliaryEquipmentList::OnUpdateCharacterInventory(const ItemInventoryModel::Characters&,
                                                          const Characters& updated) {
    if (model_ && Contains(updated, model_->character))
        Refresh(model_->character);
}

// Some item that unlocks places is there.
static bool HasAuxiliaryEquipmentSlotUnlockItem() {
    for (const auto& [code, row] : Tables().PartialData->AuxiliaryEquipmentCostTable)
        for (const auto& cost : OrEmpty(row).costs)
            if (!DataUtility::IsGold(cost.code) && ItemInventoryModel::Get().HasItem(cost.code))
                return true;
    return false;
}

bool UIAuxiliaryEquipmentList::IsOfUse(const Shared<Character>& character) {
    const AuxiliaryEquipmentModel model(character);
    return HasAuxiliaryEquipmentSlotUnlockItem() ||
           std::any_of(model.SlotModels.begin(), model.SlotModels.end(),
                       [](const auto& slot) { return slot.UnlockedSlotsTotalNum() > 0; });
}

void UIAuxiliaryEquipmentList::Setup(const Shared<Character>& character, bool isOperability,
                                     bool isAuxiliaryEquipmentMode, const Callback<>& onSelectListCloseButtonClicked) {
    isOperability_ = isOperability;
    isShowAuxiliaryEquipmentMode_ = isAuxiliaryEquipmentMode;
    onSelectListCloseButtonClicked_ = onSelectListCloseButtonClicked;
    Refresh(character);
    if (!isOperability)
        return;
    constexpr auto kTutorial = UserFlagKey::IndexTutorialMenuAuxiliaryEquip;
    if (!TutorialManager::IsTutorialEnd(kTutorial) && HasAuxiliaryEquipmentSlotUnlockItem())
        TutorialManager::StartMenuTutorial(kTutorial);
    ShowEquippableAuxiliaryList();
}

void UIAuxiliaryEquipmentList::Refresh(const Shared<Character>& character) {
    model_ = std::make_unique<AuxiliaryEquipmentModel>(character);
    for (std::uint32_t slot = 0; slot < slotCells.size(); ++slot) {
        auto& cell = slotCells[slot];
        UIUtility::SetActive(cell, slot < model_->SlotModels.size());
        if (slot >= model_->SlotModels.size())
            continue;
        cell.Setup(model_->SlotModels[slot]);
        cell.onSelectIndex = {this, [this, slot](std::uint32_t index) { OnSelectIndex(slot, index); }};
    }
}

void UIAuxiliaryEquipmentList::ApplyAuxiliaryEquipmentMode(bool isShowAuxiliaryEquipmentMode) {
    isShowAuxiliaryEquipmentMode_ = isShowAuxiliaryEquipmentMode;
    if (isShowAuxiliaryEquipmentMode)
        ShowEquippableAuxiliaryList();
    else
        UIEquipSelectListWindow::CloseOpen();
}
void UIAuxiliaryEquipmentList::ShowEquippableAuxiliaryList() {
    if (!isShowAuxiliaryEquipmentMode_)
        return;
    const auto setUp = [this](UIEquipSelectListWindow& window) {
        window.SetUp(
            {.equipments = model_->GetSelectableEquipment(), .isAuxiliary = true, .isOnlyShowEquipmentInfo = true}, {},
            onSelectListCloseButtonClicked_);
    };
    WindowManager::CreateAndOpen<UIEquipSelectListWindow>({this, setUp});
}

void UIAuxiliaryEquipmentList::ReleaseSelectingIndex() {
    for (auto& cell : slotCells)
        cell.SetSelectingIndex({});
}

void UIAuxiliaryEquipmentList::OnSelectIndex(std::uint32_t slot, std::uint32_t index) {
    if (!isOperability_)
        return;
    ReleaseSelectingIndex();
    if (model_->SlotModels.at(slot).Indexes.at(index).IsLock())
        UnlockIndex(slot, index);
    else
        SelectEquipment(slot, index);
}

// ---- Filling a place

void UIAuxiliaryEquipmentList::SelectEquipment(std::uint32_t slot, std::uint32_t index) {
    slotCells[slot].SetSelectingIndex(index);
    const auto setUp = [=, this](UIEquipSelectListWindow& window) {
        window.SetUp({.equipments = model_->GetSelectableEquipment(static_cast<std::uint8_t>(slot)),
                      .current = model_->GetCurrentEquipmentAuxiliaryArmorParam(slot, index),
                      .isAuxiliary = true},
                     {this, [=, this](const Equipment& chosen) { ChangeEquipment(slot, index, chosen); }});
        window.ActionOnClose = {this, &UIAuxiliaryEquipmentList::OnChoiceClosed};
    };
    WindowManager::CreateAndOpen<UIEquipSelectListWindow>({this, setUp});
}
void UIAuxiliaryEquipmentList::OnChoiceClosed(WindowBase& window) {
    window.ActionOnClose = {};
    ReleaseSelectingIndex();
    if (GetObject().IsActiveInHierarchy())
        Start(ShowListAfter(window));
}
Routine UIAuxiliaryEquipmentList::ShowListAfter(Ref<WindowBase> window) {
    co_await Until([&] { return !window || !window->IsOpen(); });
    ShowEquippableAuxiliaryList();
}

void UIAuxiliaryEquipmentList::ChangeEquipment(std::uint32_t slot, std::uint32_t index, const Equipment& chosen) {
    UIEquipSelectListWindow::CloseOpen();
    Start(Change(slot, index, chosen));
}
Routine UIAuxiliaryEquipmentList::Change(std::uint32_t slot, std::uint32_t index, Equipment chosen) {
    const bool isNew =
        model_->SlotModels.at(slot).Indexes.at(index).ItemCode.value_or(0) != (chosen ? chosen->ItemCode : 0);
    const auto answer = model_->RequestChangeEquipment(slot, index, chosen.get());
    const InventoryNews news(answer, &ItemInventoryModel::OnUpdateCharacterInventoryInfo);
    co_await answer;
    if (!answer.Worked({}, "DIC_EQUIP_AUXILIARY_CHANGE_REQUEST_FAILD"))
        co_return;
    if (isNew)
        co_await news;
    const auto& level = std::get<5>(*answer);
    OnChanged(level.oldlevel, level.newlevel);
}

// Each level of all pieces together brings frames, of which the player may own some already.
void UIAuxiliaryEquipmentList::OnChanged(std::uint32_t oldLevel, std::uint32_t newLevel) {
    BattlePowerNotificationModel::Get().NotifyCharacter(model_->character->Serial);
    ShowEquippableAuxiliaryList();
    std::string names;
    for (const auto& [code, frame] : OrEmpty(Tables().PartialData2).StackedItemFrameTable) {
        const auto item = frame && frame->auxRareLevel > oldLevel && frame->auxRareLevel <= newLevel
                              ? ItemInventoryModel::Get().FindStackItem(frame->itemCode)
                              : nullptr;
        if (item && item->Data)
            names += (names.empty() ? "" : ", ") + item->Data->name.Str();
    }
    if (!names.empty())
        CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_EQUIP_AUXILIARY_CAN_FRAME"), names));
}

// ---- Unlocking places

void UIAuxiliaryEquipmentList::UnlockIndex(std::uint32_t slot, std::uint32_t index) {
    slotCells[slot].SetSelectingIndexsFromUnlocked(index);
    using Dialog = UIAuxiliaryEquipmentUnlockIndexDialog;
    const auto setUp = [=, this](Dialog& dialog) {
        dialog.ActionOnClose = {this, [this](WindowBase&) { ReleaseSelectingIndex(); }};
        dialog.Setup(model_->GetUnlockIndexCount(slot, index), model_->CreateUnlockIndexModels(slot, index),
                     {this, &UIAuxiliaryEquipmentList::Unlock});
    };
    WindowManager::CreateAndOpen<Dialog>({this, setUp});
}

void UIAuxiliaryEquipmentList::Unlock(const UnlockModel& target) {
    WindowManager::Close(WindowIndex::AuxiliaryEquipmentUnlockIndexDialog);
    Start(ShowUnlocked(target.Request()));
}
Routine UIAuxiliaryEquipmentList::ShowUnlocked(Answer answer) {
    co_await answer;
    if (!answer.Worked({}, "DIC_EQUIP_AUXILIARY_UNLOCK_INDEX_REQUEST_FAILD"))
        co_return;
    ShowEquippableAuxiliaryList();
    if (const auto window = WindowManager::GetActiveCharacterWindow())
        window->view->Favorite();
}
