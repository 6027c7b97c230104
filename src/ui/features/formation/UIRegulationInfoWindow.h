#pragma once
#include "masterdata/Records.h"
#include "ui/windows/PlainWindow.h"

// What a battle demands of a team, and who waits there.
class UIRegulationInfoWindow : public PlainWindow {
public:
    void SetUp(Ptr<const NorwendData::BattleTableData> battleData, const std::string& bossName,
               bool isEnemyInformation);
};
