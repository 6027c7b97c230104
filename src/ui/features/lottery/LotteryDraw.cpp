/*
 * Leads from the wish to draw to the draw itself. Confirm turns away what can't go ahead, then
 * opens the purchase dialog; the callback draw runs once the player has agreed and the checks made
 * at that moment have passed. Tickets are checked before the dialog, stones after it.
 */
#include "LotteryDraw.h"

#include "LotteryPurchaseDialog.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/LotteryData.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;

static bool IsPaidInStones(const NorwendData::LotteryData& lottery) {
    // Here 1 marks a price in stones; other values are treated as tickets by Confirm.
    return lottery.requiredNorwendLevel == 1;
}

// More than a test: when the stones fall short it also opens the charge dialog, so call it only
// when the player means to pay.
static bool HasEnoughStones(const NorwendData::LotteryData& lottery) {
    const bool isPaid = DataUtility::IsPaymentStone(lottery.priceCode);
    const auto& inventory = ItemInventoryModel::Get();
    // Payment stones are counted by themselves when the price asks for them. Holding 30 against a
    // price of 50 opens the dialog with both numbers and returns false.
    const std::uint32_t held = isPaid ? inventory.GetPaymentStoneCount() : inventory.GetStoneCount();
    if (held < lottery.priceCount)
        CommonDialogManager::Open_StoneCharge(
            FormatText(TextOf(isPaid ? "DIC_CMN_PAYMENT_STONE_NOT_ENOUGH_FORMAT" : "DIC_CMN_STONE_NOT_ENOUGH_FORMAT"),
                       held, lottery.priceCount),
            {}, {}, false, true);
    return held >= lottery.priceCount;
}

void LotteryDraw::Confirm(const Info& info, bool isOnceMore, const Callback<const Info&>& draw) {
    if (!info.Data || UINorwendAlertDuvar::TellIfBattleWaits())
        return;
    // The server refuses what too few tickets pay for; whoever draws on is told before.
    const std::int64_t tickets = isOnceMore ? info.Data->priceCount : 1;
    // At a price of 10 tickets, a player with 3 gets to the dialog the first time, but is stopped
    // here when drawing once more.
    if (!IsPaidInStones(*info.Data) && ItemInventoryModel::Get().GetPossessionCount(info.Data->priceCode) < tickets)
        return CommonDialogManager::Open_Ok(TextOf("DIC_LOTTERY_NO_TICKET_NO_OPEN_LABEL"));
    // Captured by value, because the answer may come after Confirm has returned and its references
    // are gone.
    WindowManager::CreateAndOpen<LotteryPurchaseDialog>([info, draw](LotteryPurchaseDialog& dialog) {
        const CommonPurchaseDialog::ResultAction buy(&dialog, [info, draw] {
            // Asked again, as a battle may have come up while the dialog was open. It stands
            // first, so that no charge dialog opens on top of that notice.
            if (!UINorwendAlertDuvar::TellIfBattleWaits() &&
                (!IsPaidInStones(*info.Data) || HasEnoughStones(*info.Data)))
                draw(info);
        });
        dialog.SetUp(CommonPurchaseDialog::PurchaseType::Stone,
                     TextOf("DIC_CHARACTER_MENU_STAMINA_RECOVERY_STONE_CONFIRM"), TextOf("DIC_PURCHASE_CONFIRM_HAVE"),
                     TextOf("DIC_CMN_YES"), TextOf("DIC_CMN_NO"), LayerUtility::GuiFront, buy);
        dialog.SetUpLotteryPurchase(info);
    });
}
