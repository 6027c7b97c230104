#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Zoz {

// The line on the ground that shows where somebody is going.
class MoveLineEffectController : public NorwendBehaviour {
public:
    enum class UseType { DragLine, AutoMove, TutorialMove };
    void Set(UseType type, const std::vector<Vector3>& points, bool useLastPointEffect);
    void Clear(UseType type);  // another use's line may be shown then
};

}  // namespace Norwend::Zoz
