/*
 * Sets the depth of a widget or panel to that of the nearest one of its kind above its parent plus
 * `DepthOffset`, at the first frame and whenever `Attach` is called.
 */
#include "RelationalDepthAttacher.h"

#include "engine/ComponentType.h"
#include "engine/Panel.h"

COMPONENT(RelationalDepthAttacher);

template <class T>
static void LieAbove(SceneObject& object, int offset) {
    auto* own = object.Find<T>();
    // The search starts at the parent, so the object can't find itself.
    const auto* around = object.GetParent() ? object.GetParent()->FindAbove<T>() : nullptr;
    if (own && around)
        own->depth = around->depth + offset;
}

void RelationalDepthAttacher::Attach() {
    if (mode == Mode::Widget)
        LieAbove<Widget>(GetObject(), DepthOffset);
    else if (mode == Mode::Panel)
        LieAbove<Panel>(GetObject(), DepthOffset);
}
