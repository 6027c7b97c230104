#pragma once
#include <memory>
#include <vector>

#include "engine/Maths.h"
#include "engine/Ptr.h"

class NorwendBattleAIBase;
class SceneObject;

// Where somebody whom the computer drives goes, until he does something else.
class NorwendBattleAIActionBase {
public:
    virtual ~NorwendBattleAIActionBase() = default;
    virtual void OnUpdate(NorwendBattleAIBase& ai) = 0;  // each frame
    virtual const SceneObject* Chased() const { return nullptr; }

    static std::unique_ptr<NorwendBattleAIActionBase> MovingOnce(Vector3 point);
    static std::unique_ptr<NorwendBattleAIActionBase> ChasePlayer(SceneObject& target, float distance);  // up to there
    static std::unique_ptr<NorwendBattleAIActionBase> AreaPatrol(Vector3 center, float range);
    static std::unique_ptr<NorwendBattleAIActionBase> EscapeFromTarget(SceneObject& target, float safeDistance);
    static std::unique_ptr<NorwendBattleAIActionBase> RoutePatrol(std::vector<Vector3> points);
};
