/*
 * Keeps the server's records of the battles of the past and works out from them how each
 * difficulty's chest stands. The constructor registers both answers: the information replaces all
 * records, while a granted bounty marks one as taken, and listeners are told once the records are
 * up to date. Until information has come, chests read as closed. Which memories are on, whether
 * they are open and when the week ends come from tables, settings and user flags instead.
 */
#include "BattleMemoriesModel.h"

#include <algorithm>

#include "masterdata/BattleMemoriesDifficultyTableData.h"
#include "masterdata/BattleMemoriesTableData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TableTime.h"
#include "models/login/UserFlagModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

using Settings = Zoz::GameSettingsHelper;

BattleMemoriesModel::BattleMemoriesModel() {
    On(&DispatcherClient::A2C_response_battle_memories_info, &BattleMemoriesModel::OnInformation);
    On(&DispatcherClient::A2C_response_battle_memories_bounty, &BattleMemoriesModel::OnBounty);
}

// ---- The server

void BattleMemoriesModel::RequestInfos() {
    Send([](SenderClient& sender) { sender.C2A_request_battle_memories_info(0); });
}
void BattleMemoriesModel::RequestBonus(std::uint32_t difficulty) {
    AskOnce([=](SenderClient& sender) { sender.C2A_request_battle_memories_bounty(difficulty); });
}
void BattleMemoriesModel::OnInformation(const std::vector<Record>& infos) {
    // The answer replaces everything, so a difficulty it leaves out loses its record and its chest
    // closes.
    infos_.clear();
    // If a difficulty comes twice, try_emplace keeps the first record.
    for (const Record& info : infos)
        infos_.try_emplace(info.difficulty, info);
    OnInfos.Raise();
}
void BattleMemoriesModel::OnBounty(std::uint32_t result, std::uint32_t difficulty, const Items& items,
                                   const Items& presents) {
    // Stands before the check of the result so that a refusal, too, ends the question that AskOnce
    // began.
    Answered();
    if (result)
        return OnBonusRefused.Raise();
    // Marked before OnBonus is raised, so a listener that calls ChestOf already gets Open. Without
    // a record there is nothing to mark, but the items are still announced.
    if (const auto info = infos_.find(difficulty); info != infos_.end())
        info->second.bonus_status = true;
    OnBonus.Raise(items, presents);
}

// ---- What there is

const BattleMemoriesModel::Record* BattleMemoriesModel::InfoOf(std::uint32_t difficulty) const {
    // The pointer leads into the map and holds only until the next OnInformation clears it.
    const auto info = infos_.find(difficulty);
    return info == infos_.end() ? nullptr : &info->second;
}
Chest BattleMemoriesModel::ChestOf(const Difficulty& difficulty) const {
    const Record* info = InfoOf(difficulty.code);
    // With 5 wins needed, 4 leave the chest Closed and 5 make it Waiting, until bonus_status turns
    // it Open.
    return !info || info->clear_count < difficulty.needWinCount ? Chest::Closed
           : info->bonus_status                                 ? Chest::Open
                                                                : Chest::Waiting;
}

static bool IsOfTheseDays(const BattleMemoriesModel::Memory& memory) {
    const auto date = [](std::uint32_t year, std::uint32_t month, std::uint32_t day, std::uint32_t hour,
                         std::uint32_t minute, int second) {
        return DateTime::Of(static_cast<int>(year), static_cast<int>(month), static_cast<int>(day),
                            static_cast<int>(hour), static_cast<int>(minute), second);
    };
    const DateTime now = Zoz::TableTimeNow();
    // Both ends count, and the end minute runs to its last second: an end of 23:59 still holds at
    // 23:59:59.
    return date(memory.startYear, memory.startMonth, memory.startDay, memory.startHour, memory.startMinite, 0) <= now &&
           now <= date(memory.endYear, memory.endMonth, memory.endDay, memory.endHour, memory.endMinite, 59);
}
Zoz::Rows<BattleMemoriesModel::Memory> BattleMemoriesModel::MemoriesOf(std::uint32_t difficulty) {
    auto memories = Zoz::AllRows(Zoz::Tables().PartialData->BattleMemoriesTable, [=](const Memory& memory) {
        return memory.difficultyCode == difficulty && IsOfTheseDays(memory);
    });
    // Lower priorities come first; equal ones stay in the order of the table.
    std::stable_sort(memories.begin(), memories.end(),
                     [](const auto& a, const auto& b) { return a->priority < b->priority; });
    return memories;
}

bool BattleMemoriesModel::IsOpen(const Memory& memory) {
    // Category 0 means that the memory has no condition.
    if (!memory.flagCategory)
        return true;
    const std::int64_t value = UserFlagModel::GetCategory(memory.flagCategory)->GetValue(memory.flagIndex);
    // flagBit is a threshold when flagType is set, and otherwise the number of a bit. With flagBit
    // 3, a value of 5 opens the first kind but not the second, as bit 3 of 5 is clear. The
    // remainder keeps the shift below 64, beyond which it would be undefined.
    return memory.flagType ? value >= memory.flagBit : value >> (memory.flagBit % 64) & 1;
}

DateTime BattleMemoriesModel::WeekEnd() {
    const int hour = Settings::BattleMemoriesTermPointAdjustTime();
    const DateTime now = Zoz::TableTimeNow();
    // The turn of the week is reckoned in the tables' time and converted at the very end, as the
    // weekday and the hour are not the device's.
    const DateTime today = now.Date().AddSeconds(hour * 3600.0);
    const int weekday = (Settings::BattleMemoriesWeekPointNumber() + 4) % 7;  // 0 is Sunday
    const int days = (weekday - today.DayOfWeek() + 7) % 7;
    // Suppose the week turns on Monday at 5. On Wednesday days is (1 - 3 + 7) % 7 = 5. On Monday
    // at 4 it is 0 and the end is today at 5; from 5 onwards the 0 becomes 7, so the result lies
    // ahead.
    return Zoz::ToLocalTime(today.AddDays(days || now.Hour() < hour ? days : 7));
}

}  // namespace Norwend::Models
