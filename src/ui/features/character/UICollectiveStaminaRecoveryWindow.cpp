#include "UICollectiveStaminaRecoveryWindow.h"

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/shop/CheckStones.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonPurchaseDialog.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::InventoryRequests;
using Norwend::Models::ItemInventoryModel;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UICollectiveStaminaRecoveryCell);
COMPONENT(UICollectiveStaminaRecoveryWindow);
COMPONENT(UICollectiveStaminaRecoveryConfirmWindow);

// ---- The window

void UICollectiveStaminaRecoveryWindow::Setup(const Team& formation) {
    const std::pair<std::uint64_t, std::uint32_t> ways[] = {
        {DataUtility::TokenToCode(Token::stone), GameSettingsHelper::StaminaFullRecoveryStoneCount()},
        {GameSettingsHelper::StaminaPortionItemCode(), 1}};
    selectedActiveFormation = formation;
    cells_.Show(table, cellPrefab, ways, [&](UICollectiveStaminaRecoveryCell& cell, const auto& way) {
        cell.Setup(way.first, way.second, formation);
    });
}

void UICollectiveStaminaRecoveryWindow::Refresh(const Team& formationTeam) {
    for (const auto& cell : cells_)
        cell->Refresh(formationTeam);
}

void UICollectiveStaminaRecoveryWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UICollectiveStaminaRecoveryWindow::OnInventoryUpdated);
}

// ---- One way

bool UICollectiveStaminaRecoveryCell::IsStone() const {
    return DataUtility::ToCodeToken(itemCode_) == Token::stone;
}

void UICollectiveStaminaRecoveryCell::Setup(std::uint64_t itemCode, std::uint32_t cost, const Team& formation) {
    itemCode_ = itemCode;
    cost_ = cost;
    const auto item = ItemTableHelper::GetItemData(itemCode);
    UIUtility::SetActive(*this, static_cast<bool>(item));
    if (!item)
        return;
    itemIcon->Setup(item);
    buttonLabel->text = FormatText(TextOf("DIC_COLLECTIVE_STAMINA_RECOVERY_ITEM_BUTTON_FORMAT"), item.Name);
    Refresh(formation);
}

void UICollectiveStaminaRecoveryCell::Refresh(const Team& formation) {
    const auto& inventory = ItemInventoryModel::Get();
    serials_.clear();
    for (const auto& slot : formation.FormationSlots)
        if (const auto character = slot.InventoryInfo();
            character && character->Stamina.IsRecoverable() && !character->Stamina.IsMax())
            serials_.push_back(character->Serial);
    possessionCount = IsStone() ? inventory.GetStoneCount()
                                : static_cast<std::uint32_t>(std::max(0, inventory.GetPossessionCount(itemCode_)));
    consumptionCount = static_cast<std::uint32_t>(serials_.size()) * cost_;
    possessionCountLabel->text = AmountText(possessionCount);
    consumptionCountLabel->text = AmountText(consumptionCount);
    WhyGrey::EnableButton(useItemButton, !serials_.empty() && (IsStone() || possessionCount >= consumptionCount),
                          serials_.empty() ? "DIC_WHY_NOBODY_TIRED" : "DIC_WHY_LACKING");
}

void UICollectiveStaminaRecoveryCell::Recover() {
    if (serials_.empty())
        return;
    const auto stone = ItemInventoryModel::GetStoneData();
    Start(TellIfRefused(InventoryRequests::UseItemStaminaRecovery(IsStone() && stone ? stone->id : itemCode_, serials_),
                        "DIC_COLLECTIVE_STAMINA_RECOVERY_ERROR_MESSAGE"));
}

void UICollectiveStaminaRecoveryCell::OnClickConsumtionButton() {
    const Callback<> recover(this, &UICollectiveStaminaRecoveryCell::Recover);
    if (!IsStone()) {
        using Confirm = UICollectiveStaminaRecoveryConfirmWindow;
        return WindowManager::CreateAndOpen<Confirm>({this, [=, this](Confirm& window) {
                                                          window.Setup(itemIcon->ItemData(), possessionCount,
                                                                       consumptionCount, recover);
                                                      }});
    }
    if (CheckStones(consumptionCount))
        WindowManager::CreateAndOpen<CommonPurchaseDialog>({this, [=, this](CommonPurchaseDialog& dialog) {
                                                                dialog.CommmonStoneSetUp(
                                                                    consumptionCount, LayerUtility::GuiFront, recover);
                                                            }});
}

// ---- The question

void UICollectiveStaminaRecoveryConfirmWindow::Setup(const NorwendData::INorwendItemData& item,
                                                     std::uint32_t possessionCount, std::uint32_t consumptionCount,
                                                     const Callback<>& onConfirmAction) {
    itemIcon->Setup(item);
    itemNameLabel->text = item.Name.Str();
    possessionCountLabel->text = AmountText(possessionCount);
    consumptionCountLabel->text =
        FormatText(TextOf("DIC_COLLECTIVE_STAMINA_RECOVERY_USE_ITEM_MESSAGE_FORMAT"), item.Name, consumptionCount);
    OnClickConfirmAction = onConfirmAction;
}
void UICollectiveStaminaRecoveryConfirmWindow::OnClickConfirm() {
    CallOnce(OnClickConfirmAction);
    Close();
}
