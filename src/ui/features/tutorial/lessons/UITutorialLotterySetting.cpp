#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "masterdata/Records.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/tutorial/FacilityTutorial.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::UserFlagKey;
using Norwend::Zoz::TutorialManager;

// The player buys his first summoning bell and finds a place for it. UITutorialLottery goes on from there.
class UITutorialLotterySetting : public FacilityTutorial {
public:
    UITutorialLotterySetting() : FacilityTutorial(UserFlagKey::IndexTutorialLotterySetting, Seen::OnceOpened) {}

private:
    Routine Teach() override;
    bool CanPay() const;
    Setting<std::uint32_t> lotteryShopItemCode{"lotteryShopItemCode", 2'090'000'103};
};
COMPONENT(UITutorialLotterySetting);

bool UITutorialLotterySetting::CanPay() const {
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
