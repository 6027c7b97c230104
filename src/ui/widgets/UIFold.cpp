#include "UIFold.h"

#include <utility>

#include "engine/ComponentType.h"
#include "engine/Interface.h"

COMPONENT(UIFold);

void UIFold::OnShown() {
    Follow(Interface::onTap, &UIFold::OnTap);
}
void UIFold::OnHidden() {
    if (folded)  // else all of it ends
        folded->SetActive(false);
}
void UIFold::OnClickFold() {
    isFirstTap_ = !folded->IsActive();
    folded->SetActive(isFirstTap_);
}
// It is told after the click.
void UIFold::OnTap(SceneObject* object) {
    if (!std::exchange(isFirstTap_, false) && (!object || !object->IsBelow(*folded)))
        folded->SetActive(false);
}
