#include "UIRuneResetConfirmDialog.h"

#include "UIEquipChangeConfirmDialog.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/PendingAnswer.h"
#include "models/ResultTexts.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/InventoryRequests.h"
#include "protocol/DispatcherClient.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIRuneResetConfirmDialog);

void UIRuneResetConfirmDialog::SetUp(std::uint32_t equipSlot, std::uint32_t characterSerial,
                                     std::optional<std::uint32_t> boardSlot) {
    constexpr std::uint32_t kAll = 100;
    equipSlot_ = equipSlot;
    serial_ = characterSerial;
    boardSlot_ = boardSlot.value_or(0);
    const std::uint32_t rate = UIEquipChangeConfirmDialog::RedemptionRate();
    redemptionRuneLabel->text = FormatText(TextOf("DIC_EQUIP_CHANGE_MSG_RUNE_FORMAT"), rate);
    UIUtility::SetActive(displayObjectsOnSomeRedemption, rate < kAll);
    titleLabel->text = boardSlot ? titleRemoveKey : titleResetKey;
    UIUtility::SetActive(confirmRemoveAllButton, !boardSlot);
    UIUtility::SetActive(confirmRemoveIndividuallyButton, boardSlot.has_value());
}

// What comes back is shown by the model.
template <class Answer>
static void AwaitRefusal(Answer answer) {
    if (NetworkManager::ExistSender())
        PendingAnswer::Expect(answer, [](std::uint32_t result, const auto&...) { TellRefusal(result); });
}

void UIRuneResetConfirmDialog::OnClickConfirmRemoveAll() {
    AwaitRefusal(&DispatcherClient::A2C_request_remove_rune);
    BattlePowerNotificationModel::Get().NotifyCharacterDelayed(serial_);
    InventoryRequests::Get().SendRemoveRuneRequest(serial_, equipSlot_);
    Close();
}
void UIRuneResetConfirmDialog::OnClickConfirmRemoveIndividually() {
    AwaitRefusal(&DispatcherClient::A2C_response_equipment_board_remove);
    BattlePowerNotificationModel::Get().NotifyCharacterDelayed(serial_);
    InventoryRequests::Get().SendRemoveRuneRequest(serial_, equipSlot_, boardSlot_);
    Close();
}
