/*
 * Leads the player through buying the bell and putting it down, one awaited step after another. It
 * leaves at once, before the first drama, if he can't pay or the lottery lesson is already over.
 */
#include "UITutorialLotterySetting.h"

#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "masterdata/Records.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UITutorialLotterySetting);

using Norwend::Models::UserFlagKey;
using Norwend::Zoz::TutorialManager;

UITutorialLotterySetting::UITutorialLotterySetting()
    : FacilityTutorial(UserFlagKey::IndexTutorialLotterySetting, Seen::OnceOpened) {}

bool UITutorialLotterySetting::CanPay() const {
    // The price comes from the shop's row for the item. Without a row the answer is false, and
    // owning exactly the price is enough.
    const auto row = Norwend::Zoz::ShopTabLineUpItemTableHelper::Get(lotteryShopItemCode);
    return row && Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(row->priceCode) >=
                      static_cast<std::int32_t>(row->priceCount);
}

Routine UITutorialLotterySetting::Teach() {
    if (!CanPay() || TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialLottery))
        co_return;
    co_await UntilPlayerCloses(WindowIndex::DailyAnnounceWindow);
    co_await PlayDrama(0);
    co_await EnterFromField();
    co_await BuyFacility(lotteryShopItemCode, "DIC_TUTORIAL_LOTTERY_SETTING_10");
    co_await PutDown(true, "DIC_TUTORIAL_LOTTERY_SETTING_20");
}
