#pragma once
#include <string>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/DateTime.h"

// How much longer an event lasts, on the label beside it; nothing for one that is always there.
class EventEndLabel : public NorwendBehaviour {
public:
    Callback<> OnEnd;
    void Set(DateTime endTime);  // of a table
    static std::string TextOfRest(double seconds);

private:
    void OnFrame() override;
    DateTime endTime_;
    float timer_ = 0;
    bool isRunning_ = false;
};
