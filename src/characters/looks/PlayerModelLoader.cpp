#include "PlayerModelLoader.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(PlayerModelLoader);

using namespace Norwend::Zoz;

void PlayerModelLoader::RequestMakeModelViaBlankModel(const PlayerModelData&, const MotionIds&, int,
                                                      const OnLoadMotion&, const Callback<>& onSwappedFormalModel) {
    NOT_BUILT("PlayerModelLoader::RequestMakeModelViaBlankModel");
    onSwappedFormalModel();
}
void PlayerModelLoader::MakeModelViaEmpty(const PlayerModelData&, const MotionIds&, const OnLoadMotion&) {
    NOT_BUILT("PlayerModelLoader::MakeModelViaEmpty");
}
Routine PlayerModelLoader::MakeModelViaEmptyForLoadSync(PlayerModelData, MotionIds, OnLoadMotion) {
    NOT_BUILT("PlayerModelLoader::MakeModelViaEmptyForLoadSync");
    co_return;
}
