/*
 * Replaces two default intervals with the values that the servers tune; other fields keep their
 * defaults.
 */
#include "AttachFieldManagerInfo.h"

#include "masterdata/GameSettingsHelper.h"

void AttachFieldManagerInfo::ReadSettings() {
    using Norwend::Zoz::GameSettingsHelper;
    C2AMoveUpdateInterval = GameSettingsHelper::FieldDirectMoveC2AInterval();
    DirectMoveUpdateInterval = GameSettingsHelper::FieldDirectMoveMapSearchInterval();
}
