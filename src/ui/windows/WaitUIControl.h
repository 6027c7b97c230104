#pragma once
#include "core/NorwendBehaviour.h"

// Something that loads, and removes itself at its end. The common wait window is up while the player waits for at least
// one of these.
class WaitUIControl : public NorwendBehaviour {
public:
    void LoadStart();
    bool IsComplete() const { return isComplete_; }
    bool IsStarted() const { return isStarted_; }
    static bool IsAnyRunning();

protected:
    virtual Routine Load() = 0;
    virtual bool IsAwaited() const { return true; }  // else it comes by itself, and takes no touch from the player
    void DestroyThis();                              // now: it runs no more
    void OnShown() override;
    void OnHidden() override;

private:
    Routine WaitForReady();
    static bool IsAnyAwaited();

    bool isStarted_ = false, isComplete_ = false;
    RoutineHandle waitForReadyRoutine_;
    static std::vector<Ref<WaitUIControl>> m_controlList;  // those that run
};
