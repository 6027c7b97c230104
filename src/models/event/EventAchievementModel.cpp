/*
 * Keeps what the server has told about event achievements and joins it with the event tables.
 * Entering an area asks for the information if some event is open; the full answer replaces
 * infoCaches_, while updates are merged into it record by record. HasRecipt and GetEntities read
 * that cache, and a granted claim marks its achievements there as received. RequestEAReward
 * remembers for OnReward whether the claim was a multiple one.
 */
#include "EventAchievementModel.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/EAScheduleData.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/Rows.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/TableTime.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using Information = EventAchievementModel::Information;

static const NorwendData::NorwendDatabasePartial3& Partial() {
    return Zoz::OrEmpty(Zoz::Tables().PartialData3);
}

EventAchievementModel::EventAchievementModel() {
    On(&DispatcherClient::A2C_area_initialize, &EventAchievementModel::OnAreaInitialize);
    On(&DispatcherClient::A2C_response_eventachievement_information, &EventAchievementModel::OnInformation);
    On(&DispatcherClient::A2C_request_eventachievement_update, &EventAchievementModel::OnUpdate);
    On(&DispatcherClient::A2C_response_eventachievement_reward, &EventAchievementModel::OnReward);
}

// ---- Questions

std::vector<NorwendData::EAScheduleData> EventAchievementModel::GetNowOpenSchdule() {
    std::vector<NorwendData::EAScheduleData> open;
    using Gate = Zoz::ConditionalExpressionTableHelper;
    // With the gate closed no event counts as open, so IsOpen is false and RequestEAInfo sends
    // nothing.
    if (!Gate::IsConditionalExpression(Gate::CODE_VIEW_NORWEND))
        return open;
    const DateTime now = Zoz::TableTimeNow();
    // Both ends are exclusive: an event is not yet open at beginAt itself and no longer open at
    // endAt.
    for (const auto& schedule : Partial().EAScheduleTable)
        if (schedule.beginAt < now && now < schedule.endAt)
            open.push_back(schedule);
    return open;
}

bool EventAchievementModel::HasRecipt(std::uint32_t eventCode) const {
    if (!eventCode) {
        const auto open = GetNowOpenSchdule();
        return std::any_of(open.begin(), open.end(), [this](const auto& event) { return HasRecipt(event.code); });
    }
    const auto& table = Partial().EAAchivementTable;
    // Membership is settled by the table, not by the event_code under which the achievement is
    // cached.
    const auto belongs = [&](std::uint64_t code) {
        return std::any_of(table.begin(), table.end(),
                           [=](const auto& row) { return row.code == code && row.eventCode == eventCode; });
    };
    for (const Information& event : infoCaches_)
        for (const auto& achievement : event.codes)
            if (achievement.unlocked_at && !achievement.recived_at && belongs(achievement.code))
                return true;
    return false;
}

// The record of a list with that key; a new one, empty but for the key, at its end when there is none.
template <class T, class K>
static T& Entry(std::vector<T>& list, K T::*key, K value) {
    const auto found = std::find_if(list.begin(), list.end(), [=](const T& entry) { return entry.*key == value; });
    if (found != list.end())
        return *found;
    // Growing the list may move its records, so references taken from the same list earlier must
    // not be used after this.
    T& made = list.emplace_back();
    made.*key = value;
    return made;
}

std::vector<EventAchievementModel::EventAchievementEntity> EventAchievementModel::GetEntities(
    std::uint32_t eventCode) const {
    using Achievement = Network::mission_protocol::eventachievement_achievement_struct;
    using Base = Network::mission_protocol::eventachievement_achievementbase_struct;
    // This is a copy, so the blank records that Entry adds below don't get into infoCaches_.
    Information known;
    for (const Information& event : infoCaches_)
        if (event.event_code == eventCode)
            known = event;
    std::vector<EventAchievementEntity> entities;
    for (const auto& row : Partial().EAAchivementTable) {
        if (row.eventCode != eventCode)
            continue;
        auto& entity = entities.emplace_back();
        entity.achivement = row;
        // An achievement that the server hasn't mentioned gets a record with just its code, which
        // makes it count as still being challenged.
        entity.achiveStruct = Entry(known.codes, &Achievement::code, std::uint64_t{row.code});
        entity.baseStruct = Entry(known.basecodes, &Base::basecode, row.baseCode);
        for (const auto& reward : Partial().EARewardTable)
            if (reward.code == row.rewardCode)
                entity.rewards.push_back(reward);
    }
    return entities;
}

// ---- Requests

void EventAchievementModel::RequestEAInfo() {
    if (IsOpen())
        Send([](SenderClient& sender) { sender.C2A_request_eventachievement_information(0); });
}

void EventAchievementModel::RequestEAReward(std::uint32_t eventCode, const std::vector<std::uint64_t>& codes,
                                            bool isMultiRecipt) {
    if (!Send([&](SenderClient& sender) { sender.C2A_request_eventachievement_reward(eventCode, codes); }))
        return;
    // Set only after the request went out, so a failed send leaves the flag alone and raises
    // nothing.
    isMultiReceipt_ = isMultiRecipt;
    OnRequestReceiveReward.Raise();
}

// ---- What the server tells

void EventAchievementModel::OnInformation(const std::vector<Information>& events) {
    infoCaches_ = events;
    OnUpdatedReceivableReward.Raise();
}

void EventAchievementModel::OnUpdate(const std::vector<Information>& events) {
    for (const Information& event : events) {
        // The reference holds through the loops below, because they grow the lists inside known
        // and not infoCaches_ itself.
        Information& known = Entry(infoCaches_, &Information::event_code, event.event_code);
        // Records are replaced whole: with codes 1 and 2 cached, an update for 2 and 3 keeps 1,
        // overwrites 2 and appends 3.
        for (const auto& base : event.basecodes)
            Entry(known.basecodes, &std::decay_t<decltype(base)>::basecode, base.basecode) = base;
        for (const auto& achievement : event.codes)
            Entry(known.codes, &std::decay_t<decltype(achievement)>::code, achievement.code) = achievement;
    }
    OnUpdatedReceivableReward.Raise();
}

void EventAchievementModel::OnReward(std::uint32_t result, std::uint32_t eventCode,
                                     const std::vector<std::uint64_t>& codes) {
    // Read and cleared before the result is looked at, so a failed claim doesn't leave its flag
    // for the next answer.
    const bool isMulti = std::exchange(isMultiReceipt_, false);
    // Any result but 0 is a failure: the cache stays as it is, yet OnReceivedReward is still
    // raised, because a listener waiting since OnRequestReceiveReward needs an end to its wait.
    if (result) {
        CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get("DIC_MEMORIES_BOUNTY_RESULT_ERROR"));
        OnReceivedReward.Raise();
        return;
    }
    // The cache is changed before the events go out, so a listener that asks HasRecipt no longer
    // finds these rewards.
    for (Information& event : infoCaches_)
        for (auto& achievement : event.codes)
            if (event.event_code == eventCode && Contains(codes, achievement.code))
                achievement.recived_at = 1;  // the time comes with the next information
    OnReceivedReward.Raise();
    // A single claim reports just the first code, or 0 if the list is empty.
    if (isMulti)
        OnReceivedRewardMulti.Raise(eventCode, codes);
    else
        OnReceivedRewardSingle.Raise(eventCode, codes.empty() ? 0 : codes[0]);
    OnUpdatedReceivableReward.Raise();
}

}  // namespace Norwend::Models
