#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"

class NorwendObjectData;
namespace NorwendData {
struct ModelZodoEffectData;
}

// Effects that belong to a model, such as lamps that are lit at night.
class ModelZodoEffectController : public NorwendBehaviour {
public:
    enum class DynamicZodoEffectType { None };

    void Initialize(NorwendObjectData& objectData);  // without any
    void AddFixingZodoEffects(const std::vector<Ptr<const NorwendData::ModelZodoEffectData>>& zodoDataList);
    void AddDynamicZodoEffect(DynamicZodoEffectType type, std::uint32_t effectCode);
    void RemoveDynamicZodoEffect(DynamicZodoEffectType type);
    void Restart() { DeleteActiveList(); }
    void DeleteActiveList();
};
