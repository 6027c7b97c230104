#include "MobPartObjectController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "world/objects/NorwendObjectData.h"

COMPONENT(MobPartObjectController);

void MobPartObjectController::SetPart(NorwendObjectData& part, std::uint32_t partsIndex, std::uint32_t socketIndex) {
    part_ = part;
    partsIndex_ = partsIndex;
    socketIndex_ = socketIndex ? socketIndex : partsIndex;
}
void MobPartObjectController::SetParent(NorwendObjectData& owner) {
    owner_ = owner;
    OnResetModel();
}
void MobPartObjectController::OnResetModel() {
    NOT_BUILT("MobPartObjectController::OnResetModel");
}
