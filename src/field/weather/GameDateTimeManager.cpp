/*
 * Finalizing takes the clock's instance out of its registry; starting, the frame step and both
 * time readers only hand their own names to NOT_BUILT.
 */
#include "GameDateTimeManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void GameDateTimeManager::InitializeManager() {
    NOT_BUILT("GameDateTimeManager::InitializeManager");
}
void GameDateTimeManager::FinalizeManager() {
    RemoveInstance();
}
void GameDateTimeManager::OnFrame() {
    NOT_BUILT("GameDateTimeManager::OnFrame");
}
std::uint64_t GameDateTimeManager::MilliSeconds() const {
    return NOT_BUILT("GameDateTimeManager::MilliSeconds");
}
int GameDateTimeManager::NowHour() const {
    return NOT_BUILT("GameDateTimeManager::NowHour");
}

}  // namespace Norwend::Zoz
