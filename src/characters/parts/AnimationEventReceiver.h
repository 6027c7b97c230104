#pragma once
#include "engine/Component.h"

// Takes the texts that clips hand to their calls apart.
class AnimationEventReceiver : public Component {
public:
    static std::vector<std::string> GetStringLine(const std::string& param);  // at each comma
};
