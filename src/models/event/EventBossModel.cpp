/*
 * Asks for the bosses of an event, hands the answer to listeners and tells whether a boss is due
 * at a given number of defeated enemies.
 */
#include "EventBossModel.h"

#include <algorithm>

#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

EventBossModel::EventBossModel() {
    On(&DispatcherClient::A2C_response_eventboss_information, &EventBossModel::OnInformation);
}

void EventBossModel::RequestEventInformation(std::uint32_t eventCode) {
    Ask([=](SenderClient& sender) { sender.C2A_request_eventboss_information(eventCode); });
}
void EventBossModel::OnInformation(const std::vector<Detail>& events) {
    OnReceiveEventBossInfos.Raise(events);
    Answered();
}

std::vector<EventBossInfo> EventBossModel::GetEventBossInfos(const Detail& eventDetail) {
    std::vector<EventBossInfo> infos;
    for (const auto& boss : eventDetail.eventbosses)
        infos.emplace_back(eventDetail.eventcode, boss);
    return infos;
}

bool EventBossModel::IsAppearingBoss(std::vector<std::uint32_t> triggerCountList, std::uint32_t enemyDestroyCount,
                                     std::uint32_t bossDestroyCount) {
    // The parameter is a copy, so sorting leaves the caller's list alone.
    std::sort(triggerCountList.begin(), triggerCountList.end());
    const auto trigger = std::find(triggerCountList.begin(), triggerCountList.end(), enemyDestroyCount);
    // An empty list stops at the first test, before the division by its size. With triggers 10, 20
    // and 30 and 4 bosses defeated, 4 % 3 is 1, so only 20 enemies bring a boss.
    return trigger != triggerCountList.end() &&
           triggerCountList.begin() + bossDestroyCount % triggerCountList.size() == trigger;
}

}  // namespace Norwend::Models
