#pragma once
#include "engine/Maths.h"
#include "engine/Ref.h"

class BattleObjectData;
class NorwendBattleFieldCharacterController;
class SceneObject;

// Norwends that fight: one beside people, and one among its like, which is driven here.
class GalleryNorwends : public Tracked {
public:
    void Load(SceneObject& world, Vector3 middle);  // a meadow for them
    BattleObjectData* MakeOfParty(Vector3 place);
    void MakeFighter(Vector3 place);
    Ref<NorwendBattleFieldCharacterController> Fighter() const { return fighter_; }
    void Drive();  // forward, to the side and back again, as by stick
    void Rush();
    void Fire();
    void Hit();
    void Fall();
    void Rise();
    void OnFrame();

private:
    Ref<NorwendBattleFieldCharacterController> fighter_;
    float driveTimeLeft_ = 0;
};
