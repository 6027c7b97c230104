#pragma once
#include "battle/party/BattleResults.h"
#include "ui/features/battle/UIBattleFinishPanel.h"

class UIWarCharacterList;

// The end of a battle in the war: who is left, what the enemy has lost, and the score for it.
class UIFinishWarBattleWindow : public UIBattleFinishCountdown {
public:
    UIFinishWarBattleWindow() : UIBattleFinishCountdown(20) {}
    void Init(const DataWarBattleResult& result, bool isWin);

private:
    const char* TextKey() const override { return "DIC_WAR_BATTLE_FINISH_TIMEOUT_FORMAT"; }

    Bound<UIWarCharacterList> characters{"characters"};
    Bound<Label> hpDecreaseLabel{"hpDecreaseLabel"}, scoreLabel{"scoreLabel"};
};
