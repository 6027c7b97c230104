#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Zoz {

// The line on the ground that shows where somebody is going.
class MoveLineEffectController : public NorwendBehaviour {
public:
    enum class UseType { DragLine, AutoMove, TutorialMove };  // the last one that is in use is shown
    using Points = std::vector<Vector3>;

    void Set(UseType type, const Points& points, bool useLastPointEffect) {
        Set(type, points, {0, 1, 0}, useLastPointEffect);
    }
    void Set(UseType type, const Points& points, Vector3 pointEffectOffset, bool useLastPointEffect);
    void Clear(UseType type);
    const Points* GetPoints(UseType type) const;  // null when it isn't in use
};

}  // namespace Norwend::Zoz
