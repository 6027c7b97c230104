#pragma once
#include "core/NorwendBehaviour.h"

// Something that loads. The common wait window is up while at least one of these runs. It removes itself at its end.
class WaitUIControl : public NorwendBehaviour {
public:
    void LoadStart();
    bool IsComplete() const { return isComplete_; }
    bool IsStarted() const { return isStarted_; }
    static bool IsAnyRunning();

protected:
    virtual Routine Load() = 0;
    void DestroyThis();  // now: it runs no more
    void OnShown() override;
    void OnHidden() override;

private:
    Routine WaitForReady();

    bool isStarted_ = false, isComplete_ = false;
    RoutineHandle waitForReadyRoutine_;
    static std::vector<Ref<WaitUIControl>> m_controlList;  // those that run
};
