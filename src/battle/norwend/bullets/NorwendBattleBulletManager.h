#pragma once
#include <vector>

#include "battle/norwend/bullets/NorwendBattleBulletBase.h"
#include "core/Instances.h"

class LineRenderer;

// What flies through the battle between Norwends.
class NorwendBattleBulletManager : public Game::Manager::ManagerBase<NorwendBattleBulletManager> {
public:
    using Shot = NorwendBattleBulletBase::Shot;

    void OnUpdate();  // each frame of a round; a shot that fails ends
    void DestroyAll();
    // Null for a pattern that nobody knows, and for one of this client's that isn't his to fire.
    Ref<NorwendBattleBulletBase> CreateBullet(NorwendBattleBattleData& owner, const Shot& shot);
    Event<NorwendBattleBulletBase&> onBulletCreated;
    const std::vector<Shared<NorwendBattleBulletBase>>& Bullets() const { return bullets_; }

    // The lines of short beams, which are used again.
    Ref<LineRenderer> GenNextBeamLine();  // null without a scene
    void RestoreBeam(LineRenderer& line);
    // One more place where something will strike has the player in it, or one less.
    void OnPlayerInZone(bool isInside);

private:
    int zonesOverPlayer_ = 0;
    std::vector<Ref<LineRenderer>> beamLineCache_;
    std::vector<Shared<NorwendBattleBulletBase>> bullets_;
};
