#pragma once
#include "battle/party/BattleResults.h"
#include "ui/features/battle/UIBattleFinishPanel.h"

class UIIcon;
class UITreasureOpenStageWindow;

// The end of a battle against the boss of an area: a card that it had, then its treasure. Each page waits for the
// player, but not for long.
class UIFinishAreaBossWindow : public UIBattleFinishPanel {
public:
    using Items = DataResultWin::Items;
    void Init(bool isWin, const Items& gotItems, const Items& overItems);

private:
    void OnHidden() override;
    void OnCloseButton() override { isTouch_ = true; }
    float Patience() const override { return 0; }  // its pages have their own
    Routine RoutineWin(DataResultWin loot);
    Routine RoutineLose();
    Routine ShowCard(std::uint64_t code, bool isOver);
    Routine OpenTreasure(DataResultWin loot);
    Routine WaitForTap(float seconds);
    void ShowTitle(bool isWin);

    Bound<SceneObject> titleEffectPositionObject{"titleEffectPositionObject"},
        cardEffectPositionObject{"cardEffectPositionObject"}, filterObject{"filterObject"},
        nextBtnObject{"nextBtnObject"}, cardOverLabel{"cardOverLabel"}, warnings{"warnings"},
        treasureBox{"treasureBox"}, defeatHint{"defeatHint"};
    Bound<UIIcon> illustTexture{"illustTexture"};
    Bound<UITreasureOpenStageWindow> treasureStage{"treasureStage"};
    Setting<float> closeWaitTime{"closeWaitTime", 10}, defeatWaitTime{"defeatWaitTime", 15};  // a defeat has a hint
    Setting<float> cardEffectTime1{"cardEffectTime1", 2.5f},
        cardEffectTime2{"cardEffectTime2", 2.5f};  // before the card's picture, and before it can be closed
    RoutineHandle sequence_;
    bool isTouch_ = false;
};
