/*
 * Keeps the player's badges and achievements in step with what the server reports. Requests go out
 * through the sender, and the answers reach handlers that the model's constructor has registered.
 * These combine the server's counts and codes with the master tables, fill the model's lists and
 * only then tell the listeners. What is completed during a battle takes a separate path: it is
 * appended to AchievedNotificationInfo and stays there until that is cleared.
 */
#include <algorithm>

#include "masterdata/KVBAchievementData.h"
#include "masterdata/NorwendBattleAchievementClearType.h"
#include "masterdata/NorwendBattleBadgeData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/norwendbattle_achievement_seaquence_detail.h"
#include "protocol/norwendbattle_userdata_struct.h"
#include "protocol/quest_list_flag.h"
#include "ui/windows/CommonDialogManager.h"

// Badges and achievements of the battle between Norwends.

namespace Norwend::Models {

using namespace Network::mission_protocol;

// ---- Badges

void NorwendBattleModel::UpdateBadgeList(const UserRecord& userdata) {
    // The badge objects are made from the table once. Later user data only changes their unlock
    // flag, so a Badge held elsewhere goes on showing the current state.
    if (BadgeList.empty())
        for (const auto& badge : Zoz::AllRows(Zoz::Tables().PartialDataKVB->NorwendBattleBadgeTable))
            BadgeList.push_back(Badge::Make(*badge));
    // Reset first, so that a worn code that matches no badge leaves null and not the badge worn
    // before.
    CurrentBadge = nullptr;
    for (const Badge& badge : BadgeList) {
        badge->UpdateUnLock(userdata.have_badgecode);
        if (badge->Code == userdata.equipment_badgecode)
            CurrentBadge = badge;
    }
    // Raised after the loop, when all unlock flags and CurrentBadge are settled.
    onRecvBadgeListUpdated();
}

void NorwendBattleModel::RequestUpdateBadge(std::uint64_t badgeCode) {
    Send([=](SenderClient& sender) { sender.request_norwendbattle_change_equipment_badge(badgeCode); });
}
// The badge that is worn comes with the next user data.
void NorwendBattleModel::OnBadgeChanged(std::uint32_t result, std::uint64_t badgeCode) {
    // Zero means success. CurrentBadge isn't changed here, so a listener has to take the new badge
    // from the code it is given.
    if (result == 0)
        onRecvBadgeChanged(badgeCode);
    else
        CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get("DIC_KVB_DIALOG_BADGE_UPDATE_FAILED"));
}

// ---- Achievements

void NorwendBattleModel::RequestAchievementDetail() {
    Send([](SenderClient& sender) { sender.C2A_request_norwendbattle_achievement_detail(0); });
}
void NorwendBattleModel::RequestUserData() {
    Send([](SenderClient& sender) { sender.C2A_request_norwendbattle_userdata(0); });
}
AnswerOf<const std::vector<norwendbattle_achievement_recieve_struct>&> NorwendBattleModel::ClaimAchievement(
    std::uint64_t baseCode) {
    // The answer goes to the caller through the returned object. Nothing here touches the
    // achievement lists; their reward flags are worked out anew when OnAchievements rebuilds them.
    return AskFor(&DispatcherClient::A2C_request_norwendbattle_get_achievement_reward,
                  [=](SenderClient& sender) { sender.C2A_request_norwendbattle_get_achievement_reward(baseCode); });
}
void NorwendBattleModel::OnAchievements(const std::vector<norwendbattle_achievement_game_detail>& gameDetails,
                                        const std::vector<Progress>& achievements) {
    // Both the game details and the lists must be in place before the event is raised, since
    // listeners get no arguments and have to read them from the model.
    GameDetailDatas = gameDetails;
    UpdateAchievementInfoList(achievements);
    onRecvAchievementUpdated.Raise();
}

// Null for kinds that aren't shown.
NorwendBattleModel::Achievements* NorwendBattleModel::ListOf(const NorwendData::KVBAchievementData& achievement) {
    using ClearType = NorwendData::NorwendBattleAchievementClearType;
    // A Total achievement names the kind it sums up in clearIndex: one whose clearIndex equals
    // Weapon goes to the weapon list, like a row whose clearType is Weapon itself.
    const auto type = achievement.clearType == ClearType::Total ? static_cast<ClearType>(achievement.clearIndex)
                                                                : achievement.clearType;
    switch (type) {
        case ClearType::Weapon:
            return &WeaponAchievementInfoList;
        case ClearType::Combat:
            return &CombatAchievementInfoList;
        case ClearType::BattleJoin:
            // Only rows that are BattleJoin themselves are events. For a Total row that points to
            // BattleJoin, clearType differs from type, so it gets no list.
            return achievement.clearType == type ? &EventAchievementInfoList : nullptr;
        default:
            return nullptr;
    }
}
// Rebuilds all three lists from the table, so pointers and iterators into them don't survive a
// call. The entries stand in table order.
void NorwendBattleModel::UpdateAchievementInfoList(const std::vector<Progress>& achievements) {
    for (auto* list : {&WeaponAchievementInfoList, &CombatAchievementInfoList, &EventAchievementInfoList})
        list->clear();
    for (const auto& row : Zoz::Tables().PartialDataKVB->KVBAchievementTable) {
        auto* list = ListOf(row);
        const auto rewards = Zoz::NorwendBattleTableHelper::GetAchievementRewardDataList(row.baseCode);
        // A row is left out when its kind isn't shown or when no reward list exists for its
        // baseCode.
        if (!list || rewards.IsAbsent())
            continue;
        const auto progress = std::find_if(achievements.begin(), achievements.end(),
                                           [&](const Progress& entry) { return entry.basecode == row.baseCode; });
        // An achievement that the server doesn't mention is still listed, with the counts of a
        // default Progress.
        const Progress counts = progress == achievements.end() ? Progress() : *progress;
        list->emplace_back(row, rewards, counts.count, counts.receivecount);
    }
}
bool NorwendBattleModel::ExistReward(const Achievements& achievements) {
    return std::any_of(achievements.begin(), achievements.end(),
                       [](const auto& achievement) { return achievement.ExistReceiveReward; });
}

// ---- Completed in a battle

void NorwendBattleModel::OnAchieved(const std::vector<norwendbattle_achievement_recieve_struct>& rewards) {
    for (const auto& reward : rewards)
        AchievedNotificationInfo.emplace_back(reward);
}
void NorwendBattleModel::OnQuestResult(const std::vector<quest_order_struct>& quests) {
    // The list may hold quests in other states too; just those at get_bounty become notifications.
    // They join the same queue as the achievements, in order of arrival.
    for (const auto& quest : quests)
        if (quest.stateflag == quest_list_flag::get_bounty)
            AchievedNotificationInfo.emplace_back(quest);
}

}  // namespace Norwend::Models
