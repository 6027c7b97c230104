#include "InFront.h"

#include "core/LayerUtility.h"

InFront::InFront(SceneObject& control, int layer) : control_(control), layer_(layer), before_(control.layer) {
    Lift(control);
}

// Models stay where their camera looks for them.
void InFront::Lift(SceneObject& object) {
    if (object.layer == Norwend::Zoz::LayerUtility::UiModel.Layer())
        return;
    parts_.push_back({object, object.layer});
    object.layer = layer_;
    for (auto* child : object.Children())
        Lift(*child);
}

// What has come below it meanwhile goes back, too.
InFront::~InFront() {
    const auto lower = [this](auto& self, SceneObject& object) -> void {
        if (object.layer == layer_)
            object.layer = before_;
        for (auto* child : object.Children())
            self(self, *child);
    };
    if (control_)
        lower(lower, *control_);
    for (const Part& part : parts_)
        if (part.object)
            part.object->layer = part.layer;
}
