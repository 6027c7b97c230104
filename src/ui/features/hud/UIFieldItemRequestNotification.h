#pragma once
#include "core/NorwendBehaviour.h"

// Notices about items that guild members ask for and give.
class UIFieldItemRequestNotification : public NorwendBehaviour {
public:
    void Enqueue(const std::vector<std::string>& data);
};
