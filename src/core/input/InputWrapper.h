#pragma once
#include <string_view>

#include "engine/Component.h"

// What a game pad does, as long as one is plugged in.
class InputWrapper : public Component {
public:
    static inline bool enableController = false;

    static float GetAxis(std::string_view axisName);
    static bool GetButton(std::string_view buttonName);

private:
    void OnWake() override;
    Routine WatchPads();
};
