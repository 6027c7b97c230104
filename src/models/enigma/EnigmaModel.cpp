/*
 * Follows the Enigma area that the player is in: its score, allies, passive effects, orders and
 * bosses, and the times of the season. Entering an area fills this state through the same handlers
 * that later take the server's updates, so both paths keep the same rules. Changes to score,
 * allies and orders go out as events, while bosses and passives are stored for others to read. The
 * boss queries join the stored records with the mobs on the field and the master data.
 */
#include "EnigmaModel.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleWaveTableData.h"
#include "masterdata/EnigmaBossData.h"
#include "masterdata/EnigmaData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/TheField.h"
#include "models/quest/QuestModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enigma_area_initialize_struct.h"
#include "protocol/enum_enigma_order_state.h"
#include "world/objects/MobFieldData.h"

namespace Norwend::Models {

using Order = EnigmaModel::Order;
using State = Network::mission_protocol::enum_enigma_order_state;

// Ties the server's messages to their handlers, including those for the menu, the formation and
// the history.
EnigmaModel::EnigmaModel() {
    On(&DispatcherClient::A2C_enigma_update_ally_information, &EnigmaModel::OnReceiveAllyInformation);
    On(&DispatcherClient::A2C_enigma_update_passive_information, &EnigmaModel::OnReceivePassiveInformation);
    On(&DispatcherClient::A2C_enigma_update_boss_information, &EnigmaModel::OnReceiveBossInformation);
    On(&DispatcherClient::A2C_enigma_update_order, &EnigmaModel::OnReceiveOrderInformation);
    On(&DispatcherClient::A2C_enigma_update_enigma_information, &EnigmaModel::OnReceiveEnigmaInformation);
    On(&DispatcherClient::A2C_response_enigma_guild_member, &EnigmaModel::OnReceiveEnigmaGuildMember);
    On(&DispatcherClient::A2C_response_enigma_formation, &EnigmaModel::OnReceiveEnigmaFormation);
    On(&DispatcherClient::A2C_response_update_enigma_formation, &EnigmaModel::OnReceiveUpdateEnigmaFormation);
    On(&DispatcherClient::A2C_response_enigma_top_information, &EnigmaModel::OnReceiveEnigmaTopInformation);
    On(&DispatcherClient::A2C_response_enigma_progress, &EnigmaModel::OnReceiveEnigmaProgress);
    On(&DispatcherClient::A2C_response_enigma_ranking, &EnigmaModel::OnReceiveEnigmaRaking);
    On(&DispatcherClient::A2C_response_enigma_history_information, &EnigmaModel::OnReceiveEnigmaHistories);
    On(&DispatcherClient::A2C_response_enigma_result_information, &EnigmaModel::OnReceiveEnigmaResultInformation);
    On(&DispatcherClient::A2C_response_enigma_board, &EnigmaModel::OnReceiveEnigmaBoard);
    On(&DispatcherClient::A2C_notify_enigma_clear, &EnigmaModel::OnReceiveEnigmaClear);
    On(&DispatcherClient::A2C_update_inventory, &EnigmaModel::OnUpdateInventory);
}

// Both counters are reset together: answers are matched to requests by their order, so clearing
// only one would shift every later match.
void EnigmaModel::OnRemoveReceiver() {
    progressRequests_ = progressAnswers_ = 0;
    Model::OnRemoveReceiver();
}

// ---- The area

void EnigmaModel::OnInitializeEnigmaArea(const Network::mission_protocol::enigma_area_initialize_struct& area) {
    isNowEnigmaMode = true;
    // Must be set before OnReceiveEnigmaInformation, which looks up the displayed boss by this
    // code and does not read the one in its argument.
    CurrentEnigmaCode = area.enigma_info.code;
    enigmaBossDataList_ = Zoz::EnigmaBossTableHelper::GetEnigmaBossDataList(CurrentEnigmaCode);
    timeInfo_ = area.time_info;
    // Not 0 if the area was already cleared on entry, so IsCleared holds from the start.
    ForceExitTime = timeInfo_.clear_extend_time;
    OnReceiveEnigmaInformation(area.enigma_info);
    OnReceiveAllyInformation(area.ally_info);
    // OnReceiveBossInformation merges and removes nothing, so bosses of the previous area would
    // stay without this.
    EnigmaBossList.clear();
    OnReceiveBossInformation(area.boss_info);
    EnigmaOrderList.Clear();
    // Orders that already stand on entry are no news, so they are stored without notification. The
    // followed code is kept from before and stays in force if its order is among them.
    UpdateOrders(area.order, false);
    OnReceivePassiveInformation(area.passive_info);
}

void EnigmaModel::OnAreaInitialize() {
    // The exchange makes this act once, on the way out of Enigma mode; further areas leave the
    // music alone. The scores and lists of the last Enigma are kept.
    if (std::exchange(isNowEnigmaMode, false))
        TheField::EnableMusic(true);
}

void EnigmaModel::OnReceiveEnigmaInformation(const Network::mission_protocol::enigma_information_struct& enigma) {
    CurrentEnigmaScore = enigma.score;
    OnUpdateEnigmaScore.Raise(CurrentEnigmaScore);
    DisplayBossData = Zoz::EnigmaTableHelper::GetDisplayBossMobData(CurrentEnigmaCode);
}
void EnigmaModel::OnReceiveAllyInformation(const std::vector<Ally>& allies) {
    // The message holds the full list, so allies who are missing from it drop out.
    AllyPlayerList.Clear();
    for (const Ally& ally : allies)
        AllyPlayerList[ally.account_id] = ally;
    OnUpdateFieldAllyAccountData.Raise(AllyPlayerList);
}
void EnigmaModel::OnReceivePassiveInformation(const Passives& passives) {
    AllyPassiveCodeList = passives.ally_passive_code;
    EnemyPassiveCodeList = passives.enemy_passive_code;
}
void EnigmaModel::OnReceiveEnigmaClear(std::uint64_t clearExtendTime) {
    ForceExitTime = clearExtendTime;
    OnUpdateEnigmaForceExitTime.Raise(ForceExitTime);
}

// ---- The season

bool EnigmaModel::IsEnigmaChallengeablePeriod() const {
    // The start belongs to the period and the end does not: from 100 to 200, 100 counts and 200
    // does not. now_time is the server's time as last told and does not run on by itself.
    return timeInfo_.season_start_time <= timeInfo_.now_time && timeInfo_.now_time < timeInfo_.season_end_time;
}
std::optional<std::uint64_t> EnigmaModel::EnigmaSeasonEndTime() const {
    return timeInfo_ == Time() ? std::nullopt : std::optional(timeInfo_.season_end_time);
}
// Calls exactly one of the callbacks. A now_time past the end of the season also leads to
// afterStartTimeEvent, so use IsEnigmaChallengeablePeriod to tell whether it is still open.
void EnigmaModel::SetRemainingTime(const Callback<std::uint64_t>& beforeStartTimeEvent,
                                   const Callback<std::uint64_t>& afterStartTimeEvent,
                                   const Callback<>& timeInfoNotFound) const {
    if (timeInfo_ == Time())
        timeInfoNotFound();
    else if (timeInfo_.now_time >= timeInfo_.season_start_time)
        afterStartTimeEvent(timeInfo_.season_end_time);
    else
        beforeStartTimeEvent(timeInfo_.season_start_time);
}

// Derived from the area's Enigma, unlike the field CurrentEnigmaSeasonCode, which
// RequestDefaultHistory uses.
std::uint32_t EnigmaModel::CurrentSeasonCode() const {
    return NorwendData::OrEmpty(Zoz::EnigmaTableHelper::GetEnigmaData(CurrentEnigmaCode)).seasonCode;
}
Ptr<const NorwendData::EnigmaSeasonData> EnigmaModel::CurrentSeasonData() const {
    const std::uint32_t season = CurrentSeasonCode();
    return season ? Zoz::EnigmaSeasonTableHelper::GetEnigmaSeasonData(season) : nullptr;
}

// ---- Orders

void EnigmaModel::UpdateOrders(const std::vector<Order>& orders, bool needNotification) {
    bool isFollowed = false;  // one of them
    for (const Order& order : orders) {
        isFollowed = isFollowed || order.order_code == targetEnigmaOrderCode_;
        bool isNews = false;
        if (order.state == State::accepted) {
            // Has to be asked before the next line stores the order. An order that is accepted
            // already is updated without being news again.
            isNews = !EnigmaOrderList.Contains(order.order_code);
            EnigmaOrderList[order.order_code] = order;
        } else {
            // Erase comes first so that it runs for every state other than accepted. With the
            // comparison in front, an order that ended without being achieved would stay in the
            // list. A repeated message finds nothing to erase and is no news.
            isNews = EnigmaOrderList.Erase(order.order_code) && order.state == State::achieved;
        }
        if (isNews && needNotification)
            OnNoticeOrder(order);
    }
    // Listeners hear of it if the followed order was touched, or if none in the list is followed.
    // Changes to other orders alone do not raise the event.
    if (isFollowed || !TargetEnigmaOrder())
        SetActiveEnigmaOrder();
    UpdateAcceptedTimeLimitEnigmaOrder();
}
// The order is queued first, so it is in place when AnnounceProgress runs. Newly accepted orders
// are queued too, but the event is for achieved ones.
void EnigmaModel::OnNoticeOrder(const Order& order) {
    NotificationQueue.push_back(order);
    QuestModel::AnnounceProgress();
    if (order.state == State::achieved)
        OnUpdateAchievedEnigmaOrder.Raise(order);
}

Ptr<const Order> EnigmaModel::TargetEnigmaOrder() const {
    return EnigmaOrderList.Find(targetEnigmaOrderCode_);
}
// Keeps the followed order while it is in the list, otherwise takes the first one. With 12
// followed and 15 and 18 left, it changes to 15. With an empty list the old code stays and the
// event carries null.
void EnigmaModel::SetActiveEnigmaOrder() {
    if (!EnigmaOrderList.empty() && !TargetEnigmaOrder())
        targetEnigmaOrderCode_ = EnigmaOrderList.begin()->first;
    OnUpdateActiveEnigmaOrder.Raise(TargetEnigmaOrder());
}
// A code that is not in the list is replaced by the first order at once.
void EnigmaModel::SetActiveEnigmaOrder(std::uint32_t orderCode) {
    targetEnigmaOrderCode_ = orderCode;
    SetActiveEnigmaOrder();
}

void EnigmaModel::UpdateAcceptedTimeLimitEnigmaOrder() {
    OnUpdateAcceptedTimeLimitEnigmaOrder.Raise(
        std::any_of(EnigmaOrderList.begin(), EnigmaOrderList.end(),
                    [](const auto& entry) { return entry.second.expired_at != 0; }));
}
// Looks at the followed order alone; targets of other accepted orders do not count.
bool EnigmaModel::IsOrderTargetEnemy(const Zoz::MobFieldData& mob) const {
    const auto order = TargetEnigmaOrder();
    if (!order)
        return false;
    const auto& targets = order->target_npc_index;
    return Contains(targets, mob.BlockNpcTableIndex());
}

// ---- Bosses

void EnigmaModel::OnReceiveBossInformation(const FieldEnigmaBossData::Records& bosses) {
    for (const auto& boss : bosses) {
        auto& there = EnigmaBossList[boss.npc_index];
        // One place in the block may hold several bosses, so a record is matched by place and
        // boss_code together. Known ones are replaced where they stand, which keeps their order.
        const auto known = std::find_if(there.begin(), there.end(),
                                        [&](const auto& other) { return other.boss_code == boss.boss_code; });
        if (known == there.end())
            there.push_back(boss);
        else
            *known = boss;
    }
}

std::vector<FieldEnigmaBossData> EnigmaModel::GetFieldEnigmaBossList() const {
    std::vector<FieldEnigmaBossData> found;
    if (enigmaBossDataList_.IsAbsent())
        return found;
    for (const auto& object : TheField::Characters()) {
        // Null for characters that are not mobs; they are skipped below, as are mobs without
        // battle data.
        const Ref<Zoz::MobFieldData> mob = dynamic_cast<Zoz::MobFieldData*>(object.Get());
        const auto battle = mob ? mob->battleData() : nullptr;
        const auto bosses = battle ? EnigmaBossList.find(mob->BlockNpcTableIndex()) : EnigmaBossList.end();
        if (bosses == EnigmaBossList.end())
            continue;
        // The first enemy with a code decides for its group, and the break keeps the others from
        // adding more entries. Of three groups where the second has only codes of 0, two entries
        // result, both for the same mob and with the same server records.
        for (const std::uint64_t group : battle->waveGroups)  // each with enemies is an entry of its own
            for (const auto& enemy : Zoz::BattleWaveTableHelper::GetBattleWaveDataEnemyList(group))
                if (enemy->code != 0) {
                    const auto rows = Zoz::AllRows(enigmaBossDataList_,
                                                   [&](const auto& boss) { return boss.battleCode == enemy->groupId; });
                    found.push_back({mob, rows, bosses->second});
                    break;
                }
    }
    return found;
}

// Builds the whole list anew on each call, so avoid calling it once per mob in a loop. A mob with
// several wave groups gives the entry of the first one; one without boss records gives nothing.
std::optional<FieldEnigmaBossData> EnigmaModel::GetMatchFieldEnigmaBossData(const Zoz::MobFieldData& mob) const {
    for (const auto& boss : GetFieldEnigmaBossList())
        if (boss.MobFieldData->BlockNpcTableIndex() == mob.BlockNpcTableIndex())
            return boss;
    return std::nullopt;
}

}  // namespace Norwend::Models
