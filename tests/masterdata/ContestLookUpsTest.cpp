/*
 * Loads small tables from JSON text and checks what the static look-up helpers for duels, ranks,
 * arena opponents, battle levels, bosses and towers answer, above all at the edges of their
 * ranges. The helpers are handed no table: they search the master data that is loaded at that
 * moment, so a test builds its MasterData before the first look-up. Times are either DateTime
 * values made by Japan() or plain numbers compared with beginAt and endAt.
 */
#include "MasterDataTest.h"
#include "engine/Maths.h"
#include "masterdata/ArenaSelectEnemyDeckData.h"
#include "masterdata/BossType.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/DailyBossScheduleData.h"
#include "masterdata/LegendaryBossAchiRewardData.h"
#include "masterdata/LegendaryBossData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/NorwendBattlePlayerLevelData.h"
#include "masterdata/TowerScheduleData.h"
#include "masterdata/lookups/Arena.h"
#include "masterdata/lookups/Bosses.h"
#include "masterdata/lookups/Colosseum.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "masterdata/lookups/Towers.h"
#include "protocol/enum_colosseum_type.h"

using namespace Norwend::Zoz;
using Type = Norwend::Network::mission_protocol::enum_colosseum_type;

// Takes a Japanese clock time and passes it on as UTC, nine hours earlier. Hours before 9 come out
// negative, as in Japan(4, 0), which passes -9, so DateTime::Of has to carry them back into the
// day before.
static DateTime Japan(int day, int hour, int minute = 0, int second = 0) {  // of December 2026; the 1st is a Tuesday
    return DateTime::Of(2026, 12, day, hour - 9, minute, second);
}

TEST(DuelLookUps, DuelsAreOpenAtTheHoursOfTheirDay) {
    // dayKind 2 serves Tuesday the 1st and dayKind 3 Wednesday the 2nd. The second table is for
    // single dates, here the 4th.
    const MasterData data(R"({
        "DuelOpenHourDefaultTable": [
            {"dayKind": 2, "duelOpenTimes": [{"startHour": 5, "endHour": 5}, {"startHour": 20, "endHour": 22}, {"startHour": 12, "endHour": 14}]},
            {"dayKind": 3, "duelOpenTimes": [{"startHour": 22, "endHour": 0}]}],
        "DuelOpenHourDayTable": [{"year": 2026, "month": 12, "day": 4, "duelOpenTimes": [{"startHour": 1, "endHour": 2}]}]
    })");
    DateTime open, next;
    // The windows needn't be in order: at 8:30 the next opening is 12:00, although the one at
    // 20:00 is listed before it. The window from 5 to 5 doesn't stand for a whole day, or 8:30
    // would be open.
    EXPECT_FALSE(DuelOpenHourDefaultTableHelper::GetOpenTime(Japan(1, 8, 30), open, next, Type::duel));
    EXPECT_EQ(next, Japan(1, 12));
    // The first output holds the time that was asked about, whether duels are open or not.
    EXPECT_EQ(open, Japan(1, 8, 30));
    EXPECT_TRUE(DuelOpenHourDefaultTableHelper::GetOpenTime(Japan(1, 21, 59, 59), open, next, Type::duel_champion));
    EXPECT_EQ(open, Japan(1, 21, 59, 59));
    // The end hour no longer belongs to the window. With no later window on this day, next falls
    // back to the time asked about, and the following opening has to come from GetTomorrowData.
    EXPECT_FALSE(DuelOpenHourDefaultTableHelper::GetOpenTime(Japan(1, 22), open, next, Type::duel));
    EXPECT_EQ(next, Japan(1, 22));
    EXPECT_TRUE(DuelOpenHourDefaultTableHelper::GetTomorrowData(Japan(1, 22), next, Type::duel));
    EXPECT_EQ(next, Japan(2, 22));
    // An endHour of 0 means the midnight that ends the day, so 22 to 0 is still open one second
    // before it.
    EXPECT_TRUE(DuelOpenHourDefaultTableHelper::GetOpenTime(Japan(2, 23, 59, 59), open, next, Type::duel));
    // duel_event gets no opening from this table, even at an hour when a plain duel has one.
    EXPECT_FALSE(DuelOpenHourDefaultTableHelper::GetOpenTime(Japan(2, 23), open, next, Type::duel_event));

    EXPECT_FALSE(DuelOpenHourDayTableHelper::GetTodayData(Japan(3, 23, 59), Type::duel));
    // In UTC this is still the 3rd, 15:05. The row is found because its date is compared with the
    // Japanese one.
    EXPECT_TRUE(DuelOpenHourDayTableHelper::GetTodayData(Japan(4, 0, 5), Type::duel));
    EXPECT_FALSE(DuelOpenHourDayTableHelper::GetTodayData(Japan(4, 0, 5), Type::duel_champion));
    EXPECT_TRUE(DuelOpenHourDayTableHelper::GetTomorrowData(Japan(3, 12), next, Type::duel));
    EXPECT_EQ(next, Japan(4, 1));
}

TEST(DuelLookUps, ASeasonEndsWithItsLastDay) {
    const MasterData data(R"({"NewDuelSeasonTable": {
        "1": {"seasonId": 1, "colosseumType": 2, "startYear": 2026, "startMonth": 12, "startDay": 1, "startHour": 10,
              "endYear": 2026, "endMonth": 12, "endDay": 3, "endHour": 0},
        "2": {"seasonId": 2, "colosseumType": 2, "startYear": 2026, "startMonth": 12, "startDay": 8, "startHour": 10,
              "endYear": 2026, "endMonth": 12, "endDay": 9, "endHour": 5, "regulationType": 2}}})");
    // An endHour of 0 takes in the whole of the last day: season 1 runs through 23:59:59 on the
    // 3rd, and from midnight on the answer is 0, for no season.
    EXPECT_EQ(NewDuelSeasonTableHelper::GetNowSeasonId(Japan(3, 23, 59, 59), Type::duel), 1u);
    EXPECT_EQ(NewDuelSeasonTableHelper::GetNowSeasonId(Japan(4, 0), Type::duel), 0u);
    EXPECT_EQ(NewDuelSeasonTableHelper::GetBeforeSeason(Japan(5, 0), Type::duel)->seasonId, 1u);
    EXPECT_EQ(NewDuelSeasonTableHelper::GetNextSeason(Japan(2, 0), Type::duel)->seasonId, 2u);
    // Season 2 began at 10:00 on this day, so at 11:00 it no longer counts as the next one, and
    // nothing follows it.
    EXPECT_FALSE(NewDuelSeasonTableHelper::GetNextSeason(Japan(8, 11), Type::duel));
    EXPECT_TRUE(NewDuelSeasonTableHelper::IsRentalDuel(2));
}

TEST(ColosseumLookUps, RanksAndMaps) {
    const MasterData data(
        R"({"ColosseumMapTable": {"1": {"mapName": "A", "type": "Duel"}, "2": {"mapName": "C", "type": "Rental"},
                                  "3": {"mapName": "B", "type": "Duel"}, "4": {"mapName": "A", "type": "Duel"}}})",
        R"({"ColosseumRankTable": {"1": {"1": {"id": 1, "nextPoint": 100, "emblemCode": 3}, "2": {"id": 2, "requiredPoint": 100, "nextPoint": 300}}}})");
    // Three maps are of type Duel, but two of them share the name A and count once; the Rental map
    // is left out.
    EXPECT_EQ(ColosseumMapTableHelper::GetAllDuelMaps().size(), 2u);
    // requiredPoint belongs to its rank and nextPoint doesn't: 100 points are already rank 2, and
    // 300 are past the last rank, which gives no record.
    EXPECT_EQ(ColosseumRankingTableHelper::GetRankData(1, 100)->id, 2u);
    EXPECT_FALSE(ColosseumRankingTableHelper::GetRankData(1, 300));
    NorwendData::NewDuelSeasonData withoutOwnRanks;
    // Nothing but colosseumType is set on this season, and the search still ends in the ranks
    // under key 1.
    withoutOwnRanks.colosseumType = 1;
    EXPECT_EQ(ColosseumRankingTableHelper::GetRankData(withoutOwnRanks, 100)->id, 2u);
    // The emblem code is padded to two digits, so 3 becomes 03.
    EXPECT_EQ(ColosseumRankingTableHelper::GetEmblemName(ColosseumRankingTableHelper::Get(1, 1)), "honor_emblemicon03");
}

TEST(ArenaLookUps, OpponentsHaveALevelByTheirPower) {
    const MasterData data(R"({"ArenaSelectEnemyDeckTable": {
        "1": {"code": 1, "rateFrom": 10, "rateTo": 80, "colorCode": "#FF8000"}, "2": {"code": 2, "rateFrom": 100, "rateTo": 200}}})");
    // Rates below the lowest range or above the highest get the nearest one, as 5 and 350 show.
    // The gap between 80 and 100 and NAN match no range; OrEmpty then supplies a record whose code
    // is 0.
    const std::pair<float, std::uint32_t> cases[] = {{5, 1}, {79.9f, 1}, {90, 0}, {100, 2}, {350, 2}, {NAN, 0}};
    for (const auto& [rate, code] : cases)
        EXPECT_EQ(OrEmpty(ArenaTableHelper::GetPowerLevelDataByBp(rate)).code, code) << rate;
    // With two powers, 0 against 7 lands in the top range, while 0 against 0 has no answer, just
    // as NAN has none.
    EXPECT_EQ(ArenaTableHelper::GetPowerLevelDataByBp(0, 7)->code, 2u);
    EXPECT_FALSE(ArenaTableHelper::GetPowerLevelDataByBp(0, 0));
    // FF, 80 and 00 are 255, 128 and 0, each divided by 255; alpha is 1, as the text names none. A
    // row without a colorCode gives the clear colour.
    EXPECT_EQ(ArenaTableHelper::GetPowerLevelEffectColor(1), (Color{1, 128 / 255.0f, 0, 1}));
    EXPECT_EQ(ArenaTableHelper::GetPowerLevelEffectColor(2), Color::Clear());
}

TEST(NorwendBattleLookUps, LevelsComeWithExperience) {
    const MasterData data(R"({"NorwendBattlePlayerLevelTable": {
        "1": {"code": 1}, "2": {"code": 2, "expNeed": 100}, "3": {"code": 3, "expNeed": 300}},
        "NorwendBattleAIMobSetTable": {"2": {"code": 2}}})");
    // 299 is one short of the 300 that level 3 needs. Past the last threshold the level stays at 3
    // and there is no next one.
    EXPECT_EQ(NorwendBattleTableHelper::GetLevelData(299)->code, 2u);
    EXPECT_EQ(NorwendBattleTableHelper::GetNextLevelData(299)->code, 3u);
    EXPECT_EQ(NorwendBattleTableHelper::GetLevelData(1000)->code, 3u);
    EXPECT_FALSE(NorwendBattleTableHelper::GetNextLevelData(1000));
    // The lower 32 bits of this number are 2, and row 2 answers: the upper half takes no part in
    // the search.
    EXPECT_TRUE(NorwendBattleTableHelper::GetAIMobSetData((std::uint64_t{1} << 32) + 2));
}

TEST(BossLookUps, SchedulesAndScores) {
    const MasterData data(R"({
        "DailyBossScheduleTable": [{"code": 999998, "dailybosscode": 4, "endAt": 90}, {"code": 999999, "dailybosscode": 5, "beginAt": 100, "endAt": 200},
                                   {"code": 1000000, "dailybosscode": 6, "beginAt": 100, "endAt": 200}],
        "LegendaryBossTable": [{"legendaryBossCode": 7, "achievedRewardCode": 1, "description": "old"}],
        "AreaBossTable": [{"legendaryBossCode": 7, "description": "area"}],
        "LegendaryBossScheduleTable": [{"legendaryBossCode": 7, "beginAt": 10, "endAt": 20}],
        "LegendaryBossAchiRewardTable": [{"rewardCode": 1, "score": 30, "itemCode1": 1}, {"rewardCode": 1, "score": 10}, {"rewardCode": 1, "score": 30, "itemCode1": 3}]
    })");
    using NorwendData::BossType;
    // Both ends of a schedule belong to it, 100 as well as 200. Two rows cover the same time, and
    // their codes tell the kinds apart: 999999 is found as Daily and 1000000 as BossChallenge.
    EXPECT_EQ(DailyBossTableHelper::GetCurrentScheduleData(200, BossType::Daily)->code, 999999u);
    EXPECT_EQ(DailyBossTableHelper::GetCurrentScheduleData(100, BossType::BossChallenge)->code, 1000000u);
    EXPECT_FALSE(DailyBossTableHelper::GetCurrentScheduleData(201, BossType::Daily));
    EXPECT_EQ(DailyBossTableHelper::GetPreviousScheduleData(150, 4, BossType::Daily)->code, 999998u);
    EXPECT_EQ(DailyBossTableHelper::GetPreviousScheduleData(250, 5, BossType::Daily)->code, 999999u);
    // Boss 7 stands in both tables, and the row of AreaBossTable wins.
    EXPECT_EQ(LegendaryBossTableHelper::GetBossData(7)->description, "area");
    // Reward code 1 is named in the LegendaryBossTable row alone. Of its three rewards two ask for
    // the highest score, 30, and the later one is taken. At 21 the schedule, which ends at 20, has
    // no reward to offer.
    EXPECT_EQ(LegendaryBossTableHelper::GetAchievedRewardDataMostScoreRequired(15, 7)->itemCode1, 3u);
    EXPECT_FALSE(LegendaryBossTableHelper::GetAchievedRewardDataMostScoreRequired(21, 7));
}

TEST(TowerLookUps, WhatTheSelectionShows) {
    const MasterData data(R"({"TowerScheduleTable": [
        {"towerCode": 1, "eventType": 1, "endAt": 10}, {"towerCode": 2, "eventType": 1, "beginAt": 20, "endAt": 30, "showType": "AlwaysShow"},
        {"towerCode": 3, "eventType": 1, "endAt": 50}, {"towerCode": 4, "eventType": 2, "endAt": 50, "showType": "AlwaysHide"}]})");
    const auto shown = TowerTableHelper::GetAllTowerScheduleData(15);
    // Tower 3 is running at 15 as well, but shares eventType 1 with tower 2, which is set to
    // AlwaysShow and comes out alone before it has begun. The assertion stops the test here if the
    // list is empty, since its first element is read next.
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_EQ(shown[0]->towerCode, 2u);
    // The number has to equal beginAt: 20 finds tower 2, while 21 finds nothing, although towers 2
    // and 3 are both running then.
    EXPECT_EQ(TowerTableHelper::FindTowerCodeByEventType(1, 20), 2u);
    EXPECT_EQ(TowerTableHelper::FindTowerCodeByEventType(1, 21), 0u);
}
