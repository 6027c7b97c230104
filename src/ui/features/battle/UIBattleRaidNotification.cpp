#include "UIBattleRaidNotification.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"

using namespace Norwend;
using namespace Norwend::Zoz;

COMPONENT(UIBattleRaidNotification);

void UIBattleRaidNotification::OnShown() {
    notice->SetActive(false);
    left_ = 0;
    if (const auto network = NetworkManager::GetInstance())
        Follow(network->GetReceiver().A2C_raid_battle_award_notify,
               &UIBattleRaidNotification::OnRaidAnotherNotification);
}
void UIBattleRaidNotification::OnRaidAnotherNotification(const std::vector<Award>& awards) {
    for (const Award& award : awards)
        if (isAnotherPlayer == (award.award_accountid != Models::UserInfoModel::Get().AccountId))
            raidInfoList.push_back(award);
}

void UIBattleRaidNotification::OnFrame() {
    if (left_ > 0 && (left_ -= Time::Delta()) > 0)
        return;
    notice->SetActive(!raidInfoList.empty());
    if (raidInfoList.empty())
        return;
    constexpr const char* kTitles[] = {"DIC_BATTLE_RAID_LASTHIT_MOB", "DIC_BATTLE_RAID_LASTHIT_PARTS",
                                       "DIC_BATTLE_RAID_LASTHIT_CORE"};
    const Award award = raidInfoList.front();
    raidInfoList.pop_front();
    for (std::size_t i = 0; i < signs.size(); ++i)
        if (auto* sign = signs.Get(i))
            sign->SetActive(i == award.award_type);
    if (award.award_type < std::size(kTitles))
        honorNameLabel->text = TextOf(kTitles[award.award_type]);
    playerNameLabel->text = award.award_accountname;
    left_ = seconds;
}
