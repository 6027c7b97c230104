/*
 * Changes the speed scale kept in the field manager's ManagerInfo; the page has no copy of its
 * own. All buttons end in Set, which holds the range and writes the label. Without a field nothing
 * changes.
 */
#include <cmath>

#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"

using Norwend::Zoz::FieldManager;

// How fast the player gets about the field.
class UIDebugMoveSpeed : public UIDebugPageBase {
private:
    // Adding nothing writes the present speed to the label, rounded and within the range.
    void OnShown() override { Change(0); }
    void Change(float by);
    void Set(float speed);
    void OnClickReset() { Set(1); }
    void OnClickPlus() { Change(step); }
    void OnClickMinus() { Change(-step); }
    void OnClickMax() { Set(maxSpeed); }
    void OnClickMin() { Set(minSpeed); }

    Bound<Label> NowSpeedLabel{"NowSpeedLabel"};
    Setting<float> step{"step", 0.2f}, maxSpeed{"maxSpeed", 10}, minSpeed{"minSpeed", 0.2f};
    using Me = UIDebugMoveSpeed;
    Handler onClickReset_{"OnClickReset", this, &Me::OnClickReset}, onClickPlus_{"OnClickPlus", this, &Me::OnClickPlus},
        onClickMinus_{"OnClickMinus", this, &Me::OnClickMinus}, onClickMax_{"OnClickMax", this, &Me::OnClickMax},
        onClickMin_{"OnClickMin", this, &Me::OnClickMin};
};
COMPONENT(UIDebugMoveSpeed);

void UIDebugMoveSpeed::Change(float by) {
    // Rounds to tenths so that repeated steps don't gather float errors: 1.26 + 0.2 becomes 1.5. A
    // step under 0.05 would be lost in this.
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
