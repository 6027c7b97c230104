#include "CharaMaterialChanger.h"

#include "engine/NotBuilt.h"
#include "world/objects/NorwendObjectData.h"

namespace Norwend::Zoz {

CharaMaterialChanger::CharaMaterialChanger(NorwendObjectData& owner) : objectData_(owner) {}

void CharaMaterialChanger::ChangeMaterial(MaterialType, const Callback<>& onChanged) {
    NOT_BUILT("CharaMaterialChanger::ChangeMaterial");
    onChanged();
}
void CharaMaterialChanger::Reset(MaterialType) {
    NOT_BUILT("CharaMaterialChanger::Reset");
}
void CharaMaterialChanger::ApplyMaterialParamater(const std::string&, float) {
    NOT_BUILT("CharaMaterialChanger::ApplyMaterialParamater");
}
void CharaMaterialChanger::OnResetModel() {
    NOT_BUILT("CharaMaterialChanger::OnResetModel");
}

}  // namespace Norwend::Zoz
