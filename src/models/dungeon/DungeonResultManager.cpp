/*
 * Counts gains between entering a dungeon and leaving it, as a cycle of three states. SetAreaCode
 * moves from Idle to Record and on to Result, and SetItem and SetLastTime take effect only in
 * Record. OnUpdate then ends the cycle, with a result if anything was counted.
 */
#include "DungeonResultManager.h"

#include "core/GameTime.h"
#include "engine/Contains.h"
#include "masterdata/lookups/Maps.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

void DungeonResultManager::SetAreaCode(std::uint32_t code) {
    dungeonType_ = WorldAreaTableHelper::GetDungeonType(code);
    if (state_ == State::Record && dungeonType_ == DungenType::None)
        state_ = State::Result;
    else if (state_ == State::Idle && dungeonType_ != DungenType::None && dungeonType_ != DungenType::Elite)
        state_ = State::Record;
}

void DungeonResultManager::SetItem(const NorwendData::INorwendItemData& item, std::uint32_t count) {
    static constexpr std::uint64_t experienceItems[] = {8000000202, 8000000206, 8000000203},
                                   goldItems[] = {8000000401, 8000000402, 8000000403};
    if (state_ != State::Record || dungeonType_ == DungenType::None || dungeonType_ == DungenType::Elite)
        return;
    // Kept apart because dungeonType_ is already None once the player has left.
    resultType_ = dungeonType_;
    const auto& counted = dungeonType_ == DungenType::Gold ? goldItems : experienceItems;
    if (dungeonType_ == DungenType::Treasure || Contains(counted, item.Code))
        getItemLists_[item.Code] += count;
}

void DungeonResultManager::SetLastTime(std::uint64_t seconds, std::uint64_t limit) {
    if (state_ != State::Record || seconds < lastTime_)
        return;
    lastTime_ = seconds;
    limitTime_ = limit;
}
// With lastTime_ 600 and the limit 200000 ms ahead, 200 seconds are left and 400 have passed. Once
// the limit is over, it gives the full 600.
std::uint64_t DungeonResultManager::ElapsedSeconds() const {
    const std::uint64_t now = GameTime::Now().ConvertToServerTime();
    const std::uint64_t left = limitTime_ > now ? (limitTime_ - now) / 1000 : 0;
    return lastTime_ > left ? lastTime_ - left : 0;
}

void DungeonResultManager::OnUpdate() {
    if (state_ != State::Result || WindowManager::IsActiveWindow(WindowIndex::Drama))
        return;
    state_ = State::Idle;
    if (getItemLists_.empty())
        Reset();
    else
        ShowResult();
}
// A zero lastTime_ lets the next dungeon's first time in, however short it is.
void DungeonResultManager::Reset() {
    getItemLists_.Clear();
    lastTime_ = 0;
    resultType_ = DungenType::None;
}

}  // namespace Norwend::Zoz
