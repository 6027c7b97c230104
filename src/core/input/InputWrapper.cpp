#include "InputWrapper.h"

#include "engine/ComponentType.h"
#include "engine/Input.h"

COMPONENT(InputWrapper);

float InputWrapper::GetAxis(std::string_view axisName) {
    return enableController ? Input::Axis(axisName) : 0;
}

bool InputWrapper::GetButton(std::string_view buttonName) {
    return enableController && Input::Button(buttonName);
}

void InputWrapper::OnWake() {
    Start(WatchPads());
}

Routine InputWrapper::WatchPads() {
    while (true) {
        enableController = !Input::PadNames().empty();
        co_await Seconds(1);
    }
}
