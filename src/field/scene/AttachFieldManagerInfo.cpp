#include "AttachFieldManagerInfo.h"

#include "masterdata/GameSettings.h"

void AttachFieldManagerInfo::ReadSettings() {
    using Norwend::Zoz::GameSettingsHelper;
    C2AMoveUpdateInterval = GameSettingsHelper::FieldDirectMoveC2AInterval();
    DirectMoveUpdateInterval = GameSettingsHelper::FieldDirectMoveMapSearchInterval();
}
