#pragma once
#include <string>

#include "engine/Callback.h"

class NorwendObjectData;

namespace Norwend::Zoz {

// Dresses a whole character in one material: frozen, turned to stone and so on. The last wish is seen; who ends his own
// takes off no other.
class CharaMaterialChanger : public Tracked {
public:
    enum class MaterialType { Frozen, Stone, Stealth, Crystal, Barrier };

    explicit CharaMaterialChanger(NorwendObjectData& owner);
    void ChangeMaterial(MaterialType type, const Callback<>& onChanged = {});  // once the character is seen
    void Reset(MaterialType type);
    void ApplyMaterialParamater(const std::string& name, float value);  // of its own materials
    void OnResetModel();

private:
    Ref<NorwendObjectData> objectData_;
};

}  // namespace Norwend::Zoz
