#pragma once
#include "engine/Callback.h"
#include "engine/Routine.h"

// How long the player waits for an answer of the game server that doesn't come. Then the wait ends, and he reads so.
class AnswerLimit {
public:
    static constexpr float kSeconds = 30;

    ~AnswerLimit() { End(); }
    void Begin(const Callback<>& onGivenUp);  // anew, if it runs already
    void End() { limit_.Stop(); }

private:
    RoutineHandle limit_;
};
