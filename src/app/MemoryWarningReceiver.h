#pragma once
#include "engine/Component.h"

// Lets go of what only caches still hold when the system runs out of memory.
class MemoryWarningReceiver : public Component {
private:
    void DidReceiveMemoryWarning(const std::string& message);
    Handler didReceiveMemoryWarning_{"DidReceiveMemoryWarning", this, &MemoryWarningReceiver::DidReceiveMemoryWarning,
                                     Absent};
};
