#pragma once
#include "characters/looks/CharacterModelData.h"
#include "characters/looks/ResourcesLoadHelper.h"
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class MotionController;

// Stands on a player's character until its model is there: shows a blank body meanwhile, then goes.
class PlayerModelLoader : public NorwendBehaviour {
public:
    enum MakeType { MakeWholeModel, KeepBlankModel, KeepEmptyModel };
    using OnLoadMotion = Callback<MotionController&>;

    // While it is loading, the newest request comes last: it is built when the first one has been.
    void RequestMakeModelViaBlankModel(const Norwend::Zoz::PlayerModelData& modelData,
                                       const Norwend::Zoz::MotionIds& motionIds, int makeType,
                                       const OnLoadMotion& onLoadMotion, const Callback<>& onSwappedFormalModel = {});
    void MakeModelViaEmpty(const Norwend::Zoz::PlayerModelData& modelData, const Norwend::Zoz::MotionIds& motionIds,
                           const OnLoadMotion& onLoadMotion);
    Routine MakeModelViaEmptyForLoadSync(Norwend::Zoz::PlayerModelData modelData, Norwend::Zoz::MotionIds motionIds,
                                         OnLoadMotion onLoadMotion);  // the loader stays
};
