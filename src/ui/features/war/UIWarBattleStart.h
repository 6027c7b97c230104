#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class Tween;
class UIItemDataIcon;
class UIWarSide;

// Who fights whom, sliding in while a battle of the war begins, and out again.
class UIWarBattleStart : public WindowBase {
public:
    void Setup(float productionRemainingTime);

private:
    void Slide(bool forward);
    Routine Production(float remaining);

    Bound<Tween> windowTween{"windowTween"};
    BoundList<Tween> slideTweens{"slideTweens", 2};
    Bound<UIWarSide> ally{"ally"}, enemy{"enemy"};
    Bound<UIItemDataIcon> allyIcon{"allyIcon"}, enemyIcon{"enemyIcon"};
    Bound<Label> allyRankingLabel{"allyRankingLabel"}, allyNameLabel{"allyNameLabel"},
        enemyRankingLabel{"enemyRankingLabel"}, enemyNameLabel{"enemyNameLabel"};
    RoutineHandle productionRoutine_;
};
