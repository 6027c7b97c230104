#include "ModelZodoEffectController.h"

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Time.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/ModelZodoEffectData.h"
#include "masterdata/WeatherData.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectTransformController.h"
#include "world/objects/NorwendObjectData.h"

COMPONENT(ModelZodoEffectController);

void ModelZodoEffectController::Initialize(NorwendObjectData& objectData) {
    objectData_ = objectData;
    DeleteActiveList();
}
void ModelZodoEffectController::DeleteActiveList() {
    fixed_.clear();
    dynamic_.clear();
}

void ModelZodoEffectController::AddFixingZodoEffects(
    const std::vector<Ptr<const NorwendData::ModelZodoEffectData>>& zodoDataList) {
    for (const auto& row : zodoDataList)  // which may be gone with the next tables
        fixed_.push_back({row->effectCode,
                          row->effectParentTransformName.Str(),
                          {row->targetWeatherLightingLevel.begin(), row->targetWeatherLightingLevel.end()}});
}
void ModelZodoEffectController::AddDynamicZodoEffect(DynamicZodoEffectType type, std::uint32_t effectCode) {
    Play(dynamic_[type], effectCode, {});
}

void ModelZodoEffectController::OnFrame() {
    constexpr float FixingZodoEffectUpdateTime = 1;
    if (fixed_.empty())
        return;
    checkTime_ -= Time::Delta();
    if (checkTime_ >= 0)
        return;
    checkTime_ = FixingZodoEffectUpdateTime;
    const auto weather = Norwend::Zoz::WeatherManager::GetInstance();
    if (!weather || !weather->nowWeatherData)
        return;
    const auto level = static_cast<std::uint8_t>(weather->nowWeatherData->weatherLightingLevel);
    for (ActiveFixingZodoEffectInfo& one : fixed_) {
        if (!Contains(one.levels, level))
            one.effect.End();
        else if (!one.effect)  // or somebody else has ended it
            Play(one.effect, one.EffectCode, one.bone);
    }
}

void ModelZodoEffectController::Play(HeldEffect& effect, std::uint32_t effectCode, const std::string& bone) const {
    if (!objectData_)
        return;
    const auto hang = [bone](EffectController& made) {
        if (!made.myTransformCtrl)
            return;
        made.myTransformCtrl->isPresistentEffect = true;
        if (!bone.empty())
            made.myTransformCtrl->targetBoneName = bone;
    };
    effect.PlayOn({.id = static_cast<int>(effectCode), .loop = true, .targetObjectData = objectData_},
                  {objectData_.Get(), hang});
}
