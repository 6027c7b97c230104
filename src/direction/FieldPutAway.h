#pragma once
#include "ui/windows/ScreenHold.h"

class SceneObject;

// The field out of the way of a story, as a member of whoever plays it. All of it is back at its end, at the latest
// with its owner.
class FieldPutAway {
public:
    FieldPutAway() = default;
    ~FieldPutAway() { End(); }
    void HideWindows();  // those of the field and of battles that are open now, with the marks over the objects
    void HideWorld();    // who lives there, and the cameras; the scenery stays
    void End();

private:
    ScreenHold screen_;
    std::vector<Ref<SceneObject>> world_;
};
