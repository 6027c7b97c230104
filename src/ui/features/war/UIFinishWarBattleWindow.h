#pragma once
#include "battle/party/BattleResults.h"
#include "ui/features/battle/UIBattleFinishPanel.h"

class Label;
class UIWarCharacterList;

// The end of a battle in the war: who is left, what the enemy has lost, and the score for it. It goes by itself, since
// the round goes on.
class UIFinishWarBattleWindow : public UIBattleFinishPanel {
public:
    void Init(const DataWarBattleResult& result, bool isWin);

private:
    void OnFrame() override;
    float Patience() const override;

    Bound<UIWarCharacterList> characters{"characters"};
    Bound<Label> hpDecreaseLabel{"hpDecreaseLabel"}, scoreLabel{"scoreLabel"}, timeoutLabel{"timeoutLabel"};
    Bound<SceneObject> winTitle{"winTitle", Absent}, loseTitle{"loseTitle", Absent};
    Setting<float> timeoutSeconds{"timeoutSeconds", 20};
};
