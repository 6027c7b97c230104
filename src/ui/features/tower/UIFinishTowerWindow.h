#pragma once
#include "TowerFloorParts.h"
#include "protocol/Forward.h"
#include "ui/features/battle/UIBattleFinishPanel.h"

// The end of a battle in a tower: what it was worth, how long it took, and what the floor brings.
class UIFinishTowerWindow : public UIBattleFinishCountdown {
public:
    void Init(std::uint32_t towerCode, std::uint32_t floor,
              const Norwend::Network::mission_protocol::towerbattle_result_struct& result, bool isWin);

private:
    Bound<SceneObject> scoreContainer{"scoreContainer"}, currentScoreContainer{"currentScoreContainer"},
        totalScoreContainer{"totalScoreContainer"}, totalTimeContainer{"totalTimeContainer"},
        rewardLabel{"rewardLabel"};
    Bound<Label> currentScoreLabel{"currentScoreLabel"}, totalScoreLabel{"totalScoreLabel"},
        currentTimeLabel{"currentTimeLabel"}, totalTimeLabel{"totalTimeLabel"};
    Bound<UITowerRewardGrid> rewardGrid{"rewardGrid"};
};
