/*
 * Opens and closes an object by a button, and closes it on a tap elsewhere. The tap of the opening
 * click arrives after that click, so it is marked in advance and passed over.
 */
#include "UIFold.h"

#include <algorithm>
#include <utility>

#include "engine/ComponentType.h"
#include "engine/FirstSight.h"
#include "engine/Interface.h"

COMPONENT(UIFold);

void UIFold::OnShown() {
    Follow(Interface::onTap, &UIFold::OnTap);
}
void UIFold::OnHidden() {
    if (folded)  // else all of it ends
        Unfold(false);
}
void UIFold::Unfold(bool isSeen) {
    folded->SetActive(isSeen);
    if (instead)
        instead->SetActive(!isSeen);
}
bool UIFold::PutAway() {
    const bool wasSeen = folded->IsActive();
    Unfold(false);
    return wasSeen;
}
bool UIFold::PutOneAway(const SceneObject& window) {
    // Stops at the first fold that was open; those after it stay as they are.
    return std::ranges::any_of(window.FindAllBelow<UIFold>(), &UIFold::PutAway);
}
void UIFold::OnClickFold() {
    isFirstTap_ = !folded->IsActive();
    Unfold(isFirstTap_);
    FirstSight::Begin(GetObject());
}
// It is told after the click.
void UIFold::OnTap(SceneObject* object) {
    // The exchange comes first, so the mark is used up by one tap wherever that lands.
    if (!std::exchange(isFirstTap_, false) && (!object || !object->IsBelow(*folded)))
        Unfold(false);
}
