#include "UIRaidBossWeeklyCell.h"

#include "RaidRewards.h"
#include "UIRaidBossHistoryWindow.h"
#include "UIRaidRewardWindows.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/managers/RaidManager.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/RaidEventRewardData.h"
#include "masterdata/RaidEventScheduleData.h"
#include "masterdata/Rows.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIRaidBossWeeklyCell);

using namespace Norwend::Zoz;

void UIRaidBossWeeklyCell::Setup(const NorwendData::RaidEventScheduleData& boss, std::uint32_t order) {
    boss_ = &boss;
    order_ = boss.endTime < TableTimeNow() ? order : 0;
    ShowButton();
}
void UIRaidBossWeeklyCell::ShowButton() {
    labelRanking->text = TextOf(order_ ? "DIC_RAID_HISTORY_BUTTON_GET" : "DIC_RAID_HISTORY_BOSS_BUTTON_RANKING");
}

void UIRaidBossWeeklyCell::OnClickRanking() {
    if (order_) {
        Start(Claim());
        return;
    }
    const auto setUp = [boss = boss_, name = labelRaidName->text.Get()](UIRaidWeeklyHistoryWindow& window) {
        window.Setup(*boss, name);
    };
    WindowManager::CreateAndOpen<UIRaidWeeklyHistoryWindow>(setUp);
}
void UIRaidBossWeeklyCell::OnClickReward() {
    WindowManager::CreateAndOpen<UIRaidWeeklyReward>(
        [boss = boss_](UIRaidWeeklyReward& window) { window.Setup(*boss); });
}

Routine UIRaidBossWeeklyCell::Claim() {
    const auto answer = RaidManager::ClaimWeeklyReward(boss_->code);
    co_await answer;
    if (!answer.Worked())
        co_return;
    const std::uint32_t place = std::exchange(order_, 0);
    ShowButton();
    for (const auto& row : Tables().PartialData->RaidEventRewardTable.Find(boss_->code))
        if (row.order <= place && place <= row.orderMax) {
            RaidRewards::Show(row.rewardItemCode, "DIC_RAID_HISTORY_REWARD_RESULT_RANKING");
            break;
        }
}
