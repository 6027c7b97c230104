#pragma once
#include "ui/features/battle/UIBattleFinishPanel.h"

// How a battle against the boss of a raid has ended: who has won shows himself first.
class UIFinishRaidBossWindow : public UIBattleFinishPanel {
public:
    void Init(std::uint32_t result);  // enum_raid_battle_result_type

private:
    Routine Celebrate();
    static void LieDown();
    float Patience() const override { return 0; }

    Bound<SceneObject> closeMatObject{"closeMatObject"};
    Bound<Label> damageLabel{"damageLabel"};  // the player's own: the boss itself may still stand
};
