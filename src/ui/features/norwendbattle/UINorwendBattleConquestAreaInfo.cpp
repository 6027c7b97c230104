/*
 * Makes the display over a contested area a component and takes the calls about it; those for
 * activity, state and team have no effect here.
 */
#include "UINorwendBattleConquestAreaInfo.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UINorwendBattleConquestAreaInfo);

void UINorwendBattleConquestAreaInfo::InitializeAsFiledUI(NorwendBattleConquestArea&) {
    NOT_BUILT("UINorwendBattleConquestAreaInfo::InitializeAsFiledUI");
}
void UINorwendBattleConquestAreaInfo::SetUIAcive(bool) {}
void UINorwendBattleConquestAreaInfo::UpdateInfo(NorwendBattleConquestAreaState, float) {}
void UINorwendBattleConquestAreaInfo::UpdateTeamInfo(const std::string&) {}
