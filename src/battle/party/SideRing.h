#pragma once
#include "battle/party/CircularSectorMeshRenderer.h"

class BattleObjectData;

// A ring on the ground that tells whose side somebody is on, where the same people fight on both. It goes with him, and
// nobody sees it once he has fallen.
class SideRing : public NorwendBehaviour {
public:
    static void Lay(BattleObjectData& one);
    static void TakeAway(const BattleObjectData& one);  // until it is laid anew

private:
    void OnFrame() override;
    Ref<BattleObjectData> owner_;
    Ref<CircularSectorMeshRenderer> ring_;
};
