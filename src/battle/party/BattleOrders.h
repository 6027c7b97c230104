#pragma once
#include "engine/Ref.h"

class BattleManager;

// Where the player sends his people, by tapping and dragging.
class BattleOrders : public Tracked {
public:
    explicit BattleOrders(BattleManager& battle) : battle_(battle) {}
    void InitializeInteractive();
    void FinalizeInteractive();
    void OnUpdate() {}  // late in each frame
    void ResetTarget(bool /*forceDeleteLine*/) {}  // what is being ordered isn't any more

private:
    BattleManager& battle_;
};
