/*
 * Turns the reward rows of a guild mission into list steps, each with a caption, its items and
 * marks for where one stands. A ranking is listed from the best rank down and marks the range that
 * the rank falls into. Points are worked through from the lowest total up, since a step's mark
 * depends on the one before it, and turned round at the end. Both ways share one builder for
 * caption and items.
 */
#include "GuildMissionRewards.h"

#include <algorithm>

#include "engine/TextFormat.h"
#include "masterdata/GuildMissionAchievedRewardData.h"
#include "masterdata/GuildMissionConditionAchievedTotalPoint.h"
#include "masterdata/GuildMissionConditionRankIn.h"
#include "masterdata/GuildMissionConditionTotalPoint.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/GuildMissionPersonalRewardData.h"
#include "masterdata/GuildMissionSeasonRewardData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"

using namespace Norwend::Zoz;
using namespace GuildMissionRewards;
using Rules = GuildMissionRewardExtensions;

template <class Row>
static Step StepOf(const Row& row, std::string name) {
    Step step{.name = std::move(name)};
    for (const auto& item : row.items)
        step.items.emplace_back(item.code, item.count);
    return step;
}

Steps GuildMissionRewards::OfRank(const Mission& mission, std::uint32_t rank) {
    auto rows = AllRows(Tables().GuildMissionSeasonRewardTable.Find(mission.rewardCodeGuild));
    // In a range, upper is the better rank and so the smaller number: ranks 4 to 10 have upper 4
    // and lower 10. Sorting by it puts the best first.
    std::stable_sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) {
        return OrEmpty(a->condition).upper < OrEmpty(b->condition).upper;
    });
    Steps steps;
    for (const auto& row : rows) {
        const auto& range = OrEmpty(row->condition);
        steps.push_back(StepOf(
            *row, range.upper == range.lower
                      ? FormatText(TextOf("DIC_GUILD_MISSION_REWARD_GUILD_RANKING_CONDITION_SINGLE"), range.upper)
                      : FormatText(TextOf("DIC_GUILD_MISSION_REWARD_GUILD_RANKING_CONDITION_RANGE"), range.upper,
                                   range.lower)));
        // Rank 0 stands for no rank and marks nothing.
        steps.back().isHere = rank && Rules::IsInRange(*row, rank);
    }
    return steps;
}

template <class List>
static Steps OfPoints(const List& table, std::uint32_t points, bool isRunning) {
    auto rows = AllRows(table);
    std::stable_sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) {
        return OrEmpty(a->condition).totalPoint < OrEmpty(b->condition).totalPoint;
    });
    Steps steps;
    for (const auto& row : rows) {
        const std::uint32_t wanted = OrEmpty(row->condition).totalPoint;
        Step step = StepOf(*row, FormatText(TextOf("DIC_GUILD_MISSION_REWARD_PERSONAL_POINT_CONDITION"), wanted));
        step.isCleared = Rules::HasCleared(*row, points);
        // The first uncleared step is marked, and only while the mission runs. With totals 100,
        // 300 and 500 and just 100 cleared, 300 follows a cleared step and is marked, 500 follows
        // an uncleared one and is not; the list ends as 500, 300, 100.
        step.isHere = isRunning && !step.isCleared && (steps.empty() || steps.back().isCleared);
        steps.push_back(std::move(step));
    }
    std::reverse(steps.begin(), steps.end());
    return steps;
}
Steps GuildMissionRewards::OfGuildPoints(const Mission& mission, std::uint32_t points, bool isRunning) {
    return OfPoints(Tables().PartialData->GuildMissionAchievedRewardTable.Find(mission.rewardCodeAchieved), points,
                    isRunning);
}
Steps GuildMissionRewards::OfOwnPoints(const Mission& mission, std::uint32_t points, bool isRunning) {
    return OfPoints(Tables().GuildMissionPersonalRewardTable.Find(mission.rewardCodePerson), points, isRunning);
}

// Without a mark the search stops at end(), so the result equals steps.size(), which is 0 for an
// empty list; compare before indexing.
std::size_t GuildMissionRewards::Here(const Steps& steps) {
    return static_cast<std::size_t>(
        std::find_if(steps.begin(), steps.end(), [](const Step& step) { return step.isHere; }) - steps.begin());
}
