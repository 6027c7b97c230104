#include "ReturnKey.h"

#include <utility>

#include "UIAndroidBackEventListener.h"
#include "engine/Input.h"
#include "engine/InputField.h"

bool ReturnKey::WentDown() {
    const bool wasFree = std::exchange(wasFree_, !InputField::selection);
    return wasFree && wasFree_ && !UIAndroidBackEventListener::waitsForKey &&
           (Input::WentDown(KeyCode::Return) || Input::WentDown(KeyCode::KeypadEnter));
}
