#include "KeyInputTransfer.h"

#include <algorithm>
#include <utility>

#include "core/input/FieldKeyBindInfoManager.h"
#include "core/input/KeepsFieldKeys.h"
#include "engine/Contains.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Time.h"

namespace Norwend::Zoz {

void KeyInputTransfer::Update() {
    auto& self = GetInstance();
    auto& pressed = self.actionTypeList_;
    auto& priority = KeyInputUIPriorityManager::GetInstance();
    pressed.clear();
    priority.ClearKeys();
    const bool hasWritten = std::exchange(self.isWriting_, static_cast<bool>(InputField::selection));
    if (hasWritten && (Input::WentDown(KeyCode::Return) || Input::WentDown(KeyCode::KeypadEnter)))
        self.ResetHeatTime();  // it ends a line, and is none of the field's
    const auto keys = FieldKeyBindInfoManager::GetInstance();
    if (!keys || self.isWriting_)
        return;
    auto* top = priority.GetCurrentHighPriorityTarget();
    const auto claimed = top ? top->UsingKeyCodes() : std::vector<FieldActionType>();
    const bool isCovered = KeepsFieldKeys::IsAnyShown();
    for (const auto& [action, key] : keys->KeyBindInfos())
        if (key != KeyCode::NoKey && Input::IsHeld(key)) {
            if (Contains(claimed, action))
                top->AddPressedKey(action);
            else if (!isCovered || action == FieldActionType::ScreenShot)
                pressed.push_back(action);
        }
}
bool KeyInputTransfer::GetKey(FieldActionType action) const {
    return Contains(actionTypeList_, action);
}

float KeyInputTransfer::HeatTime() const {
    return static_cast<float>(std::max(0.0, coolAt_ - Time::UnscaledNow()));
}
void KeyInputTransfer::ResetHeatTime() {
    coolAt_ = Time::UnscaledNow() + HEAT_TIME;
}

std::vector<FieldActionType> KeyInputTransfer::BlockKeyInputPriorityInfo::UsingKeyCodes() const {
    std::vector<FieldActionType> claimed;
    const auto add = [&](FieldActionType first, FieldActionType last) {
        for (int i = static_cast<int>(first); i <= static_cast<int>(last); ++i)
            if (const auto action = static_cast<FieldActionType>(i); !Contains(free_, action))
                claimed.push_back(action);
    };
    add(FieldActionType::None, FieldActionType::SwitchDisplayHUD);
    add(FieldActionType::DebugJump, FieldActionType::DebugDecreaseFieldSpeedScale);
    return claimed;
}

}  // namespace Norwend::Zoz
