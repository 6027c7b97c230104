/*
 * Goes through rebirth, memories, tower, daily boss and weekly boss in that order and has the
 * duvar speak of one at most. The steps share an isOver flag, which ends the chain once something
 * was said or the server kept silent. Each step compares a due time from the game config with now,
 * checks whether its content is still worth a reminder, and passes text and destination to Remind.
 * The due times are the memory between runs: reading a reminder moves its own to the next occasion
 * and holds the others back.
 */
#include "WeeklyReminders.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "field/managers/DailyBossManager.h"
#include "field/managers/TowerManager.h"
#include "masterdata/BattleMemoriesTableData.h"
#include "masterdata/BossType.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerScheduleData.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/login/UserFlagModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/BattleMemoriesModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/dailyboss_playerdata_struct.h"
#include "protocol/tower_schedule_data_struct.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Settings = GameSettingsHelper;

// All in milliseconds since 1970, as the server counts them.
static constexpr std::int64_t kHour = 3'600'000, kDay = 24 * kHour;
static std::int64_t Now() {
    return static_cast<std::int64_t>(Norwend::GameTime::Now().ConvertToServerTime());
}
// Turns minutes into milliseconds: a setting of 90 gives 5,400,000.
static std::int64_t Notice() {  // before the end, so that it is worth the while
    return Settings::RemindMinRemainingMinutes() * 60'000;
}
// The next beginning of such a day where the server is; 0 is Sunday, none: of any day.
static std::int64_t NextDay(std::optional<int> dayOfWeek = {}) {
    const std::int64_t zone = Settings::ServerTimeZone() * kHour;
    // Adding the zone first makes Date() cut at the server's midnight instead of that of UTC;
    // taking it off again at the end returns to real time.
    const DateTime today = DateTime::FromUnixMilliseconds(Now() + zone).Date();
    // Gives 1 to 7, so today doesn't count even if it is the day asked for. For Wednesday (3): on
    // a Tuesday (3 - 2 + 6) % 7 + 1 = 1, on a Wednesday 7, on a Thursday 6. The 6 also keeps the
    // left side of % from going negative.
    const int days = dayOfWeek ? (*dayOfWeek - today.DayOfWeek() + 6) % 7 + 1 : 1;
    return today.AddDays(days).ToUnixMilliseconds() - zone;
}

// ---- Where to

static void OpenWarp(std::uint32_t warpPoint, const Callback<>& onWarp = {}) {
    UINorwendWarpWindow::OpenNorwendWarpWindow(warpPoint, UINorwendWarpWindow::eTitleType::Normal, true, onWarp);
}
static void GoToMemories() {
    WindowManager::ShowFieldMenu();
    UIQuestWindow::OpenMemories();
}
static void GoToTower() {
    OpenWarp(Settings::RemindTowerWarpID());
}
static void GoToBoss() {
    OpenWarp(Settings::RemindBossWarpID());
}
static void GoToRebirth() {
    WindowManager::ShowFieldMenu();
    // The move is reserved in the callback, so opening the warp window alone reserves nothing.
    OpenWarp(Settings::RemindRebirthWarpID(), {&AutoMoveModel::Get(), [] {
                                                   AutoMoveModel::Get().ReserveHabitatAutoMove(
                                                       Settings::RemindRebirthAreaID(),
                                                       Settings::RemindRebirthBlockID(),
                                                       Settings::RemindRebirthRectID(), 0);
                                               }});
}

// ---- What there is

static std::uint32_t CreatedAvatars() {  // a bit for each species
    return static_cast<std::uint32_t>(
        UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->GetValue(UserFlagKey::IndexAvatarCreated));
}
static bool HasAllAvatars() {
    // The setting is a mask of the avatars that count. With 7 (binary 111), 5 isn't enough, and
    // bits outside the mask make no difference.
    const std::uint32_t all = Settings::RemindRebirthFinishedFlagValue();
    return (CreatedAvatars() & all) == all;
}
static bool CanBeReborn() {
    const auto species =
        UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->GetValue(UserFlagKey::IndexSinarioSpecies);
    // True if the avatar of the present species exists and another that counts is still missing.
    // With species 2, created 4 and a mask of 7, bit 2 is set and two are missing, so it holds.
    // The & 31 keeps the shift within the 32 bits.
    return CreatedAvatars() >> (species & 31) & 1 && !HasAllAvatars();
}
static std::optional<std::int64_t> NextMemories() {
    std::optional<std::int64_t> next;
    for (const auto& row : AllRows(Tables().PartialData->BattleMemoriesTable)) {
        // The table holds the server's wall clock in separate columns, so its zone is taken off to
        // compare with Now().
        const std::int64_t start = DateTime::Of(static_cast<int>(row->startYear), static_cast<int>(row->startMonth),
                                                static_cast<int>(row->startDay), static_cast<int>(row->startHour),
                                                static_cast<int>(row->startMinite))
                                       .ToUnixMilliseconds() -
                                   Settings::ServerTimeZone() * kHour;
        // The first start found is compared with itself by value_or, later ones with the earliest
        // so far. Without a start ahead the result stays empty.
        if (start > Now())
            next = std::min(next.value_or(start), start);
    }
    return next;
}
// When the next tower opens, and the last one before it closes.
static std::optional<std::pair<std::int64_t, std::int64_t>> NextTower() {
    const auto schedules = AllRows(Tables().TowerScheduleTable);
    std::optional<std::int64_t> next;
    // The table counts in seconds; the 64-bit factor makes the product 64 bits wide.
    for (const auto& row : schedules)
        if (const std::int64_t begin = row->beginAt * std::int64_t{1000}; begin > Now())
            next = std::min(next.value_or(begin), begin);
    if (!next)
        return std::nullopt;
    // Stays 0 if no schedule ends before the next begins, and RemindOfTower then finds the
    // deadline long past. With towers from 100 to 180 and 200 to 280 and now at 150, the result is
    // 200 and 180.
    std::int64_t end = 0;
    for (const auto& row : schedules)
        if (const std::int64_t one = row->endAt * std::int64_t{1000}; one < *next)
            end = std::max(end, one);
    return std::pair(*next, end);
}

// ---- One thing at a time

using Duvar = Ref<UINorwendAlertDuvar>;

// Whoever has read of one is left in peace for a while, whatever else there is.
static void Remind(Duvar duvar, const char* textKey, const Callback<>& goTo, auto& due, std::int64_t next) {
    // Runs after Remind has returned, so `due` must refer to a field of the game config and not to
    // a local; `next` is copied.
    const auto leaveInPeace = [&due, next] {
        constexpr std::int64_t kPeace = kDay / 2;
        auto& settings = Config::GetGameConfig();
        // Set before the loop, which covers this one too: a next time two hours away becomes
        // twelve hours. The maximum only postpones, so one due in three days keeps its time.
        due.SetValue(next);
        for (auto* one :
             {&settings.NextRemindRebirthTime, &settings.NextRemindMemoriesTime, &settings.NextRemindTowerTime,
              &settings.NextRemindDailyBossTime, &settings.NextRemindWeeklyBossTime})
            one->SetValue(std::max(one->value(), Now() + kPeace));
    };
    // No due time changes until the callback runs, so a reminder that wasn't read is still due at
    // the next run.
    duvar->Remind(TextOf(textKey), goTo, {duvar.Get(), leaveInPeace});
}

// Each of these says by `isOver` that he has been reminded, or that nobody answers.
static void RemindOfRebirth(Duvar duvar, bool* isOver) {
    auto& due = Config::GetGameConfig().NextRemindRebirthTime;
    if (due.value() >= Now())
        return;
    // Rebirth has no schedule to go by, so it is looked at again after two days, whether or not it
    // is possible now.
    const std::int64_t next = Now() + 2 * kDay;
    *isOver = CanBeReborn();
    if (*isOver)
        Remind(duvar, "DIC_NORWEND_DUVAR_REMIND_REBIRTH", GoToRebirth, due, next);
    else
        due.SetValue(next);
}

static Routine RemindOfMemories(Duvar duvar, bool* isOver) {
    auto& due = Config::GetGameConfig().NextRemindMemoriesTime;
    if (due.value() >= Now())
        co_return;
    const auto answer = SendFor(&DispatcherClient::A2C_response_battle_memories_info,
                                [](SenderClient&) { BattleMemoriesModel::Get().RequestInfos(); });
    // Without an answer the flag ends the whole chain, which spares the later steps from asking a
    // silent server as well.
    co_await answer;
    *isOver = !answer;
    // The next start serves as the end of the present memories. If it is at 12:00 and the notice
    // is 90 minutes, a reminder is given only before 10:30.
    const auto next = NextMemories();
    if (*isOver || !next)
        co_return;
    const auto& [memories] = *answer;
    // One try in any of them is enough to need no reminder. The due time stays as it is and the
    // chain goes on to the tower.
    if (std::any_of(memories.begin(), memories.end(), [](const auto& one) { return one.try_count; }))
        co_return;
    *isOver = Now() < *next - Notice() && ConditionalExpressionTableHelper::IsConditionalExpression(
                                              ConditionalExpressionTableHelper::CODE_MULTI_START);
    if (*isOver)
        Remind(duvar, "DIC_NORWEND_DUVAR_REMIND_MEMORIES", GoToMemories, due, *next);
    else
        due.SetValue(*next);
}

static Routine RemindOfTower(Duvar duvar, bool* isOver) {
    auto& due = Config::GetGameConfig().NextRemindTowerTime;
    if (due.value() >= Now())
        co_return;
    const auto answer = TowerManager::AskTowers();
    co_await answer;
    *isOver = !answer;
    const auto next = NextTower();
    if (*isOver || !next)
        co_return;
    const auto& [towers] = *answer;
    // Only the entry with event_type 0 is looked at; if there is none, that counts as not tried.
    const auto own = std::find_if(towers.begin(), towers.end(), [](const auto& one) { return one.event_type == 0; });
    if (own != towers.end() && own->try_count)
        co_return;
    *isOver = Now() < next->second - Notice() && CreatedAvatars();
    // The deadline above was the closing of the last tower, but the due time becomes the opening
    // of the next. If it is too late for this one, the reminder waits for that opening too.
    if (*isOver)
        Remind(duvar, "DIC_NORWEND_DUVAR_REMIND_TOWER", GoToTower, due, next->first);
    else
        due.SetValue(next->first);
}

static Routine RemindOfBoss(Duvar duvar, DailyBossManager::BossType boss, bool* isOver) {
    constexpr int kWednesday = 3;
    auto& settings = Config::GetGameConfig();
    const bool isDaily = boss == DailyBossManager::BossType::Daily;
    auto& due = isDaily ? settings.NextRemindDailyBossTime : settings.NextRemindWeeklyBossTime;
    const std::int64_t next = isDaily ? NextDay() : NextDay(kWednesday);
    // The weekly boss needs all avatars and a day more than the notice. With a notice of one hour
    // and the change at Wednesday 0:00, the last chance is before Monday 23:00 server time.
    const bool isWorthwhile = isDaily || (HasAllAvatars() && Now() < next - Notice() - kDay);
    const auto bosses = DailyBossManager::GetInstance();
    // Checked before sending, so the server is asked only if a reminder could follow.
    if (due.value() >= Now() || !isWorthwhile || !bosses || !CreatedAvatars())
        co_return;
    const auto answer = SendFor(&DispatcherClient::A2C_response_dailyboss_playerdata,
                                [=](SenderClient&) { bosses->RequestDailyBossPlayerData(boss); });
    co_await answer;
    *isOver = !answer || !bosses->CurrentTryCount;
    // A boss already tried leaves the flag false, so the chain goes on; a missing answer has set
    // it and stops here without a reminder.
    if (!answer || bosses->CurrentTryCount)
        co_return;
    Remind(duvar, isDaily ? "DIC_NORWEND_DUVAR_REMIND_DAILY_BOSS" : "DIC_NORWEND_DUVAR_REMIND_WEEKLY_BOSS", GoToBoss,
           due, next);
}

// The duvar is passed by value here and in the steps, because a coroutine would keep only the
// reference of a reference parameter while it waits.
Routine RemindWeeklyContent(Ref<UINorwendAlertDuvar> duvar) {
    if (!ConditionalExpressionTableHelper::HasCompany())
        co_return;  // somebody new has yet to hear of all that
    // Lives in this coroutine's frame and is written through a pointer, so each step that waits
    // has to be awaited before the flag is read.
    bool isOver = false;
    RemindOfRebirth(duvar, &isOver);
    if (!isOver)
        co_await RemindOfMemories(duvar, &isOver);
    if (!isOver)
        co_await RemindOfTower(duvar, &isOver);
    for (const auto boss : {DailyBossManager::BossType::Daily, DailyBossManager::BossType::Weekly})
        if (!isOver)
            co_await RemindOfBoss(duvar, boss, &isOver);
}
