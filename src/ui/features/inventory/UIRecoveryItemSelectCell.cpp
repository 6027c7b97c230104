/*
 * Runs one row of a recovery list, either an owned item or stones, from showing it to sending the
 * request. ShowRows finds or makes the rows and fills them through Set or SetStone, which store
 * the kind, limit and target that the later taps rely on. Taps on an item go through UseItem, taps
 * on stones through a purchase dialog, and both end in Use, which keeps UseCountLimit in step with
 * the answers. A row must outlive its dialogs, as their callbacks work on it.
 */
#include "UIRecoveryItemSelectCell.h"

#include "UIContinuousUseWindow.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "ui/features/norwend/parts/ManaDisplay.h"
#include "ui/features/shop/CheckStones.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonPurchaseDialog.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::Answer;
using Norwend::Models::InventoryRequests;
using Norwend::Models::ItemInventoryModel;
using Effect = Norwend::Network::mission_protocol::enum_stackeditem_effect_type;

COMPONENT(UIRecoveryItemSelectCell);

bool UIRecoveryItemSelectCell::IsStamina() const {
    return recoveryItemType == Effect::stamina_recovery;
}
bool UIRecoveryItemSelectCell::IsMana() const {
    return recoveryItemType == Effect::mana_recovery;
}
std::uint32_t UIRecoveryItemSelectCell::StoneCost() const {
    // Any kind other than stamina gets the mana price, so SetStone writes the price only for these
    // two.
    return IsStamina() ? GameSettingsHelper::DirectBuyItemCountCharacterStaminaRecovery()
                       : GameSettingsHelper::DirectBuyItemCountNorwendManaRecovery();
}

// ---- What it offers

void UIRecoveryItemSelectCell::Show(const NorwendData::StackItem& row, bool isStone) {
    // Set for stones as well as items: ShowRows recognises an existing row by this code.
    code_ = row.id;
    nameLabel->text = row.name.Str();
    descriptionLabel->text = row.description.Str();
    rarityStarsTable->SetRarity(static_cast<int>(row.rarity));
    icon->Set(row.icon);
    UIUtility::SetActive(itemUseBtn, !isStone);
    // Reads UseCountLimit, so the callers store it before calling Show. With a limit of 1 only the
    // single use is offered.
    UIUtility::SetActive(itemContinuousUseBtn, !isStone && UseCountLimit > 1);
    UIUtility::SetActive(stoneUseBtn, isStone);
}

void UIRecoveryItemSelectCell::Set(const Item& info, std::uint32_t useCountLimit, std::uint32_t serial) {
    stackItemInventoryInfo = info;
    UseCountLimit = useCountLimit;
    targetSerial = serial;
    recoveryItemType = static_cast<std::uint32_t>(info->Data->effectType);
    Show(*info->Data, false);
    UpdateItem(info);
}

void UIRecoveryItemSelectCell::SetStone(std::uint32_t type, std::uint32_t useCountLimit, std::uint32_t serial) {
    // Stones have no stack entry here, and the empty pointer makes OnClickContinuousUse answer
    // with the empty message.
    stackItemInventoryInfo = nullptr;
    UseCountLimit = useCountLimit;
    targetSerial = serial;
    recoveryItemType = type;
    if (const auto stone = ItemInventoryModel::GetStoneData())
        Show(*stone, true);
    // Replaces the description that Show took from the stone's row, so it has to come after it.
    descriptionLabel->text =
        IsMana() ? FormatText(TextOf("DIC_RECOVERY_MANA_ITEM_MSG"), SelfMana().Max())
                 : TextOf(IsStamina() ? "DIC_RECOVERY_STAMINA_ITEM_MSG" : "DIC_RECOVERY_OTHER_ITEM_MSG");
    countLabel->text = AmountText(ItemInventoryModel::Get().GetStoneCount());
    if (IsStamina() || IsMana())
        UIUtility::SetLabelText(stoneBtnCountLabel, StoneCost());
    UpdateStoneButton();
}

// Stones only fill stamina up; food also raises it above its maximum, as often as it may still be restored.
void UIRecoveryItemSelectCell::UpdateStoneButton() {
    // For kinds other than stamina there is no character to look up, and the button stays enabled.
    const auto character = IsStamina() ? ItemInventoryModel::Get().GetCharacterFromSerial(targetSerial) : nullptr;
    // At full stamina the limit picks the reason: with 2 uses left it is DIC_WHY_STAMINA_FULL,
    // with 0 it is DIC_WHY_STAMINA_FULL_LIMIT.
    WhyGrey::EnableButton(stoneUseBtn, !character || !character->Stamina.IsMax(),
                          UseCountLimit ? "DIC_WHY_STAMINA_FULL" : "DIC_WHY_STAMINA_FULL_LIMIT");
}

void UIRecoveryItemSelectCell::UpdateItem(const Item& info) {
    const bool isStone = info->ItemCodeToken() == Norwend::Network::mission_protocol::enum_item_code_token::stone;
    // Stone info updates the number alone, taken from the model's stone count, and doesn't become
    // the row's item.
    if (!isStone)
        stackItemInventoryInfo = info;
    countLabel->text = AmountText(isStone ? ItemInventoryModel::Get().GetStoneCount() : info->Count);
}

void UIRecoveryItemSelectCell::ShowRows(std::vector<Ref<UIRecoveryItemSelectCell>>& rows, Table& table,
                                        Template<UIRecoveryItemSelectCell>& cell, std::uint32_t type,
                                        std::uint32_t limit, std::uint32_t serial) {
    const auto& owned = ItemInventoryModel::Get();
    const auto rowOf = [&](std::uint64_t code) -> UIRecoveryItemSelectCell& {
        for (const auto& row : rows)
            if (row->ItemCode() == code)
                return *row;
        // The result refers to the cell, not to the vector's element, so `stones` below still
        // holds when later rows make the vector grow.
        return *rows.emplace_back(*UIUtility::Instantiate(table, cell));
    };
    // Looked up before the items, so on the first call the stones' cell is the first one made.
    auto& stones = rowOf(OrEmpty(ItemInventoryModel::GetStoneData()).id);
    stones.SetStone(type, limit, serial);
    for (const auto& item : owned.GetStackItemInventoryInfoListByEffectType(type))
        rowOf(item->ItemCode).Set(item, limit, serial);
    // Rows of items that have run out are hidden, not removed, and are found again by their code
    // if the item comes back.
    for (const auto& row : rows)
        UIUtility::SetActive(row, row.Get() == &stones || owned.HasItem(row->ItemCode()));
    table.Reposition();
    table.repositionNow = true;
}

// ---- Using it

void UIRecoveryItemSelectCell::TellLimit() const {
    CommonDialogManager::Open_Ok(TextOf(IsStamina() ? "DIC_RECOVERY_STAMINA_COUNT_LIMIT_USE_DIALOG"
                                                    : "DIC_RECOVERY_MANA_COUNT_LIMIT_USE_DIALOG"));
}

void UIRecoveryItemSelectCell::UseItem(std::uint32_t count) {
    // Only stamina and mana are limited. With a limit of 3, a count of 4 is refused here and
    // nothing is sent.
    if ((IsStamina() || IsMana()) && UseCountLimit < count)
        return TellLimit();
    Start(Use(InventoryRequests::SendUseOneStackItemRequest(code_, count, targetSerial)));
}
void UIRecoveryItemSelectCell::onTapUseMagicalStone() {
    Start(Use(IsStamina() ? InventoryRequests::UseStoneStaminaRecovery(targetSerial)
                          : InventoryRequests::UseStoneManaRecovery(1)));
}
// One request counts once, however many items it takes; a refused one doesn't.
Routine UIRecoveryItemSelectCell::Use(Answer answer) {
    // Taken off before waiting, so a second tap meanwhile sees the lower number. With a limit of 1
    // it drops to 0 and that tap is told of the limit; if the request is refused, it returns to 1.
    --UseCountLimit;
    co_await answer;
    if (!answer.Worked({}, IsStamina() ? "DIC_COLLECTIVE_STAMINA_RECOVERY_ERROR_MESSAGE" : nullptr))
        ++UseCountLimit;
}

void UIRecoveryItemSelectCell::OnClickContinuousUse() {
    // The count may have fallen to zero since the row was filled, so it is checked before the
    // window opens.
    if (!stackItemInventoryInfo || !stackItemInventoryInfo->Count)
        return CommonDialogManager::Open_Ok(TextOf("DIC_INVENTORY_ITEM_EMPTY_MESSAGE"));
    using Window = UIContinuousUseWindow;
    const auto setUp = [this](Window& window) {
        window.Setup(stackItemInventoryInfo, UseCountLimit, 0);
        window.ActionOnClose = {this,
                                [this](WindowBase& closed) { CloseUseItemWindow(dynamic_cast<Window&>(closed)); }};
    };
    WindowManager::CreateAndOpen<Window>({this, setUp});
}
void UIRecoveryItemSelectCell::CloseUseItemWindow(const UIContinuousUseWindow& window) {
    // Closing without confirming uses nothing. The test for more than 0 also comes before the
    // cast, which would turn a negative count into a huge one.
    if (window.Confirmed && window.UseCount > 0)
        UseItem(static_cast<std::uint32_t>(window.UseCount));
}

void UIRecoveryItemSelectCell::OnClickUseStone() {
    if (!UseCountLimit)
        return TellLimit();
    // Runs once the player agrees in the dialog, so the limit and the stones are checked then, not
    // only at the tap.
    const Callback<> buy(this, [this] {
        if (!UseCountLimit)  // the answer to another way has come meanwhile
            return TellLimit();
        if (!CheckStones(StoneCost()))
            return;
        onTapUseMagicalStone();
    });
    // The setup lambda copies `buy`, a local that may be gone by the time the dialog is set up.
    WindowManager::CreateAndOpen<CommonPurchaseDialog>({this, [this, buy](CommonPurchaseDialog& dialog) {
                                                            dialog.CommmonStoneSetUp(StoneCost(),
                                                                                     LayerUtility::GuiFront, buy);
                                                        }});
}
