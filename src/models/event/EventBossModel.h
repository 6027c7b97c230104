#pragma once
#include "models/Model.h"
#include "protocol/eventboss_event_detail_struct.h"

namespace Norwend::Models {

// A boss that appears in an event after so many enemies.
struct EventBossInfo {
    EventBossInfo(std::uint64_t eventCode, const Network::mission_protocol::eventboss_boss_detail_struct& bossDetail)
        : EventCode(eventCode),
          BossCode(bossDetail.bosscode),
          BossDestroyCount(bossDetail.destroycount),
          EnemyDestroyCount(bossDetail.count),
          NextBossAppearTriggerCount(bossDetail.nextcount) {}

    std::uint64_t EventCode, BossCode;
    std::uint64_t BossDestroyCount, EnemyDestroyCount;  // defeated so far
    std::uint64_t NextBossAppearTriggerCount;           // enemies
    std::uint64_t RemainingCountUntilBossAppear() const {
        return NextBossAppearTriggerCount - std::min(NextBossAppearTriggerCount, EnemyDestroyCount);
    }
};

// Asks for the bosses of events; whoever shows them hears the answer.
class EventBossModel : public Model<EventBossModel> {
public:
    using Detail = Network::mission_protocol::eventboss_event_detail_struct;

    EventBossModel();

    Event<const std::vector<Detail>&> OnReceiveEventBossInfos;

    void RequestEventInformation(std::uint32_t eventCode);

    static std::vector<EventBossInfo> GetEventBossInfos(const Detail& eventDetail);
    // The bosses come in turn, each at its number of enemies.
    static bool IsAppearingBoss(std::vector<std::uint32_t> triggerCountList, std::uint32_t enemyDestroyCount,
                                std::uint32_t bossDestroyCount);

private:
    void OnInformation(const std::vector<Detail>& events);
};

}  // namespace Norwend::Models
