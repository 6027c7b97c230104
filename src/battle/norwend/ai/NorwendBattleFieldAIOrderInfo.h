#pragma once
#include <optional>
#include <string_view>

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
    Turn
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
    Vector3 TargetPosition;
    std::uint32_t TargetObjectId = 0;
    float Distance = 0;
    std::optional<float> EndDegree;

private:
    void UnboxParam(std::string_view item);
};
