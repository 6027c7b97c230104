#pragma once
#include <optional>

#include "engine/Component.h"
#include "engine/Maths.h"

class LineRenderer;

// Stands on whoever fishes: the line from the tip of the rod in his hand.
class FishingLine : public Component {
public:
    std::optional<Vector3> end;  // where it lies in the water; none: it hangs down

private:
    void OnWake() override;
    void OnLateFrame() override;
    std::optional<Vector3> Tip() const;
    Ref<LineRenderer> line_, float_;
};
