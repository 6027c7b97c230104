#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class Sprite;

// The elixir of the battle that needs no server.
class UIColosseumElixirGauge : public NorwendBehaviour {
public:
    static constexpr int MaxCost = 10;
    bool Spend(int cost);  // false when there isn't so much
    void Recover();        // one point
    void Refill() { Show(0); }

private:
    void Show(int nowCost);
    BoundList<Sprite> costGages{"costGages", 10};
    Bound<Label> costLabel{"costLabel"};
    int nowCost_ = 0;  // that is in use
};
