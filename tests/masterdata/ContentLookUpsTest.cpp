/*
 * Checks the lookups over the master data by loading small tables written as JSON and comparing
 * what the static helpers find in them. The helpers read whatever tables the MasterData object has
 * put in place, so it must outlive the lookups and the rows they return. Many rows are out of
 * order, incomplete or duplicated on purpose, since the choice between them is what is being
 * tested. Time is either passed in as an argument or fixed by a ServerClock for lookups that ask
 * for it themselves.
 */
#include "MasterDataTest.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/TextFormat.h"
#include "masterdata/AutoSearchAreaData.h"
#include "masterdata/AutoSearchRewardData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/EventBossRewardData.h"
#include "masterdata/ExplorerRankData.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/GuildPrivilegeData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/PromotionData.h"
#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Events.h"
#include "masterdata/lookups/ExplorerRanks.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Offers.h"
#include "masterdata/lookups/Quests.h"
#include "masterdata/lookups/Seasons.h"
#include "tests/core/ServerClock.h"
#include "tests/core/TimeZone.h"

using namespace Norwend::Zoz;
using NorwendData::CampaignType;

TEST(CampaignLookUps, SchedulesContinueOneAnother) {
    const MasterData data(R"({
        "CampaignTable": [{"Code": 1, "Type": "Tame", "Rate": 50}, {"Code": 2, "Type": "Tame", "Rate": 50},
                          {"Code": 3, "Type": "Duel", "Rate": 50}, {"Code": 4, "Type": "Duel", "Rate": 50}, {"Code": 5, "Type": "Skill", "Rate": 50}],
        "CampaignScheduleTable": [{"Code": 2, "ActivateAt": "2026-01-10", "ExpiredAt": "2026-01-20"}, {"Code": 1, "ActivateAt": "2026-01-01", "ExpiredAt": "2026-01-10"},
                                  {"Code": 3, "ActivateAt": "2026-01-01", "ExpiredAt": "2026-01-10"}, {"Code": 4, "ActivateAt": "2026-01-02", "ExpiredAt": "2026-01-05"},
                                  {"Code": 5, "ActivateAt": "2026-01-03", "ExpiredAt": "2026-01-04"}, {"Code": 5, "ActivateAt": "2026-01-24", "ExpiredAt": "2026-01-25"}]
    })");
    // Gives the day on which a campaign with rate 50 ends, or 0 if none runs at that time.
    const auto end = [](int day, CampaignType type) {
        const auto time = CampaignTableHelper::GetCampaignEndTime(DateTime::Of(2026, 1, day), 50, type, 0);
        return time ? time->Day() : 0;
    };
    // On the 5th code 1 is running until the 10th, and code 2 of the same type and rate starts at
    // that moment, so the end given is the 20th.
    EXPECT_EQ(end(5, CampaignType::Tame), 20);
    EXPECT_EQ(end(15, CampaignType::Tame), 20);
    EXPECT_EQ(end(21, CampaignType::Tame), 0);
    // Codes 3 and 4 both run on the 3rd but overlap instead of following each other. They aren't
    // joined, and the end is that of code 4, the 5th.
    EXPECT_EQ(end(3, CampaignType::Duel), 5);
    EXPECT_EQ(end(24, CampaignType::Skill), 25);  // each weekend has its own
    // Codes 1 and 3 end at exactly this time and still count, together with code 2, which starts
    // at it.
    EXPECT_EQ(CampaignTableHelper::GetNowCampaignDataList(DateTime::Of(2026, 1, 10)).size(), 3u);
}

TEST(CampaignLookUps, DiscountsAndTimesAreToldInWords) {
    // The rate is the percentage that remains: 1000 × 70 / 100 = 700, and likewise 85 reads as 15%
    // off.
    EXPECT_EQ(CampaignTableHelper::GetRateAppliedValue(1000u, 70), 700u);
    // -7 × 50 / 100 is -3.5, which is cut towards zero and not rounded down to -4.
    EXPECT_EQ(CampaignTableHelper::GetRateAppliedValue(std::int64_t{-7}, 50), -3);
    EXPECT_EQ(CampaignTableHelper::GetDiscountString(85), "15% off");
    // Whole multiples only: 250 / 100 gives 2, and the half is dropped.
    EXPECT_EQ(CampaignTableHelper::GetPointString(250), "×2 bonus");
    // From one day upwards the five hours are left out, and the space after the unit stays. Less
    // than a minute is 0m, whereas zero seconds means that the time is over.
    EXPECT_EQ(CampaignTableHelper::GetTimeLimitString(86400 + 5 * 3600), "1d ");
    EXPECT_EQ(CampaignTableHelper::GetTimeLimitString(30), "0m");
    EXPECT_EQ(CampaignTableHelper::GetTimeLimitString(0), "Ended");
}

TEST(QuestLookUps, RerunsDifficultiesAndTargets) {
    const MasterData data(R"({
        "QuestTable": {"1": {"category": 7, "expiration": 20260101130000}, "2": {"code": 2, "difficulty": 4},
                       "3": {"code": 3, "difficulty": 4, "bpCode": 99}, "4": {"clearType": 1, "clearParam1": 5, "clearParam2": 8}, "5": {"clearType": 2, "clearParam1": 77}},
        "MobTable": {"1": {"baseCharacterCode": 5, "name": "Slime"}}
    })");
    // The expiration is a number made of the digits of date and time, here 13:00:00 on 1 January.
    // One second before it the event still runs; at that very time it no longer does.
    EXPECT_TRUE(QuestTableHelper::HasReproductionEvents(DateTime::Of(2026, 1, 1, 12, 59, 59)));
    EXPECT_FALSE(QuestTableHelper::HasReproductionEvents(DateTime::Of(2026, 1, 1, 13)));
    EXPECT_EQ(QuestTableHelper::GetDifficulty(2), 4u);
    // Quest 3 has the same difficulty as quest 2 but also names a bpCode, for which these tables
    // have no row, so the result is 0 and not its own 4.
    EXPECT_EQ(QuestTableHelper::GetDifficulty(3), 0u);
    const auto hunt = QuestTableHelper::GetQuest(4), gather = QuestTableHelper::GetQuest(5);
    EXPECT_EQ(QuestDataExtensions::ClearParamCount(*hunt), 8u);
    // The parameter 5 is matched with the mob's baseCharacterCode, not with its key 1, and the
    // second parameter is the number to defeat.
    EXPECT_EQ(QuestDataExtensions::ClearParamName(*hunt), "Slime");
    // A name that the tables supply needs no function. For the other quest the name stays empty,
    // and the function puts the colour tags around one that the caller passes in.
    EXPECT_FALSE(QuestDataExtensions::ToAnalysisNameFunc(*hunt));
    EXPECT_EQ(QuestDataExtensions::ClearParamName(*gather), "");
    EXPECT_EQ(QuestDataExtensions::ToAnalysisNameFunc(*gather)("Ore"), " [c][00AB00]Ore[-][/c] ");
}

TEST(QuestLookUps, WeeklyMissionsAreLadders) {
    const MasterData data(R"({"WeeklyMissionQuestTable": {
        "12": {"questCode": 12, "category": 1, "lowerValue": 20}, "10": {"questCode": 10, "category": 1}, "11": {"questCode": 11, "category": 1, "lowerValue": 5},
        "20": {"questCode": 20, "category": 2}}})");
    // The quests of category 1 form the ladder 10, 11, 12, whatever their order in the text, so 11
    // is the second level.
    EXPECT_EQ(WeeklyMissionTableHelper::GetCurrentLevel(1, 11), 2u);
    EXPECT_EQ(WeeklyMissionTableHelper::GetCurrentLevel(1, 99), std::nullopt);
    // A category with a single quest is no ladder and has no level, the same answer as for a quest
    // that isn't in the category.
    EXPECT_EQ(WeeklyMissionTableHelper::GetCurrentLevel(2, 20), std::nullopt);
    EXPECT_TRUE(WeeklyMissionTableHelper::HasNextQuest(1, 11));
    EXPECT_FALSE(WeeklyMissionTableHelper::HasNextQuest(1, 12));
    EXPECT_FALSE(WeeklyMissionTableHelper::HasNextQuest(2, 20));
}

TEST(EventLookUps, ABossHasItsNextRewardUntilTheLastOne) {
    const MasterData data(R"({
        "EventBossRewardTable": {"1": [{"bossDestroyCount": 10}, {"bossDestroyCount": 5}, {"bossDestroyCount": 20}]},
        "EventEnemyLibraryTable": {"9": {"eventCode": 3, "enemyList": [{"baseCharacterCode": 5, "rarity": 3, "missionList": [{"missionCode": 1}]}, {"baseCharacterCode": 5, "missionList": [{"missionCode": 2}]}]}}
    })");
    // Five are already destroyed, so the reward at 5 is reached and the next is at 10, though the
    // rows aren't sorted. With 20 the last one is reached and nothing is left.
    EXPECT_EQ(EventBossTableHelper::GeChallengingEventBossReward(1, 5)->bossDestroyCount, 10u);
    EXPECT_FALSE(EventBossTableHelper::GeChallengingEventBossReward(1, 20));
    EXPECT_TRUE(EventEnemyLibraryTableHelper::GetMissionData(3, 5, 3, 1));
    // No entry names rarity 4, yet mission 2 is found in the entry that gives no rarity.
    EXPECT_TRUE(EventEnemyLibraryTableHelper::GetMissionData(3, 5, 4, 2));
}

TEST(ExplorerRankLookUps, RewardsOfSeveralRanksAddUp) {
    // This table belongs in the second text, so the first is an empty object.
    const MasterData data("{}", R"({
        "ExplorerRankTable": {"1": {"rank": 1, "rewardItems": [{"itemCode": 7, "count": 2}, {"count": 9}]},
                              "2": {"rank": 2, "rankupPoint": 100, "rankupCumulativePoint": 100, "emblemCode": 4, "rewardItems": [{"itemCode": 9, "count": 1}]},
                              "3": {"rank": 3, "rankupPoint": 200, "rankupCumulativePoint": 300, "rewardItems": [{"itemCode": 7, "count": 2}]}}})");
    // The upper end may lie far beyond the last rank. Item 7 comes from ranks 1 and 3 and adds up
    // to 2 + 2 = 4; the reward without an itemCode is left out.
    const auto items = ExplorerRankTableHelper::GetTotalRewardItemList(1, ~0u);
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].count, 4u);
    EXPECT_EQ(items[1].itemCode, 9u);
    // A range that ends before it begins gives an empty list.
    EXPECT_TRUE(ExplorerRankTableHelper::GetTotalRewardItemList(5, 4).empty());
    // A rank beyond the table gets the last row.
    EXPECT_EQ(ExplorerRankTableHelper::GetData(60)->rank, 3u);
    // Rank 2 begins at 100 points and rank 3 needs 200 more, so 150 points are (150 - 100) / 200 =
    // 0.25 of the way, a value that a float holds exactly.
    EXPECT_EQ(ExplorerRankTableHelper::GetPointPercent(2, 3, 150), 0.25f);
}

TEST(FieldLookUps, AWarpPointMustBeTheOnlyOne) {
    const MasterData data(
        R"({"WarpPointTable": {"1": {"id": 1, "worldAreaCode": 5, "uniqueId": 3}, "2": {"id": 2, "worldAreaCode": 5, "uniqueId": 3},
                                                 "4": {"id": 4, "worldAreaCode": 5, "uniqueId": 6}}})");
    // Points 1 and 2 share both area and unique id. The lookup doesn't pick the first of them but
    // returns 0, which is no point's id here.
    EXPECT_EQ(WarpPointTableHelper::GetWarpPointIdByWorldAreaCodeAndUniqueId(5, 3), 0u);
    EXPECT_EQ(WarpPointTableHelper::GetWarpPointIdByWorldAreaCodeAndUniqueId(5, 6), 4u);
}

TEST(GuildLookUps, PrivilegesAndChallenges) {
    const MasterData data(
        R"({"GuildPrivilegeTable": [{"serial": 1, "lowerLevelLimit": 1}, {"serial": 2, "lowerLevelLimit": 5}, {"serial": 3, "lowerLevelLimit": 10}],
                              "GuildMissionPersonalRewardTable": {"8": [{"rewardCode": 8, "items": [{"code": 77, "count": 2}]}]}})",
        R"({"GuildChallengeAchievementTable": {"1": [{"step": 2, "rewardCode": 8}, {"step": 3, "rewardCode": 9}]}})");
    // The row with the highest limit not above the level applies: 7 lies between 5 and 10. Level 0
    // is below every limit and has none.
    EXPECT_EQ(GuildPrivilegeTableHelper::Get(7)->serial, 2u);
    EXPECT_FALSE(GuildPrivilegeTableHelper::Get(0));
    EXPECT_EQ(GuildChallengeTableHelper::GetMaxStep(1), 3u);
    // Goes from the step to its rewardCode and from there to the first item of that reward, across
    // tables from both texts. Step 3 names reward 9, which has no row, so nothing is returned.
    EXPECT_EQ(GuildChallengeTableHelper::GerRewardItemData(1, 2)->code, 77u);
    EXPECT_FALSE(GuildChallengeTableHelper::GerRewardItemData(1, 3));
}

TEST(NorwendLookUps, TalksAreNewOnce) {
    // The talks are kept in the player's preferences, which outlast the test, so they are cleared
    // both before and after it.
    NorwendFacilityTalkTableHelper::ClearTalkFlagData();
    NorwendFacilityTalkTableHelper::SetToOldTalk(70000);
    // Marking a talk twice stores it once. The id 70000 wouldn't fit into 16 bits.
    NorwendFacilityTalkTableHelper::SetToOldTalk(70000);
    EXPECT_EQ(NorwendFacilityTalkTableHelper::GetSavedDataList(), std::vector<std::uint32_t>{70000});
    EXPECT_FALSE(NorwendFacilityTalkTableHelper::IsNewTalk(70000));
    EXPECT_TRUE(NorwendFacilityTalkTableHelper::IsNewTalk(8));
    // A saved text that holds no ids isn't an error; the talk merely counts as new again.
    MyPlayerPrefs::SetString(NorwendFacilityTalkTableHelper::ALREADY_SELECTED_TALK_FLAG_ID, "?");
    EXPECT_TRUE(NorwendFacilityTalkTableHelper::IsNewTalk(70000));
    NorwendFacilityTalkTableHelper::ClearTalkFlagData();
}

TEST(NorwendLookUps, FacilitiesAndLevels) {
    const MasterData data(R"({
        "NorwendFacilityTable": {"11": {"code": 11, "baseFacilityCode": 1, "level": 1, "maxLevel": 2, "name": "Shop", "effectType": 20},
                                 "12": {"code": 12, "baseFacilityCode": 1, "level": 2, "maxLevel": 2}},
        "NorwendLevelTable": {"12": {"level": 12, "guildRequestUnlockLevel": 3, "totalExp": 9}, "10": {"level": 10, "guildRequestUnlockLevel": 3}}
    })");
    // Looks among the rows with the same baseFacilityCode for the one whose level is the maximum,
    // which leads from 11 to 12.
    EXPECT_EQ(NorwendFacilityTableHelper::GetMaxLevelItem(11)->code, 12u);
    EXPECT_EQ(NorwendFacilityTableHelper::GetNameByType(20), "Shop");
    // Levels 10 and 12 both have unlock level 3. The lowest that grants it is the answer, though
    // 12 is written first.
    EXPECT_EQ(NorwendLevelTableHelper::GetRequiredNorwendLevelForGuildRequestUnlockLevel(3), 10u);
    EXPECT_EQ(NorwendLevelTableHelper::GetMaxTotalExp(), 9u);
}

TEST(OfferLookUps, PeriodsAndBands) {
    const MasterData data(R"({
        "EventBannerTable": [{"groupId": 3, "startYear": 2026, "startMonth": 4, "startDay": 31, "endYear": 2026, "endMonth": 5, "endDay": 1}, {"groupId": 1}, {"groupId": 3}],
        "AutoSearchAreaTable": {"999999": {"code": 999999}}, "AutoSearchRewardTable": [{"upperBP": 100, "expRatio": 1}, {"lowerBP": 100, "upperBP": 200}]
    })");
    NorwendData::PromotionData promotion;
    // Without a beginning or an end the promotion runs at any time.
    EXPECT_TRUE(PromotionTableHelper::IsBetweenSeason(promotion, DateTime::Of(2026, 1, 1)));
    promotion.beginAt = DateTime::Of(2025, 1, 1);
    // Once a beginning is set, a missing end no longer means open: the promotion counts as over.
    EXPECT_FALSE(PromotionTableHelper::IsBetweenSeason(promotion, DateTime::Of(2026, 1, 1)));
    promotion.endAt = DateTime::Of(2026, 1, 1);
    // The end itself still belongs to the period.
    EXPECT_TRUE(PromotionTableHelper::IsBetweenSeason(promotion, DateTime::Of(2026, 1, 1)));
    DateTime start, end;
    // There is no 31 April, and the date isn't carried over to 1 May: the call reports failure.
    EXPECT_FALSE(
        InfoBannerTableHelper::CreateDateTime(InfoBannerTableHelper::InfoBannerTableDataList()[0], start, end));
    // Each group is listed once and in ascending order, although the rows read 3, 1, 3.
    EXPECT_EQ(InfoBannerTableHelper::GroupIdList(), (std::vector<std::uint32_t>{1, 3}));
    // Area 5 isn't in the table, so the row with code 999999 stands in for it.
    EXPECT_EQ(AutoSearchTableHelper::GetAutoSearchArea(5)->code, 999999u);
    // 100 is the upper bound of the first band and the lower bound of the second. The first one
    // wins, and its expRatio is 1.
    EXPECT_EQ(AutoSearchTableHelper::GetAutoSearchReward(100)->expRatio, 1u);
    // Each number is padded to four digits with its sign in front, and a hyphen joins the two.
    EXPECT_EQ(SoundSyncFadeTableHelper::GetKey(-7, 5), "-0007-0005");
}

TEST(SeasonLookUps, SeasonsRunBetweenTheirDates) {
    // These lookups take no date and ask the server's clock, which stands at 10 January until the
    // test ends.
    const ServerClock clock(static_cast<std::uint64_t>(DateTime::Of(2026, 1, 10).ToUnixMilliseconds()));
    const MasterData data(R"({
        "EnigmaSeasonTable": [{"code": 1, "prepareAt": "2026-01-05", "startAt": "2026-01-15", "endAt": "2026-01-20", "limitUseCountPerCharacter": 3,
                               "limitUseOverwriteDatas": [{"target": 1, "param": 6, "characterNum": 5}, {"target": 2, "param": 2, "characterNum": 9}, {"target": 1, "param": 2, "characterNum": 1}]}],
        "CharacterTable": {"7": {"code": 7, "typeBitFlag": 2}, "8": {"code": 8, "typeBitFlag": 4}},
        "GuildMissionSeasonTable": {"1": {"seasonId": 1, "startTime": "2026-01-01", "endTime": "2026-02-01", "displayStartTime": "2026-01-01", "displayEndTime": "2026-02-01"},
                                    "2": {"seasonId": 2, "startTime": "2026-01-02", "endTime": "2026-02-01"}, "3": {"seasonId": 3, "startTime": "2026-03-01", "displayStartTime": "2026-01-01", "displayEndTime": "2026-02-01"}}
    })");
    // The 10th lies between prepareAt and startAt: the season already counts as in session, but
    // attacks begin on the 15th.
    EXPECT_TRUE(EnigmaSeasonTableHelper::IsExsistInsessionSeasonData());
    EXPECT_FALSE(EnigmaSeasonTableHelper::IsInAttackTime());
    // The param of a row with target 1 is a set of type bits, and 6 is 2 + 4. Character 7 has bit
    // 2 and matches both such rows, getting 1 and not 5; character 8 has bit 4 and matches only
    // the first. An unknown character gets the season's general limit of 3.
    EXPECT_EQ(EnigmaSeasonTableHelper::GetLimitUseCountPerCharacter(1, 7), 1u);
    EXPECT_EQ(EnigmaSeasonTableHelper::GetLimitUseCountPerCharacter(1, 8), 5u);
    EXPECT_EQ(EnigmaSeasonTableHelper::GetLimitUseCountPerCharacter(1, 99), 3u);
    const auto open = GuildMissionSeasonTableHelper::GetOpenMissions();
    ASSERT_EQ(open.size(), 2u);
    // Seasons 1 and 2 are both running, and the one that started later comes first.
    EXPECT_EQ(open[0]->seasonId, 2u);
    const auto displayable = GuildMissionSeasonTableHelper::GetDisplayableMissions();
    ASSERT_EQ(displayable.size(), 2u);
    // Display has its own period: season 3 is shown although it starts in March, and season 2,
    // which has no display times, is missing.
    EXPECT_EQ(displayable[0]->seasonId, 3u);
    const std::string line = GuildMissionSeasonTableExtensions::ToLogString(*open[0]);
    EXPECT_TRUE(line.starts_with(R"({"seasonId":2,)")) << line;
    // The expected times are formatted in the same way as in the line, so this fixes their place
    // and labels but not how a date is written.
    EXPECT_NE(line.find(FormatText(" s:{0} e:{1} de:", open[0]->startTime, open[0]->endTime)), line.npos) << line;
}

TEST(GuildLookUps, MissionsRunByJapansDatesAndShowThemInTheDevicesZone) {
    const MasterData data(
        R"({"StringTable": {"DIC_GUILD_MISSION_START_TIME_FORMAT": "M/d H:mm", "DIC_GUILD_MISSION_END_TIME_FORMAT": "H:mm",
                                              "DIC_GUILD_MISSION_SCHEDULE_DATE_FORMAT": "{0} - {1}"},
                              "GuildMissionSeasonTable": {"1": {"startTime": "2020-01-01 10:00:00", "endTime": "2020-01-01 12:30:00"}, "2": {}}})");
    // In this notation the sign is reversed, so -2 means a clock ahead of UTC. 10:00 in Japan is
    // 1:00 UTC and 3:00 on the device, and 12:30 becomes 5:30 in the same way.
    const TimeZone zone("XYZ-2");  // two hours before UTC
    using Mission = GuildMissionSeasonTableExtensions;
    EXPECT_EQ(Mission::ScheduleDateString(*GuildMissionSeasonTableHelper::Get(1)), "1/1 3:00 - 5:30");
    // A time that isn't set stays at midnight on 1 January and isn't shifted between the zones.
    EXPECT_EQ(Mission::StartTimeString(*GuildMissionSeasonTableHelper::Get(2)), "1/1 0:00");  // none is set
    // The mission lasts 150 minutes from 10:00 to 12:30, so the minutes tried lie just inside and
    // just outside of both ends.
    for (const auto& [minute, isOpen] : {std::pair(-1, false), {1, true}, {149, true}, {151, false}}) {
        const DateTime now = DateTime::Of(2020, 1, 1, 1).AddSeconds(minute * 60.0);  // 10:00 there
        const ServerClock clock(static_cast<std::uint64_t>(now.ToUnixMilliseconds()));
        // The bool is compared as 0 or 1, so mission 2, which has no times, must not count as open
        // in any round.
        EXPECT_EQ(GuildMissionSeasonTableHelper::GetOpenMissions().size(), isOpen) << minute;
    }
}
