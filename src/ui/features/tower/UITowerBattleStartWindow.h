/*
 * Declares the question before a tower battle. The opener sets the three callbacks and calls
 * SetUp; each button's method then passes its callback to Choose, which closes the window first.
 */
#pragma once
#include "TowerFloorParts.h"
#include "ui/windows/WindowBase.h"

class Button;

// Asks before a battle in a tower: who waits there, who goes, and what else could be done.
class UITowerBattleStartWindow : public WindowBase {
public:
    Callback<> OnBattleStart, OnSkipFloor, OnReset;
    // The first flag decides whether the skip button is there at all, the second whether it works,
    // so it can be visible and still refuse.
    void SetUp(const Norwend::Zoz::PlayerPrefsFormationData& formation, bool isSkipFloorButtonActive,
               bool isEnableFloorSkip, bool isResetButtonActive);

private:
    void OnClickBattleStart() { Choose(OnBattleStart); }
    void OnClickSkipFloor();
    void OnClickReset() { Choose(OnReset); }
    void Choose(Callback<> action);
    void OnClose() { Close(); }

    Bound<Label> floorLabel{"floorLabel"};
    Bound<UITowerMobGrid> mobGrid{"mobGrid"};
    Bound<UITowerPlayerGrid> playerGrid{"playerGrid"};
    Bound<Button> skipFloorButton{"skipFloorButton"}, resetButton{"resetButton"};
    using Me = UITowerBattleStartWindow;
    Handler onClickStart_{"OnClickBattleStart", this, &Me::OnClickBattleStart},
        onClickSkip_{"OnClickSkipFloor", this, &Me::OnClickSkipFloor},
        onClickReset_{"OnClickReset", this, &Me::OnClickReset};
    BackHandler onClose_{"OnClose", this, &Me::OnClose};
};
