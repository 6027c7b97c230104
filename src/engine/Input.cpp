#include "Input.h"

#include <algorithm>
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <span>

#include "ComponentType.h"
#include "Scene.h"

namespace {

struct InputEvent {
    enum Kind { kTouchBegins, kTouchMoves, kTouchEnds, kTouchCancelled, kKeyDown, kKeyUp, kMouse, kWheel, kText };
    Kind kind;
    int code = 0;  // the finger or key
    Vector2 position{};
    float steps = 0;
    std::string text{};
};

// Both ends of a named axis or button on the keyboard and mouse.
struct KeyAxis {
    std::string_view name;
    std::vector<KeyCode> up, down;
};
const KeyAxis kKeyAxes[] = {
    {"Horizontal", {KeyCode::RightArrow, KeyCode::D}, {KeyCode::LeftArrow, KeyCode::A}},
    {"Vertical", {KeyCode::UpArrow, KeyCode::W}, {KeyCode::DownArrow, KeyCode::S}},
    {"Fire1", {KeyCode::LeftControl, KeyCode::Mouse0}, {}},
    {"Fire2", {KeyCode::LeftAlt, KeyCode::Mouse1}, {}},
    {"Fire3", {KeyCode::LeftShift, KeyCode::Mouse2}, {}},
    {"Jump", {KeyCode::Space}, {}},
    {"Submit", {KeyCode::Return, KeyCode::KeypadEnter}, {}},
    {"Cancel", {KeyCode::Escape}, {}},
};

}  // namespace

// One a scene, on its top object: a new scene starts with nothing held.
class InputState : public Component {
public:
    void OnWake() override {
        frame_ = GetScene().GetClock().frame;
        GetScene().onInput.Add(this, &InputState::Follow);
    }

    // Once a frame: with the scene's input, or for whoever asks before.
    void Follow() {
        const std::int64_t frame = GetScene().GetClock().frame;
        if (std::exchange(frame_, frame) != frame)
            Step();
    }

    Touch* Find(int finger) {
        const auto found =
            std::find_if(touches.begin(), touches.end(), [&](const Touch& t) { return t.finger == finger; });
        return found == touches.end() ? nullptr : &*found;
    }

    std::deque<InputEvent> events;
    std::vector<Touch> touches;
    std::set<KeyCode> held, wentDown, wentUp;
    Vector2 mouse;
    std::optional<Vector2> mouseBefore;
    float wheel = 0;
    std::vector<std::string> typed;
    std::map<std::string, float, std::less<>> padAxes;
    std::set<std::string, std::less<>> padButtons;
    std::vector<std::string> padNames;
    bool cursorVisible = true, cursorLocked = false;

private:
    std::int64_t frame_ = 0;

    void Step() {
        std::erase_if(touches, [](const Touch& t) { return t.phase >= TouchPhase::Ended; });
        for (Touch& touch : touches) {
            touch.phase = TouchPhase::Stationary;
            touch.delta = {};
        }
        wentDown.clear();
        wentUp.clear();
        wheel = 0;
        typed.clear();
        mouseBefore = mouse;
        while (!events.empty() && Apply(events.front()))
            events.pop_front();
    }

    // False when the event has to wait for the next frame.
    bool Apply(const InputEvent& event) {
        const auto key = static_cast<KeyCode>(event.code);
        switch (event.kind) {
            case InputEvent::kTouchBegins:
                return Begin(event);
            case InputEvent::kTouchMoves:
                return Move(event);
            case InputEvent::kTouchEnds:
                return End(event, TouchPhase::Ended);
            case InputEvent::kTouchCancelled:
                return End(event, TouchPhase::Cancelled);
            case InputEvent::kKeyDown:
                if (wentUp.contains(key))
                    return false;
                if (held.insert(key).second)
                    wentDown.insert(key);
                return true;
            case InputEvent::kKeyUp:
                if (wentDown.contains(key))
                    return false;
                if (held.erase(key))
                    wentUp.insert(key);
                return true;
            case InputEvent::kMouse:
                mouse = event.position;
                return true;
            case InputEvent::kWheel:
                wheel += event.steps;
                return true;
            case InputEvent::kText:
                typed.push_back(event.text);
                return true;
        }
        return true;
    }

    bool Begin(const InputEvent& event) {
        if (!typed.empty())  // it belongs to what was touched before
            return false;
        if (const Touch* old = Find(event.code))
            return old->phase < TouchPhase::Ended;  // nonsense that is dropped, or the same finger again
        touches.push_back({event.code, event.position, {}, event.position, TouchPhase::Began});
        return true;
    }

    bool Move(const InputEvent& event) {
        Touch* touch = Find(event.code);
        if (!touch || touch->phase >= TouchPhase::Ended)
            return true;
        if (touch->phase == TouchPhase::Began)
            return false;
        touch->delta += event.position - touch->position;
        touch->position = event.position;
        touch->phase = TouchPhase::Moved;
        return true;
    }

    bool End(const InputEvent& event, TouchPhase phase) {
        Touch* touch = Find(event.code);
        if (!touch)
            return true;
        if (touch->phase == TouchPhase::Began)
            return false;
        touch->phase = phase;
        return true;
    }
};
COMPONENT(InputState);

static InputState& State() {
    auto& state = currentScene->Root().Require<InputState>();
    state.Follow();
    return state;
}

// As it is written on the key: "1" for Alpha1, "Keypad Enter" for KeypadEnter. On a mouse nothing is written.
static std::string NameOnKey(std::string_view name) {
    constexpr std::string_view kDigit = "Alpha", kMouse = "Mouse";
    if (name.starts_with(kDigit))
        return std::string(name.substr(kDigit.size()));
    if (name.starts_with(kMouse)) {
        const auto number = static_cast<std::size_t>(name.back() - '0');
        constexpr const char* kUsual[] = {"Left", "Right", "Middle"};
        return number < std::size(kUsual) ? std::string(kUsual[number]) + " mouse button"
                                          : "Mouse button " + std::to_string(number + 1);
    }
    const auto isSmall = [](char letter) { return letter >= 'a' && letter <= 'z'; };
    std::string words;
    for (const char letter : name) {
        if (!words.empty() && isSmall(words.back()) && !isSmall(letter))
            words += ' ';
        words += letter;
    }
    return words;
}
std::string_view KeyName(KeyCode key) {
    static const std::map<KeyCode, std::string> names{
#define KEY(name, code) {KeyCode::name, NameOnKey(#name)},
        KEY_CODES(KEY)
#undef KEY
    };
    const auto found = names.find(key);
    return found == names.end() ? "None" : std::string_view(found->second);
}

namespace Input {

const std::vector<Touch>& Touches() {
    return State().touches;
}

const Touch* FindTouch(int finger) {
    return State().Find(finger);
}

bool IsHeld(KeyCode key) {
    return State().held.contains(key);
}

bool WentDown(KeyCode key) {
    return State().wentDown.contains(key);
}

bool WentUp(KeyCode key) {
    return State().wentUp.contains(key);
}

bool IsAnyHeld() {
    return !State().held.empty();
}

KeyCode LowestHeld() {
    const auto& held = State().held;
    return held.empty() ? KeyCode::NoKey : *held.begin();
}

Vector2 MousePosition() {
    return State().mouse;
}

static bool AnyHeld(std::span<const KeyCode> keys) {
    return std::any_of(keys.begin(), keys.end(), IsHeld);
}

float Axis(std::string_view name) {
    const InputState& state = State();
    if (name == "Mouse ScrollWheel")
        return state.wheel;
    if (name == "Mouse X")
        return state.mouse.x - state.mouseBefore.value_or(state.mouse).x;
    if (name == "Mouse Y")
        return state.mouse.y - state.mouseBefore.value_or(state.mouse).y;
    float value = 0;
    if (const auto pad = state.padAxes.find(name); pad != state.padAxes.end())
        value = pad->second;
    for (const KeyAxis& axis : kKeyAxes)
        if (axis.name == name)
            value += static_cast<float>(AnyHeld(axis.up)) - static_cast<float>(AnyHeld(axis.down));
    return Maths::Clamp(value, -1.0f, 1.0f);
}

bool Button(std::string_view name) {
    return State().padButtons.contains(name) || Axis(name) != 0.0f;
}

const std::vector<std::string>& PadNames() {
    return State().padNames;
}

const std::vector<std::string>& Typed() {
    return State().typed;
}

void TouchBegins(int finger, Vector2 position) {
    State().events.push_back({InputEvent::kTouchBegins, finger, position});
}

void TouchMoves(int finger, Vector2 position) {
    State().events.push_back({InputEvent::kTouchMoves, finger, position});
}

void TouchEnds(int finger, bool cancelled) {
    State().events.push_back({cancelled ? InputEvent::kTouchCancelled : InputEvent::kTouchEnds, finger});
}

void KeyGoesDown(KeyCode key) {
    State().events.push_back({InputEvent::kKeyDown, static_cast<int>(key)});
}

void KeyGoesUp(KeyCode key) {
    State().events.push_back({InputEvent::kKeyUp, static_cast<int>(key)});
}

void Types(std::string_view text) {
    State().events.push_back({.kind = InputEvent::kText, .text = std::string(text)});
}

void MouseMoves(Vector2 position) {
    State().events.push_back({InputEvent::kMouse, 0, position});
}

void WheelTurns(float steps) {
    State().events.push_back({InputEvent::kWheel, 0, {}, steps});
}

void PadMoves(std::string_view axis, float value) {
    State().padAxes.insert_or_assign(std::string(axis), value);
}

void PadButton(std::string_view name, bool down) {
    if (down)
        State().padButtons.emplace(name);
    else if (auto& buttons = State().padButtons; buttons.contains(name))
        buttons.erase(buttons.find(name));
}

void PadsAre(std::vector<std::string> names) {
    State().padNames = std::move(names);
    if (State().padNames.empty()) {
        State().padAxes.clear();
        State().padButtons.clear();
    }
}

void ReleaseAll() {
    InputState& state = State();
    state.padAxes.clear();
    state.padButtons.clear();
    std::set<int> fingers;
    std::set<KeyCode> keys = state.held;
    for (const Touch& touch : state.touches)
        fingers.insert(touch.finger);
    for (const InputEvent& event : state.events) {  // what is still to show itself ends too
        if (event.kind == InputEvent::kTouchBegins)
            fingers.insert(event.code);
        if (event.kind == InputEvent::kKeyDown)
            keys.insert(static_cast<KeyCode>(event.code));
    }
    for (const int finger : fingers)
        TouchEnds(finger, true);
    for (const KeyCode key : keys)
        KeyGoesUp(key);
}

}  // namespace Input

namespace Cursor {

bool IsVisible() {
    return State().cursorVisible;
}

void SetVisible(bool visible) {
    State().cursorVisible = visible;
}

bool IsLocked() {
    return State().cursorLocked;
}

void SetLocked(bool locked) {
    State().cursorLocked = locked;
}

}  // namespace Cursor
