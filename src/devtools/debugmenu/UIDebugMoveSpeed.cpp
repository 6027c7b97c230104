#include "UIDebugMoveSpeed.h"

#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"

COMPONENT(UIDebugMoveSpeed);

using Norwend::Zoz::FieldManager;

void UIDebugMoveSpeed::Change(float by) {
    if (const auto field = FieldManager::GetInstance())
        Set(static_cast<float>(std::nearbyint((field->ManagerInfo.DebugFieldSpeedScale + by) * 10.0) / 10));
}
void UIDebugMoveSpeed::Set(float speed) {
    const auto field = FieldManager::GetInstance();
    if (!field)
        return;
    field->ManagerInfo.DebugFieldSpeedScale = Maths::Clamp(speed, minSpeed.Get(), maxSpeed.Get());
    NowSpeedLabel->text = FormatText("現在の速度倍率：{0}", field->ManagerInfo.DebugFieldSpeedScale);
}
