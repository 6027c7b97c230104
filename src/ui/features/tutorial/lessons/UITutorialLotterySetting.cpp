/*
 * Runs a guided purchase as one coroutine: it waits out the daily announcement, plays a drama,
 * then leads from the field through buying the facility to putting it down. Each step is awaited,
 * so the next one begins only when the one before has finished.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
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
    Setting<std::uint32_t> lotteryShopItemCode{"lotteryShopItemCode", 2'090'000'103};
};
COMPONENT(UITutorialLotterySetting);

Routine UITutorialLotterySetting::Teach() {
    // Tested before anything is shown, so whoever can't pay, or has finished the later lesson,
    // gets no drama.
    if (!CanPay(lotteryShopItemCode) || TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialLottery))
        co_return;
    // A local of the coroutine, so it lasts across every wait below.
    const FlagHold noOthers(TutorialManager::DisableMenuTutorial);
    co_await UntilPlayerCloses(WindowIndex::DailyAnnounceWindow);
    co_await PlayDrama(0);
    co_await EnterFromField();
    co_await BuyFacility(lotteryShopItemCode, "DIC_TUTORIAL_LOTTERY_SETTING_10");
    co_await PutDown(true, "DIC_TUTORIAL_LOTTERY_SETTING_20");
}
