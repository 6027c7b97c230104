#pragma once
#include "battle/party/BattleResults.h"
#include "ui/features/battle/UIBattleFinishPanel.h"

// The end of a battle in the arena, and the score for it.
class UIArenaFinishBattleWindow : public UIBattleFinishCountdown {
public:
    void Init(const DataArenaBattleResult& result, bool isWin);

private:
    const char* TextKey() const override { return "DIC_INFO_BATTLE_DEFEAT_LEFT_SECOND"; }

    Bound<Label> scoreEarnedLabel{"scoreEarnedLabel"}, scoreTotalLabel{"scoreTotalLabel"};
};
