/*
 * Works out how far a guild has come in a challenge and sends its players the rewards for the
 * steps reached. The step comes from the sum of the members' request_contribute, held against the
 * counts in the table; the sending goes through the events that are open now.
 */
#include "GuildChallenges.h"

#include "Players.h"
#include "Residents.h"
#include "Rewards.h"
#include "WorldTables.h"
#include "masterdata/GuildChallengeAchievementData.h"
#include "masterdata/GuildChallengeItemData.h"
#include "masterdata/GuildChallengeScheduleData.h"
#include "masterdata/GuildMissionPersonalRewardData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/TableTime.h"

namespace LocalWorld {

std::uint32_t ChallengeStepOf(const Guild& guild, std::uint32_t event) {
    std::uint32_t given = 0;
    for (const Guild::Member& member : guild.members)
        given += member.request_contribute;
    const auto wanted = WorldTables2().GuildChallengeItemTable.Find(event);
    // A step is done when the sum reaches the count of each of its items. Counts aren't added up
    // over the steps: with 100 for step 1, 300 for step 2 and 250 given, the answer is 1.
    const auto isDone = [&](std::uint32_t step) {
        bool isKnown = false;
        for (const auto& item : wanted)
            if (item.step == step) {
                isKnown = true;
                if (given < item.count)
                    return false;
            }
        // A step without rows isn't done; otherwise the loop below would never end.
        return isKnown;
    };
    std::uint32_t step = 0;
    while (isDone(step + 1))
        ++step;
    return step;
}

void SendChallengeRewards(Players& players, const Guild& guild) {
    const DateTime now = Norwend::Zoz::ToTableTime(WallClock::UtcNow());
    for (const auto& [event, schedule] : WorldTables2().GuildChallengeScheduleTable) {
        // The moment of endAt is already outside.
        if (now < schedule->beginAt || schedule->endAt <= now)
            continue;
        std::vector<ScoreStep> steps;
        for (const auto& row : WorldTables2().GuildChallengeAchievementTable.Find(event)) {
            // A step stays in the list even when no reward is found for it.
            steps.push_back({row.step});
            const auto rewards = WorldTables().GuildMissionPersonalRewardTable.Find(row.rewardCode);
            if (!rewards.empty() && !rewards[0].items.empty())  // the first one is what players see
                AddTo(steps.back().rewards, rewards[0].items[0].code, rewards[0].items[0].count);
        }
        for (const Guild::Member& member : guild.members)
            if (!FindResident(member.account_id))
                SendReached(players.Find(member.account_id), ScoreList::GuildChallenge, event,
                            ChallengeStepOf(guild, event), steps,
                            "For what your guild has given: " + schedule->eventTitle.Str());
    }
}

}  // namespace LocalWorld
