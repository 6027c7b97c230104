#pragma once
#include <map>
#include <string>

#include "engine/Callback.h"
#include "engine/Routine.h"

class Material;
class NorwendObjectData;
class Renderer;

namespace Norwend::Zoz {

// Dresses a whole character in one material: frozen, turned to stone and so on. The last wish is seen; who ends his own
// takes off no other.
class CharaMaterialChanger : public Tracked {
public:
    enum class MaterialType { Frozen, Stone, Stealth, Crystal, Barrier };

    explicit CharaMaterialChanger(NorwendObjectData& owner);
    ~CharaMaterialChanger();
    // Once the character takes part in the game and the material is there; then `onChanged` is called.
    void ChangeMaterial(MaterialType type, const Callback<>& onChanged = {});
    void Reset(MaterialType type);
    void ApplyMaterialParamater(const std::string& name, float value);  // of its own materials
    void OnResetModel();

private:
    using Materials = std::vector<Shared<Material>>;
    struct StockInfo {
        Ref<Renderer> renderer;
        Materials baseMaterials;
    };
    struct Wish {
        MaterialType type;
        Callback<> onChanged;
    };
    Routine Load(MaterialType type);
    void Update();
    void ReplaceMaterials(MaterialType type);
    void ResetMaterials();
    void Refresh();

    Ref<NorwendObjectData> objectData_;
    std::vector<Wish> wishes_;
    std::map<MaterialType, Shared<Material>> materials_;  // null: on its way
    std::vector<StockInfo> stock_;                        // what is dressed now, with what it had before
};

}  // namespace Norwend::Zoz
