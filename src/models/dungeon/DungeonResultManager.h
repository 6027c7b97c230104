#pragma once
#include "core/Instances.h"
#include "masterdata/Views.h"
#include "masterdata/WorldAreaData.h"
#include "models/OrderedMap.h"

namespace Norwend::Zoz {

// What the player gains in a dungeon of experience, gold or treasure. It is shown when he is back.
class DungeonResultManager : public Game::Manager::ManagerBase<DungeonResultManager> {
public:
    enum class State { Idle, Record, Result };
    using DungenType = NorwendData::WorldAreaData::DungenType;

    void SetAreaCode(std::uint32_t code);                                          // the area that is entered
    void SetItem(const NorwendData::INorwendItemData& item, std::uint32_t count);  // unless this dungeon counts others
    void SetLastTime(std::uint64_t seconds, std::uint64_t limit);  // that are left, and until when (milliseconds)
    void OnUpdate();                                               // each frame

private:
    void ShowResult();  // ui/features/dungeon/DungeonModelWindows.cpp
    std::uint64_t ElapsedSeconds() const;
    void Reset();

    State state_ = State::Idle;
    DungenType dungeonType_{}, resultType_{};
    std::uint64_t lastTime_ = 0, limitTime_ = 0;  // the longest time that was told, and its end
    OrderedMap<std::uint64_t, std::uint32_t> getItemLists_;
};

}  // namespace Norwend::Zoz
