#include "FieldScene.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

FieldScene::InternalStateType FieldScene::InternalState() const {
    return NOT_BUILT("FieldScene::InternalState");
}

}  // namespace Norwend::Zoz

COMPONENT(Norwend::Zoz::FieldScene);
