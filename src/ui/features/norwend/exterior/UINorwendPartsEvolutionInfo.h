#pragma once
#include "core/constants/EffectID.h"
#include "ui/features/norwend/interior/FacilityZodoEffect.h"
#include "ui/features/norwend/interior/UINorwendObjectPartsInfo.h"

class UIEvolutionRemainingTime;

namespace Norwend::Models {
class NorwendPartsInventoryInfo;
}

// Hangs over a part that is being built up: how long that takes. Until then sparks fly around it.
class UINorwendPartsEvolutionInfo : public UINorwendObjectPartsInfo {
public:
    void Set(const Norwend::Models::NorwendPartsInventoryInfo& inventoryInfo);

private:
    Bound<UIEvolutionRemainingTime> evolutionDisplay{"evolutionDisplay"};
    FacilityZodoEffect effect_{Norwend::EffectID::NorwendPartsReinforce};
};
