#pragma once
#include "world/objects/NorwendFieldData.h"

namespace Norwend::Zoz {

// A part of a Norwend in the battle between Norwends: each shot pushes it back.
class NorwendBattlePartsFieldData : public NorwendPartsFieldData {
public:
    void InitializeFireRecoil() { defaultLocalPosition_ = GetObject().LocalPosition(); }  // it rests there
    void OnPartFired();

private:
    void OnFrame() override;
    float curRecoilStep_ = 0;  // of the whole recoil
    Vector3 defaultLocalPosition_;
};

}  // namespace Norwend::Zoz
