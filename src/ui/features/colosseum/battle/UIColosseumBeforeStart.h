#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class Tween;
class UIColosseumPlayerInfo;

// Two players meet: who they are, until the countdown is over and the battle's display takes its place.
class UIColosseumBeforeStart : public WindowBase {
public:
    void Initialize();

private:
    void OnHidden() override { countDown_.End(); }
    void BeforeBattleCountDown(std::uint32_t count);
    void StartFinalizeUI();
    Routine SlideIn();
    Routine SlideOut();

    Bound<UIColosseumPlayerInfo> playerInfo{"playerInfo"}, enemyInfo{"enemyInfo"};
    Bound<Label> systemLabel{"systemLabel"}, countDownLabel{"countDownLabel"};
    Bound<Tween> windowTween{"windowTween"}, countDownTween{"countDownTween"};
    Following countDown_;
    RoutineHandle sliding_;
    bool isFinalizing_ = false;
};
