#pragma once

// What the settings change about the player's input.
struct MyInput {
    static inline float MouseScrollWheelScaleFactor = 0;  // of mice on a desk
};
