#pragma once
#include "core/NorwendBehaviour.h"

class NorwendBattleConquestArea;
enum class NorwendBattleConquestAreaState;

// What hangs over an area that teams take from each other.
class UINorwendBattleConquestAreaInfo : public NorwendBehaviour {
public:
    void InitializeAsFiledUI(NorwendBattleConquestArea& area);
    void SetUIAcive(bool active);
    void UpdateInfo(NorwendBattleConquestAreaState state, float seconds);
    void UpdateTeamInfo(const std::string& ownerName);
};
