#pragma once

// One step of what the player sees first on a new day. It shows windows, and closes the one that is open when the
// player takes too long.
class IDailyProcess {
public:
    virtual void StepNextProcess() = 0;

protected:
    ~IDailyProcess() = default;
};
