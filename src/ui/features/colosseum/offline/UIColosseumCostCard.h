#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class Sprite;

// A plain card of the battle that needs no server: its colour tells what it costs.
class UIColosseumCostCard : public NorwendBehaviour {
public:
    static constexpr int kMost = 4;
    static Color ColorOf(int cost);  // white for what no card costs
    void SetCardColor(int cost);
    void SetSeen(bool isSeen);

protected:
    Bound<Sprite> rootCard{"rootCard"};
    Bound<Label> rootCardLabel{"rootCardLabel"};
};

// Which card comes next, one kind after the other.
class UIColosseumNextCard : public UIColosseumCostCard {
public:
    int GetNextData();

private:
    void OnWake() override;
    Setting<int> characterCounter{"characterCounter", 1};
};
