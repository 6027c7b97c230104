#include "ScreenPads.h"

#include <SDL2/SDL.h>

#include "Input.h"

namespace {

constexpr float kStickRest = 0.2f;  // sticks that nobody touches still lean a little

const char* ButtonName(int button) {
    switch (button) {
        case SDL_CONTROLLER_BUTTON_A:
            return "ButtonA";
        case SDL_CONTROLLER_BUTTON_B:
            return "ButtonB";
        case SDL_CONTROLLER_BUTTON_X:
            return "ButtonX";
        case SDL_CONTROLLER_BUTTON_Y:
            return "ButtonY";
        case SDL_CONTROLLER_BUTTON_LEFTSHOULDER:
            return "LeftShoulder";
        case SDL_CONTROLLER_BUTTON_RIGHTSHOULDER:
            return "RightShoulder";
        case SDL_CONTROLLER_BUTTON_START:
            return "Pause";
        default:
            return nullptr;
    }
}

// The cross moves the same axes as the stick.
void PressButton(int button, bool down) {
    const auto amount = static_cast<float>(down);
    if (button == SDL_CONTROLLER_BUTTON_DPAD_LEFT || button == SDL_CONTROLLER_BUTTON_DPAD_RIGHT)
        Input::PadMoves("Horizontal", button == SDL_CONTROLLER_BUTTON_DPAD_LEFT ? -amount : amount);
    else if (button == SDL_CONTROLLER_BUTTON_DPAD_UP || button == SDL_CONTROLLER_BUTTON_DPAD_DOWN)
        Input::PadMoves("Vertical", button == SDL_CONTROLLER_BUTTON_DPAD_DOWN ? -amount : amount);
    else if (const char* name = ButtonName(button))
        Input::PadButton(name, down);
}

void MoveStick(int axis, int position) {
    float value = static_cast<float>(position) / 32767.0f;
    if (std::abs(value) < kStickRest)
        value = 0;
    if (axis == SDL_CONTROLLER_AXIS_LEFTX)
        Input::PadMoves("Horizontal", value);
    else if (axis == SDL_CONTROLLER_AXIS_LEFTY)
        Input::PadMoves("Vertical", -value);
}

}  // namespace

ScreenPads::~ScreenPads() {
    for (const auto& [number, pad] : pads_)
        SDL_GameControllerClose(pad);
}

void ScreenPads::TellNames() const {
    std::vector<std::string> names;
    for (const auto& [number, pad] : pads_) {
        const char* name = SDL_GameControllerName(pad);
        names.emplace_back(name ? name : "Pad");
    }
    Input::PadsAre(std::move(names));
}

void ScreenPads::Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_CONTROLLERDEVICEADDED:
            if (auto* pad = SDL_GameControllerOpen(event.cdevice.which))
                pads_[SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(pad))] = pad;
            TellNames();
            break;
        case SDL_CONTROLLERDEVICEREMOVED:
            if (const auto gone = pads_.extract(event.cdevice.which))
                SDL_GameControllerClose(gone.mapped());
            TellNames();
            break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            PressButton(event.cbutton.button, event.type == SDL_CONTROLLERBUTTONDOWN);
            break;
        case SDL_CONTROLLERAXISMOTION:
            MoveStick(event.caxis.axis, event.caxis.value);
            break;
        default:
            break;
    }
}
