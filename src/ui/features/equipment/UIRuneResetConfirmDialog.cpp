/*
 * Asks the player to confirm taking one rune or all runes off a piece of equipment, then sends the
 * request. SetUp has to run before a confirm button is tapped, because it stores the serial and
 * slots that the click handlers send. Both handlers pass the pending answer to Await, which closes
 * the dialog without waiting for the reply.
 */
#include "UIRuneResetConfirmDialog.h"

#include "UIEquipChangeConfirmDialog.h"
#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/InventoryRequests.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIRuneResetConfirmDialog);

void UIRuneResetConfirmDialog::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UIRuneResetConfirmDialog::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}

void UIRuneResetConfirmDialog::SetUp(std::uint32_t equipSlot, std::uint32_t characterSerial,
                                     std::optional<std::uint32_t> boardSlot) {
    constexpr std::uint32_t kAll = 100;
    equipSlot_ = equipSlot;
    serial_ = characterSerial;
    // Zero only fills the field when no board slot is given; the button that would send it is then
    // hidden below.
    boardSlot_ = boardSlot.value_or(0);
    const std::uint32_t rate = UIEquipChangeConfirmDialog::RedemptionRate();
    redemptionRuneLabel->text = FormatText(TextOf("DIC_EQUIP_CHANGE_MSG_RUNE_FORMAT"), rate);
    // A rate of 80 shows the extra objects, a rate of 100 hides them.
    UIUtility::SetActive(displayObjectsOnSomeRedemption, rate < kAll);
    // The choice goes by the optional and not by boardSlot_, so a given slot 0 still means a
    // single rune.
    titleLabel->text = boardSlot ? titleRemoveKey : titleResetKey;
    UIUtility::SetActive(confirmRemoveAllButton, !boardSlot);
    UIUtility::SetActive(confirmRemoveIndividuallyButton, boardSlot.has_value());
}

// What comes back is shown by the model.
void UIRuneResetConfirmDialog::Await(Answer answer) {
    BattlePowerNotificationModel::Get().NotifyCharacterDelayed(serial_);
    if (const auto windows = WindowManager::GetInstance())  // this one closes
        windows->Start(TellIfRefused(std::move(answer)));
    Close();
}
void UIRuneResetConfirmDialog::OnClickConfirmRemoveAll() {
    Await(InventoryRequests::SendRemoveRuneRequest(serial_, equipSlot_));
}
void UIRuneResetConfirmDialog::OnClickConfirmRemoveIndividually() {
    Await(InventoryRequests::SendRemoveRuneRequest(serial_, equipSlot_, boardSlot_));
}
