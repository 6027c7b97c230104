#pragma once
#include <vector>

#include "core/NorwendBehaviour.h"

class BattleObjectData;
class CapsuleController;
class CircularSectorMeshRenderer;

// Shows developers how far the attacks of a battle reach and where the bodies are that they hit, also from above.
class UIBattleDebugMonitor : public NorwendBehaviour {
public:
    void Initialize();  // with all who are there now
    void Clear();

    const std::vector<Ref<BattleObjectData>>& PlayerList() const { return playerList_; }
    const std::vector<Ref<BattleObjectData>>& EnemyList() const { return enemyList_; }
    void SwitchActiveAttackColision() { isShowAttackCollision_ = !isShowAttackCollision_; }
    void SwitchActiveBodyCollision() { isShowBodyCollision_ = !isShowBodyCollision_; }

    void SetTargetBattleObjectData(BattleObjectData& data);  // the camera hangs above it
    void InvalidCamera();                                    // and is free again

private:
    struct Shapes {
        Ref<BattleObjectData> one;
        Ref<CircularSectorMeshRenderer> attack;
        Ref<CapsuleController> body;
    };
    void OnLateFrame() override;
    void OnRemoved() override { Clear(); }
    void ShowAttack(const Shapes& shapes) const;

    std::vector<Ref<BattleObjectData>> playerList_, enemyList_;
    std::vector<Shapes> shapes_;
    Ref<BattleObjectData> target_;
    bool isShowAttackCollision_ = false, isShowBodyCollision_ = false, isFromAbove_ = false;
};
