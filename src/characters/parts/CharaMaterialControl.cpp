#include "CharaMaterialControl.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "engine/Rendering.h"

COMPONENT(CharaMaterialControl);

void CharaMaterialControl::SetupRenderers() {
    NOT_BUILT("CharaMaterialControl::SetupRenderers");
}
bool CharaMaterialControl::IsRenderersValid() const {
    return !materials_.empty();
}
void CharaMaterialControl::UpdateParameter() {
    NOT_BUILT("CharaMaterialControl::UpdateParameter");
}
void CharaMaterialControl::OnUpdateParameter(CharaMaterialControl&) {
    NOT_BUILT("CharaMaterialControl::OnUpdateParameter");
}
void CharaMaterialControl::SetVisible(bool) {
    NOT_BUILT("CharaMaterialControl::SetVisible");
}
const std::vector<Ref<CharaMaterialControl>>& CharaMaterialControl::CharaMaterialControlList() {
    static const std::vector<Ref<CharaMaterialControl>> none;
    return none;
}
Ref<CharaMaterialControl> CharaMaterialControl::Find(const SceneObject& object) {
    return object.Find<CharaMaterialControl>();
}
