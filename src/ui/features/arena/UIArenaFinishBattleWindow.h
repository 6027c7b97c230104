#pragma once
#include "battle/party/BattleResults.h"
#include "ui/features/battle/UIBattleFinishPanel.h"

// The end of a battle in the arena, and the score for it.
class UIArenaFinishBattleWindow : public UIBattleFinishCountdown {
public:
    UIArenaFinishBattleWindow() : UIBattleFinishCountdown(20) {}
    void Init(const DataArenaBattleResult& result, bool isWin);

private:
    Bound<Label> scoreEarnedLabel{"scoreEarnedLabel"}, scoreTotalLabel{"scoreTotalLabel"};
};
