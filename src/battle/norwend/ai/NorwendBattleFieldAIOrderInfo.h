#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/Maths.h"

enum class NorwendBattleAIOrderType : std::uint32_t {
    None,
    Free,
    MoveOnce,
    AttackToPoint,
    PatrolPoint,
    KeepPosition,
    ChargeFront,
    KeepConquestArea,
    ReturnToDefaultPos,
    PatrolPointAndLookRect,
    KeepPositionAndLookRect,
    Turn,
    EscapeFromTarget,
    RoutePatrol
};

// What somebody whom the computer drives has to do. The server writes it as
// "[ordertype]:3,[pos]:1.5:0:-2,[distance]:12"; what can't be read is left out.
class NorwendBattleFieldAIOrderInfo {
public:
    explicit NorwendBattleFieldAIOrderInfo(std::string_view order);
    static NorwendBattleFieldAIOrderInfo CreateDefualtFreeOrder() {
        return NorwendBattleFieldAIOrderInfo("[ordertype]:1");
    }

    NorwendBattleAIOrderType OrderType = NorwendBattleAIOrderType::None;
    Vector3 TargetPosition;       // the last one that is named
    std::vector<Vector3> Points;  // all of them
    std::uint32_t TargetObjectId = 0;
    float Distance = 0;
    std::optional<float> EndDegree;

private:
    void UnboxParam(std::string_view item);
    void AddPoint(Vector3 point);
};
