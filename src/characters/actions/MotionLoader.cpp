/*
 * Builds the path of a motion from the numbers of a model and gets the clip that lies there. The
 * constructors take these numbers from the various descriptions of models. Loading and preloading
 * both go through GetMotionPath, so what was preloaded is asked for under the same path.
 */
#include "MotionLoader.h"

#include "characters/looks/CharacterModelData.h"
#include "core/assets/ResourcesManager.h"
#include "core/assets/ResourcesPath.h"

namespace Norwend::Zoz {

MotionLoader::MotionLoader(const PlayerModelData& data)
    : modelType(data.ModelType()), modelCategory(data.ModelCategory()), motionType(data.motionType) {}
MotionLoader::MotionLoader(const BuildModelData& data)
    : modelType(data.body.Type()),
      modelCategory(data.body.Category()),
      motionType(data.motionType),
      isThing(data.isThing) {}
// motionType stays 0 here; the path of a Norwend goes by baseModelId instead.
MotionLoader::MotionLoader(const NorwendModelCode& code)
    : modelType(code.Type()), modelCategory(code.Category()), baseModelId(code.Id()) {}
MotionLoader::MotionLoader(const NorwendModelData& data) : MotionLoader(data.base) {}

std::string MotionLoader::GetMotionPath(MOTION_ID motion) const {
    const auto id = static_cast<std::uint32_t>(motion);
    // A thing takes the path of players without a look at what kind its modelType is.
    switch (isThing ? MODEL_KIND::ALLY : ResourcesPath::ModelTypeToKind(modelType)) {
        case MODEL_KIND::AVATAR:
        case MODEL_KIND::ALLY:
            return ResourcesPath::PlayerMotionPath(modelType, modelCategory, motionType, id);
        case MODEL_KIND::NORWEND:
            return ResourcesPath::NorwendMotionPath(modelType, modelCategory, baseModelId, id);
        case MODEL_KIND::PARTS_MOB:
            return ResourcesPath::PartMobMotionPath(modelType, modelCategory, id);
        default:
            return ResourcesPath::AllInOneMotionPath(modelType, modelCategory, id, motionType);
    }
}

Shared<AnimationClip> MotionLoader::LoadMotion(MOTION_ID id) const {
    // The cast gives null for an asset of another type too, so callers must check, as
    // RegisterMotion does.
    return std::dynamic_pointer_cast<AnimationClip>(
        Game::NewResources::ResourcesManager::GetInstance().LoadPlayerAnimationClip(GetMotionPath(id)));
}

Routine MotionLoader::PreloadMotionAsync(MotionIds ids) const {
    AssetPathList paths;
    for (const MOTION_ID id : ids)
        paths.push_back(GetMotionPath(id));
    return ResourcesLoadHelper::Preload(paths);
}

}  // namespace Norwend::Zoz
