#include "FieldScene.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

FieldScene::InternalStateType FieldScene::InternalState() const {
    return NOT_BUILT("FieldScene::InternalState");
}

std::string FieldScene::GetCurrentBlockName() const {
    return NOT_BUILT("FieldScene::GetCurrentBlockName");
}
void FieldScene::ResponseLeaveAreaLimitedTime() {
    NOT_BUILT("FieldScene::ResponseLeaveAreaLimitedTime");
}

}  // namespace Norwend::Zoz

COMPONENT(Norwend::Zoz::FieldScene);
