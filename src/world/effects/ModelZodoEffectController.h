#pragma once
#include <map>
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "world/effects/HeldEffect.h"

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
    void RemoveDynamicZodoEffect(DynamicZodoEffectType type) { dynamic_.erase(type); }
    void Restart() { DeleteActiveList(); }
    void DeleteActiveList();

private:
    struct ActiveFixingZodoEffectInfo {
        std::uint32_t EffectCode;
        std::string bone;
        std::vector<std::uint8_t> levels;  // of the weather's light, at which it is seen
        HeldEffect effect{};
    };
    void OnFrame() override;
    void Play(HeldEffect& effect, std::uint32_t effectCode, const std::string& bone) const;

    Ref<NorwendObjectData> objectData_;
    std::vector<ActiveFixingZodoEffectInfo> fixed_;
    std::map<DynamicZodoEffectType, HeldEffect> dynamic_;
    float checkTime_ = 0;
};
