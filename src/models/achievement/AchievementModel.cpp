/*
 * Keeps one shared entity for each achievement row and files it by code, by tab and in the full
 * list, so a status set through one of them shows in the others. InitializeData builds the
 * entities from the table and asks the server for their state. The answers then fill in status and
 * progress, and MarkRunning picks the current step of each chain afterwards. While a field runs,
 * its frames drive a timer that asks again for progress and the badge count.
 */
#include "AchievementModel.h"

#include <set>

#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/AchievementTable.h"
#include "masterdata/MobData.h"
#include "masterdata/Rows.h"
#include "masterdata/StringTableHelper.h"
#include "models/PlayGamesService.h"
#include "models/TheField.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/achievement_category_detail_struct.h"
#include "protocol/achievement_param_struct.h"
#include "protocol/achievement_struct.h"
#include "protocol/enum_result_state.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Status = AchievementModel::AchievementItemStatus;
using Entity = AchievementModel::AchievementEntity;

static Ptr<const NorwendData::AchievementTable> RowOf(std::uint32_t code) {
    return Zoz::Tables().AchievementTable.Find(code);
}

AchievementModel::AchievementModel() {
    On(&DispatcherClient::A2C_area_initialize, &AchievementModel::OnAreaInitialize);
    On(&DispatcherClient::A2C_response_unlock_achievement_list, &AchievementModel::OnList);
    On(&DispatcherClient::A2C_response_achievement_param, &AchievementModel::OnParam);
    On(&DispatcherClient::A2C_response_achievement_reward, &AchievementModel::OnReward);
    On(&DispatcherClient::A2C_unlock_achievement, &AchievementModel::OnUnlocked);
    On(&DispatcherClient::A2C_response_unreceipt_achievement_count_list, &AchievementModel::OnCount);
}

// Without a field there is no frame event and nothing is added. OnAreaInitialize calls this again,
// which picks up the field that exists by then.
void AchievementModel::FollowField() {
    if (const auto onFrame = TheField::OnFrame())
        onFrame->Add(this, &AchievementModel::OnFieldFrame);
}

void AchievementModel::InitializeData() {
    FollowField();
    // Set ahead of the RequestAll below, so that the frame timer does not repeat the same requests
    // right away.
    nextRequest_ = Time::Now() + RequestPerSecound;
    all_.clear();
    tabs_ = {};
    byCode_.clear();
    for (const auto& [code, row] : Zoz::Tables().AchievementTable) {
        if (!row)
            continue;
        const auto entity = Shared<Entity>::Make(Entity{row->code});
        byCode_[row->code] = entity;
        // tabs_ has six places, 0 to 5. A row with a tab_category of 6 or more gets no tab but
        // still goes into byCode_ and all_; MarkRunning walks the tabs and so passes it by.
        if (row->tab_category < tabs_.size())
            tabs_[row->tab_category].push_back(entity);
        // Beat guide entries stay out of all_, and so out of RequestParam, which asks for progress
        // by that list.
        if (row->tab_category != static_cast<std::uint32_t>(TabCategory::BeatGuide))
            all_.push_back(entity);
    }
    // All entities are still None here, so the first one of each chain in a tab shows as Running
    // until the server's answers come in.
    MarkRunning();
    RequestAll();
}

void AchievementModel::OnFieldFrame() {
    if (Time::Now() <= nextRequest_)
        return;
    // Counted from now and not from the old due time, so a long pause between frames leads to one
    // round of requests, not to several in a row.
    nextRequest_ = Time::Now() + RequestPerSecound;
    RequestUnReceipt();
    RequestParam();
}

// ---- Questions

const AchievementModel::Entities& AchievementModel::GetEntity(TabCategory tab) const {
    static const Entities none;
    const auto index = static_cast<std::size_t>(tab);
    // AllTab is 10 and lies outside the six tabs, so it has to be tested before the index. None,
    // which is 100, gets the static empty list, so the returned reference stays valid.
    return tab == TabCategory::AllTab ? all_ : index < tabs_.size() ? tabs_[index] : none;
}

Entity* AchievementModel::Find(std::uint32_t code) {
    const auto found = byCode_.find(code);
    return found == byCode_.end() ? nullptr : found->second.get();
}

Status AchievementModel::ActiveStatus(std::uint32_t code) const {
    const auto found = byCode_.find(code);
    return found == byCode_.end() ? Status::None : found->second->Status;
}

bool AchievementModel::IsCompletedAchievement(std::uint64_t index, std::uint32_t value) const {
    // The first row with this goal decides. The search ends there even if that achievement is
    // still open.
    for (const auto& [code, row] : Zoz::Tables().AchievementTable)
        if (row && row->index_1 == index && row->index_1_value == value) {
            const Status status = ActiveStatus(row->code);
            return status == Status::UnReceipt || status == Status::Receipt;
        }
    return false;
}

// ---- Requests

void AchievementModel::RequestAll() {
    RequestUnReceipt();
    RequestUnlockCategory();
    RequestParam();
}
void AchievementModel::RequestUnReceipt() {
    Send([](SenderClient& sender) { sender.C2A_request_unreceipt_achievement_count_list(0); });
}
void AchievementModel::RequestUnlockCategory() {
    Send([](SenderClient& sender) { sender.C2A_request_unlock_achievement_list(0); });
}
void AchievementModel::RequestParam() {
    std::vector<std::uint32_t> codes;
    for (const auto& entity : all_)
        codes.push_back(entity->Code);
    Send([&](SenderClient& sender) { sender.C2A_request_achievement_param(codes); });
}

// The window shows it as claimed at once; a refusal takes that back.
bool AchievementModel::RequestReward(std::uint32_t code) {
    if (!Send([=](SenderClient& sender) { sender.C2A_request_achievement_reward(code); }))
        return false;
    if (Entity* entity = Find(code))
        entity->Status = Status::Receipt;
    return true;
}

void AchievementModel::UnlockPlayServiceAchievement() {
    if (!Exists())
        return;
    if (const auto keys = Zoz::PlayGameAchievements::Instance().CompletedKeys(); !keys.empty())
        Zoz::PlayGamesService::GetInstance().UnlockAchievements(keys);
}

void AchievementModel::OnReward(std::uint32_t result, std::uint32_t code) {
    const bool isClaimed = result == enum_result_state::success;
    // On success this repeats what RequestReward has already set. On a refusal it undoes it, so
    // the reward can be claimed again.
    if (Entity* entity = Find(code))
        entity->Status = isClaimed ? Status::Receipt : Status::UnReceipt;
    if (isClaimed)
        return OnRcvReward.Raise();
    // A full inventory raises two events: this one with code and reason, then OnRcvOverflowReward.
    OnRefusedReward.Raise(code, result);
    if (result == enum_result_state::error_inventory_limit_over)
        OnRcvOverflowReward.Raise();
}

// ---- What the server tells

void AchievementModel::OnList(const Records& achievements) {
    // A claim outweighs an unlock: with both times set the status becomes Receipt, with only
    // unlocked_at it becomes UnReceipt. A record with neither leaves the status alone.
    for (const auto& record : achievements)
        if (Entity* entity = Find(record.code); entity && (record.receipt_at || record.unlocked_at))
            entity->Status = record.receipt_at ? Status::Receipt : Status::UnReceipt;
    MarkRunning();
}

void AchievementModel::OnParam(const std::vector<Network::mission_protocol::achievement_param_struct>& data) {
    for (const auto& record : data) {
        const auto row = RowOf(record.code);
        Entity* entity = Find(record.code);
        if (!row || !entity)
            continue;
        // Progress is stored in any case, but the status moves only at the goal. With a goal of
        // 10, a param of 9 changes nothing more, while 10 makes it UnReceipt unless it is already
        // claimed.
        entity->Progress = record.param;
        if (record.param >= row->index_1_value && entity->Status != Status::Receipt)
            entity->Status = Status::UnReceipt;
    }
    MarkRunning();
    OnRcvParam.Raise();
}

void AchievementModel::OnUnlocked(const Records& achievements) {
    for (const auto& record : achievements) {
        const auto row = RowOf(record.code);
        if (!row)
            continue;
        const auto tab = static_cast<TabCategory>(row->tab_category);
        if (tab == TabCategory::BeatGuide) {
            // For the beat guide, index_1 is the code of a monster in MobTable. An unknown one
            // leaves the name in the text empty.
            const auto monster = Zoz::Tables().MobTable.Find(static_cast<std::uint32_t>(row->index_1));
            OnUnlockNotify.Raise(FormatText(Zoz::StringTableHelper::Get("DIC_ACHIVEMENT_UNLOCK_BEAT_FORMAT"),
                                            monster ? monster->name.Str() : ""),
                                 tab);
        } else {
            OnUnlockNotify.Raise(
                FormatText(Zoz::StringTableHelper::Get("DIC_ACHIVEMENT_UNLOCK_FORMAT"), row->description.Str()), tab);
        }
    }
    // The records only serve for the notices here. The new status comes with the list that is
    // asked for now and handled in OnList.
    if (!achievements.empty())
        RequestUnlockCategory();
    MarkRunning();
}

void AchievementModel::OnCount(
    const std::vector<Network::mission_protocol::achievement_category_detail_struct>& categories) {
    // Only the first entry is read, and an empty list counts as 0.
    unReceiptBadgeCount_ = categories.empty() ? 0 : categories[0].unreceipt;
    FinishCountupUnReceipt.Raise();
}

// ---- Chains

void AchievementModel::MarkRunning() {
    // Within a tab, the first entity of each inner_category that is None or Running becomes
    // Running. The insert fails for later ones of the same chain, so they keep their status:
    // Receipt, None, None turns into Receipt, Running, None. This relies on the table's order, and
    // calling it again changes nothing.
    for (const Entities& tab : tabs_) {
        std::set<std::uint32_t> running;  // the chains that have their step
        for (const auto& entity : tab)
            if ((entity->Status == Status::None || entity->Status == Status::Running) &&
                running.insert(RowOf(entity->Code)->inner_category).second)
                entity->Status = Status::Running;
    }
}

}  // namespace Norwend::Models
