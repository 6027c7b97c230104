#pragma once
#include "core/NorwendBehaviour.h"

class BattleObjectData;
class TweenAlpha;

// Warns a player whose Norwend can't take much more.
class UIColosseumNorwendCrisisNotification : public NorwendBehaviour {
public:
    void InitializeUI();
    void FinalizeUI();

private:
    void OnRemoved() override { FinalizeUI(); }
    void OnChangeHP();
    Setting<int> percentageActivate{"percentageActivate", 30};
    Bound<TweenAlpha> tweenAlpha{"tweenAlpha"};
    Ref<BattleObjectData> myNorwendData_;
};
