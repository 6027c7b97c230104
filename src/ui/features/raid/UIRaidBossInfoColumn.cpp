#include "UIRaidBossInfoColumn.h"

#include "RaidTexts.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/managers/RaidManager.h"
#include "masterdata/RaidData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Towers.h"
#include "protocol/enum_raid_history_status.h"
#include "ui/features/raid/UIRaidDetailWindow.h"

COMPONENT(UIRaidBossInfoColumn);

using namespace Norwend::Zoz;
using Status = Norwend::Network::mission_protocol::enum_raid_history_status;

enum BannerType : std::uint32_t { kNormalWin, kNormalLose };

void UIRaidBossInfoColumn::Init(const Raid& raid, const Callback<const Raid&>& onClaim) {
    raid_ = raid;
    onClaim_ = onClaim;
    const auto& row = OrEmpty(RaidTableHelper::GetRaidData(raid.code));
    columnNameLabel->text = row.name.Str();
    columnRankingLabel->text = RaidTexts::Place(raid.user_ranking, "DIC_RAID_HISTORY_RANKING_WAIT");
    RaidTexts::ShowFace(*raidIcon, row.fieldNpcCode);
    bountyButton->SetActive(RaidManager::HasReward(raid));
    informationButton->SetActive(!RaidManager::HasReward(raid));
    blueBannerRoot->SetActive(false);
    GlayBannerRoot->SetActive(false);
    if (raid.status == Status::progress) {
        columnResultLabel->text = TextOf("DIC_RAID_HISTORY_STATES_PLAY");
        columnResultLabel->color = playColor;
        blueBannerRoot->SetActive(true);
    } else {
        const bool isWon = raid.status == Status::subjugate;
        columnResultLabel->text = TextOf((isWon ? row.winResultText : row.loseResultText).Str());
        SetBannerAndColor(isWon ? row.winResultType : row.loseResultType);
    }
    UpdateTime();
}
void UIRaidBossInfoColumn::SetBannerAndColor(std::uint32_t type) {
    if (type > kNormalLose)
        return;
    columnResultLabel->color = type == kNormalWin ? winColor : loseColor;
    blueBannerRoot->SetActive(type == kNormalWin);
    GlayBannerRoot->SetActive(type == kNormalLose);
}
void UIRaidBossInfoColumn::UpdateTime() {
    const bool isRunning = raid_.status == Status::progress && RaidTexts::SecondsUntil(raid_.expired_at);
    columnTimeLabel->text = isRunning ? RaidTexts::TimeLeft(raid_.expired_at) : TextOf("DIC_RAID_HISTORY_TIME_END");
}

void UIRaidBossInfoColumn::OpenScoreBoard() {
    if (RaidManager::HasReward(raid_))
        onClaim_(raid_);
    else
        UIRaidDetailWindow::OpenFor(raid_.id, raid_.expired_at);
}
