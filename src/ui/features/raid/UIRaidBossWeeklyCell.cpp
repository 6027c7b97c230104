#include "UIRaidBossWeeklyCell.h"

#include "RaidRewards.h"
#include "UIRaidBossHistoryWindow.h"
#include "UIRaidRewardWindows.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/Rows.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "models/PendingAnswer.h"
#include "models/ResultTexts.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIRaidBossWeeklyCell);

using namespace Norwend::Models;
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
    if (order_ && !claiming_.IsRunning())
        claiming_ = Start(Claim());
    if (order_)
        return;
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
    wait_.Begin();
    const auto answer = PendingAnswer::Next(&DispatcherClient::A2C_response_raid_event_reward, boss_->code);
    NetworkManager::SenderCL([this](SenderClient& sender) { sender.C2A_request_raid_event_reward(boss_->code); });
    co_await answer;
    wait_.End();
    if (!answer || TellRefusal(std::get<0>(*answer)))
        co_return;
    const std::uint32_t place = std::exchange(order_, 0);
    ShowButton();
    for (const auto& row : Tables().PartialData->RaidEventRewardTable.Find(boss_->code))
        if (row.order <= place && place <= row.orderMax) {
            RaidRewards::Show(row.rewardItemCode, "DIC_RAID_HISTORY_REWARD_RESULT_RANKING");
            break;
        }
}
